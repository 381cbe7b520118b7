using System.Numerics;

namespace Beaconry.Ui;

/// <summary>Scales a strip with the room that its parent has for it. It reaches from edge to edge at any scale.</summary>
public sealed class FitRoom : Component
{
    /// <summary>The room for which it was drawn. 0: that side doesn't count.</summary>
    public Vector2 design;
    public float smallest = 0.5f, largest = 1;

    protected override void OnLateFrame()
    {
        Vector2 room = Node.Parent!.Size;
        float scale = float.PositiveInfinity;
        if (design.X > 0)
            scale = room.X / design.X;
        if (design.Y > 0)
            scale = MathF.Min(scale, room.Y / design.Y);
        scale = Math.Clamp(scale, smallest, largest);
        Node.Scale = new(scale, scale, 1);
        Node.Size = Node.Size with { X = room.X / scale };
    }
}
