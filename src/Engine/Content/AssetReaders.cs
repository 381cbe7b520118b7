/*
 * Makes textures, sprites and fonts from an address. A texture's file is checked and decoded in
 * Prepare, on a worker thread, and Read wraps the result on the game's thread. A sprite asks for
 * the texture at its own address in Prepare and picks it up in Read.
 */
namespace Engine;

sealed class TextureReader : IContentReader
{
    const int MostPixels = 8192;

    /// <summary>
    /// Filled by Prepare only when the size is within bounds; Read relies on it.
    /// </summary>
    TextureData data = null!;

    public void Prepare(ContentValue value, ContentReading reading)
    {
        ReadOnlyMemory<byte> file = reading.Bytes;
        if (file.IsEmpty)
        {
            reading.Error(value, $"\"{reading.Address}\" is no picture");
            return;
        }
        (int width, int height) = PictureSize.Of(reading.Address, file);
        if (width is <= 0 or > MostPixels || height is <= 0 or > MostPixels)
            reading.Error(value, $"\"{reading.Address}\" is {width} x {height} large; a side may have 1 to {MostPixels}");
        else
            data = reading.Host.ReadTexture(reading.Address, file, width, height);
    }

    public object Read(ContentValue value, ContentReading reading)
    {
        Texture texture = new(reading.Address, data);
        texture.End = new(texture, Game.Current);
        return texture;
    }
}

sealed class SpriteReader : IContentReader
{
    public void Prepare(ContentValue value, ContentReading reading) => reading.Asset<Texture>(value, reading.Address);
    public object? Read(ContentValue value, ContentReading reading) => reading.Asset<Texture>(value, reading.Address) is { } texture ? new Sprite(texture) : null;
}

sealed class FontReader : IContentReader
{
    public object Read(ContentValue value, ContentReading reading) => new Font(reading.Address, reading.Host.Glyphs(reading.Address));
}

/// <summary>Goes when its texture goes, and tells the host.</summary>
sealed class TextureEnd(Texture texture, Game game)
{
    /// <summary>
    /// A finalizer runs on a thread of the garbage collector, so the freeing is posted to the game.
    /// </summary>
    ~TextureEnd() => game.Post(() => game.Host.Free(texture));
}
