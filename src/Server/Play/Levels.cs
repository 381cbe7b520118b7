using Google.Protobuf.WellKnownTypes;

namespace Beaconry.Server.Play;

/// <summary>Experience comes from spins alone, each level asks for 500 more than the one before.</summary>
public static class Levels
{
    public const uint Highest = 200;
    const ulong Step = 500;

    /// <summary>One level more than can be reached, so that the bar of the last one has an end.</summary>
    public static readonly Dictionary<uint, msg.LevelConf> Map = Enumerable.Range(1, (int)Highest + 1).ToDictionary(
        level => (uint)level, level => new msg.LevelConf { MinExp = Start((uint)level), SteppingExp = Step * (ulong)level });

    /// <summary>The experience at which the level begins.</summary>
    public static ulong Start(uint level) => Step * level * (level - 1) / 2;

    /// <summary>
    /// The client pairs each new level with one reward and one list of bets, and shows one level a packet. What is
    /// left over counts with the next spin.
    /// </summary>
    public static void Gain(Visit visit, ulong experience, Func<uint, IEnumerable<ulong>> betMultipliers)
    {
        dbstate.User user = visit.User;
        UInt64Value owed = visit.Record<UInt64Value>("experience");
        ulong total = user.Exp + owed.Value + experience;
        ulong next = Start(user.Level + 1);
        bool mayRise = user.Level < Highest && !visit.LevelledUp;

        user.Exp = Math.Min(total, mayRise ? next : next - 1);
        owed.Value = user.Level == Highest ? 0 : total - user.Exp;
        if (user.Exp < next)
            return;

        visit.LevelledUp = true;
        user.Level++;
        Ledger.Grant(visit, msg.Reward.Types.SourceType.LevelUp,
            (RewardKind.Coins, 20_000 + 5_000 * (ulong)user.Level), (RewardKind.VipPoints, 10UL));
        visit.Pushes.BetMultipliers = new() { BetMultipliers = { betMultipliers(user.Level) } };
        if (user.Level == HighRollerChest.OpenLevel)
        {
            // The client opens the chest's popup at once, and without a chest it could not be closed.
            HighRollerChest.PutNext(visit);
            visit.Pushes.Extend = true;
        }
    }
}
