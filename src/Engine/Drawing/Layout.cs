using System.Numerics;

namespace Engine;

public enum LayoutKind { Row, Column, Grid }

/// <summary>Places the children of its node.</summary>
public class Layout : Component
{
    public LayoutKind Kind { get; set; }
    public Vector2 Cell { get; set; }
    public Vector2 Gap { get; set; }

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Padding { get; set; }
    public Align Align { get; set; } = Align.TopLeft;

    /// <summary>Gives the node the size that its children need.</summary>
    public bool FitContent { get; set; }
    public void Apply() => throw new NotImplementedException();
}

/// <summary>What a child tells the <see cref="Layout"/> above it.</summary>
public sealed class LayoutItem : Component
{
    public float? PreferredWidth { get; set; }
    public float? PreferredHeight { get; set; }
    public float Stretch { get; set; }
    public bool Ignore { get; set; }
}
