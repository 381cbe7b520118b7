namespace Beaconry.Server.Slots;

/// <summary>Which bets a level opens; the same on every machine.</summary>
public static class BetLadder
{
    /// <summary>Coins of a spin at multiplier 1.</summary>
    public const int MinBet = 100;

    static readonly (uint Level, ulong Multiplier)[] steps =
        [(1, 1), (1, 2), (1, 5), (1, 10), (1, 20), (1, 50), (3, 100), (6, 200), (12, 500), (20, 1000), (35, 2000)];

    public static IReadOnlyList<ulong> All { get; } = [.. steps.Select(step => step.Multiplier)];

    public static IReadOnlyList<ulong> For(uint level) => [.. steps.Where(step => step.Level <= level).Select(step => step.Multiplier)];
}
