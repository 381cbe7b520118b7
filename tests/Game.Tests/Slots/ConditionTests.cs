/*
 * Puts the conditions of the slot graphs to the test inside a real graph runner, with a fake HUD
 * and a fake server. The constructor wires a stage with a window and a runner; tests then send
 * server replies and ask Holds, which wraps one condition in a small graph and sees whether the
 * runner gets past it. Replies must arrive before the question, since conditions read the state
 * these leave behind. The press test builds its own graph, because there the moment of the event
 * matters.
 */
using Beaconry.Slots.Entities;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;
using RewardType = gen.msg.RewardInfo.Types.RewardType;

namespace Beaconry.Slots.Tests;

public sealed class ConditionTests : IDisposable
{
    readonly SlotReplies server = new();
    readonly Node stage = new("Base");
    readonly GraphRunner runner;
    readonly FakeHud hud;
    /// <summary>
    /// Gives each graph built by Holds a name of its own.
    /// </summary>
    int asked;

    public ConditionTests()
    {
        (ISlotsToApp app, hud) = FakeHud.Make();
        var machine = new Node("Machine") { Active = false };
        SlotsWindow window = stage.Add<StageController>().slotsWindow = machine.Add<SlotsWindow>();
        (window.symbolAssetSet, window.pool, window.popUpController) = (new(), machine.Add<GameObjectPool>(), machine.Add<PopUpController>());
        // Comes after the symbol assets, the pool and the pop-ups have been set on the window.
        window.Init(app);
        runner = stage.Add<GraphRunner>();
    }

    public void Dispose() => server.Dispose();

    /// <summary>Whether a graph of the stage would go on.</summary>
    bool Holds(GraphCondition condition)
    {
        var graph = new Graph { Name = $"question {++asked}" };
        // The lambda hands out the caller's own instance, so a test can read the results that the
        // condition wrote into its fields.
        graph.State("Ask").Go("Yes", () => condition);
        graph.State("Yes");
        // The runner is off while the graph is exchanged, so that switching it on starts the new
        // graph from \"Ask\" instead of going on in the old one.
        runner.Enabled = false;
        (runner.Graph, runner.Enabled) = (graph, true);
        // Two frames are enough to enter the first state and take the step if the condition is
        // true; otherwise the runner is still in \"Ask\".
        server.Game.RunFrames(2);
        return runner.State == "Yes";
    }

    [Fact]
    public void A_press_counts_only_while_the_machine_waits_for_it()
    {
        var graph = new Graph();
        graph.State("Idle").Go("Spin", When.Always, () => new SpinButtonPressed());
        graph.State("Spin").Go("Idle", When.Always, () => new BetChangeButtonPressed());
        runner.Graph = graph;
        // Pressed before the runner has played a frame of this graph, so nothing waits for it yet.
        // The press must be lost, not saved up for \"Idle\".
        hud.Press();
        server.Game.RunFrames(3);
        Assert.Equal("Idle", runner.State);

        hud.Press();
        server.Game.RunFrames(1);
        Assert.Equal("Spin", runner.State);
        // This press comes while \"Spin\" waits for a bet change. The bet change leads back to
        // \"Idle\", and the earlier press must not carry the graph on from there.
        hud.Press();
        SlotsEventDispatcher.Dispatch(SlotsEvents.BET_CHANGE);
        server.Game.RunFrames(3);
        Assert.Equal("Idle", runner.State);
    }

    [Fact]
    public void Each_refused_spin_is_announced_once()
    {
        int refused = 0;
        GlobalDispatcher.AddListener(EventName.NOT_ENOUGH_COINS, () => refused++);

        Assert.True(Holds(new CanSpin()));
        hud.CanSpin = false;
        Assert.False(Holds(new CanSpin()));

        // The refused question is played for two frames but may announce itself only once, and the
        // granted one before it not at all.
        Assert.Equal(1, refused);
    }

    [Fact]
    public void Graphs_ask_what_was_won()
    {
        server.Enter([5], lastMultiplier: 5); // a bet of 500
        Assert.False(Holds(new CheckSpinRecordExist()));
        Assert.False(Holds(new HasOutCome { outcomeType = OutcomeTypes.All }));

        // The total of 3,150 is 100 from lines, 50 from scatters and 3,000 from the jackpot; the
        // two free spin outcomes add up to 15 spins.
        server.Spun(new msg.SpinRecord
        {
            Win = 3_150,
            Outcome =
            {
                new msg.Outcome { LinesOutcomes = new() { LinesOutcome = { new msg.LinesOutcome { Win = 100 } } } },
                new msg.Outcome { ScatterOutcomes = new() { ScatterOutcome = { new msg.ScatterOutcome { Win = 50 } } } },
                new msg.Outcome { JackpotOutcomes = new() { JackpotOutcome = { new msg.JackpotOutcome { Win = 3_000, Level = 3 }, new msg.JackpotOutcome { Level = 2 } } } },
                new msg.Outcome { FreeSpinOutcome = new() { NumOfSpins = 10 } },
                new msg.Outcome { FreeSpinOutcome = new() { NumOfSpins = 5 } },
            },
        });

        // The flags pick two kinds of outcome, and the condition writes their sum into winResult:
        // 100 + 50 = 150.
        var lines = new HasOutCome { outcomeType = OutcomeTypes.LinesOutcome | OutcomeTypes.ScatterOutcome, winResult = 0 };
        Assert.True(Holds(lines));
        Assert.Equal(150u, lines.winResult.Value);
        // The number of spins goes to the runner's blackboard under this name, from where the next
        // line reads it.
        Assert.True(Holds(new IsFreeSpinTriggered { outputNumber = Var<ulong>.Of("spins") }));
        Assert.Equal(15u, runner.Blackboard.Get<ulong>("spins"));
        Assert.False(Holds(new IsReSpinTriggered()));

        // The levels asked for count from 0 and those of the server from 1: level 3 is found as 2.
        // Level 2 would be 1, but it has no win.
        Assert.True(Holds(new CheckJackpotWin { checkJackpotLevels = [0, 2] }));
        Assert.False(Holds(new CheckJackpotWin { checkJackpotLevels = [1] })); // won nothing
        Assert.False(Holds(new CheckJackpotWin()));

        // The whole win over the bet is 3,150 / 500 = 6.3; the lines alone give 100 / 500 = 0.2.
        Assert.True(Holds(new CheckWinBetRatio { allRecord = true, value = 6.3f, checkType = CompareMethod.EqualTo }));
        Assert.True(Holds(new CheckWinBetRatio { outcomeTypes = OutcomeTypes.LinesOutcome, value = 0.2f, checkType = CompareMethod.LessOrEqualTo }));
        Assert.False(Holds(new CheckWinBetRatio { isPickWin = true, checkType = CompareMethod.GreaterThan }));
        Assert.True(Holds(new CheckFreeSpinTotalWin { value = 3_150 }));
    }

    [Fact]
    public void Graphs_ask_about_the_pick_bonus()
    {
        server.Enter([1]);
        // Without a bonus there is nothing to pick, and the total counts as 0 instead of failing.
        Assert.False(Holds(new HasNextPick()));
        Assert.True(Holds(new CheckPickTotalWin { value = 0 }));

        // X is the tier of the last pick, counted from 0, so tiers 0 and 1 are done and one of the
        // three is left.
        var bonus = new msg.PickBonusContext { LastPick = new() { X = 1, Y = 0 } };
        for (int tier = 0; tier < 3; tier++)
        {
            bonus.OptionsList.Add(new msg.PickOptions { PickOption = { new msg.PickOption { Reward = new() { Type = RewardType.Win, Value = 250 } } } });
            bonus.PickedList.Add(new msg.PickedIndexes { Index = { 0 } });
        }
        server.Spun(new msg.SpinRecord { Context = { new msg.Context { PickBonusContexts = new() { PickBonusContexts_ = { bonus }, Origin = 1 } } } });

        Assert.True(Holds(new HasContext { stage = Stage.Picker }));
        Assert.False(Holds(new HasContext { stage = Stage.Respin }));
        Assert.True(Holds(new CheckContextOrigin { stage = Stage.Picker, origin = Contexts.ContextOrigin.FreeSpin }));
        // Two tiers of 250 make 500. The third is in the picked list too, but lies beyond the last
        // pick and must not count yet.
        Assert.True(Holds(new CheckPickTotalWin { value = 500 }));
        Assert.True(Holds(new HasNextPick()));
        // The reply that names the base game as next stage ends the bonus: no pick is left, and
        // the third tier brings the total to 750.
        server.Hear(Protocol.GateWay_Pick, new msg.PickResponse { NextStage = msg.ThemeStage.Types.Stage.Base });
        Assert.False(Holds(new HasNextPick()));
        Assert.True(Holds(new IsNextStage { NextStage = Stage.Base }));
        Assert.True(Holds(new CheckPickTotalWin { value = 750 }));
    }

    [Fact]
    public void Only_symbols_that_show_are_found_on_the_reels()
    {
        // Switched off while the reel is put together, so that its parts come alive only when
        // segments, matrix and layers are all set.
        stage.Active = false;
        Reel reel = new Node("Reel", stage).Add<Reel>();
        (reel.numAbove, reel.numVisible, reel.numBelow) = (1, 3, 1);
        // Five segments fill one hidden place above, three visible ones and one hidden below, and
        // the id of each symbol equals its place.
        for (int id = 0; id < 5; id++)
        {
            var place = new Node($"Segment{id}", reel.Node);
            place.Add<Symbol>().id = id;
            place.Get<Symbol>()!.skeletonGraphic = place.Add<SkeletonView>();
            place.Add<Segment>().symbol = place.Get<Symbol>();
            reel.segments.Add(place.Get<Segment>()!);
        }
        ReelMatrix matrix = stage.Add<ReelMatrix>();
        matrix.reels.Add(reel);
        ReelsController reels = stage.Add<ReelsController>();
        // One matrix serves as all four layers, so whichever of them is searched holds the same
        // symbols.
        reels.reelMatrix = reels.overLayer = reels.winLayer = reels.winOverLayer = matrix;
        // The runner sits on this same node, so it has to be active again before Holds can get an
        // answer.
        stage.Active = true;

        // Ids 0 and 4 stand in the hidden places above and below, so only 1, 2 and 3 are found.
        Assert.Equal([false, true, true, true, false], Enumerable.Range(0, 5).Select(id => Holds(new CheckCurrentReelMatrixContainsSymbol { SymbolID = id })));
    }
}
