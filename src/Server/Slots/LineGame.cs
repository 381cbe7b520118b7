namespace Beaconry.Server.Slots;

/// <param name="Coins">At the smallest bet.</param>
public readonly record struct LineWin(int Line, int Symbol, int Count, int Coins);

/// <summary>One reel's symbols in a circle.</summary>
public sealed class Strip
{
    public int Id { get; }
    public int Length { get; }

    // The first ones once more at the end, so that a window never has to wrap.
    public int[] Symbols { get; }

    public Strip(int id, int[] symbols, int rows)
    {
        Id = id;
        Length = symbols.Length;
        Symbols = [.. symbols, .. symbols.Take(rows - 1)];
    }
}

/// <summary>Where the reels stopped and what that pays. Use it again for the next spin: nothing is allocated.</summary>
public sealed class Landing(int reels, int rows, int lines)
{
    public Strip[] Strips { get; } = new Strip[reels];
    public int[] Stops { get; } = new int[reels];

    /// <summary>Reel after reel, each from the top.</summary>
    public int[] Cells { get; } = new int[reels * rows];

    public LineWin[] Wins { get; } = new LineWin[lines];
    public int WinCount { get; internal set; }

    /// <summary>All lines together, at the smallest bet.</summary>
    public int Coins { get; internal set; }

    public bool FreeSpins { get; internal set; }
    public bool Picks { get; internal set; }
    public bool Feature => FreeSpins || Picks;
}

/// <summary>The arithmetic of a machine with lines, in plain arrays: one spin for a player, millions for the simulation.</summary>
public sealed class LineGame
{
    public const int Rows = 3;
    const int Trigger = 3;

    readonly string[] symbols;
    readonly int reelCount;
    readonly int[][] lines;
    readonly int[][] pays;

    public LineTable Table { get; }
    public int Wild { get; }
    public int Scatter { get; }
    public int Bonus { get; }
    public Strip[] Reels { get; }
    public Strip[] FreeReels { get; }

    public LineGame(LineTable table)
    {
        Table = table;
        symbols = table.Symbols.Split(' ');
        (Wild, Scatter, Bonus) = (Symbol(table.Wild), Symbol(table.Scatter), Symbol(table.Bonus));
        reelCount = table.Reels.Length;
        lines = table.Lines;
        pays = [.. symbols.Select(symbol => table.Pays.TryGetValue(symbol, out int[]? coins) ? [0, 0, 0, .. coins] : new int[reelCount + 1])];
        Reels = Read(table.Reels, 1);
        FreeReels = Read(table.FreeReels, 11);
    }

    int Symbol(string name) => Array.IndexOf(symbols, name) is >= 0 and var id ? id
        : throw new FormatException($"{Table.Name} has no symbol \"{name}\"");

    Strip[] Read(string[] reels, int firstId) =>
        [.. reels.Select((reel, index) => new Strip(firstId + index, [.. reel.Split(' ').Select(Symbol)], Rows))];

    public Landing NewLanding() => new(reelCount, Rows, lines.Length);

    public void Spin(Landing landing, Strip[] reels, Random dice)
    {
        for (int reel = 0; reel < reelCount; reel++)
        {
            landing.Strips[reel] = reels[reel];
            landing.Stops[reel] = dice.Next(reels[reel].Length);
        }
        Settle(landing);
    }

    /// <summary>Works out everything that follows from the strips and stops.</summary>
    public void Settle(Landing landing)
    {
        int[] cells = landing.Cells;
        int scatters = 0, bonuses = 0;
        for (int reel = 0, cell = 0; reel < reelCount; reel++)
            for (int row = 0; row < Rows; row++, cell++)
            {
                int symbol = landing.Strips[reel].Symbols[landing.Stops[reel] + row];
                cells[cell] = symbol;
                if (symbol == Scatter)
                    scatters++;
                else if (symbol == Bonus)
                    bonuses++;
            }
        landing.FreeSpins = scatters >= Trigger;
        landing.Picks = bonuses >= Trigger;

        landing.WinCount = landing.Coins = 0;
        for (int line = 0; line < lines.Length; line++)
        {
            LineWin win = Pay(cells, line);
            if (win.Coins == 0)
                continue;
            landing.Wins[landing.WinCount++] = win;
            landing.Coins += win.Coins;
        }
    }

    LineWin Pay(int[] cells, int line)
    {
        int[] rows = lines[line];
        int symbol = Wild, wilds = 0, count = 0;
        for (; count < reelCount; count++)
        {
            int cell = cells[count * Rows + rows[count]];
            if (cell == Wild)
                continue;
            if (symbol == Wild)
                (symbol, wilds) = (cell, count);
            else if (cell != symbol)
                break;
        }
        if (symbol == Wild)
            wilds = count;
        int coins = pays[symbol][count], ofWilds = pays[Wild][wilds];
        return ofWilds > coins ? new(line, Wild, wilds, ofWilds) : new(line, symbol, count, coins);
    }
}
