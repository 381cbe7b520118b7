using System.Numerics;

namespace Engine;

/// <summary>Everything in which one machine differs from another. Called on the game's thread unless said otherwise.</summary>
public interface IHost
{
    /// <summary>The window's size in pixels.</summary>
    Vector2 Screen { get; }

    /// <summary>The part of the screen that nothing covers, in pixels from the lower left corner.</summary>
    Rect SafeArea { get; }

    /// <summary>Setting it asks for a window of the other shape.</summary>
    bool Portrait { get; set; }

    /// <summary>Whether anybody looks: without it the engine makes no meshes and no draw list.</summary>
    bool ShowsPicture { get; }

    DateTime UtcNow { get; }
    bool NetworkReachable { get; }
    string DataFolder { get; }
    string Version { get; }
    string Clipboard { get; set; }

    /// <summary>Moves what pointer, keys and keyboard text did since the last frame into the state.</summary>
    void Read(InputState into);

    /// <summary>On a worker thread. The pixels of a picture file of this size; without a window the size is enough. Throws on a broken file.</summary>
    TextureData ReadTexture(string name, ReadOnlyMemory<byte> file, int width, int height);

    /// <summary>The glyphs of a font file (an address in the content folder), with the files that fill its gaps.</summary>
    IGlyphs Glyphs(string font);

    /// <summary>
    /// Called before a texture is first drawn: the host may put it on a page (<see cref="Texture.Page"/>).
    /// Once more when it becomes <see cref="Texture.IsDrawnWhole"/>.
    /// </summary>
    void Prepare(Texture texture);

    void Draw(DrawList list);

    /// <summary>The picture last drawn, as a texture of the given size.</summary>
    Texture Capture(int width, int height);

    /// <summary>A texture that nothing uses any more.</summary>
    void Free(Texture texture);

    /// <summary>Opens a web address outside of the game.</summary>
    void Open(string address);
    void Quit();
}

/// <summary>A decoded picture. The size is the picture's own, whatever resolution the pixels have.</summary>
/// <param name="Pixels">What the host wants to keep of it until it draws: its own business; null without a window.</param>
/// <param name="Coverage">Where it shows anything; null is everywhere.</param>
public sealed record TextureData(int Width, int Height, object? Pixels = null, Coverage? Coverage = null);

/// <summary>
/// A glyph's picture, white and premultiplied, at a place relative to the pen on the baseline, in pixels, y up.
/// Its place on the page is in texture coordinates from the upper left corner. No page: nothing to draw.
/// </summary>
public record struct Glyph(Texture? Page, Rect At, Rect Uv);

/// <summary>One font at any size. Sizes and measures are pixels.</summary>
public interface IGlyphs
{
    float Ascent(float size);
    float LineHeight(float size);
    float Advance(int rune, float size);
    float Kerning(int left, int right, float size);

    /// <summary>The glyph alone, or its silhouette for an outline or a shadow. Asked for whole or half sizes only, to keep the pages small.</summary>
    /// <param name="outline">How far the silhouette reaches beyond the glyph on each side, with round corners.</param>
    /// <param name="blur">How soft the silhouette's edge is.</param>
    Glyph Glyph(int rune, float size, float outline = 0, float blur = 0);
}
