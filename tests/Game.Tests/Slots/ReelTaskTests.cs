/*
 * Runs the graph tasks that set, spin and change reels on a whole machine whose strips and replies
 * the test controls. Each test makes its own MachineStage, puts symbols into the window with Show
 * where it needs them, runs a task and reads the result with Shown or AtStop. Strips hold the ids
 * 0 to 10, so a 12 in the window comes from the test or from the task.
 */
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;
using Context = gen.msg.Context;

namespace Beaconry.Slots.Tests;

public sealed class ReelTaskTests : IDisposable
{
    /// <summary>
    /// Made by each test, as the reply on entering may differ; Dispose relies on it being set.
    /// </summary>
    MachineStage stage = null!;

    public void Dispose() => stage.Dispose();

    /// <summary>What a reel shows, from the top.</summary>
    string Shown(int reel) => string.Join(' ', stage.Reels[reel].segments.Where(segment => segment.IsVisible).Select(segment => segment.symbol!.id));
    /// <summary>
    /// Places past the end wrap around: stop 40 on a strip of 41 shows places 40, 0 and 1.
    /// </summary>
    string AtStop(int reel, int stop) => $"{stage.At(reel, stop)} {stage.At(reel, stop + 1)} {stage.At(reel, stop + 2)}";

    void Show(int reel, params int[] symbols)
    {
        // Segment 0 lies above the window, so the top row is segment 1.
        for (int row = 0; row < symbols.Length; row++)
            stage.Reels[reel].segments[row + 1].ChangeSymbolTo(stage.Machine, symbols[row]);
    }

    [Theory]
    [InlineData(Stage.Base, "", -1)]
    [InlineData(Stage.Base, "window", 40)]
    [InlineData(Stage.Base, "window picks", 30)]
    [InlineData(Stage.Base, "window picks respins", 20)]
    [InlineData(Stage.Base, "window picks respins free", 10)]
    [InlineData(Stage.Freespin, "free", -1)] // its first spin shows what the free strips begin with
    [InlineData(Stage.Freespin, "window free", 40)]
    [InlineData(Stage.Freespin, "window free respins", 40)] // these were won in the base game
    [InlineData(Stage.Freespin, "window free picks", 30)]
    [InlineData(Stage.Respin, "window respins", 20)]
    public void Reels_open_where_the_game_was_left(Stage entered, string known, int stop)
    {
        stage = new(entry =>
        {
            foreach (string name in known.Split(' '))
            {
                // Each source gets a stop of its own, so the stop that is shown tells which one
                // was used. In the base game free spins (10) go before respins (20), picks (30)
                // and the window (40).
                if (name == "window")
                    entry.Status.ContextMap[1] = new() { Contexts = { new Context { WindowContext = new() { Window = new(), ReelStripsInfo = { MachineStage.Stops(40, 40, 40, 40, 40) } } } } };
                else if (name == "free")
                    entry.Status.Contexts.Add(new Context { FreeSpinContext = new() { ReelStripsInfo = { MachineStage.Stops(10, 10, 10, 10, 10) } } });
                else if (name == "respins")
                    entry.Status.Contexts.Add(new Context { ReSpinContext = new() { ReelStripsInfo = { MachineStage.Stops(20, 20, 20, 20, 20) } } });
                else if (name == "picks")
                    entry.Status.Contexts.Add(new Context { PickBonusContexts = new() { PickBonusContexts_ = { new msg.PickBonusContext { ReelStripsInfo = { MachineStage.Stops(30, 30, 30, 30, 30) } } } } });
            }
        });
        stage.Run(new ReelInit { CurrentStage = entered });
        // A stop of -1 stands for the initial stops, which equal the reel's index.
        for (int reel = 0; reel < 5; reel++)
            Assert.Equal(AtStop(reel, stop < 0 ? reel : stop), Shown(reel));
    }

    [Fact]
    public void The_last_window_comes_back_with_its_strips_around_it()
    {
        stage = new(entry => entry.Status.PrevWindow = new()
        {
            ReelsInfo = { Enumerable.Range(0, 5).Select(reel => new msg.ReelInfo { Symbols = { new msg.SymbolInfo { SymbolID = 7 }, new msg.SymbolInfo { SymbolID = reel }, new msg.SymbolInfo { SymbolID = 9 } } }) },
        });
        stage.Run(new ReelInitFromPreWindow());
        for (int reel = 0; reel < 5; reel++)
        {
            Assert.Equal($"7 {reel} 9", Shown(reel));
            // The neighbours come from the strip around the initial stop, not from the saved
            // window. For reel 0 the one above is place -1, which wraps to 40.
            Assert.Equal((stage.At(reel, reel - 1), stage.At(reel, reel + 3)), (stage.Reels[reel].segments[0].symbol!.id, stage.Reels[reel].segments[^1].symbol!.id));
        }
        stage.Run(new SetToInitStop());
        Assert.Equal(AtStop(4, 4), Shown(4));
    }

    [Fact]
    public void Stuck_symbols_stay_while_the_reels_spin_and_then_lie_in_them()
    {
        stage = new();
        Show(2, 5, 12, 6);
        // Segment 2 is row 1, which gives the cell (2, 1) below.
        Symbol acorn = stage.Reels[2].segments[2].symbol!;
        var place = acorn.Node.WorldPosition;
        stage.Run(new StickSymbols { SymbolIds = [12] });
        Assert.Equal([new Cell(2, 1)], StickSymbols.StickingSymbols.Keys);

        // Started without waiting for its end, because the reels need the server's answer to stop.
        stage.Start(new ReelSpin());
        stage.Game.Run(0.5f);
        stage.Answer(1, 2, 3, 4, 5);
        stage.Game.RunUntil(() => stage.Graph.State == "Done");
        // The symbol has not moved, although its reel has turned beneath it.
        Assert.Equal(place, acorn.Node.WorldPosition);

        stage.Run(new RevertStickingSymbols());
        // Reel 2 stopped at 3, so the stuck symbol replaces place 4 in the middle.
        Assert.Equal($"{stage.At(2, 3)} 12 {stage.At(2, 5)}", Shown(2));
        // It must be the very same object, not a new symbol with the same id.
        Assert.Same(stage.Controller.GetSegment(2, 1)!.symbol, acorn);
        Assert.Empty(StickSymbols.StickingSymbols);
    }

    [Theory]
    [InlineData(true, 0, 12, 12)]
    [InlineData(true, 12, 0, 0)]
    [InlineData(true, 12, 12, 12)]
    [InlineData(false, 0, 0, 0)]
    [InlineData(false, 12, 0, 12)]
    [InlineData(false, 0, 12, 0, "can't nudge")]
    public void Stacks_that_show_in_part_are_nudged(bool isDue, int top, int middle, int bottom, string fault = "")
    {
        stage = new();
        Show(3, top, middle, bottom);
        // A stack is due when its 12s form one run that touches the top or bottom edge, and a full
        // reel counts too. A lone 12 in the middle is reported as an error.
        Assert.Equal(isDue, CheckTriggerNudge.Check(12, [3], stage.Reels));
        // These reels keep their strips, on which 12 does not occur.
        Assert.False(CheckTriggerNudge.Check(12, [0, 1], stage.Reels));
        // Removes the expected message and counts it; without an expected fault nothing matches
        // and the count is 0.
        Assert.Equal(fault != "", stage.Game.Errors.RemoveAll(error => fault != "" && error.Contains(fault)) > 0);
    }

    [Fact]
    public void A_symbol_turns_its_reel_into_its_own_kind()
    {
        stage = new();
        Show(1, 3, 12, 6);
        Show(2, 3, 4, 12);
        Show(4, 3, 4, 5);
        // Reel 1 turns to 12 except for its 6, which is exempt. Reel 4 holds no 12 and stays as it
        // is.
        stage.Run(new TransformWholeReelSymbolsBasedOnSymbol { targetSymbolID = 12, exceptIDs = [6] });
        Assert.Equal(("12 12 6", "12 12 12", "3 4 5"), (Shown(1), Shown(2), Shown(4)));
    }

    [Fact]
    public void A_symbol_spreads_over_reels_that_can_grow_and_ways_are_counted()
    {
        stage = new();
        // The reels of the machine again, this time as ones that can grow.
        var node = new Node("Growing", stage.Machine.Node) { Active = false };
        var reels = node.Add<ExtensibleReelsController>();
        reels.reelMatrix = reels.overLayer = reels.winLayer = reels.winOverLayer = node.Add<ReelMatrix>();
        reels.wayNumsTxt = node.Add<TextRolling>();
        // The new reels hold the same segments as the machine's own, so Show and Shown work on
        // them too. Reel 3 is the one that cannot grow.
        foreach (Reel reel in stage.Reels)
        {
            var growing = new Node("Reel", node).Add<ExtensibleReel>();
            (growing.reelIndex, growing.segments, growing.isExtensible) = (reel.reelIndex, [.. reel.segments], reel.reelIndex != 3);
            reels.reelMatrix.reels.Add(growing);
        }
        StageController controller = node.Add<StageController>();
        (controller.reelsController, controller.slotsWindow, controller.view) = (reels, stage.Machine, node);
        GraphRunner runner = controller.fsmOwner = node.Add<GraphRunner>();
        runner.Enabled = false;
        node.Active = true;
        Show(1, 3, 12, 6);
        Show(2, 12, 12, 12);
        Show(3, 12, 4, 5);

        stage.Run(new ReplaceSymbolsToWholeReel { TargetSymbolId = 12, Duration = 0.5f }, runner);
        // Reel 3 has a 12 as well but keeps its other symbols, as it is not extensible.
        Assert.Equal(("12 12 12", "12 4 5"), (Shown(1), Shown(3)));

        stage.Run(new InitWayNums(), runner);
        // Five reels with three visible rows: 3 to the power of 5.
        Assert.Equal(243, reels.wayNumsTxt.TargetIntValue);
        // A fourth row on one reel gives 4 * 81 = 324 ways, which the text has to take up without
        // another task.
        reels.reelMatrix.reels[0].numVisible = 4;
        stage.Game.Run(0.1f);
        Assert.Equal(324, reels.wayNumsTxt.TargetIntValue);
    }

    [Fact]
    public void What_shakes_or_makes_room_comes_back_to_its_place()
    {
        stage = new();
        Node area = stage.Base.reel!;
        var place = area.WorldPosition;
        ShakeController shaker = stage.Base.shakeController!;
        int ended = 0;
        shaker.callback = () => ended++;
        shaker.Shake();
        stage.Game.Run(0.1f);
        Assert.NotEqual(place, area.WorldPosition);
        // Shakes again while the area is out of place. It must still return to the first position,
        // and the callback has to come for both shakes.
        shaker.Shake();
        stage.Game.Run(1);
        Assert.Equal((place, 2), (area.WorldPosition, ended));

        stage.Base.ReelMoveOrBack(false, 0.5f);
        stage.Game.Run(0.3f);
        Assert.True(area.WorldPosition.Y < place.Y - 5);
        // The way back starts after 0.3 s of a 0.5 s move, so it begins halfway and must still end
        // exactly at the old place.
        stage.Base.ReelMoveOrBack(true, 0.5f);
        stage.Game.Run(1);
        Assert.Equal(place, area.WorldPosition);
    }

    [Fact]
    public void A_machine_that_was_left_in_the_middle_of_a_spin_is_silent()
    {
        stage = new();
        stage.Press();
        stage.Game.Run(0.3f);
        GlobalDispatcher.Dispatch(EventName.RETURN_TO_LOBBY);
        // Cleared after leaving, so that any call noted from here on is one the late answer
        // caused.
        stage.Hud.Calls.Clear();
        stage.Answer(1, 2, 3, 4, 5);
        stage.Game.Run(5);
        Assert.Null(stage.Machine.SlotsAppInterface);
        Assert.Empty(stage.Hud.Calls);
    }
}
