/*
 * Plays the line games directly, without a server, and checks their odds, features, forced
 * scenarios and refusals. Most tests go through SlotPlayer, which checks each reply and carries
 * the machine's state from play to play, so even a bare Spin call here is a test. Force queues an
 * outcome and has to come before the spin it is meant for. A feature left open decides what may be
 * played next, which is why Finish stands between many steps.
 */
using Beaconry.Server.Play;
using Beaconry.Server.Slots;
using Google.Protobuf;
using Stage = gen.msg.ThemeStage.Types.Stage;

namespace Server.Tests.Slots;

public class MachineTests
{
    public static TheoryData<int> Machines => [.. SlotHouse.LineGames.Select(game => game.Table.Theme)];

    [Theory]
    [MemberData(nameof(Machines))]
    public void Thousands_of_plays_hold_together(int theme)
    {
        SlotPlayer player = new(theme);
        ulong[] bets = [1, 5, 50];
        HashSet<Stage> seen = [];
        for (int play = 0; play < 5_000; play++)
        {
            // The stage decides which call is allowed, as a machine that waits for a pick refuses
            // a spin.
            Stage stage = player.Status.NextStage;
            seen.Add(stage);
            if (stage == Stage.Picker)
                player.Pick((uint)play % 12);
            else
                player.Spin(bets[play % 3]);
            // Time moves on between plays, so the jackpot meters are also checked while they grow.
            player.Now += 4;
        }
        // The run proves something about features only if it met them, so all three stages must
        // have come up.
        Assert.Equal([Stage.Base, Stage.Freespin, Stage.Picker], seen.Order());
    }

    [Theory]
    [MemberData(nameof(Machines))]
    public void Players_get_back_what_is_stated(int theme)
    {
        // The fixed seed makes the two million plays repeatable, so a failure points to changed
        // odds or reels and not to bad luck.
        Simulation played = new Simulation(SlotHouse.LineGames.Single(game => game.Table.Theme == theme)).Play(2_000_000, seed: 1);
        Assert.InRange(played.Return, 0.92, 0.96);
        // The inverse of the hit rate is the number of plays per win: a rate of 0.25 gives 4, and
        // one of 0.33 about 3.
        Assert.InRange(1 / played.HitRate, 3, 4);
    }

    /// <summary>Three of each would need six reels.</summary>
    [Fact]
    public void No_spin_can_start_two_features()
    {
        foreach (LineGame game in SlotHouse.LineGames)
            foreach (Strip strip in game.Reels.Concat(game.FreeReels))
                for (int stop = 0; stop < strip.Length; stop++)
                    Assert.InRange(strip.Symbols[stop..(stop + LineGame.Rows)].Count(symbol => symbol == game.Scatter || symbol == game.Bonus), 0, 1);
    }

    [Theory]
    [MemberData(nameof(Machines))]
    public void Every_scenario_shows_what_it_promises(int theme)
    {
        SlotPlayer player = new(theme);
        (string Name, int Least, int Below)[] wins = [("none", 0, 1), ("win", 1, 1_000), ("big", 1_000, 2_000), ("huge", 2_000, 4_000), ("mega", 4_000, int.MaxValue)];
        foreach (var (name, least, below) in wins)
        {
            player.Force(name);
            msg.SpinResponse reply = player.Spin();
            Assert.InRange((int)reply.Win, least, below - 1);
            // These scenarios fix the size of a win alone and must not start a feature.
            Assert.Equal(Stage.Base, reply.NextStage);
        }

        // Two scenarios are queued and used one per spin: the paid spin wins the free spins, and
        // the first free spin gets the big win.
        player.Force("fs", "big");
        Assert.Equal(Stage.Freespin, player.Spin().NextStage);
        Assert.InRange(player.Spin().Win, 1_000u, 1_999u);
        player.Finish();

        // One retrigger scenario covers two spins. The first wins a number of free spins and the
        // next wins as many again, so a total of 10 would become 20.
        player.Force("retrigger");
        uint won = player.Spin().SpinRecord[0].Context[0].FreeSpinContext.TotalSpins;
        Assert.Equal(won * 2, player.Spin().SpinRecord[0].Context[0].FreeSpinContext.TotalSpins);
        player.Finish();

        player.Force("pick");
        Assert.Equal(Stage.Picker, player.Spin().NextStage);
        Assert.True(player.Finish() > 0);

        // An unknown scenario must not stop the game; the spin still has to pass the checks in
        // SlotPlayer.
        player.Force("no such thing");
        player.Spin();
    }

    [Fact]
    public void A_jackpot_pays_what_its_meter_shows_and_begins_anew()
    {
        SlotPlayer player = new(60001);
        string[] names = ["mini", "minor", "major", "grand"];
        for (int level = 1; level <= 4; level++)
        {
            player.Now += 100;
            msg.JackpotContext meter = Meter(level);
            // A meter grows per second from three seconds after its start time, and the multiplier
            // of 5 scales the whole. It must be read before the spin, because the win resets it.
            ulong shown = (meter.Startup + meter.GrowPerSec * (ulong)(player.Now - meter.StartTime - 3)) * 5;
            player.Force(names[level - 1]);
            player.Spin(5);

            // The boxes to be opened are settled at the spin, so the jackpot prize can be found
            // among them before a single pick is made. For a jackpot, Value holds the level and
            // JackpotWins the coins.
            msg.PickBonusContext bonus = player.Status.Contexts[0].PickBonusContexts.PickBonusContexts_[0];
            msg.RewardInfo prize = bonus.PickedList[0].Index.Select(box => bonus.OptionsList[0].PickOption[(int)box].Reward)
                .Single(reward => reward.Type == msg.RewardInfo.Types.RewardType.Jackpot && reward.Value == (ulong)level);
            Assert.Equal(shown, prize.JackpotWins);
            // Other boxes may add coins of their own, so the jackpot is a lower bound for the
            // total.
            Assert.True(player.Finish() >= shown);
            // A start time three seconds back makes the growth exactly 0, so the meter begins
            // again at its startup value.
            Assert.Equal(player.Now - 3, Meter(level).StartTime);
        }

        // Reads the status anew at each call, so the same function serves before and after the
        // win.
        msg.JackpotContext Meter(int level) => player.Status.Contexts.Single(context => context.JackpotContexts != null).JackpotContexts.JackpotContext[level];
    }

    [Fact]
    public void A_developer_can_set_every_reel_and_box()
    {
        SlotPlayer player = new(60001);
        player.Force("pick");
        msg.SpinResponse first = player.Spin();
        player.Finish();

        // Sending the reel stops of an earlier spin back as a debug request must bring the same
        // window, and the three picks must become the boxes of the bonus, in the order given.
        msg.DebugSetRequest again = new() { ReelStripsInfo = { first.SpinRecord[0].ReelStripsInfo } };
        again.Picks.Add(new uint[] { 6, 10, 11 }.Select(box => new msg.PickInfo { Coordinate = new() { Y = box } }));
        player.Force(again);
        Assert.Equal(first.SpinRecord[0].Window, player.Spin().SpinRecord[0].Window);
        Assert.Equal([6, 10, 11], player.Status.Contexts[0].PickBonusContexts.PickBonusContexts_[0].PickedList[0].Index);
    }

    [Fact]
    public void What_no_client_asks_for_is_refused()
    {
        SlotPlayer player = new(60001);
        // 3 is not a step of the bet ladder, and 100 is beyond what SlotPlayer's level 1 allows.
        // The pick after them fails because no bonus is open.
        Assert.Throws<Refusal>(() => player.Spin(3));
        Assert.Throws<Refusal>(() => player.Spin(100));
        Assert.Throws<Refusal>(() => player.Pick(new msg.PickInfo { Coordinate = new() }));

        player.Force("pick");
        player.Spin();
        Assert.Throws<Refusal>(() => player.Spin());
        uint due = SpinChecks.NextPick(player.Status)!.Y;
        // The boxes have to be opened in the settled order, so the neighbour of the due one is
        // refused, and so is a pick without a coordinate.
        Assert.Throws<Refusal>(() => player.Pick(new msg.PickInfo { Coordinate = new() { Y = due + 1 } }));
        Assert.Throws<Refusal>(() => player.Pick(new msg.PickInfo()));
        // The refused calls threw before SlotPlayer stored anything, so the bonus can still be
        // played to its end.
        player.Finish();
    }

    [Fact]
    public void The_same_dice_give_the_same_replies()
    {
        // Each call makes a new player with the same seed. Replies are compared as bytes, so a
        // difference in any encoded field counts.
        static IEnumerable<ByteString> Play()
        {
            SlotPlayer player = new(60001, seed: 5);
            for (int spin = 0; spin < 200; spin++)
            {
                yield return player.Spin().ToByteString();
                // Picks must be played out, since a spin would be refused; free spins simply run
                // as part of the 200.
                if (player.Status.NextStage == Stage.Picker)
                    player.Finish();
            }
        }
        Assert.Equal(Play(), Play());
    }

    [Fact]
    public void Rides_bend_the_odds()
    {
        // Plays 600 paid spins with the same seed for each ride, so the rides differ by their odds
        // and not by the dice they start with.
        static (double Return, int Features) Ride(uint ride)
        {
            SlotPlayer player = new(60001) { Ride = ride };
            (ulong won, int features) = (0, 0);
            for (int spin = 0; spin < 600; spin++)
            {
                msg.SpinResponse reply = player.Spin();
                // Counts the paid spin's own win; what Finish wins in a feature is left out of the
                // return.
                won += reply.Win;
                features += reply.NextStage == Stage.Base ? 0 : 1;
                // Without this, the next spin could be a free one or be refused, and the 600 spins
                // would no longer all be paid.
                player.Finish();
            }
            // 600 spins at 100 coins make the 60,000 staked.
            return (won / 60_000.0, features);
        }
        Assert.True(Ride(1).Return > 1.5 * Ride(2).Return);
        // 60 features in 600 spins mean at least one in ten.
        Assert.True(Ride(3).Features >= 60);
        Assert.Equal(0, Ride(4).Features);
    }
}
