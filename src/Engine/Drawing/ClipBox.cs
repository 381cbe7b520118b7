using System.Numerics;

namespace Engine;

/// <summary>Cuts off what lies outside of its node's rectangle, moved inwards by the insets (left, bottom, right, top).</summary>
public sealed class ClipBox : Component
{
    /// <summary>In units; negative ones show more than the rectangle.</summary>
    public Vector4 Insets { get; set; }

    internal Rect Rect
    {
        get
        {
            Rect rect = Node.Rect;
            Vector2 min = rect.Min + new Vector2(Insets.X, Insets.Y);
            return Rect.Between(min, Vector2.Max(min, rect.Max - new Vector2(Insets.Z, Insets.W)));
        }
    }
}
