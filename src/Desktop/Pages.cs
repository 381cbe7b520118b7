using System.Collections.Concurrent;
using System.Numerics;
using Engine;
using Microsoft.Xna.Framework.Graphics;

namespace Beaconry.Desktop;

/// <summary>Packs pictures into few textures, so that a whole screen is drawn in a handful of calls.</summary>
sealed class Pages(GraphicsDevice device) : IDisposable
{
    // An upload takes about a millisecond a megabyte: pictures that nobody sees yet must not cost a frame.
    const int BytesPerFrame = 3 << 20;
    const int LargestShared = 1100;

    // Edge pixels are repeated around a picture, so that its neighbours on the page don't shine through.
    const int Border = 1;

    readonly ConcurrentQueue<Piece> arrived = new();
    readonly List<Page> shared = [];

    // A picture that was given another place still lies at its old one in the list that is being drawn.
    List<Place> left = [], leaving = [];

    /// <summary>From any thread: the piece gets its place in one of the next frames, or when it is first drawn.</summary>
    public void Expect(Piece piece) => arrived.Enqueue(piece);

    public void PlaceSome()
    {
        for (int bytes = 0; bytes < BytesPerFrame && arrived.TryDequeue(out Piece? piece);)
        {
            if (piece.IsFree || piece.Pixels is not { } pixels)
                continue;
            bytes += pixels.Rgba.Length;
            Settle(piece, pixels);
        }
    }

    /// <summary>Tells the texture where its picture lies; uploads it at once when that hasn't happened.</summary>
    public void Prepare(Engine.Texture texture, Piece piece)
    {
        piece.Texture = texture;
        if (piece.Pixels is { } pixels)
            Settle(piece, pixels);
        else if (texture.Repeat && piece.Place is { Page.IsShared: true } place)
            Settle(piece, new(place.Width, place.Height, place.Page.Read(place.X, place.Y, place.Width, place.Height)));
        else
            piece.Place!.Tell(texture);
    }

    void Settle(Piece piece, Pixels pixels)
    {
        Free(piece);
        piece.Pixels = null;
        if (piece.Texture is { Repeat: true } || pixels.Width > LargestShared || pixels.Height > LargestShared)
        {
            piece.Place = new(new(new(device, pixels.Width, pixels.Height), shared: false), 0, 0, pixels.Width, pixels.Height);
            piece.Place.Page.Write(0, 0, pixels.Width, pixels.Height, pixels.Rgba);
            piece.Place.Page.Whole.Repeat = piece.Texture is { Repeat: true };
        }
        else
        {
            piece.Place = Reserve(pixels.Width, pixels.Height);
            piece.Place.Page.Write(piece.Place.X - Border, piece.Place.Y - Border, pixels.Width + 2 * Border, pixels.Height + 2 * Border, Framed(pixels));
        }
        if (piece.Texture != null)
            piece.Place.Tell(piece.Texture);
    }

    static byte[] Framed(Pixels pixels)
    {
        int width = pixels.Width + 2 * Border, stride = pixels.Width * 4;
        byte[] framed = new byte[width * (pixels.Height + 2 * Border) * 4];
        for (int y = -Border; y < pixels.Height + Border; y++)
        {
            ReadOnlySpan<byte> from = pixels.Rgba.AsSpan(Math.Clamp(y, 0, pixels.Height - 1) * stride, stride);
            Span<byte> to = framed.AsSpan((y + Border) * width * 4, width * 4);
            from.CopyTo(to[(Border * 4)..]);
            from[..4].CopyTo(to);
            from[^4..].CopyTo(to[^4..]);
        }
        return framed;
    }

    /// <summary>Room on a shared page, with the border around it.</summary>
    public Place Reserve(int width, int height)
    {
        int x = 0, y = 0;
        Page? page = shared.Find(candidate => candidate.TryTake(width + 2 * Border, height + 2 * Border, out x, out y));
        if (page == null)
        {
            shared.Add(page = new(new(device, Page.Side, Page.Side), shared: true));
            // A white corner for graphics without a picture.
            page.TryTake(4, 4, out x, out y);
            page.Write(x, y, 4, 4, [.. Enumerable.Repeat((byte)255, 4 * 4 * 4)]);
            page.Whole.White = new Vector2(x + 2, y + 2) / Page.Side;
            page.TryTake(width + 2 * Border, height + 2 * Border, out x, out y);
        }
        return new(page, x + Border, y + Border, width, height);
    }

    public void Free(Piece piece)
    {
        if (piece.Place is not { } place)
            return;
        piece.Place = null;
        leaving.Add(place);
    }

    /// <summary>A list was drawn: what had left its place before that one was made makes room for others.</summary>
    public void Drawn()
    {
        foreach (Place place in left)
        {
            if (place.Page.IsShared)
                place.Page.GiveBack(place.X - Border, place.Y - Border, place.Width + 2 * Border);
            else
                place.Page.Dispose();
        }
        left.Clear();
        (left, leaving) = (leaving, left);
    }

    public void Dispose()
    {
        foreach (Page page in shared)
            page.Dispose();
    }
}
