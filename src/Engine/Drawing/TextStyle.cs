namespace Engine;

/// <summary>
/// How texts look: a settings asset that many labels name. Lengths are shares of the font size, so that one style serves every size.
/// </summary>
public sealed class TextStyle
{
    public Font? Font { get; set; }
    public float Size { get; set; } = 40;

    /// <summary>The letters' colour runs from the top to the bottom one.</summary>
    public Color Top { get; set; } = Color.White;
    public Color Bottom { get; set; } = Color.Parse("#e3d6ff");

    public Color Outline { get; set; } = Color.Parse("#1c0a3c");

    /// <summary>How far the outline reaches beyond the letters; 0 for none.</summary>
    public float OutlineWidth { get; set; } = 0.085f;

    /// <summary>In units: small texts keep an outline that can be seen.</summary>
    public float OutlineAtLeast { get; set; } = 3;

    /// <summary>Clear for none.</summary>
    public Color Shadow { get; set; } = Color.Parse("#0a02208c");
    public float ShadowDrop { get; set; } = 0.07f;
    public float ShadowBlur { get; set; } = 0.045f;

    /// <summary>Added between letters.</summary>
    public float Spacing { get; set; }

    /// <summary>Times the font's own distance of lines.</summary>
    public float LineSpacing { get; set; } = 1;
}
