/*
 * Packs glyph pictures onto square sheets that lie on the shared picture pages. GlyphSheets.Add
 * puts a glyph on the newest sheet, or on a new one when that is full, and returns the sheet's
 * texture with the glyph's part of it. The pixels at first reach only the sheet's copy in memory;
 * Upload sends the changed rows to the page and must run before a frame that shows the glyph is
 * drawn.
 */
using Engine;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Beaconry.Desktop;

/// <summary>Square parts of the picture pages on which glyphs gather; what a frame adds to a sheet is uploaded in one go.</summary>
sealed class GlyphSheets(Pages pages)
{
    // Letters of one word that came from several pages would each need a call of their own. Four sheets just fit a page's column.
    const int SheetsInRow = 2, SheetsTogether = SheetsInRow * SheetsInRow;

    readonly List<GlyphSheet> sheets = [];
    /// <summary>
    /// The square of four sheets reserved last; NextPlace hands out its quarters in turn.
    /// </summary>
    Place? room;

    public (Texture Sheet, Rect Uv) Add(int width, int height, ReadOnlySpan<byte> rgba)
    {
        // Only the newest sheet is tried, so gaps left on older ones stay empty.
        if (sheets is not [.., var last] || !last.TryAdd(width, height, rgba, out Rect uv))
        {
            last = new(NextPlace());
            sheets.Add(last);
            // A fresh sheet has all its room free, so a second refusal means that the glyph fits
            // on none.
            if (!last.TryAdd(width, height, rgba, out uv))
                throw new ArgumentException($"A glyph of {width} x {height} pixels is larger than a sheet");
        }
        return (last.Texture, uv);
    }

    Place NextPlace()
    {
        // Which quarter comes next: number 3 lies one side to the right and one down, at (504,
        // 504) from the corner of the room. After four sheets the count is back at 0 and a new
        // room is reserved.
        int number = sheets.Count % SheetsTogether;
        if (number == 0 || room == null)
            room = pages.Reserve(SheetsInRow * GlyphSheet.Side, SheetsInRow * GlyphSheet.Side);
        Rectangle at = new(room.At.X + number % SheetsInRow * GlyphSheet.Side, room.At.Y + number / SheetsInRow * GlyphSheet.Side, GlyphSheet.Side, GlyphSheet.Side);
        return new(room.Page, at, at);
    }

    public void Upload()
    {
        foreach (GlyphSheet sheet in sheets)
            sheet.Upload();
    }
}

sealed class GlyphSheet
{
    public const int Side = 504;

    readonly Shelves shelves = new(Side, Side);
    /// <summary>
    /// The whole sheet stays in memory, so that Upload can send full rows, earlier glyphs in them
    /// included.
    /// </summary>
    readonly byte[] rgba = new byte[Side * Side * 4];
    readonly Place place;
    /// <summary>
    /// Rows changed since the last upload, the end not included; a start at Side and an end at 0
    /// mean none.
    /// </summary>
    int dirtyFrom = Side, dirtyTo;

    public GlyphSheet(Place place)
    {
        this.place = place;
        place.Tell(Texture);
    }

    public Texture Texture { get; } = new("glyphs", new(Side, Side));

    public bool TryAdd(int width, int height, ReadOnlySpan<byte> glyph, out Rect uv)
    {
        uv = default;
        if (!shelves.TryTake(width, height, out int x, out int y))
            return false;
        // Copies row by row, four bytes a pixel: the first row of a glyph at x = 10, y = 2 goes to
        // byte (2 * 504 + 10) * 4 = 4072.
        for (int row = 0; row < height; row++)
            glyph.Slice(row * width * 4, width * 4).CopyTo(rgba.AsSpan(((y + row) * Side + x) * 4));
        // Widens one range over all new glyphs: rows 0 to 20 and 100 to 120 are later sent as 0 to
        // 120.
        dirtyFrom = Math.Min(dirtyFrom, y);
        dirtyTo = Math.Max(dirtyTo, y + height);
        uv = new((float)x / Side, (float)y / Side, (float)width / Side, (float)height / Side);
        return true;
    }

    public void Upload()
    {
        if (dirtyTo <= dirtyFrom)
            return;
        // Full rows let the array be sent as it lies, from the first changed row on; the range is
        // then emptied, so an unchanged sheet costs nothing in the next frame.
        place.Page.Write(new(place.At.X, place.At.Y + dirtyFrom, Side, dirtyTo - dirtyFrom), rgba, dirtyFrom * Side * 4);
        (dirtyFrom, dirtyTo) = (Side, 0);
    }
}
