namespace Beaconry.Server.Slots;

/// <summary>
/// All that tells one machine with lines from the next. Reels and pays name their symbols; amounts are coins at the
/// smallest bet.
/// </summary>
public sealed class LineTable
{
    public required int Theme { get; init; }
    public required string Name { get; init; }

    /// <summary>In the order of the machine's pictures: a symbol's place is its number.</summary>
    public required string Symbols { get; init; }

    /// <summary>Stands for every symbol that pays.</summary>
    public required string Wild { get; init; }

    /// <summary>Three anywhere win free spins, and more of them during free spins.</summary>
    public required string Scatter { get; init; }

    /// <summary>Three anywhere open the pick bonus.</summary>
    public required string Bonus { get; init; }

    /// <summary>For three, four and five from the left.</summary>
    public required Dictionary<string, int[]> Pays { get; init; }

    public required string[] Reels { get; init; }
    public required string[] FreeReels { get; init; }
    public required uint FreeSpins { get; init; }

    public required PickBoard Picks { get; init; }

    /// <summary>From the lowest level up.</summary>
    public required Jackpot[] Jackpots { get; init; }

    /// <summary>The row of each reel, top row 0.</summary>
    public int[][] Lines { get; init; } = [.. """
        11111 00000 22222 01210 21012
        00100 22122 12221 10001 10101
        12121 01010 21212 11011 11211
        01110 21112 00122 22100 12101
        10121 01012 21210 02020 20202
        """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Select(line => line.Select(row => row - '0').ToArray())];
}
