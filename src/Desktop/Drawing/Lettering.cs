/*
 * Finds, measures and rasterises glyphs, and keeps each result. Find picks the face for a rune and
 * measures it at one fixed size, from which advances are scaled. Glyph looks for a finished
 * picture by rune, size, outline and blur, and on a miss has Draw make one and put it on a sheet.
 * The caches have no lock, so calls must not overlap.
 */
using System.Globalization;
using System.Text;
using Engine;
using SkiaSharp;

namespace Beaconry.Desktop;

/// <summary>Draws the glyphs of one font, with those of others where it has gaps, as they are asked for.</summary>
sealed class Lettering(SKTypeface[] faces, GlyphSheets sheets) : IGlyphs
{
    // Larger glyphs are stretched: they would fill a sheet each.
    const float LargestSize = 220;
    const float MeasuredSize = 1000;

    record struct Shape(int Face, ushort Id, float Advance);

    readonly SKFont[] measures = [.. faces.Select(face => Sized(face, MeasuredSize))];
    readonly Dictionary<int, Shape> shapes = [];
    readonly Dictionary<(int, int), float> kerning = [];
    readonly Dictionary<(int Rune, float Size, float Outline, float Blur), Glyph> drawn = [];

    /// <summary>
    /// Without hinting and with linear metrics, widths grow in proportion to the size, so one
    /// measurement at MeasuredSize serves for other sizes.
    /// </summary>
    static SKFont Sized(SKTypeface face, float size) =>
        new(face, size) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };

    public float Ascent(float size) => -measures[0].Metrics.Ascent * size / MeasuredSize;

    public float LineHeight(float size) => measures[0].Spacing * size / MeasuredSize;

    public float Advance(int rune, float size) => Find(rune).Advance * size / MeasuredSize;

    public float Kerning(int left, int right, float size)
    {
        if (!kerning.TryGetValue((left, right), out float share))
        {
            Shape first = Find(left), second = Find(right);
            // Glyph ids belong to one face, so a pair from two faces gets no kerning. An
            // adjustment of -50 at 1000 units per em is kept as -0.05, which is -2 at size 40.
            int[]? units = first.Face == second.Face ? faces[first.Face].GetKerningPairAdjustments([first.Id, second.Id]) : null;
            kerning[(left, right)] = share = units is [int unit, ..] ? (float)unit / faces[first.Face].UnitsPerEm : 0;
        }
        return share * size;
    }

    Shape Find(int rune) => shapes.TryGetValue(rune, out Shape known) ? known : Measure(rune);

    Shape Measure(int rune)
    {
        // FindIndex gives -1 when no face has the rune; the first face then supplies its glyph for
        // missing characters.
        int face = Math.Max(0, Array.FindIndex(measures, candidate => candidate.ContainsGlyph(rune)));
        ushort id = measures[face].GetGlyph(rune);
        // IsValid comes first, for the Rune constructor throws on surrogates.
        bool isControl = !Rune.IsValid(rune) || Rune.GetUnicodeCategory(new(rune)) == UnicodeCategory.Control;
        return shapes[rune] = new(face, id, isControl ? 0 : measures[face].GetGlyphWidths([id])[0]);
    }

    public Glyph Glyph(int rune, float size, float outline = 0, float blur = 0)
    {
        if (size > LargestSize)
        {
            // At size 440 the stretch is 2: an outline of 4 is drawn as 2 at size 220, and
            // doubling the rectangle brings it back to 4.
            float stretch = size / LargestSize;
            Glyph smaller = Glyph(rune, LargestSize, outline / stretch, blur / stretch);
            Rect at = smaller.At;
            return smaller with { At = new(at.X * stretch, at.Y * stretch, at.Width * stretch, at.Height * stretch) };
        }
        if (!drawn.TryGetValue((rune, size, outline, blur), out Glyph glyph))
            drawn[(rune, size, outline, blur)] = glyph = Draw(rune, size, outline, blur);
        return glyph;
    }

    Glyph Draw(int rune, float size, float outline, float blur)
    {
        Shape shape = Find(rune);
        using SKFont font = Sized(faces[shape.Face], size);
        using SKPath? path = font.GetGlyphPath(shape.Id);
        if (path == null || path.IsEmpty)
            return default;

        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        if (outline > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            // A stroke is centred on the contour, so twice the width puts the full outline
            // outside.
            paint.StrokeWidth = 2 * outline;
        }
        if (blur > 0)
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2);

        SKRect bounds = path.TightBounds;
        // The blur's sigma is half of blur, so 1.5 times blur is three sigmas: outline 2 and blur
        // 4 reach 2 + 6 + 1 = 9 pixels.
        float reach = outline + 1.5f * blur + 1;
        int left = (int)MathF.Floor(bounds.Left - reach), top = (int)MathF.Floor(bounds.Top - reach);
        int width = (int)MathF.Ceiling(bounds.Right + reach) - left, height = (int)MathF.Ceiling(bounds.Bottom + reach) - top;

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            canvas.Translate(-left, -top);
            canvas.DrawPath(path, paint);
        }
        (Texture sheet, Rect uv) = sheets.Add(width, height, bitmap.GetPixelSpan());
        // Turns y upwards from the baseline: top -30 and height 40 give a lower edge at -10.
        return new(sheet, new(left, -(top + height), width, height), uv);
    }
}
