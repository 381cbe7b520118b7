using System.Collections.Concurrent;
using System.Numerics;
using Microsoft.Xna.Framework.Graphics;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Beaconry.Desktop;

/// <summary>Packs pictures into few textures, so that a whole screen is drawn in a handful of calls.</summary>
sealed class Pages(GraphicsDevice device) : IDisposable
{
    // An upload takes about a millisecond a megabyte: pictures that nobody sees yet must not cost a frame.
    const int BytesPerFrame = 3 << 20;

    // Edge pixels are repeated around a picture, so that its neighbours on the page don't shine through.
    const int Border = 1;

    readonly ConcurrentQueue<Piece> arrived = new();
    readonly List<Page> shared = [];

    // A picture that was given another place still lies at its old one in the list that is being drawn.
    List<Place> left = [], leaving = [];
    bool hasDrawn;

    /// <summary>From any thread: the piece gets its place in one of the next frames, or when it is first drawn.</summary>
    public void Expect(Piece piece) => arrived.Enqueue(piece);

    public void PlaceSome()
    {
        // A page takes a while to make. The first one is there before its pictures are, but the window opens before it.
        if (hasDrawn && shared.Count == 0)
            AddPage();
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
        else if (texture.Repeat && piece.Place is { Page.IsShared: true } || texture.IsDrawnWhole)
            Settle(piece, piece.Read());
        else
            piece.Place!.Tell(texture);
    }

    void Settle(Piece piece, Pixels pixels)
    {
        Free(piece);
        piece.Pixels = null;
        Rectangle part = piece.PartOf(pixels);
        bool isShared = piece.Texture is not { Repeat: true } && Math.Max(part.Width, part.Height) + 2 * Border <= Page.LargestSide;
        int border = isShared ? Border : 0;
        Place place = isShared ? Reserve(part.Width, part.Height) : Own(part.Width, part.Height);
        place.Page.Whole.Repeat = piece.Texture is { Repeat: true };
        Rectangle at = place.At;
        at.Inflate(border, border);
        part.Inflate(border, border);
        place.Page.Write(at, Cut(pixels, part));
        piece.Place = place with { Picture = new(at.X - part.X, at.Y - part.Y, pixels.Width, pixels.Height) };
        if (piece.Texture != null)
            piece.Place.Tell(piece.Texture);
    }

    /// <summary>Beyond the edge the picture's last pixels go on.</summary>
    static byte[] Cut(Pixels pixels, Rectangle part)
    {
        if (part == new Rectangle(0, 0, pixels.Width, pixels.Height))
            return pixels.Rgba;
        byte[] cut = new byte[part.Width * part.Height * 4];
        int left = Math.Max(0, part.X), right = Math.Min(pixels.Width, part.Right);
        for (int y = 0; y < part.Height; y++)
        {
            int row = Math.Clamp(part.Y + y, 0, pixels.Height - 1) * pixels.Width;
            ReadOnlySpan<byte> from = pixels.Rgba.AsSpan((row + left) * 4, (right - left) * 4);
            Span<byte> to = cut.AsSpan(y * part.Width * 4, part.Width * 4);
            from.CopyTo(to[((left - part.X) * 4)..]);
            if (left > part.X)
                from[..4].CopyTo(to);
            if (right < part.Right)
                from[^4..].CopyTo(to[^4..]);
        }
        return cut;
    }

    Place Own(int width, int height)
    {
        var whole = new Rectangle(0, 0, width, height);
        return new(new(new(device, width, height), shared: false), whole, whole);
    }

    /// <summary>Room on a shared page, with the border around it.</summary>
    public Place Reserve(int width, int height)
    {
        int x = 0, y = 0;
        // What is loaded together is drawn together: it stays on one page as long as that has room.
        Page? page = shared.FindLast(candidate => candidate.TryTake(width + 2 * Border, height + 2 * Border, out x, out y));
        if (page == null)
        {
            page = AddPage();
            page.TryTake(width + 2 * Border, height + 2 * Border, out x, out y);
        }
        Rectangle at = new(x + Border, y + Border, width, height);
        return new(page, at, at);
    }

    Page AddPage()
    {
        var page = new Page(new(device, Page.Side, Page.Side), shared: true);
        // A white corner for graphics without a picture.
        page.TryTake(4, 4, out int x, out int y);
        page.Write(new(x, y, 4, 4), [.. Enumerable.Repeat((byte)255, 4 * 4 * 4)]);
        page.Whole.White = new Vector2(x + 2, y + 2) / Page.Side;
        shared.Add(page);
        return page;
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
                place.Page.GiveBack(place.At.X - Border, place.At.Y - Border, place.At.Width + 2 * Border);
            else
                place.Page.Dispose();
        }
        left.Clear();
        (left, leaving) = (leaving, left);
        hasDrawn = true;
    }

    public void Dispose()
    {
        foreach (Page page in shared)
            page.Dispose();
    }
}
