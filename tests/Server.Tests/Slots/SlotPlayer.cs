/*
 * Stands in for a client and the server's storage while the slot tests play one machine. Each call
 * goes through At, which rebuilds the seat from saved bytes, runs one action on the house and
 * saves the result. Spin and Pick compare the state before and after with the reply and leave the
 * details of windows and features to SpinChecks. Finish uses both to play an open feature to its
 * end. Time and ride are set by the test, and the dice follow from the seed.
 */
using Beaconry.Server.Slots;
using Google.Protobuf;
using Stage = gen.msg.ThemeStage.Types.Stage;
using Status = gen.msg.ThemeEntryResponse.Types.ThemeStatus;

namespace Server.Tests.Slots;

/// <summary>
/// Plays one machine, checks every reply as the client will read it, and enters the machine anew after each, from stored
/// bytes alone: any feature must go on from there.
/// </summary>
sealed class SlotPlayer(int theme, int seed = 1)
{
    static readonly SlotHouse house = new();

    /// <summary>
    /// One generator serves the player's whole life, so the same seed and the same calls give the
    /// same game.
    /// </summary>
    readonly Random dice = new(seed);
    /// <summary>
    /// A new machine is stored with nothing but its theme ID, so the house has to cope with an
    /// otherwise empty status.
    /// </summary>
    byte[] stored = new dbstate.ThemeStatus { ThemeId = theme }.ToByteArray();
    string machine = "";

    public long Now { get; set; } = 1_800_000_000;
    public uint Ride { get; set; }
    public long Balance { get; private set; } = 1_000_000_000;

    /// <summary>How the machine stands, as an entry tells.</summary>
    public Status Status => Entry.Status;

    public msg.ThemeEntryResponse Entry => At(house.Enter);

    /// <summary>
    /// Runs one action on a seat built from the stored state. State is saved only after the action
    /// returns, so a refusal that throws leaves the machine as it was.
    /// </summary>
    T At<T>(Func<Seat, T> play)
    {
        Seat seat = new()
        {
            Status = dbstate.ThemeStatus.Parser.ParseFrom(stored), Machine = machine, Coin = (ulong)Balance,
            BetMultipliers = BetLadder.For(1), Ride = Ride, Now = Now, Dice = dice,
        };
        T result = play(seat);
        stored = seat.Status.ToByteArray();
        machine = seat.Machine;
        return result;
    }

    /// <summary>
    /// Queues the scenarios in the given order. The 0 returned has no meaning; At needs some
    /// result.
    /// </summary>
    public void Force(params IEnumerable<string> scenarios) => At(seat =>
    {
        foreach (string scenario in scenarios)
            seat.Status.Gaffes.Add(new msg.DebugSetRequest { JsonInfo = $"{{\"scenario\":\"{scenario}\"}}" });
        return 0;
    });

    public void Force(msg.DebugSetRequest spin) => At(seat =>
    {
        seat.Status.Gaffes.Add(spin);
        return 0;
    });

    /// <summary>The reply is a copy, as it would come over the wire.</summary>
    public msg.SpinResponse Spin(ulong multiplier = 1)
    {
        msg.ThemeEntryResponse before = Entry;
        Played played = At(seat =>
        {
            // The spin is counted before the house plays it, and free spins are not counted.
            seat.Status.SpinTimes += before.Status.NextStage == Stage.Base ? 1u : 0;
            return house.Spin(seat, multiplier);
        });
        msg.SpinResponse reply = ((msg.SpinResponse)played.Reply).Clone();
        Balance += (long)played.Win - (long)played.Bet;

        bool paid = before.Status.NextStage == Stage.Base;
        // A paid spin costs the minimum bet times the multiplier, for example 100 * 5 = 500, and a
        // spin in a feature costs nothing.
        Assert.Equal(paid ? before.Config.MinBet * multiplier : 0, played.Bet);
        Assert.Equal(reply.Win, played.Win);
        Assert.Equal(before.Status.NextStage, reply.PrevStage);
        Assert.Equal(Now, reply.ServerTime);
        Assert.Equal(reply.Win, reply.SpinRecord.Aggregate(0ul, (sum, record) => sum + record.Win));
        foreach (msg.SpinRecord record in reply.SpinRecord)
            SpinChecks.Check(record, before.Config);
        SpinChecks.CheckFeatures(reply, before.Status);

        Status after = Status;
        msg.SpinRecord last = reply.SpinRecord[^1];
        Assert.Equal((reply.PrevStage, reply.NextStage), (after.PrevStage, after.NextStage));
        // The round's win starts anew with a paid spin and grows through its free spins: 200 from
        // the paid spin and 300 from the next make 500.
        Assert.Equal((paid ? 0 : before.Status.SingleBetWin) + reply.Win, after.SingleBetWin);
        // Free spins keep the multiplier of the spin that won them, whatever the caller passes.
        Assert.Equal(paid ? multiplier : before.Status.BetMultiplier, after.BetMultiplier);
        Assert.Equal(last.Window, after.PrevWindow);
        // A free spin context with no spins left is still in the reply but no longer in the stored
        // state. The pattern also lets contexts of other kinds through, where FreeSpinContext is
        // null.
        Assert.Equal(last.Context.Where(context => context.FreeSpinContext is not { RemainSpins: 0 }), after.Contexts);
        return reply;
    }

    /// <summary>Opens the next box of a pick bonus and returns the coins credited.</summary>
    public ulong Pick(uint place = 0)
    {
        Status before = Status;
        // A box must be due, so the machine has to be at the Picker stage with picks left.
        msg.SimpleCoordinate next = SpinChecks.NextPick(before)!;
        // The coordinate names the box the server has settled on, while the client coordinate
        // tells which place the player touched.
        Played played = Pick(new msg.PickInfo { Coordinate = next, ClientCoordinate = new() { X = next.X, Y = place } });
        Balance += (long)played.Win;
        msg.PickResponse reply = (msg.PickResponse)played.Reply;
        Status after = Status;
        Assert.Equal((Stage.Picker, after.NextStage), (reply.PrevStage, reply.NextStage));
        Assert.Equal(before.SingleBetWin + SpinChecks.Coins(before, next), after.SingleBetWin);
        return played.Win;
    }

    /// <summary>
    /// Sends a pick as it is, without the checks above, so tests can try ones that must be refused.
    /// </summary>
    public Played Pick(msg.PickInfo pick) => At(seat => house.Pick(seat, pick));

    /// <summary>Plays whatever runs to its end. Returns the coins won on the way.</summary>
    public ulong Finish()
    {
        ulong won = 0;
        for (int plays = 0; Status.NextStage != Stage.Base; plays++)
        {
            Assert.True(plays < 2_000, "the feature has no end");
            // The 7 must have no effect: Spin asserts that a free spin costs nothing and keeps its
            // multiplier.
            won += Status.NextStage == Stage.Picker ? Pick((uint)plays) : Spin(7).Win;
        }
        return won;
    }
}
