using System.Numerics;

namespace Engine;

/// <summary>A loaded picture. Its size is the picture's own, whatever resolution it is drawn in.</summary>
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
}

/// <summary>A part of a texture, in its pixels from the lower left corner, with the point it turns about as a share of its size.</summary>
public sealed class Sprite(Texture texture, Rect region, Vector2 pivot)
{
    public Sprite(Texture texture) : this(texture, new(0, 0, texture.Width, texture.Height), new(0.5f)) { }

    public Texture Texture => texture;
    public Rect Region => region;
    public Vector2 Pivot => pivot;
    public Vector2 Size => region.Size;

    /// <summary>The region in texture coordinates, y down as pictures are stored.</summary>
    public Rect Uv => new(region.X / texture.Width, 1 - region.Top / texture.Height, region.Width / texture.Width, region.Height / texture.Height);
}
