using System.Numerics;

namespace Engine;

public class Button : Component, IPointerTarget
{
    public bool Usable { get; set; } = true;
    public Graphic? Target { get; set; }
    public Action? Clicked { get; set; }
    public bool IsPressed => throw new NotImplementedException();
    public virtual bool Takes(PointerKind kind) => throw new NotImplementedException();
    public virtual void Take(PointerKind kind, PointerData data) => throw new NotImplementedException();
}

public class Toggle : Component, IPointerTarget
{
    public bool IsOn { get; set; }

    /// <summary>Toggles of one group below the same parent: only one is on.</summary>
    public string Group { get; set; } = "";
    public bool Usable { get; set; } = true;

    /// <summary>Also when set by code.</summary>
    public Action<bool>? Changed { get; set; }
    public bool Takes(PointerKind kind) => throw new NotImplementedException();
    public void Take(PointerKind kind, PointerData data) => throw new NotImplementedException();
}

public class Slider : Component, IPointerTarget
{
    public float Value { get; set; }
    public float Min { get; set; }
    public float Max { get; set; } = 1;
    public Action<float>? Changed { get; set; }
    public bool Takes(PointerKind kind) => throw new NotImplementedException();
    public void Take(PointerKind kind, PointerData data) => throw new NotImplementedException();
}

public class TextField : Component, IPointerTarget
{
    public string Text { get; set; } = "";
    public string Placeholder { get; set; } = "";
    public bool Masked { get; set; }

    /// <summary>The player finished editing; setting the text by code raises nothing.</summary>
    public Action<string>? Edited { get; set; }
    public void Focus() => throw new NotImplementedException();
    public bool Takes(PointerKind kind) => throw new NotImplementedException();
    public void Take(PointerKind kind, PointerData data) => throw new NotImplementedException();
}

public class ScrollView : Component, IPointerTarget
{
    public Node? Content { get; set; }
    public Node? Viewport { get; set; }

    /// <summary>Place of the content from 0 to 1; vertically 1 is the top. Overshoot leaves that range.</summary>
    public Vector2 Share { get; set; }
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; }
    public bool Elastic { get; set; } = true;
    public Action<Vector2>? Changed { get; set; }
    public Action<PointerData>? DragBegun { get; set; }
    public Action<PointerData>? Dragged { get; set; }
    public Action<PointerData>? DragEnded { get; set; }
    public bool Takes(PointerKind kind) => throw new NotImplementedException();
    public void Take(PointerKind kind, PointerData data) => throw new NotImplementedException();
}
