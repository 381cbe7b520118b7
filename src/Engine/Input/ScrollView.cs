using System.Numerics;

namespace Engine;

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
