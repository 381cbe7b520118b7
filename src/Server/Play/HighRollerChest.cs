namespace Beaconry.Server.Play;

/// <summary>From level 5 a chest stands ready every four hours; one of three prizes is in it.</summary>
public static class HighRollerChest
{
    public const uint OpenLevel = 5;
    const long Wait = 4 * 3600;

    static readonly (ulong Coins, int Weight)[] prizes = [(100_000, 60), (250_000, 30), (1_000_000, 10)];

    /// <summary>Null before the first chest; the client then keeps what it has.</summary>
    public static msg.TreasureChestInfo? Show(dbstate.UserExtend extend)
    {
        if (extend.Extra.Chest is not { } chest)
            return null;
        return new()
        {
            TreasureChestID = chest.TreasureChestID,
            ReceiveTimes = chest.ReceiveTimes,
            Rewards = { prizes.Select(prize => new msg.Reward
                { MainType = RewardKind.Coins, Value = Coins(chest, prize.Coins), Source = msg.Reward.Types.SourceType.OpenChest }) },
            Weights = { prizes.Select(prize => prize.Weight) },
        };
    }

    public static msg.OpenTreasureChestResponse Open(Visit visit)
    {
        if (visit.Extend.Extra.Chest is { } chest && chest.ReceiveTimes <= visit.Now)
        {
            int roll = visit.Dice.Next(prizes.Sum(prize => prize.Weight));
            int won = 0;
            while ((roll -= prizes[won].Weight) >= 0)
                won++;
            Ledger.Grant(visit, msg.Reward.Types.SourceType.OpenChest, (RewardKind.Coins, Coins(chest, prizes[won].Coins)));
            PutNext(visit);
        }
        // The reply itself takes the chest away from the client's panel: told before, it comes back at once,
        // told again after, it has its number.
        visit.Pushes.Ahead.Add(PlayerMessages.Extend(visit));
        visit.Pushes.Extend = true;
        return new();
    }

    public static void PutNext(Visit visit) => visit.Extend.Extra.Chest = new()
    {
        TreasureChestID = (visit.Extend.Extra.Chest?.TreasureChestID ?? 0) + 1,
        ReceiveTimes = visit.Now + Wait,
        MapKey = visit.User.Level,
    };

    // The prizes grow with the level at which the chest was put up, as the player was shown them.
    static ulong Coins(msg.TreasureChest chest, ulong prize) => prize + prize / 10 * (Math.Max(chest.MapKey, OpenLevel) - OpenLevel);
}
