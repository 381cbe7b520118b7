/*
 * Runs one spin or pick against the status kept in a player's seat and builds the reply for it.
 * Enter, Spin and Pick each begin with StatusOf, which hands out the live status, so what they
 * write there is what the next call finds. NextStage decides which call is allowed: Picker admits
 * Pick, any other stage Spin. Spin lets the subclass's Play run the reels, and Remember then
 * stores the last record; Pick works through the bonus stored there until its listed options are
 * used up and the stage returns to Base.
 */
using Beaconry.Server.Play;
using Stage = gen.msg.ThemeStage.Types.Stage;
using Status = gen.msg.ThemeEntryResponse.Types.ThemeStatus;

namespace Beaconry.Server.Slots;

/// <param name="Records">One for each run of the reels. Every one tells all features and jackpots as they stand after it.</param>
public sealed record Turn(Stage Next, IReadOnlyList<msg.SpinRecord> Records, int FeaturesStarted = 0);

/// <summary>
/// What all machines share: bets, the reply, the picks of a bonus, and the state that a later entry goes on with. What
/// the reels do is told by the kinds of machine.
/// </summary>
public abstract class Machine(int theme)
{
    public int Theme => theme;

    /// <summary>Without the bets, which differ by player.</summary>
    protected abstract msg.ThemeEntryResponse.Types.ThemeConfig Config { get; }

    /// <summary>What there is before the first spin.</summary>
    protected abstract IEnumerable<msg.Context> FirstContexts(long now);

    /// <summary>
    /// Runs before Remember, so the status still holds the contexts of the turn before and, in a
    /// free spin, the multiplier of the paid spin that led to it. The turn must bring at least one
    /// record, since Remember takes the last.
    /// </summary>
    protected abstract Turn Play(Seat seat, Status status, Forced forced);

    public msg.ThemeEntryResponse Enter(Seat seat)
    {
        // Config is cloned because the bets added next belong to this player alone, and the status
        // so that later play can't change the reply.
        msg.ThemeEntryResponse entry = new() { Config = Config.Clone(), Status = StatusOf(seat).Clone() };
        entry.Config.BetMultipliers.Add(seat.BetMultipliers);
        return entry;
    }

    public Played Spin(Seat seat, ulong betMultiplier)
    {
        Status status = StatusOf(seat);
        Stage stage = status.NextStage;
        if (stage == Stage.Picker)
            throw Refusal.NotAllowed("a pick is due, not a spin");
        // Only a spin from Base costs anything. In other stages the caller's multiplier is ignored
        // and the one in the status stays, while SingleBetWin goes on adding up.
        bool paid = stage == Stage.Base;
        if (paid)
        {
            if (!seat.BetMultipliers.Contains(betMultiplier))
                throw Refusal.NotAllowed($"bet multiplier {betMultiplier} is not open to this player");
            status.BetMultiplier = betMultiplier;
            status.SingleBetWin = 0;
        }

        Turn turn = Play(seat, status, Forced.Next(seat));
        msg.SpinResponse reply = new()
        {
            PrevStage = stage,
            NextStage = turn.Next,
            SpinRecord = { turn.Records },
            ServerTime = seat.Now,
            TransactionID = NewTransaction(seat),
        };
        foreach (msg.SpinRecord record in turn.Records)
            reply.Win += record.Win;
        Remember(status, reply);
        return new(reply, paid ? BetLadder.MinBet * betMultiplier : 0, reply.Win) { FeaturesStarted = turn.FeaturesStarted };
    }

    static void Remember(Status status, msg.SpinResponse reply)
    {
        // A clone, since Pick later writes into these contexts and the reply's records must not
        // change with them.
        msg.SpinRecord last = reply.SpinRecord[^1].Clone();
        status.PrevStage = reply.PrevStage;
        status.NextStage = reply.NextStage;
        status.SingleBetWin += reply.Win;
        status.PrevWindow = last.Window;
        status.Contexts.Clear();
        status.Contexts.Add(last.Context.Where(context => context.FreeSpinContext is not { RemainSpins: 0 } || reply.NextStage == Stage.Freespin));

        status.ContextMap.Clear();
        msg.WindowContext window = new() { BetMultiplier = status.BetMultiplier, Window = last.Window, ReelStripsInfo = { last.ReelStripsInfo } };
        status.ContextMap[status.BetMultiplier] = new() { Contexts = { new msg.Context { WindowContext = window } } };
    }

    public Played Pick(Seat seat, msg.PickInfo pick)
    {
        Status status = StatusOf(seat);
        if (status.NextStage != Stage.Picker)
            throw Refusal.NotAllowed("nothing to pick");
        msg.Context context = status.Contexts.First(context => context.PickBonusContexts != null);
        msg.PickBonusContext bonus = context.PickBonusContexts.PickBonusContexts_[0];
        if (!Equals(pick.Coordinate, Due(bonus)))
            throw Refusal.NotAllowed("this pick is not the next one");

        msg.PickOption option = bonus.OptionsList[(int)pick.Coordinate.X].PickOption[(int)pick.Coordinate.Y];
        option.ClientCoordinate = pick.ClientCoordinate;
        bonus.LastPick = pick.Coordinate;
        // Reward.Value is an amount of coins for Win but a place in the jackpot list for Jackpot,
        // whose coins are in JackpotWins.
        ulong coins = option.Reward.Type switch
        {
            msg.RewardInfo.Types.RewardType.Win => option.Reward.Value,
            msg.RewardInfo.Types.RewardType.Jackpot => option.Reward.JackpotWins,
            _ => 0,
        };
        bonus.Win += coins;
        status.SingleBetWin += coins;

        bool last = Due(bonus) == null;
        status.PrevStage = Stage.Picker;
        status.NextStage = last ? Stage.Base : Stage.Picker;
        if (last)
        {
            status.Contexts.Remove(context);
            StartJackpotsAnew(status, bonus, seat.Now);
        }
        msg.PickResponse reply = new() { PrevStage = Stage.Picker, NextStage = status.NextStage, TransactionID = NewTransaction(seat) };
        // The win is reported in one sum with the last pick: from a bonus.Win of 0, picks worth
        // 100, 250 and 0 report 0, 0 and 350.
        return new(reply, 0, last ? bonus.Win : 0);
    }

    /// <summary>The option that the next pick opens; null after the last.</summary>
    static msg.SimpleCoordinate? Due(msg.PickBonusContext bonus)
    {
        // With tier 0 listing 4, 0 and 7, a null LastPick gives (0,4), then (0,4) gives (0,0) and
        // (0,7) gives null. Messages compare by value, so an option may be listed only once, or
        // the search would stop at its first place again.
        var all = bonus.PickedList.SelectMany((picks, tier) => picks.Index.Select(option => new msg.SimpleCoordinate { X = (uint)tier, Y = option }));
        return bonus.LastPick == null ? all.First() : all.SkipWhile(pick => !pick.Equals(bonus.LastPick)).Skip(1).FirstOrDefault();
    }

    /// <summary>
    /// Only opened jackpots restart: Pick puts the client's coordinate on the option it opens, and
    /// options without one are skipped.
    /// </summary>
    static void StartJackpotsAnew(Status status, msg.PickBonusContext bonus, long now)
    {
        msg.JackpotContexts? jackpots = status.Contexts.Select(context => context.JackpotContexts).FirstOrDefault(jackpots => jackpots != null);
        foreach (msg.PickOption option in bonus.OptionsList.SelectMany(options => options.PickOption))
            if (jackpots != null && option.ClientCoordinate != null && option.Reward.Type == msg.RewardInfo.Types.RewardType.Jackpot)
                Jackpots.Won(jackpots.JackpotContext[(int)option.Reward.Value], now);
    }

    Status StatusOf(Seat seat)
    {
        if (seat.Status.ThemeStatus_ is { NextStage: not Stage.Unspecified } status)
            return status;
        return seat.Status.ThemeStatus_ = new() { PrevStage = Stage.Base, NextStage = Stage.Base, Contexts = { FirstContexts(seat.Now) } };
    }

    static string NewTransaction(Seat seat) => seat.Dice.NextInt64().ToString("x16");
}
