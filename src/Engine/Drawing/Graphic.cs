using System.Numerics;

namespace Engine;

/// <summary>Something that is drawn in its node's rectangle and can be hit. By itself it is empty but still takes hits.</summary>
public class Graphic : Component
{
    public Color Color { get; set; } = Color.White;
    public float Alpha { get => Color.A; set => Color = Color.WithAlpha(value); }

    /// <summary>Off: neither drawn nor hit, but everything else goes on.</summary>
    public bool Visible { get; set; } = true;
    public bool Hits { get; set; } = true;
    public Paint? Paint { get; set; }

    /// <summary>Makes the mesh; called only after <see cref="Redraw"/> or when the rectangle changed its size. The engine multiplies <see cref="Color"/> in while drawing.</summary>
    protected virtual void Fill(Mesh mesh) { }
    public virtual void Redraw() => throw new NotImplementedException();

    /// <summary>Draws another graphic's mesh with this one's colour and place; null ends that.</summary>
    public void ShowMeshOf(Graphic? other) => throw new NotImplementedException();
}

public enum FillKind { None, Right, Left, Up, Down, Radial }

/// <summary>Shows a sprite: plain, in nine parts with unstretched corners, or filled by a share.</summary>
public class Picture : Graphic
{
    public Sprite? Sprite { get; set; }

    /// <summary>Margins of the nine parts (left, bottom, right, top) in the sprite's own pixels; zero draws it as one.</summary>
    public Vector4 Corners { get; set; }
    public FillKind FillKind { get; set; }
    public float Filled { get; set; } = 1;
    public void ToNativeSize() => throw new NotImplementedException();
}

public enum Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

/// <summary>A loaded font file.</summary>
[ReadBy(typeof(FontReader))]
public sealed class Font(string name, IGlyphs glyphs)
{
    public string Name => name;
    public IGlyphs Glyphs => glyphs;
}

/// <summary>Text with outline and shadow.</summary>
public class Label : Graphic
{
    public string Text { get; set; } = "";
    public Font? Font { get; set; }
    public float FontSize { get; set; } = 40;
    public Align Align { get; set; } = Align.Center;
    public bool Wrap { get; set; }

    /// <summary>Makes the text smaller until it fits.</summary>
    public bool BestFit { get; set; }
    public Vector2 PreferredSize => throw new NotImplementedException();

    /// <summary>Shows grouped digits in equal cells without any garbage: for rolling numbers.</summary>
    public void SetNumber(ulong value) => throw new NotImplementedException();
}

/// <summary>Fits the design's reference size to the window.</summary>
public sealed class Canvas : Component
{
    public Vector2 Reference { get; set; } = new(2436, 1125);

    /// <summary>0 keeps the reference width, 1 its height.</summary>
    public float Match { get; set; }
    public float UnitsPerPixel => throw new NotImplementedException();
    public float Depth { get; set; }
}

/// <summary>Acts on everything below its node.</summary>
public sealed class Fader : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Whether widgets below answer.</summary>
    public bool Usable { get; set; } = true;

    /// <summary>Whether graphics below take pointers.</summary>
    public bool Hits { get; set; } = true;
}

/// <summary>Cuts off what lies outside of its node's rectangle, moved inwards by the insets (left, bottom, right, top).</summary>
public sealed class ClipBox : Component
{
    public Vector4 Insets { get; set; }
}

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
