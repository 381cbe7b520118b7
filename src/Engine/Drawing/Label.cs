using System.Globalization;
using System.Numerics;

namespace Engine;

public enum Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

/// <summary>
/// Text with two colours from top to bottom, outline and soft shadow. The look comes from the style; single values can be
/// set over it. Parts of the text may be coloured with "&lt;color=#ffd85e&gt;...&lt;/color&gt;".
/// </summary>
public class Label : Graphic
{
    static readonly TextStyle plain = new();

    readonly TextLayout layout = new();
    char[] letters = [];
    int length;
    string? text = "";
    bool isUnread = true;
    TextStyle? style;
    Font? font;
    float? fontSize;
    Align align = Align.Center;
    bool wrap, bestFit;
    Color? top, bottom, outline, shadow;
    float? outlineWidth, spacing;

    // Glyphs are drawn for this many pixels of a unit, and stay so while the label is being zoomed.
    float raster, lastScale;
    int framesAtRest, lastPlace;

    public TextStyle? Style { get => style; set => SetText(ref style, value); }

    public string Text
    {
        get => text ??= new(letters, 0, length);
        set
        {
            value ??= "";
            if (Show(value))
                text = value;
        }
    }

    public Font? Font
    {
        get => font ?? style?.Font;
        set
        {
            if (value != Font)
                SetText(ref font, value);
        }
    }

    public float FontSize
    {
        get => fontSize ?? Look.Size;
        set
        {
            if (value != FontSize)
                Set(ref fontSize, value);
        }
    }

    public Align Align { get => align; set => Set(ref align, value); }

    /// <summary>Breaks lines that are wider than the rectangle; otherwise they reach beyond it.</summary>
    public bool Wrap { get => wrap; set => Set(ref wrap, value); }

    /// <summary>Makes the text smaller until it fits.</summary>
    public bool BestFit { get => bestFit; set => Set(ref bestFit, value); }

    // Null leaves it to the style.
    public Color? Top { get => top; set => Set(ref top, value); }
    public Color? Bottom { get => bottom; set => Set(ref bottom, value); }
    public Color? Outline { get => outline; set => Set(ref outline, value); }
    public float? OutlineWidth { get => outlineWidth; set => Set(ref outlineWidth, value); }
    public Color? Shadow { get => shadow; set => Set(ref shadow, value); }
    public float? Spacing { get => spacing; set => SetText(ref spacing, value); }

    /// <summary>What players wrote has no marks.</summary>
    internal bool IsPlain { get; set; }

    TextStyle Look => style ?? plain;
    Font DrawnFont => Font ?? Game.Painter.DefaultFont;
    float Gap => spacing ?? Look.Spacing;
    float LineStep => DrawnFont.LineHeight * Look.LineSpacing;

    /// <summary>The space that the text needs at its font size, broken at the rectangle's width if it wraps.</summary>
    public Vector2 PreferredSize
    {
        get
        {
            Read();
            float size = FontSize;
            layout.Break(WidthLimit(size), Gap);
            return new Vector2(layout.Width, layout.Lines.Length * LineStep) * size;
        }
    }

    /// <summary>Shows grouped digits in equal cells without any garbage: for rolling numbers.</summary>
    public void SetNumber(ulong value)
    {
        Span<char> digits = stackalloc char[32];
        value.TryFormat(digits, out int count, "N0", CultureInfo.InvariantCulture);
        Show(digits[..count]);
    }

    /// <summary>The same as setting <see cref="Text"/>, for callers that have no string.</summary>
    /// <returns>Whether the text is another one than before.</returns>
    public bool Show(ReadOnlySpan<char> value)
    {
        if (value.SequenceEqual(letters.AsSpan(0, length)))
            return false;
        if (value.Length > letters.Length)
            letters = new char[Math.Max(16, value.Length)];
        value.CopyTo(letters);
        length = value.Length;
        text = null;
        isUnread = true;
        Redraw();
        Node?.Parent?.Placer?.ChildChanged(Node);
        return true;
    }

    void SetText<T>(ref T field, T value)
    {
        isUnread = true;
        Set(ref field, value);
    }

    void Read()
    {
        if (!isUnread)
            return;
        isUnread = false;
        layout.Read(letters.AsSpan(0, length), DrawnFont, Gap, !IsPlain);
    }

    float WidthLimit(float size) => wrap && Node.Size.X > 0 ? Node.Size.X / size : float.MaxValue;

    /// <summary>Breaks the lines and gives the font size that is drawn.</summary>
    float Arrange(Vector2 room)
    {
        float size = FitSize(room);
        if (wrap && (int)align % 3 == 1 && layout.Lines.Length > 1)
            Balance(WidthLimit(size));
        return size;
    }

    /// <summary>Centred lines of like length read better than a full one over a single word.</summary>
    void Balance(float widest)
    {
        int lines = layout.Lines.Length;
        bool breaksWord = layout.BreaksWord;
        float tooNarrow = widest / 3, good = widest;
        while (good - tooNarrow > 0.25f)
        {
            float half = (good + tooNarrow) / 2;
            layout.Break(half, Gap);
            if (layout.Lines.Length > lines || layout.BreaksWord && !breaksWord)
                tooNarrow = half;
            else
                good = half;
        }
        layout.Break(good, Gap);
    }

    float FitSize(Vector2 room)
    {
        float size = FontSize;
        layout.Break(WidthLimit(size), Gap);
        if (!bestFit || room.X <= 0 || Fits(size, room))
            return size;
        if (!wrap)
            return size * Math.Min(room.X / Math.Max(1e-3f, layout.Width * size), room.Y <= 0 ? 1 : Math.Min(1, room.Y / (HeightOf(layout.Lines.Length) * size)));
        float tooLarge = size, good = 1;
        while (tooLarge - good > 0.5f)
        {
            float half = (tooLarge + good) / 2;
            layout.Break(WidthLimit(half), Gap);
            if (Fits(half, room))
                good = half;
            else
                tooLarge = half;
        }
        layout.Break(WidthLimit(good), Gap);
        return good;
    }

    float HeightOf(int lines) => 1 + (lines - 1) * LineStep;

    bool Fits(float size, Vector2 room) => !layout.BreaksWord
        && layout.Width * size <= room.X + 0.01f
        && (room.Y <= 0 || HeightOf(layout.Lines.Length) * size <= room.Y + 0.01f);

    internal override bool IsTooCoarse(float scale)
    {
        bool atRest = MathF.Abs(scale - lastScale) < scale * 1e-4f;
        lastScale = scale;
        framesAtRest = atRest ? framesAtRest + 1 : 0;
        // Most texts come to rest at full size, so a window that pops up has its glyphs ready.
        float wanted = raster == 0 ? Math.Max(scale, 1 / Game.UnitsPerPixel)
            : framesAtRest > 3 || scale > raster * 1.5f ? scale
            : raster;
        if (MathF.Abs(wanted - raster) < wanted * 1e-3f)
            return false;
        raster = wanted;
        return true;
    }

    /// <summary>Puts a text that stands still on whole pixels.</summary>
    internal override void Settle(ref Matrix3x2 place)
    {
        int version = Node.PlaceVersion;
        if (version == lastPlace && place.M12 == 0 && place.M21 == 0 && MathF.Abs(place.M11 - raster) < 1e-3f)
        {
            place.M31 = MathF.Round(place.M31);
            place.M32 = MathF.Round(place.M32);
        }
        lastPlace = version;
    }

    protected override void Fill(Mesh mesh)
    {
        if (length == 0)
            return;
        Read();
        Rect room = Node.Rect;
        Font drawn = DrawnFont;
        TextStyle look = Look;
        float size = Arrange(room.Size), pixels = size * raster;
        // Few different sizes keep the glyph pages small; the difference is less than can be seen.
        pixels = pixels < 24 ? MathF.Max(2, MathF.Round(pixels * 2)) / 2 : MathF.Round(pixels);
        float edge = outlineWidth ?? look.OutlineWidth;
        edge = edge <= 0 ? 0 : Quarter(Math.Max(edge * size, look.OutlineAtLeast) * raster);
        Color under = shadow ?? look.Shadow, around = outline ?? look.Outline;
        if (under.A > 0)
            AddLayer(mesh, drawn, room, size, pixels, edge, Quarter(look.ShadowBlur * pixels), -look.ShadowDrop * size, under, under, false);
        if (edge > 0 && around.A > 0)
            AddLayer(mesh, drawn, room, size, pixels, edge, 0, 0, around, around, false);
        AddLayer(mesh, drawn, room, size, pixels, 0, 0, 0, top ?? look.Top, bottom ?? look.Bottom, true);
    }

    /// <summary>The middle of the line before a letter of the first line, and how high the letters are.</summary>
    internal (Vector2 At, float Height) PlaceBefore(int letter)
    {
        Read();
        Rect room = Node.Rect;
        float size = Arrange(room.Size);
        (float x, float y) = StartOf(layout.Lines[0], room, size);
        foreach (TextLayout.Letter before in layout.Letters[..Math.Min(letter, layout.Letters.Length)])
            x += before.Width * size;
        return (new(x, y + DrawnFont.CapHeight * size / 2), size);
    }

    /// <summary>Where the pen begins, if it is the first line.</summary>
    (float X, float Y) StartOf(TextLayout.Line line, Rect room, float size)
    {
        int rest = layout.Lines.Length - 1;
        float width = line.Width * size, step = LineStep * size;
        float x = ((int)align % 3) switch
        {
            0 => room.X,
            1 => room.Center.X - width / 2,
            _ => room.Right - width,
        };
        float y = ((int)align / 3) switch
        {
            0 => room.Top - DrawnFont.Ascent * size,
            1 => room.Center.Y + rest * step / 2 - DrawnFont.CapHeight * size / 2,
            _ => room.Y + rest * step + (DrawnFont.LineHeight - DrawnFont.Ascent) * size,
        };
        return (x, y);
    }

    static float Quarter(float pixels) => MathF.Round(pixels * 4) / 4;

    void AddLayer(Mesh mesh, Font drawn, Rect room, float size, float pixels, float edge, float blur, float lift, Color high, Color low, bool marked)
    {
        float cap = drawn.CapHeight * size, down = -lift;
        foreach (TextLayout.Line line in layout.Lines)
        {
            (float x, float y) = StartOf(line, room, size);
            y = MathF.Round((y - down) * raster) / raster;
            down += LineStep * size;
            foreach (ref readonly TextLayout.Letter letter in layout.Letters[line.First..line.End])
            {
                Glyph glyph = drawn.Glyphs.Glyph(letter.Rune, pixels, edge, blur);
                if (glyph.Page != null)
                {
                    float pen = MathF.Round((x + letter.Shift * size) * raster) / raster;
                    Rect at = new(pen + glyph.At.X / raster, y + glyph.At.Y / raster, glyph.At.Width / raster, glyph.At.Height / raster);
                    (Color first, Color last) = marked && letter.Color >= 0 ? (layout.Colors[letter.Color], layout.Colors[letter.Color]) : (high, low);
                    mesh.Use(glyph.Page);
                    mesh.Quad(at, new(glyph.Uv.X, 1 - glyph.Uv.Top, glyph.Uv.Width, glyph.Uv.Height), Shade(first, last, at.Top - y, cap), Shade(first, last, at.Y - y, cap));
                }
                x += letter.Width * size;
            }
        }
    }

    /// <summary>The colour at a height above the baseline.</summary>
    static uint Shade(Color high, Color low, float height, float cap) =>
        Mesh.Pack(high == low ? high : Color.Lerp(low, high, Math.Clamp(height / (cap * 0.9f), 0, 1)));
}
