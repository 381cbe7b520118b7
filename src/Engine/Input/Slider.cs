using System.Numerics;

namespace Engine;

/// <summary>A value that is dragged along the width of its node.</summary>
public class Slider : Component, IPointerTarget
{
    // What was asked for may lie outside until both ends are set.
    float value, asked, min, max = 1;
    Node? handle;
    Picture? bar;

    public float Min
    {
        get => min;
        set
        {
            min = value;
            Value = asked;
        }
    }

    public float Max
    {
        get => max;
        set
        {
            max = value;
            Value = asked;
        }
    }

    public float Value
    {
        get => value;
        set
        {
            asked = value;
            float allowed = Math.Clamp(value, min, Math.Max(min, max));
            bool isNew = allowed != this.value;
            this.value = allowed;
            Show();
            if (isNew && Node is { IsDormant: false })
                Changed?.Invoke(allowed);
        }
    }

    /// <summary>Stands at the value.</summary>
    public Node? Handle
    {
        get => handle;
        set
        {
            handle = value;
            Show();
        }
    }

    /// <summary>Filled up to the value.</summary>
    public Picture? Bar
    {
        get => bar;
        set
        {
            bar = value;
            Show();
        }
    }

    /// <summary>Also when set by code, but not while a template loads.</summary>
    public Action<float>? Changed { get; set; }

    public bool Takes(PointerKind kind) => kind is PointerKind.Down or PointerKind.Drag;

    public void Take(PointerKind kind, PointerData data)
    {
        Rect rect = Node.Rect;
        float share = (Node.ScreenToLocal(data.Position).X - rect.X) / Math.Max(1, rect.Width);
        Value = min + (max - min) * Math.Clamp(share, 0, 1);
    }

    void Show()
    {
        float share = max > min ? (value - min) / (max - min) : 0;
        if (handle != null)
            handle.AnchorMin = handle.AnchorMax = new Vector2(share, handle.AnchorMin.Y);
        if (bar == null)
            return;
        if (bar.FillKind == FillKind.None)
            bar.FillKind = FillKind.Right;
        bar.Filled = share;
    }
}
