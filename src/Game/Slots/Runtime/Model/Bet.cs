/*
 * Holds three bet amounts as plain values; TotalBet is stored, not derived here.
 */
namespace Beaconry.Slots.Runtime;

public sealed class Bet
{
    public ulong MinBet { get; set; }
    public ulong Multiplier { get; set; }
    public ulong TotalBet { get; set; }

    public void Clear() => (MinBet, Multiplier, TotalBet) = (0, 0, 0);
}
