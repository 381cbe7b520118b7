using System.Globalization;

namespace Beaconry.Core;

public static class ColorUtil
{
    /// <summary>The colour of "#8D8AA2" or "8D8AA2"; white when a pair is not hexadecimal.</summary>
    public static Color CreateColor(string text)
    {
        text = text.Trim();
        if (text.StartsWith('#'))
            text = text[1..];
        float r = ParseColorValue(text.Substring(0, 2));
        float g = ParseColorValue(text.Substring(2, 2));
        float b = ParseColorValue(text.Substring(4, 2));
        return r < 0 || g < 0 || b < 0 ? new Color(1, 1, 1, 1) : new Color(r, g, b, 1);
    }

    /// <summary>A share from 0 to 1 from two hexadecimal digits, or -1.</summary>
    public static float ParseColorValue(string text) =>
        int.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out int value) ? value / 255f : -1;

    public static void CopyColorWithoutAlpha(ref Color to, Color from) => to = new Color(from.R, from.G, from.B, to.A);

    public static void CopyAlpha(ref Color to, Color from) => to = new Color(to.R, to.G, to.B, from.A);
}
