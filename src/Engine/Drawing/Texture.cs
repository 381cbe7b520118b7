using System.Numerics;

namespace Engine;

/// <summary>A loaded picture. Its size is the picture's own, whatever resolution it is drawn in.</summary>
[ReadBy(typeof(TextureReader))]
public sealed class Texture(string name, TextureData data)
{
    public string Name => name;
    public int Width => data.Width;
    public int Height => data.Height;

    /// <summary>Whether coordinates beyond the edge start over; such a texture gets a page of its own.</summary>
    public bool Repeat { get; set; }

    /// <summary>What the host read of the file, and what it made of it to draw. The engine never looks inside.</summary>
    public TextureData Data => data;
    public object? Handle { get; set; }

    /// <summary>The texture that the host packed this one into, itself by default. Pictures on one page share a draw call.</summary>
    public Texture Page { get => field ?? this; set; }

    /// <summary>The place on the page in texture coordinates from its upper left corner.</summary>
    public Rect OnPage { get; set; } = new(0, 0, 1, 1);

    /// <summary>The part that lies on the page, in the coordinates of a <see cref="Mesh"/>. What is clear may be missing there.</summary>
    public Rect Held { get; set; } = new(0, 0, 1, 1);

    /// <summary>Somebody draws more of it than what is held, so the host must place all of it.</summary>
    public bool IsDrawnWhole { get; private set; }

    /// <summary>A place in a page where it is white and opaque: plain colours are drawn from there without a batch of their own.</summary>
    public Vector2? White { get; set; }

    /// <summary>
    /// The most screen pixels that one of the picture's own pixels was drawn with since the host last set it to 0:
    /// so it knows how finely a drawing must be rasterised.
    /// </summary>
    public float Magnified { get; set; }

    /// <summary>The part of a region that isn't clear, both in the coordinates of a <see cref="Mesh"/>; empty when there is nothing to draw.</summary>
    public Rect Shown(Rect uv) => Repeat || data.Coverage == null ? uv : data.Coverage.Shown(uv);

    /// <summary>A clear part inside of a region, in the same coordinates.</summary>
    public Rect Hole(Rect uv) => Repeat || data.Coverage == null ? default : data.Coverage.Hole(uv);

    /// <summary>Has the host place the texture before it is drawn, and once more when the place is too small for these points.</summary>
    internal void Prepare(IHost host, ReadOnlySpan<Mesh.Point> points)
    {
        if (!isPrepared)
            host.Prepare(this);
        isPrepared = true;
        if (IsDrawnWhole || Repeat || Held == new Rect(0, 0, 1, 1))
            return;
        const float Rounding = 1e-3f;
        Vector2 min = Held.Min - new Vector2(Rounding), max = Held.Max + new Vector2(Rounding);
        foreach (ref readonly Mesh.Point point in points)
        {
            if (Vector2.Clamp(point.Uv, min, max) == point.Uv)
                continue;
            IsDrawnWhole = true;
            host.Prepare(this);
            return;
        }
    }

    bool isPrepared;
    internal TextureEnd? End;
}

/// <summary>A part of a texture, in its pixels from the lower left corner, with the point it turns about as a share of its size.</summary>
[ReadBy(typeof(SpriteReader))]
public sealed class Sprite(Texture texture, Rect region, Vector2 pivot)
{
    public Sprite(Texture texture) : this(texture, new(0, 0, texture.Width, texture.Height), new(0.5f)) { }

    public Texture Texture => texture;
    public Rect Region => region;
    public Vector2 Pivot => pivot;
    public Vector2 Size => region.Size;

    /// <summary>The region in the coordinates of a <see cref="Mesh"/>: 0 to 1 over the whole texture, y up.</summary>
    public Rect Uv => new(region.X / texture.Width, region.Y / texture.Height, region.Width / texture.Width, region.Height / texture.Height);
}
