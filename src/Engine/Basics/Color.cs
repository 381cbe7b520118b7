/*
 * Holds a colour as four floats and turns it into text or packed vertex bytes and back from text.
 * TryParse brings the short forms to eight hex digits before it splits them, and ToString builds
 * on Premultiplied. Arithmetic may take the parts outside 0 to 1; they are clamped only on
 * packing.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Red, green, blue and opacity from 0 to 1, not premultiplied.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    /// <summary>
    /// White rather than black, so a Lerp from here to White changes nothing but the opacity.
    /// </summary>
    public static readonly Color Clear = new(1, 1, 1, 0);

    public readonly Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// The share is not clamped: 1.5 runs half the distance past the end.
    /// </summary>
    public static Color Lerp(Color from, Color to, float share) =>
        new(from.R + (to.R - from.R) * share, from.G + (to.G - from.G) * share, from.B + (to.B - from.B) * share, from.A + (to.A - from.A) * share);

    /// <summary>Reads "#rgb", "#rrggbb" or "#rrggbbaa", with or without the mark.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        // A text that cannot be read leaves White in the result.
        color = White;
        if (text.Length > 0 && text[0] == '#')
            text = text[1..];
        if (text.Length == 3)
        {
            // "f80" becomes "ff8800"; with six digits the inner call does not come back here.
            Span<char> wide = [text[0], text[0], text[1], text[1], text[2], text[2]];
            return TryParse(wide, out color);
        }
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint value))
            return false;
        // Without an opacity the colour is opaque: ff8800 becomes ff8800ff, with red in the
        // highest byte.
        if (text.Length == 6)
            value = value << 8 | 0xff;
        color = new((value >> 24) / 255f, (value >> 16 & 0xff) / 255f, (value >> 8 & 0xff) / 255f, (value & 0xff) / 255f);
        return true;
    }

    public static Color Parse(string text) => TryParse(text, out Color color) ? color : throw new FormatException($"\"{text}\" is no colour");

    /// <summary>Four bytes, red lowest, with the colour multiplied by its opacity: what <see cref="Vertex.Color"/> holds.</summary>
    public readonly uint Premultiplied(bool additive = false)
    {
        // Adding a half makes the cast round: red at opacity 0.5 gives 128, 0, 0, 128. Additive
        // colours get opacity 0, so under premultiplied blending they add light without covering
        // what is behind.
        Vector4 c = Vector4.Clamp(new Vector4(R * A, G * A, B * A, additive ? 0 : A), Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)c.X | (uint)c.Y << 8 | (uint)c.Z << 16 | (uint)c.W << 24;
    }

    public override readonly string ToString()
    {
        // Opacity is set to 1 so that the colour is not multiplied by it; the real one is written
        // separately, and TryParse can read the result.
        uint c = (this with { A = 1 }).Premultiplied();
        return $"#{c & 0xff:x2}{c >> 8 & 0xff:x2}{c >> 16 & 0xff:x2}{(int)(A * 255 + 0.5f):x2}";
    }
}
