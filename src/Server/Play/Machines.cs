/*
 * Runs entries, spins and picks on the machines and books their results on the player. Each
 * request goes through Sit, which checks access and gathers the player's state into a Seat; the
 * slot house then plays on that Seat, and Leave writes the machine's text back. Spin and Pick
 * settle money and statistics in Book. The remaining handlers force outcomes or set the ride, and
 * pass Check first, which refuses them unless the server runs for a developer.
 */
using Beaconry.Server.Slots;
using Beaconry.Server.Transport;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;

namespace Beaconry.Server.Play;

/// <summary>Keeps the books of the machines: balance, experience, statistics, and what each machine remembers.</summary>
sealed class Machines(ISlotHouse slots)
{
    public static void Open(Routes routes, ISlotHouse slots, bool developer)
    {
        // One instance serves all players; it holds nothing but the slot house, and the player's
        // state comes in with each visit.
        Machines machines = new(slots);
        routes.Add<msg.ThemeEntryRequest>(machines.Enter);
        routes.Add<msg.SpinRequest>(machines.Spin);
        routes.Add<msg.PickRequest>(machines.Pick);
        routes.Add<msg.DebugSetsRequest>((visit, request) => ForceOutcomes(visit, request, developer));
        routes.Add<msg.CommandSetRequest>((visit, request) => Command(visit, request, developer));
        routes.Add<msg.GaffeListRequest>((visit, request) => ForcedOutcomes(visit, request, developer));
        routes.Add<msg.RideRequest>((visit, request) => Ride(visit, request.RideID, developer, new msg.RideResponse()));
        routes.Add<msg.RideDebugCloseRequest>((visit, _) => Ride(visit, 0, developer, new msg.RideDebugCloseResponse()));
    }

    msg.ThemeEntryResponse Enter(Visit visit, msg.ThemeEntryRequest request)
    {
        Seat seat = Sit(visit, request.ThemeID);
        msg.ThemeEntryResponse reply = slots.Enter(seat);
        Leave(visit, seat);
        visit.Extend.Extra.LastThemeID = request.ThemeID;
        Stats(visit, request.ThemeID).EntryTimes++;
        return reply;
    }

    IMessage Spin(Visit visit, msg.SpinRequest request)
    {
        Seat seat = Sit(visit, request.ThemeID);
        // Read before slots.Spin, which gets the same Status and may move it to another stage. A
        // spin in any other stage is still booked, but earns no experience and no spin count.
        bool baseSpin = seat.Status.ThemeStatus_?.NextStage is null or msg.ThemeStage.Types.Stage.Unspecified or msg.ThemeStage.Types.Stage.Base;
        Played played = slots.Spin(seat, request.BetInfo?.BetMultiplier ?? 0);
        Book(visit, seat, played, baseSpin);
        return played.Reply;
    }

    IMessage Pick(Visit visit, msg.PickRequest request)
    {
        Seat seat = Sit(visit, request.ThemeID);
        Played played = slots.Pick(seat, request.PickInfo ?? new());
        Book(visit, seat, played, baseSpin: false);
        return played.Reply;
    }

    void Book(Visit visit, Seat seat, Played played, bool baseSpin)
    {
        dbstate.User user = visit.User;
        // The bet must be covered before the win is added: with 1,000 coins, a bet of 1,500 is
        // refused even if it wins 2,000. Without this check the unsigned subtraction below would
        // wrap round. The outcome has been played by now, but a Refusal undoes the whole request.
        if (played.Bet > user.Coin)
            throw Refusal.NotAllowed("the bet is above the balance");
        user.Coin = user.Coin - played.Bet + played.Win;
        user.TotalBet += played.Bet;
        Leave(visit, seat);

        dbstate.UserThemeStats stats = Stats(visit, seat.Status.ThemeId);
        stats.UpdateTime = visit.Now;
        stats.TotalBet += played.Bet;
        stats.TotalRevenue += played.Win;
        // Strictly greater, so the earlier of two equal wins keeps its time, and a win of zero is
        // not recorded.
        if (played.Win > (stats.MaxWinValue?.Win ?? 0))
            stats.MaxWinValue = new() { Bet = played.Bet, Win = played.Win, BetTime = visit.Now };
        if (played.Win > 0)
            stats.WinTimes++;
        if (baseSpin)
        {
            user.SpinTimes++;
            stats.SpinTimes++;
            seat.Status.SpinTimes++;
            // Whole division with a floor of 1: a bet of 2,550 gives 25 experience, a bet of 50
            // gives 1. Gain may add level-up coins, so it comes after the bet and win are settled.
            Levels.Gain(visit, Math.Max(1, played.Bet / 100), BetLadder.For);
        }
        visit.Pushes.Player = true;
    }

    Seat Sit(Visit visit, int theme)
    {
        msg.Theme? listed = slots.Themes.FirstOrDefault(listed => listed.ID == theme);
        // Open from StartTime on and up to, but not including, EndTime; an EndTime of 0 means no
        // end. With 100 and 200 the machine is open from 100 to 199.
        if (listed == null || listed.UnlockLevel > visit.User.Level || listed.StartTime > visit.Now
            || (listed.EndTime != 0 && listed.EndTime <= visit.Now))
            throw Refusal.NotAllowed($"machine {theme} is not open to this player");
        dbstate.ThemeStatus status = visit.Record<dbstate.ThemeStatus>(theme);
        status.Uid = visit.User.Uid;
        status.ThemeId = theme;
        // Status is the player's record itself, so changes to it stay. Machine is a string and
        // Coin a number, both taken as they stand now: a new Machine text is lost without Leave,
        // and the balance is changed in Book.
        return new()
        {
            Status = status,
            Machine = visit.Record<StringValue>(theme).Value,
            Coin = visit.User.Coin,
            BetMultipliers = BetLadder.For(visit.User.Level),
            Ride = visit.Extend.RideControl?.RideID ?? 0,
            Now = visit.Now,
            Dice = visit.Dice,
        };
    }

    static void Leave(Visit visit, Seat seat) => visit.Record<StringValue>(seat.Status.ThemeId).Value = seat.Machine;

    public static dbstate.UserThemeStats Stats(Visit visit, int theme)
    {
        // A record asked for the first time is blank, so the keys are filled in on each call;
        // Lobby.Themes relies on ThemeId.
        dbstate.UserThemeStats stats = visit.Record<dbstate.UserThemeStats>(theme);
        stats.Uid = visit.User.Uid;
        stats.ThemeId = theme;
        return stats;
    }

    static msg.DebugResponse ForceOutcomes(Visit visit, msg.DebugSetsRequest request, bool developer)
    {
        foreach (msg.DebugSetRequest forced in request.Debugs)
        {
            // Checked entry by entry. If a later one names another player, the Refusal also undoes
            // the entries already added.
            Check(visit, forced.UserID, developer);
            visit.Record<dbstate.ThemeStatus>(forced.ThemeID).Gaffes.Add(forced);
        }
        return new();
    }

    static msg.DebugResponse Command(Visit visit, msg.CommandSetRequest request, bool developer)
    {
        Check(visit, request.UserID, developer);
        if (request.Command == "clear")
        {
            // Clears the machine's status, with its spin count and forced outcomes, and its
            // remembered text. The UserThemeStats record stays, so profile and favourites are
            // untouched. Other commands get the same empty reply and change nothing.
            visit.Forget<dbstate.ThemeStatus>(request.ThemeID);
            visit.Forget<StringValue>(request.ThemeID);
        }
        return new();
    }

    static msg.GaffeListResponse ForcedOutcomes(Visit visit, msg.GaffeListRequest request, bool developer)
    {
        Check(visit, 0, developer);
        dbstate.ThemeStatus status = visit.Record<dbstate.ThemeStatus>(request.ThemeID);
        msg.GaffeListResponse list = new()
        {
            RtpLevel = status.RtpLevel,
            RideID = visit.Extend.RideControl?.RideID ?? 0,
            IsDebug = visit.Extend.RideControl?.IsDebug ?? false,
        };
        foreach (msg.DebugSetRequest forced in status.Gaffes)
        {
            // Copied so that the blank strip added for the panel does not end up in the stored
            // entry.
            msg.DebugSetRequest shown = forced.Clone();
            // The panel reads the first strip of every entry.
            if (shown.ReelStripsInfo.Count == 0)
                shown.ReelStripsInfo.Add(new msg.ReelStripInfo());
            list.Gaffes.Add(shown);
        }
        return list;
    }

    static T Ride<T>(Visit visit, uint ride, bool developer, T reply)
    {
        Check(visit, 0, developer);
        // Ride 0 switches the ride off and clears IsDebug with it. Sit passes the number on from
        // the next request.
        visit.Extend.RideControl = new() { RideID = ride, IsDebug = ride != 0 };
        return reply;
    }

    static void Check(Visit visit, ulong user, bool developer)
    {
        // User 0 stands for the sender. The Refusal is built by hand because NotAllowed makes one
        // that is not quiet.
        if (!developer || (user != 0 && user != visit.User.Uid))
            throw new Refusal(Refusal.Illegal, "outcomes can only be forced on a developer's server, for its own player", quiet: true);
    }
}
