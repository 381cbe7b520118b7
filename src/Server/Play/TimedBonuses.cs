/*
 * Hands out coins that a player can claim again after a wait, with one stored record per mode.
 * Claim and Show both reach the record through State and answer with the same message, so the
 * client always learns the next time.
 */
namespace Beaconry.Server.Play;

/// <summary>Coins for coming back: mode 0 every four hours, mode 1 every fifteen minutes.</summary>
public static class TimedBonuses
{
    static readonly (long Wait, ulong Coins, msg.Reward.Types.SourceType Source)[] modes =
    [
        (14_400, 50_000, msg.Reward.Types.SourceType.HourlyRewardMode0),
        (900, 5_000, msg.Reward.Types.SourceType.HourlyRewardMode1),
    ];

    public static msg.PushHourlyRewardResponse Show(Visit visit) =>
        new() { HourlyRewards = { Enumerable.Range(0, modes.Length).Select(mode => Show(State(visit, (uint)mode))) } };

    public static msg.ReceiveHourlyRewardResponse Claim(Visit visit, uint mode)
    {
        // The mode also indexes the table, so an unknown one is refused before State would open a
        // record for it.
        if (mode >= modes.Length)
            throw Refusal.NotAllowed($"there is no timed bonus {mode}");
        dbstate.HourlyLogin state = State(visit, mode);
        // A claim that comes too early is not refused: it pays nothing and returns the unchanged
        // state.
        if (state.NextTime <= visit.Now)
        {
            (long wait, ulong coins, msg.Reward.Types.SourceType source) = modes[mode];
            state.NextTime = visit.Now + wait;
            state.RewardTimes++;
            state.RewardId++;
            // Each level above the first adds a tenth: mode 0 at level 3 pays 50,000 + 5,000 * 2 =
            // 60,000.
            Ledger.Grant(visit, source, (RewardKind.Coins, coins + coins / 10 * (visit.User.Level - 1)));
        }
        return Show(state);
    }

    /// <summary>0 is ready at once.</summary>
    public static void ReadyAt(Visit visit, uint mode, long time) => State(visit, mode).NextTime = time;

    static dbstate.HourlyLogin State(Visit visit, uint mode)
    {
        // A new record has NextTime 0, so its bonus is ready at once.
        dbstate.HourlyLogin state = visit.Record<dbstate.HourlyLogin>(mode);
        state.Uid = visit.User.Uid;
        state.Mode = mode;
        return state;
    }

    static msg.ReceiveHourlyRewardResponse Show(dbstate.HourlyLogin state) =>
        new() { ID = state.RewardId, NextTime = state.NextTime, Mode = state.Mode, RewardTimes = state.RewardTimes };
}
