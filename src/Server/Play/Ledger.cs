namespace Beaconry.Server.Play;

/// <summary>Main types of a reward on the wire.</summary>
public static class RewardKind
{
    public const uint Coins = 1, Gems = 3, MissionPoints = 4, TimeBased = 5, VipPoints = 8;
}

/// <summary>The one place where balances grow.</summary>
public static class Ledger
{
    static readonly ulong[] vipLevels = [100, 500, 2_000, 10_000, 50_000, 200_000];

    /// <summary>Credits the amounts and announces them to the player as one reward.</summary>
    public static void Grant(Visit visit, msg.Reward.Types.SourceType source, params ReadOnlySpan<(uint Kind, ulong Amount)> amounts)
    {
        foreach ((uint kind, ulong amount) in amounts)
        {
            Credit(visit, kind, amount);
            visit.Pushes.Announce(new() { MainType = kind, Value = amount, Source = source });
        }
    }

    /// <summary>Credits without a word; the balance that the client shows follows.</summary>
    public static void Credit(Visit visit, uint kind, ulong amount)
    {
        dbstate.User user = visit.User;
        switch (kind)
        {
            case RewardKind.Coins: user.Coin += amount; break;
            case RewardKind.Gems: user.Gem += amount; break;
            case RewardKind.VipPoints:
                user.VipExp += amount;
                user.VipLevel = (uint)vipLevels.Count(points => points <= user.VipExp);
                break;
            default: throw new ArgumentOutOfRangeException(nameof(kind), kind, "no balance holds this reward");
        }
        visit.Pushes.Player = true;
    }
}
