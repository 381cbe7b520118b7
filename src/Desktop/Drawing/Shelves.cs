/*
 * Divides a page into equal columns and stacks shelves in each from the top down. TryTake cuts a
 * rectangle from the first gap of a shelf that is wide enough; GiveBack returns it, joins it with
 * neighbouring gaps and drops empty shelves from the column's lower end. Callers must give back
 * the same x, y and width that they took.
 */
namespace Beaconry.Desktop;

/// <summary>Finds places for rectangles on a page, row by row in a few columns, and takes them back.</summary>
sealed class Shelves(int width, int height, int columns = 1)
{
    const int Step = 8;

    /// <summary>
    /// Top is in page pixels, but the spans in Free count from the column's left edge. They stay in
    /// order, and touching ones are joined.
    /// </summary>
    sealed record Shelf(int Column, int Top, int Height)
    {
        public readonly List<(int From, int To)> Free = [];
    }

    readonly List<Shelf> shelves = [];
    readonly int[] tops = new int[columns];
    readonly int columnWidth = width / columns;

    public bool TryTake(int width, int height, out int x, out int y)
    {
        x = y = 0;
        // A height of 30 becomes 32, and the first search then takes shelves up to 32 + 8 + 8 = 48
        // high.
        height = (height + Step - 1) / Step * Step;
        // A little too high is fine; much too high only when there is no room for a new row.
        Shelf? shelf = Fitting(width, height, height + height / 4 + Step) ?? NewShelf(width, height) ?? Fitting(width, height, int.MaxValue);
        if (shelf == null)
            return false;

        // Finds one for certain: Fitting has checked for it, and a new shelf starts as one span of
        // the full column.
        int free = shelf.Free.FindIndex(span => span.To - span.From >= width);
        (int from, int to) = shelf.Free[free];
        if (from + width == to)
            shelf.Free.RemoveAt(free);
        else
            shelf.Free[free] = (from + width, to);
        (x, y) = (shelf.Column * columnWidth + from, shelf.Top);
        return true;
    }

    public void GiveBack(int x, int y, int width)
    {
        int column = x / columnWidth;
        x -= column * columnWidth;
        List<(int From, int To)> free = shelves.First(shelf => shelf.Column == column && shelf.Top == y).Free;
        int at = free.FindIndex(span => span.From > x);
        at = at < 0 ? free.Count : at;
        free.Insert(at, (x, x + width));
        // With (0, 10) and (30, 1024) free, giving back 10 to 30 joins the right one, then the
        // left: (0, 1024).
        if (at + 1 < free.Count && free[at + 1].From == free[at].To)
        {
            free[at] = (free[at].From, free[at + 1].To);
            free.RemoveAt(at + 1);
        }
        if (at > 0 && free[at - 1].To == free[at].From)
        {
            free[at - 1] = (free[at - 1].From, free[at].To);
            free.RemoveAt(at);
        }
        // Shelves are added downwards, so a column's last is its lowest. An empty one higher up
        // waits until those below it are gone.
        while (shelves.FindLast(shelf => shelf.Column == column) is { Free: [(0, var end)] } last && end == columnWidth)
        {
            tops[column] = last.Top;
            shelves.Remove(last);
        }
    }

    Shelf? Fitting(int width, int height, int highest)
    {
        Shelf? best = null;
        foreach (Shelf shelf in shelves)
            if (shelf.Height >= height && shelf.Height <= highest && (best == null || shelf.Height < best.Height)
                && shelf.Free.Exists(span => span.To - span.From >= width))
                best = shelf;
        return best;
    }

    Shelf? NewShelf(int width, int rowHeight)
    {
        // The least filled column: a shelf that doesn't fit here fits in none.
        int column = Array.IndexOf(tops, tops.Min());
        if (width > columnWidth || tops[column] + rowHeight > height)
            return null;
        var shelf = new Shelf(column, tops[column], rowHeight);
        shelf.Free.Add((0, columnWidth));
        shelves.Add(shelf);
        tops[column] += rowHeight;
        return shelf;
    }
}
