namespace Beaconry.Server.Play;

/// <summary>A gift on each of three days, from level 2 on.</summary>
static class ThreeDayBonus
{
    const uint OpenLevel = 2;
    static readonly ulong[] coins = [50_000, 100_000, 250_000];

    public static msg.WelcomeShowResponse Show() =>
        new() { Datas = { coins.Select((amount, day) => new msg.WelcomeData { ID = (uint)day + 1, Rewards = { $"{RewardKind.Coins}_0_{amount}" } }) } };

    public static msg.WelcomeReceiveResponse Claim(Visit visit)
    {
        msg.ThreeDayWelcome state = visit.Extend.ThreeDayWelcome;
        bool due = visit.User.Level >= OpenLevel && state.ID < coins.Length
            && Days.EndOfDay(visit.Now) - state.LastReceiveTime > Days.Seconds;
        // The popup closes on the announcement, so there is one of nothing too.
        Ledger.Grant(visit, msg.Reward.Types.SourceType.ThreeDayWelcome, (RewardKind.Coins, due ? coins[state.ID] : 0));
        if (due)
        {
            state.ID++;
            state.LastReceiveTime = visit.Now;
        }
        visit.Pushes.Extend = true;
        return new();
    }
}
