using System.Numerics;

namespace Engine;

/// <summary>Places the children of its node, such as a row or a grid.</summary>
internal interface IPlacer
{
    /// <summary>A child came, went, moved in the order, changed its size or its activity.</summary>
    void ChildChanged(Node child);

    /// <summary>Called before the placement of a child or the node's own size is read.</summary>
    void PlaceNow();
}

// Where a node lies. Values are stored relative to the parent and computed when they are read,
// so that a place read right after a change is right.
public sealed partial class Node
{
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f);
    Vector2 anchored, sizeDelta;
    Vector3 scale = Vector3.One;
    float z, turn, tilt;

    // Computed; valid while !stale. A stale node has only stale nodes below it.
    bool stale = true;
    Vector2 size, local;
    Matrix3x2 world;
    float worldZ;

    internal IPlacer? Placer { get; set; }

    /// <summary>Counts up whenever the place on the screen was computed anew.</summary>
    internal int PlaceVersion { get; private set; }

    /// <summary>The pivot's place in the parent, measured from the parent's pivot.</summary>
    public Vector3 LocalPosition
    {
        get
        {
            Place();
            return new(local, z);
        }
        set
        {
            Place();
            anchored += new Vector2(value.X, value.Y) - local;
            z = value.Z;
            MarkMoved();
        }
    }

    /// <summary>The pivot's place measured from the anchors: another view of <see cref="LocalPosition"/>.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            Parent?.Placer?.PlaceNow();
            return anchored;
        }
        set
        {
            anchored = value;
            MarkMoved();
        }
    }

    /// <summary>The width and height as they are; stretched anchors included.</summary>
    public Vector2 Size
    {
        get
        {
            Placer?.PlaceNow();
            Place();
            return size;
        }
        set
        {
            Place();
            if (size == value)
                return;
            sizeDelta += value - size;
            MarkMoved();
            Parent?.Placer?.ChildChanged(this);
        }
    }

    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }
    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The lower left corner measured from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchored - sizeDelta * pivot;
        set
        {
            Vector2 max = OffsetMax;
            SetOffsets(value, max);
        }
    }

    /// <summary>The upper right corner measured from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => anchored + sizeDelta * (Vector2.One - pivot);
        set
        {
            Vector2 min = OffsetMin;
            SetOffsets(min, value);
        }
    }

    void SetOffsets(Vector2 min, Vector2 max)
    {
        sizeDelta = max - min;
        anchored = min + sizeDelta * pivot;
        MarkMoved();
        Parent?.Placer?.ChildChanged(this);
    }

    public Vector3 Scale { get => scale; set => Set(ref scale, value); }

    /// <summary>Degrees against the clock, read back from 0 to 360.</summary>
    public float Turn
    {
        get => turn;
        set => Set(ref turn, value % 360 is var rest && rest < 0 ? rest + 360 : rest);
    }

    /// <summary>Degrees about the upright axis, drawn as a squeeze.</summary>
    public float Tilt { get => tilt; set => Set(ref tilt, value); }

    public Vector3 WorldPosition
    {
        get
        {
            Place();
            return new(world.M31, world.M32, worldZ);
        }
        set
        {
            Vector3 inParent = Parent?.ToLocal(value) ?? value;
            LocalPosition = inParent;
        }
    }

    /// <summary>The rectangle in the node's own units; its pivot lies at the origin.</summary>
    public Rect Rect
    {
        get
        {
            Placer?.PlaceNow();
            Place();
            return new(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>From the node's own units to the world.</summary>
    internal ref readonly Matrix3x2 World
    {
        get
        {
            Place();
            return ref world;
        }
    }

    public Vector3 ToWorld(Vector3 point)
    {
        Place();
        Vector2 at = Vector2.Transform(new(point.X, point.Y), world);
        return new(at, worldZ + point.Z * Game.UnitScale);
    }

    public Vector3 ToLocal(Vector3 point)
    {
        Place();
        Matrix3x2.Invert(world, out Matrix3x2 back);
        return new(Vector2.Transform(new(point.X, point.Y), back), (point.Z - worldZ) / Game.UnitScale);
    }

    /// <summary>A place on the screen in the node's own units.</summary>
    public Vector2 ScreenToLocal(Vector2 pixel)
    {
        Place();
        Matrix3x2.Invert(world, out Matrix3x2 back);
        return Vector2.Transform(Game.ScreenToWorld(pixel), back);
    }

    public bool ContainsScreen(Vector2 pixel) => Rect.Contains(ScreenToLocal(pixel));

    void Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        MarkMoved();
    }

    /// <summary>Everything computed here and below is computed anew when it is next read.</summary>
    internal void MarkMoved()
    {
        if (stale)
            return;
        stale = true;
        foreach (Node child in children)
            child.MarkMoved();
    }

    void Place()
    {
        Parent?.Placer?.PlaceNow();
        if (!stale)
            return;
        Vector2 parentSize = default, parentPivot = default;
        Matrix3x2 above = Matrix3x2.Identity;
        float aboveZ = 0;
        if (Parent != null)
        {
            Parent.Place();
            (parentSize, parentPivot, above, aboveZ) = (Parent.size, Parent.pivot, Parent.world, Parent.worldZ);
        }
        size = (anchorMax - anchorMin) * parentSize + sizeDelta;
        Vector2 anchor = anchorMin + (anchorMax - anchorMin) * pivot;
        local = (anchor - parentPivot) * parentSize + anchored;

        float width = tilt == 0 ? scale.X : scale.X * MathF.Cos(tilt * MathF.PI / 180);
        Matrix3x2 own = turn == 0
            ? new(width, 0, 0, scale.Y, local.X, local.Y)
            : Turned(width, scale.Y, turn * MathF.PI / 180, local);
        world = own * above;
        worldZ = aboveZ + z * Game.UnitScale;
        stale = false;
        PlaceVersion++;
    }

    static Matrix3x2 Turned(float width, float height, float angle, Vector2 at)
    {
        (float sin, float cos) = MathF.SinCos(angle);
        return new(width * cos, width * sin, -height * sin, height * cos, at.X, at.Y);
    }

    /// <summary>Chooses position, turn and scale so that the node lies where the matrix says.</summary>
    void SetWorld(Matrix3x2 place)
    {
        Matrix3x2 own = place;
        if (Parent != null && Matrix3x2.Invert(Parent.World, out Matrix3x2 back))
            own = place * back;
        float width = new Vector2(own.M11, own.M12).Length();
        float height = new Vector2(own.M21, own.M22).Length();
        if (own.M11 * own.M22 - own.M12 * own.M21 < 0)
            height = -height;
        tilt = 0;
        scale = new(width, height, scale.Z);
        Turn = MathF.Atan2(own.M12, own.M11) * 180 / MathF.PI;
        MarkMoved();
        LocalPosition = new(own.M31, own.M32, z);
    }
}
