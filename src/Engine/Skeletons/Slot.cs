namespace Engine;

/// <summary>A place in one view's skeleton that shows a picture. What code sets stays until an animation keys it.</summary>
public sealed class Slot
{
    readonly SkeletonView view;
    readonly SlotSetup setup;
    Color color;
    string? shown;

    internal Slot(SkeletonView view, SlotSetup setup, Bone bone)
    {
        this.view = view;
        this.setup = setup;
        Bone = bone;
        Reset();
    }

    public string Name => setup.Name;
    public Bone Bone { get; }

    public Color Color
    {
        get => color;
        set
        {
            if (color == value)
                return;
            color = value;
            view.PoseChanged();
        }
    }

    /// <summary>Name of the picture it shows, by default the slot's own; null shows nothing. The skin decides how the picture looks.</summary>
    public string? Shown
    {
        get => shown;
        set
        {
            if (shown == value)
                return;
            shown = value;
            view.PoseChanged();
        }
    }

    /// <summary>Drawn as light: it brightens what lies behind.</summary>
    internal bool Additive => setup.Additive;

    internal void Reset()
    {
        Color = setup.Color;
        Shown = setup.Shown;
    }

    internal void Reset(Keyed value)
    {
        switch (value)
        {
            case Keyed.Color: Color = setup.Color; break;
            case Keyed.Alpha: Color = color.WithAlpha(setup.Color.A); break;
            case Keyed.Show: Shown = setup.Shown; break;
        }
    }
}

/// <summary>How a slot looks when no animation changes it.</summary>
sealed record SlotSetup(string Name, int Bone, Color Color, string? Shown, bool Additive = false);
