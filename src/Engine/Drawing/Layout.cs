using System.Numerics;

namespace Engine;

public enum LayoutKind { Row, Column, Grid }

/// <summary>
/// Places the active children of its node, from left to right and from the top down. It works when something changed and a
/// child's place is read. A child whose anchors stretch it across the row or column keeps that.
/// </summary>
public class Layout : Component, IPlacer
{
    struct Item
    {
        public Node Node;
        public Vector2 Size;
        public float Stretch;
        public bool KeepsX, KeepsY;
    }

    readonly List<Item> items = [];
    LayoutKind kind;
    Vector2 cell, gap, knownSize;
    Vector4 padding;
    Align align = Align.TopLeft;
    bool columnsFirst, fitContent, isPlacing, isStale = true;

    public LayoutKind Kind { get => kind; set => Set(ref kind, value); }

    /// <summary>The size of each child; zero leaves them their own.</summary>
    public Vector2 Cell { get => cell; set => Set(ref cell, value); }
    public Vector2 Gap { get => gap; set => Set(ref gap, value); }

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Padding { get => padding; set => Set(ref padding, value); }
    public Align Align { get => align; set => Set(ref align, value); }

    /// <summary>Fills a grid column by column, for lists that grow sideways. Large children then take a column of their own.</summary>
    public bool ColumnsFirst { get => columnsFirst; set => Set(ref columnsFirst, value); }

    /// <summary>Gives the node the size that its children need, where its anchors don't stretch it.</summary>
    public bool FitContent { get => fitContent; set => Set(ref fitContent, value); }

    /// <summary>Places the children now.</summary>
    public void Apply()
    {
        isStale = true;
        ((IPlacer)this).PlaceNow();
    }

    void Set<T>(ref T field, T value)
    {
        field = value;
        isStale = true;
    }

    void IPlacer.ChildChanged(Node child) => isStale |= !isPlacing;

    void IPlacer.PlaceNow()
    {
        if (isPlacing || !Enabled)
            return;
        isPlacing = true;
        try
        {
            if (!isStale && Node.Size == knownSize)
                return;
            isStale = false;
            Gather();
            Place();
            knownSize = Node.Size;
        }
        finally
        {
            isPlacing = false;
        }
    }

    void Gather()
    {
        items.Clear();
        for (int i = 0; i < Node.Children.Count; i++)
        {
            Node child = Node.Children[i];
            LayoutItem? wish = child.Get<LayoutItem>();
            if (!child.Active || wish is { Ignore: true })
                continue;
            Vector2 size = child.Size;
            if (wish is { FitsText: true } && child.Get<Label>() is { } label)
                size = label.PreferredSize;
            size = new(wish?.PreferredWidth ?? (cell.X > 0 ? cell.X : size.X), wish?.PreferredHeight ?? (cell.Y > 0 ? cell.Y : size.Y));
            items.Add(new()
            {
                Node = child,
                Size = size,
                Stretch = wish?.Stretch ?? 0,
                KeepsX = kind == LayoutKind.Column && child.AnchorMin.X != child.AnchorMax.X,
                KeepsY = kind == LayoutKind.Row && child.AnchorMin.Y != child.AnchorMax.Y,
            });
        }
    }

    void Place()
    {
        // Lines run along one axis and follow each other across it.
        bool upright = kind == LayoutKind.Column || kind == LayoutKind.Grid && columnsFirst;
        Vector2 around = new(padding.X + padding.Z, padding.Y + padding.W), room = Turn(Node.Size - around, upright), step = Turn(gap, upright);
        float widest = 0, depth = 0;
        for (int first = 0; first < items.Count;)
        {
            (int end, Vector2 size) = LineFrom(first, room.X, step.X, upright);
            widest = Math.Max(widest, size.X);
            depth += (first > 0 ? step.Y : 0) + size.Y;
            first = end;
        }
        if (fitContent)
        {
            FitNode(Turn(new(widest, depth), upright) + around);
            room = Turn(Node.Size - around, upright);
        }

        Vector2 share = Turn(new Vector2((int)align % 3, (int)align / 3) / 2, upright);
        float across = kind == LayoutKind.Grid ? (room.Y - depth) * share.Y : 0;
        for (int first = 0; first < items.Count;)
        {
            (int end, Vector2 size) = LineFrom(first, room.X, step.X, upright);
            float thickness = kind == LayoutKind.Grid ? size.Y : room.Y;
            // A last line that is not full begins where the others do.
            float spare = room.X - (kind == LayoutKind.Grid ? widest : size.X), stretch = 0;
            for (int i = first; i < end; i++)
                stretch += items[i].Stretch;
            float along = stretch > 0 ? 0 : spare * share.X;
            for (int i = first; i < end; i++)
            {
                Vector2 own = Turn(items[i].Size, upright);
                if (stretch > 0)
                    own.X += Math.Max(0, spare) * items[i].Stretch / stretch;
                Put(items[i], Turn(new(along, across + (thickness - own.Y) * share.Y), upright), Turn(own, upright));
                along += own.X + step.X;
            }
            across += thickness + step.Y;
            first = end;
        }
    }

    /// <summary>Where a line ends, how long and how thick it is.</summary>
    (int End, Vector2 Size) LineFrom(int first, float room, float gap, bool upright)
    {
        Vector2 size = Turn(items[first].Size, upright);
        int end = first + 1;
        for (; end < items.Count; end++)
        {
            Vector2 next = Turn(items[end].Size, upright);
            if (kind == LayoutKind.Grid && size.X + gap + next.X > room + 0.01f)
                break;
            size = new(size.X + gap + next.X, Math.Max(size.Y, next.Y));
        }
        return (end, size);
    }

    static Vector2 Turn(Vector2 value, bool upright) => upright ? new(value.Y, value.X) : value;

    void FitNode(Vector2 size)
    {
        Vector2 old = Node.Size;
        Node.Size = new(Node.AnchorMin.X == Node.AnchorMax.X ? size.X : old.X, Node.AnchorMin.Y == Node.AnchorMax.Y ? size.Y : old.Y);
    }

    void Put(in Item item, Vector2 fromUpperLeft, Vector2 size)
    {
        Node node = item.Node;
        Rect rect = Node.Rect;
        node.Size = new(item.KeepsX ? node.Size.X : size.X, item.KeepsY ? node.Size.Y : size.Y);
        Vector2 min = new(rect.X + padding.X + fromUpperLeft.X, rect.Top - padding.W - fromUpperLeft.Y - size.Y), at = min + node.Pivot * size;
        Vector3 old = node.LocalPosition;
        node.LocalPosition = new(item.KeepsX ? old.X : at.X, item.KeepsY ? old.Y : at.Y, old.Z);
    }
}

/// <summary>What a child tells the <see cref="Layout"/> above it.</summary>
public sealed class LayoutItem : Component
{
    float? preferredWidth, preferredHeight;
    float stretch;
    bool ignore, fitsText;

    public float? PreferredWidth { get => preferredWidth; set => Set(ref preferredWidth, value); }
    public float? PreferredHeight { get => preferredHeight; set => Set(ref preferredHeight, value); }

    /// <summary>Its part of the space that is left over in a row or column.</summary>
    public float Stretch { get => stretch; set => Set(ref stretch, value); }
    public bool Ignore { get => ignore; set => Set(ref ignore, value); }

    /// <summary>Is as large as the text of the label beside it.</summary>
    public bool FitsText { get => fitsText; set => Set(ref fitsText, value); }

    void Set<T>(ref T field, T value)
    {
        field = value;
        Node?.Parent?.Placer?.ChildChanged(Node);
    }
}
