using System.Numerics;

namespace Engine;

/// <summary>Roughly where a picture shows anything. The rest need not be drawn: covered pixels are what drawing costs.</summary>
public sealed class Coverage
{
    const int Cells = 32;

    // A row of cells each, from the lower edge up; the lowest bit is the left cell.
    readonly uint[] rows = new uint[Cells];

    readonly Rect hole;

    /// <param name="rgba">Rows of pixels from the upper edge down.</param>
    public Coverage(int width, int height, ReadOnlySpan<byte> rgba)
    {
        for (int y = 0; y < height; y++)
        {
            ReadOnlySpan<byte> row = rgba.Slice(y * width * 4, width * 4);
            uint cells = 0;
            for (int cell = 0; cell < Cells; cell++)
            {
                // Smoothing lets each pixel reach into its neighbours.
                int from = Math.Max(0, cell * width / Cells - 1), to = Math.Min(width, (cell + 1) * width / Cells + 2);
                if (row[(from * 4)..(to * 4)].ContainsAnyExcept((byte)0))
                    cells |= 1u << cell;
            }
            int first = Math.Max(0, y - 1) * Cells / height, last = (Math.Min(height, y + 2) * Cells - 1) / height;
            for (int cell = first; cell <= last; cell++)
                rows[Cells - 1 - cell] |= cells;
        }
        hole = FindHole();
    }

    /// <summary>The largest clear rectangle within a region, for frames are open in the middle.</summary>
    public Rect Hole(Rect region) => hole.Intersect(region);

    Rect FindHole()
    {
        Rect largest = default;
        for (int low = 0; low < Cells; low++)
        {
            uint clear = uint.MaxValue;
            for (int high = low; high < Cells && (clear &= ~rows[high]) != 0; high++)
            {
                // Each turn shortens every run of clear cells by its first one.
                int width = 0, last = 0;
                for (uint left = clear; left != 0; left &= left << 1, width++)
                    last = BitOperations.Log2(left);
                if (width * (high + 1 - low) > largest.Width * largest.Height)
                    largest = new(last + 1 - width, low, width, high + 1 - low);
            }
        }
        return new(largest.X / Cells, largest.Y / Cells, largest.Width / Cells, largest.Height / Cells);
    }

    /// <summary>The part of a region that isn't clear; both in shares of the picture, y up.</summary>
    public Rect Shown(Rect region)
    {
        int left = Cell(region.X), right = Cell(region.Right - 1e-4f), bottom = Cell(region.Y), top = Cell(region.Top - 1e-4f);
        uint columns = uint.MaxValue >> Cells - 1 - right & uint.MaxValue << left, found = 0;
        int first = -1, last = -1;
        for (int row = bottom; row <= top; row++)
        {
            uint cells = rows[row] & columns;
            if (cells == 0)
                continue;
            found |= cells;
            first = first < 0 ? row : first;
            last = row;
        }
        return found == 0 ? default : region.Intersect(Rect.Between(
            new Vector2(BitOperations.TrailingZeroCount(found), first) / Cells,
            new Vector2(Cells - BitOperations.LeadingZeroCount(found), last + 1) / Cells));
    }

    static int Cell(float share) => Math.Clamp((int)(share * Cells), 0, Cells - 1);
}
