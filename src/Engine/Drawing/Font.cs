namespace Engine;

/// <summary>A loaded font file.</summary>
[ReadBy(typeof(FontReader))]
public sealed class Font(string name, IGlyphs glyphs)
{
    // Measures grow with the size: they are taken once, at this one.
    const float BaseSize = 100;

    float capHeight, digitWidth;

    public string Name => name;
    public IGlyphs Glyphs => glyphs;

    // Shares of the font size, the same on every screen.
    internal float Width(int rune) => glyphs.Advance(rune, BaseSize) / BaseSize;
    internal float Kerning(int left, int right) => glyphs.Kerning(left, right, BaseSize) / BaseSize;
    internal float Ascent => glyphs.Ascent(BaseSize) / BaseSize;
    internal float LineHeight => glyphs.LineHeight(BaseSize) / BaseSize;

    /// <summary>How high capital letters and digits stand.</summary>
    internal float CapHeight => capHeight > 0 ? capHeight : capHeight = glyphs.Glyph('H', BaseSize).At.Top is > 0 and float top ? top / BaseSize : 0.7f;

    /// <summary>The cell of a digit in a number: a little less than the widest, for display fonts leave much air around it.</summary>
    internal float DigitWidth
    {
        get
        {
            for (int digit = '0'; digitWidth == 0 && digit <= '9'; digit++)
                digitWidth = Math.Max(digitWidth, Width(digit));
            return digitWidth * 0.94f;
        }
    }
}
