using System.Numerics;

namespace Beaconry.Ui;

/// <summary>A character and the picture that stands for it.</summary>
/// <param name="offset">Moves the picture, in its own pixels.</param>
/// <param name="overrideWidth">Half the way to the next character; 0 takes the picture's width.</param>
public readonly record struct SpineAtlasFontKV(char c, string region, Vector2 offset, float overrideWidth);

/// <summary>Writes a text with pictures of a skeleton, so that numbers match the animated art around them.</summary>
public sealed class SpineAtlasFont : Graphic
{
    [Needed] public Skeleton atlasAsset = null!;

    /// <summary>The first entry of a character counts; characters without one are left out.</summary>
    public List<SpineAtlasFontKV> regionMap = [];

    /// <summary>Only left, middle and right count.</summary>
    public Align alignment = Align.Center;

    /// <summary>x is the gap after each character.</summary>
    public Vector2 space;
    public float fontScale = 1;
    public float charSpaceWidth = 20;

    /// <summary>Shrinks a text that is wider than the rectangle; no text gets larger than <see cref="bestFitMax"/>.</summary>
    public bool bestFit;
    public float bestFitMax = 1;

    /// <summary>Brightens what lies behind.</summary>
    public bool additive;

    string? _content;

    public string? content
    {
        get => _content;
        set
        {
            _content = value;
            Redraw();
        }
    }

    public SpineAtlasFontKV GetRegionFromChar(char c)
    {
        foreach (SpineAtlasFontKV entry in regionMap)
        {
            if (entry.c == c)
                return entry;
        }
        return default;
    }

    protected override void Fill(Mesh mesh)
    {
        if (string.IsNullOrEmpty(_content))
            return;
        if (bestFit)
            fontScale = Math.Min(fontScale, bestFitMax);
        float total = Measure(_content), scale = fontScale, fit = 1, room = Node.Rect.Width;
        if (bestFit && total > room)
        {
            fit = room / total;
            scale *= fit;
        }
        float x = ((int)alignment % 3) switch { 0 => 0, 1 => -0.5f * total * fit, _ => -total * fit };
        foreach (char c in _content)
        {
            if (c == ' ')
            {
                x += scale * charSpaceWidth;
                continue;
            }
            SpineAtlasFontKV entry = GetRegionFromChar(c);
            if (RegionOf(entry) is not { } region)
                continue;
            float half = scale * HalfWidth(entry, region);
            x += half;
            DrawRegion(mesh, region, x, 0, scale, entry.offset.X * scale, entry.offset.Y * scale);
            x += half + scale * space.X;
        }
    }

    // A blank is measured as wide as two, as the screens are laid out for it.
    float Measure(string text)
    {
        float total = 0;
        for (int i = 0; i < text.Length; i++)
        {
            SpineAtlasFontKV entry = GetRegionFromChar(text[i]);
            float half = text[i] == ' ' ? charSpaceWidth : RegionOf(entry) is { } region ? HalfWidth(entry, region) : 0;
            total += (2 * half + (i > 0 ? space.X : 0)) * fontScale;
        }
        return total;
    }

    Sprite? RegionOf(in SpineAtlasFontKV entry) => entry.region == null ? null : atlasAsset.Region(entry.region);

    static float HalfWidth(in SpineAtlasFontKV entry, Sprite region) => entry.overrideWidth > 0 ? entry.overrideWidth : region.Size.X;

    public void DrawRegion(Mesh mesh, Sprite region, float x, float y, float scale, float offsetX, float offsetY) =>
        SpineAtlasImage.DrawRegion(mesh, region, new(x + offsetX, y + offsetY), scale, additive);
}
