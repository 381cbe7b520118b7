/*
 * Divides the page from top to bottom into rows, each with a sorted list of its free spans.
 * TryTake cuts a rectangle from the left of a span that is wide enough; GiveBack returns it, joins
 * it with free neighbours and drops empty rows at the bottom. GiveBack needs the position that
 * TryTake gave out and the width it was asked for.
 */
namespace Beaconry.Desktop;

/// <summary>Finds places for rectangles on a square page, row by row, and takes them back.</summary>
sealed class Shelves(int side)
{
    const int Step = 8;

    sealed record Shelf(int Top, int Height)
    {
        public readonly List<(int From, int To)> Free = [];
    }

    readonly List<Shelf> shelves = [];
    int top;

    public bool TryTake(int width, int height, out int x, out int y)
    {
        x = y = 0;
        // Rounded up to steps of 8, so that pictures of nearly the same height share rows: 13
        // becomes 16, for which rows up to 28 high are tried first.
        height = (height + Step - 1) / Step * Step;
        // A little too high is fine; much too high only when there is no room for a new row.
        Shelf? shelf = Fitting(width, height, height + height / 4 + Step) ?? NewShelf(width, height) ?? Fitting(width, height, side);
        if (shelf == null)
            return false;

        // Found in each case, since Fitting and NewShelf only return rows with such a span.
        int free = shelf.Free.FindIndex(span => span.To - span.From >= width);
        (x, int to) = shelf.Free[free];
        y = shelf.Top;
        if (x + width == to)
            shelf.Free.RemoveAt(free);
        else
            shelf.Free[free] = (x + width, to);
        return true;
    }

    public void GiveBack(int x, int y, int width)
    {
        List<(int From, int To)> free = shelves.First(shelf => shelf.Top == y).Free;
        int at = free.FindIndex(span => span.From > x);
        at = at < 0 ? free.Count : at;
        free.Insert(at, (x, x + width));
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
        // Only the last row can go, since top marks where the next one begins.
        while (shelves is [.., { Free: [(0, var end)] } last] && end == side)
        {
            top = last.Top;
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

    Shelf? NewShelf(int width, int height)
    {
        if (width > side || top + height > side)
            return null;
        var shelf = new Shelf(top, height);
        shelf.Free.Add((0, side));
        shelves.Add(shelf);
        top += height;
        return shelf;
    }
}
