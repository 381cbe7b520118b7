/*
 * Holds the current pose of one bone and combines it with those of its parents. The setters, Set
 * and both Reset methods all end in Change, which tells the view only when a value really differs;
 * Get and Place only read. BoneSetup keeps the resting values that Reset returns to.
 */
using System.Numerics;

namespace Engine;

/// <summary>A joint of one view's skeleton, in skeleton units (1 is 100 canvas units). What code sets stays until an animation keys it.</summary>
public sealed class Bone
{
    readonly SkeletonView view;
    readonly BoneSetup setup;
    float x, y, scaleX, scaleY, turn;

    internal Bone(SkeletonView view, BoneSetup setup, Bone? parent)
    {
        this.view = view;
        this.setup = setup;
        Parent = parent;
        // Needs view and setup already set: the fields start at 0, so values other than 0, such as
        // a scale of 1, already call view.PoseChanged.
        Reset();
    }

    public string Name => setup.Name;
    public Bone? Parent { get; }

    public float X { get => x; set => Change(ref x, value); }
    public float Y { get => y; set => Change(ref y, value); }
    public float ScaleX { get => scaleX; set => Change(ref scaleX, value); }
    public float ScaleY { get => scaleY; set => Change(ref scaleY, value); }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Turn { get => turn; set => Change(ref turn, value); }

    /// <summary>From the bone's own space to the skeleton's.</summary>
    internal Matrix3x2 Place()
    {
        Matrix3x2 own = Matrix3x2.CreateScale(scaleX, scaleY);
        if (turn != 0)
            own *= Matrix3x2.CreateRotation(turn * (MathF.PI / 180));
        // Set last, so the bone's own scale and turn don't move its origin. The parent's do: at
        // (1, 0) below a parent at (2, 0) turned by 90 degrees, it ends at (2, 1).
        own.Translation = new(x, y);
        return Parent == null ? own : own * Parent.Place();
    }

    internal void Reset()
    {
        X = setup.X;
        Y = setup.Y;
        ScaleX = setup.ScaleX;
        ScaleY = setup.ScaleY;
        Turn = setup.Turn;
    }

    internal void Set(Keyed value, float number)
    {
        switch (value)
        {
            case Keyed.X: X = number; break;
            case Keyed.Y: Y = number; break;
            case Keyed.ScaleX: ScaleX = number; break;
            case Keyed.ScaleY: ScaleY = number; break;
            case Keyed.Turn: Turn = number; break;
        }
    }

    /// <summary>
    /// Any value but the first four gives turn, so ask only for values of bones; Set ignores the
    /// others.
    /// </summary>
    internal float Get(Keyed value) => value switch
    {
        Keyed.X => x,
        Keyed.Y => y,
        Keyed.ScaleX => scaleX,
        Keyed.ScaleY => scaleY,
        _ => turn,
    };

    internal void Reset(Keyed value) => Set(value, value switch
    {
        Keyed.X => setup.X,
        Keyed.Y => setup.Y,
        Keyed.ScaleX => setup.ScaleX,
        Keyed.ScaleY => setup.ScaleY,
        _ => setup.Turn,
    });

    void Change(ref float field, float value)
    {
        if (field == value)
            return;
        field = value;
        view.PoseChanged();
    }
}

/// <summary>How a bone stands when no animation moves it.</summary>
sealed record BoneSetup(string Name, int Parent, float X = 0, float Y = 0, float ScaleX = 1, float ScaleY = 1, float Turn = 0);
