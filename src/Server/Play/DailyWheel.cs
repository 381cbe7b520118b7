/*
 * Shows the prize board and pays out one spin a day, with the streak kept in the player's
 * DailyWheel record. Show sends the plain prizes and the multipliers apart; Spin rolls a prize,
 * multiplies it by the streak day and credits it through Ledger. Both get the day from Day, which
 * reads the record as the last paid spin left it.
 */
namespace Beaconry.Server.Play;

/// <summary>One free spin a day on a board of 18 prizes; coming back day after day multiplies them.</summary>
static class DailyWheel
{
    static readonly int[] multipliers = [1, 2, 3, 4, 5, 7, 10];

    /// <summary>
    /// A prize's place here gives its ID, place plus one. The kinds must be ones that Ledger.Credit
    /// knows, or the spin throws.
    /// </summary>
    static readonly (uint Kind, ulong Amount)[] board =
    [
        (RewardKind.Coins, 20_000), (RewardKind.Gems, 5), (RewardKind.Coins, 50_000),
        (RewardKind.Coins, 30_000), (RewardKind.Coins, 75_000), (RewardKind.Gems, 10),
        (RewardKind.Coins, 25_000), (RewardKind.Coins, 100_000), (RewardKind.Coins, 40_000),
        (RewardKind.Gems, 5), (RewardKind.Coins, 60_000), (RewardKind.Coins, 20_000),
        (RewardKind.Coins, 250_000), (RewardKind.Coins, 35_000), (RewardKind.Gems, 20),
        (RewardKind.Coins, 50_000), (RewardKind.Coins, 30_000), (RewardKind.Coins, 150_000),
    ];

    public static msg.ShowWheelResponse Show(Visit visit)
    {
        msg.WheelRound round = new() { Round = 1 };
        for (int i = 0; i < board.Length; i++)
            round.Items.Add(Item(i, 1));
        return new()
        {
            WheelRound = { round },
            WheelMuls = { multipliers.Select((mul, i) => new msg.WheelMul { ID = (uint)i + 1, Mul = mul }) },
            VisitTime = visit.Now,
            ConsecutiveDays = (uint)Day(visit),
        };
    }

    public static msg.SpinWheelResponse Spin(Visit visit)
    {
        msg.DailyWheel wheel = visit.Extend.DailyWheel;
        if (wheel.NextWheelTime > visit.Now)
        {
            // The board cannot be left without a prize, so it is one of nothing.
            Ledger.Grant(visit, msg.Reward.Types.SourceType.DailyWheel, (board[0].Kind, 0UL));
            visit.Pushes.Extend = true;
            return new() { Items = { Item(0, 0) } };
        }
        // Has to be worked out before ConsecutiveDays and VisitTime are overwritten, since Day
        // reads both.
        int day = Day(visit);
        // On day 3 the multiplier is 3, so a roll of 12 gives prize 13 with 250,000 * 3 = 750,000
        // coins.
        msg.WheelItem won = Item(visit.Dice.Next(board.Length), multipliers[day - 1]);
        wheel.ConsecutiveDays = (uint)day;
        wheel.VisitTime = visit.Now;
        wheel.NextWheelTime = Days.EndOfDay(visit.Now);
        wheel.TurnTimes++;
        Ledger.Grant(visit, msg.Reward.Types.SourceType.DailyWheel, (won.Rewards[0].MainType, won.Rewards[0].Value));
        visit.Pushes.Extend = true;
        return new() { Items = { won } };
    }

    /// <summary>The day of the streak, 1 to 7, that the spin now waiting belongs to.</summary>
    static int Day(Visit visit)
    {
        msg.DailyWheel wheel = visit.Extend.DailyWheel;
        // Compares whole days, not hours: last spin on day 100 and now day 101 goes on with the
        // streak, day 102 starts again at 1. A new record has VisitTime 0 and so starts at 1 as
        // well. After seven days the count stays at 7, which keeps the index into multipliers in
        // range.
        return visit.Now / Days.Seconds - wheel.VisitTime / Days.Seconds > 1 ? 1 : Math.Min((int)wheel.ConsecutiveDays + 1, multipliers.Length);
    }

    static msg.WheelItem Item(int index, int multiplier) => new()
    {
        ID = (uint)index + 1,
        Rewards =
        {
            new msg.Reward
            {
                MainType = board[index].Kind,
                Value = board[index].Amount * (ulong)multiplier,
                Source = msg.Reward.Types.SourceType.DailyWheel,
            },
        },
    };
}
