/*
 * Runs the actions that light, animate and cycle winning symbols, one at a time on a WinStage that
 * needs no server. A test gives the stage its symbols and spin records with Spun, starts an action
 * and lets time pass with Run. It then compares short texts: Light shows the lit symbols row by
 * row, Winning lists the cells playing their win as reel and row, and State tells whether the
 * action still runs ("Task") or ended as "Done" or "Failed". Disabling the fsmOwner breaks an
 * action off, which has to clean up after itself.
 */
using System.Numerics;
using Beaconry.Slots;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;

namespace Beaconry.Tests.Slots;

public sealed class WinCycleTests : IDisposable
{
    /// <summary>
    /// Three rows of five, from the left: the first row is 6 1 1 1 6. Cell "10" is reel 1, row 0,
    /// and so holds a 1.
    /// </summary>
    const string Symbols = "6 1 1 1 6 1 7 7 7 1 8 8 8 8 8";

    readonly WinStage stage = new();

    public void Dispose() => stage.Dispose();

    void TwoLines() => stage.Spun(Symbols, new msg.SpinRecord { Win = 200, Outcome = { WinStage.Line(1, 3), WinStage.Line(0, 2) } });

    [Fact]
    public void Lines_take_turns_in_lighting_their_winning_symbols()
    {
        TwoLines();
        stage.Start(new AnimateAllWinningSymbols());
        Assert.Equal(". 1 1 . . | 1 7 . . . | . . . . .", stage.Light);
        Assert.Equal("01 10 11 20", stage.Winning);

        stage.Start(new CyclePaylines());
        Assert.Equal(". 1 1 . . | 1 . . . . | . . . . .", stage.Light);
        LineOutComeDrawer drawer = stage.Window.lineOutComeDrawer!;
        List<Vector2> line = drawer.graphic.Positions;
        Assert.Equal((0, 0), (line[0].Y, line[^1].Y));
        Assert.True(line[0].X < -620 && line[^1].X > 620, "the line does not reach over the outer reels");
        Assert.Equal(230, line.Max(point => point.Y), 0.1f);

        // A turn lasts a little less than 2.4 seconds: one such step shows the second line,
        // another the first again.
        stage.Run(2.4f);
        Assert.Equal(". . . . . | 1 7 . . . | . . . . .", stage.Light);
        stage.Run(2.4f);
        Assert.Equal(". 1 1 . . | 1 . . . . | . . . . .", stage.Light);

        stage.Stage.fsmOwner.Enabled = false;
        Assert.False(drawer.Node.Active);
    }

    [Theory]
    [InlineData(false, 0, 4.5f, 4.8f)]
    [InlineData(true, 3, 2.9f, 3.1f)]
    public void The_lines_end_after_one_round_or_in_time(bool loop, float maxTime, float running, float over)
    {
        TwoLines();
        stage.Start(new CyclePaylines { Loop = loop, maxTime = maxTime });
        stage.Run(running);
        Assert.Equal("Task", stage.State);
        stage.Run(over - running);
        Assert.Equal("Done", stage.State);
    }

    [Fact]
    public void Without_lines_there_is_nothing_to_cycle()
    {
        stage.Spun(Symbols, new msg.SpinRecord());
        stage.Start(new CyclePaylines());
        Assert.Equal("Done", stage.State);
        // Having no lines is an ordinary end, while having no drawer makes the action fail.
        stage.Window.lineOutComeDrawer = null;
        stage.Start(new CyclePaylines());
        Assert.Equal("Failed", stage.State);
    }

    [Fact]
    public void A_tall_symbol_is_lit_where_it_stands()
    {
        TwoLines();
        Segment covered = stage.Reels.reelMatrix.SegmentAt(1, 0), holder = stage.Reels.reelMatrix.SegmentAt(1, 1);
        // The segment's own symbol goes back to the pool before the field is overwritten, since
        // the segment holds no reference to it afterwards.
        covered.DespawnSymbol(stage.Window.pool);
        (covered.isFake, covered.symbol) = (true, holder.symbol);
        stage.Start(new AnimateAllWinningSymbols());
        stage.Start(new CyclePaylines());
        // The first turn lights cell 10, which has only a borrowed symbol. The light must reach
        // the symbol itself, although row 1, where it stands, is not part of that line.
        Assert.Equal(Color.White, holder.symbol!.skeletonGraphic.Color);
    }

    [Fact]
    public void Ways_take_turns_too()
    {
        msg.Outcome Ways(string cells) => new() { WaysOutcomes = new() { WaysOutcome = { new msg.WaysOutcome { Win = 5, Involved = WinStage.Cells(cells) } } } };
        stage.Spun(Symbols, new msg.SpinRecord { Win = 10, Outcome = { Ways("01 10"), Ways("02 12 22") } });
        stage.Start(new AnimateAllWinningSymbols());
        stage.Start(new CycleWays { duration = 1, Loop = false });
        Assert.Equal(". 1 . . . | 1 . . . . | . . . . .", stage.Light);
        stage.Run(1);
        Assert.Equal(". . . . . | . . . . . | 8 8 8 . .", stage.Light);
        // Two ways of one second each are over after 2.1 seconds, and without a loop the first
        // does not come again.
        stage.Run(1.1f);
        Assert.Equal("Done", stage.State);
    }

    [Fact]
    public void Wins_play_in_turn_as_the_settings_say()
    {
        // The options go by the type of the outcome, so the scatter win at cell 42, placed between
        // the two lines, gets no turn.
        stage.Stage.slotsSettings!.WinCycleSettings.OptionsByOutcomeType = new() { [typeof(LinesOutcome)] = WinCycleOptions.Cycle, [typeof(ScatterOutcome)] = WinCycleOptions.Skip };
        stage.Spun(Symbols, new msg.SpinRecord
        {
            Outcome = { WinStage.Line(1, 3), new msg.Outcome { ScatterOutcomes = new() { ScatterOutcome = { new msg.ScatterOutcome { Involved = WinStage.Cells("42") } } } }, WinStage.Line(0, 2) },
        });
        stage.Start(new CycleWins());
        Assert.Equal("01 10 20", stage.Winning);
        // The next turn goes straight to the second line; time spent on the skipped scatter would
        // show here as a missing "11".
        stage.Run(2.1f);
        Assert.Equal("01 11", stage.Winning);
        stage.Run(2.1f);
        Assert.Equal("01 10 20", stage.Winning);
        stage.Stage.fsmOwner.Enabled = false;
        Assert.Equal("", stage.Winning);
    }

    [Theory]
    [InlineData(WinCycleOptions.Skip, "")]
    [InlineData(WinCycleOptions.AlwaysAnimate, "01 10 20")]
    public void When_no_win_takes_a_turn_the_cycle_rests(WinCycleOptions option, string winning)
    {
        stage.Stage.slotsSettings!.WinCycleSettings.OptionsByOutcomeType = new() { [typeof(LinesOutcome)] = option };
        TwoLines();
        stage.Start(new CycleWins());
        stage.Run(5);
        // With nothing to cycle the action does not finish by itself: after five seconds it still
        // runs, with either nothing or the first line's cells playing.
        Assert.Equal((winning, "Task"), (stage.Winning, stage.State));
    }

    [Fact]
    public void Between_two_records_all_winners_play_until_the_player_goes_on()
    {
        stage.Spun(Symbols, new msg.SpinRecord { Outcome = { WinStage.Line(1, 3) } }, new msg.SpinRecord { Outcome = { WinStage.Line(0, 2) } });
        stage.Start(new CycleAllWinningSymbols { loop = true, waitComplete = true, clickSlam = true, resetOnComplete = true });
        // Three seconds are longer than the turns seen in the other tests, so the loop alone keeps
        // the action going until the button is pressed.
        stage.Run(3);
        Assert.Equal(("01 10 20", "Task"), (stage.Winning, stage.State));
        // While it plays, a winning symbol hangs under another node than its segment. It must be
        // back under the segment when the action is done.
        Assert.NotSame(stage.Reels.reelMatrix.SegmentAt(1, 0).Node, stage.Reels.GetSymbol(1, 0)!.Node.Parent);
        stage.Hud.Press();
        stage.Hud.Press();
        stage.Run(0.05f);
        Assert.Equal("Done", stage.State);
        Assert.Same(stage.Reels.reelMatrix.SegmentAt(1, 0).Node, stage.Reels.GetSymbol(1, 0)!.Node.Parent);

        // The second record is the last one, so there is nothing to bridge and the same kind of
        // action ends at once, even with waitComplete.
        Services.slotService.NextSpinRecord();
        stage.Start(new CycleAllWinningSymbols { waitComplete = true });
        Assert.Equal("Done", stage.State);
    }

    [Fact]
    public void Equal_symbols_can_move_as_one()
    {
        TwoLines();
        // Setting the skin by name must not part this symbol from the other 1s.
        stage.Reels.GetSymbol(2, 0)!.SetSkin("default");
        stage.Start(new AnimateAllWinningSymbols { shared = true });
        // The winning cells hold three 1s and one 7, which gives one group of three and one of a
        // single symbol.
        Assert.Equal([3, 1], stage.Reels.sharingGroups.Select(group => group.graphics.Count));
        // Within a group the first graphic moves and the others are frozen.
        Assert.Equal([false, true, true], stage.Reels.sharingGroups[0].graphics.Select(graphic => graphic.Frozen));
    }

    [Theory]
    [InlineData(2.1f, "")]
    [InlineData(2, "01 10 11 20")]
    public void A_symbol_celebrates_when_its_wins_are_worth_it(float threshold, string winning)
    {
        TwoLines();
        stage.Start(new AnimateWinBySymbolType { symbolType = 1, Threshold = threshold });
        Assert.Equal(winning == "" ? "Done" : "Task", stage.State);
        Assert.Equal(winning, stage.Winning);
        stage.Run(2.1f);
        Assert.Equal("Done", stage.State);
    }

    [Fact]
    public void The_first_win_of_a_kind_can_have_another_animation()
    {
        TwoLines();
        AnimationRef hit = stage.Reels.GetSymbol(0, 1)!.AnimReferenceMap[AnimationType.Hit];
        stage.Start(new SwapWinAnimationByOutcome { swapType = SwapWinAnimationByOutcome.OutcomeType.Lines, winSpineReferenceAsset = hit });
        // Cell 20 belongs to the first line and changes its animation. Cell 11 wins only with the
        // second line and keeps "Win".
        Assert.Equal("Hit", stage.Reels.GetSymbol(2, 0)!.GetAnimNameByType(AnimationType.Win));
        Assert.Equal("Win", stage.Reels.GetSymbol(1, 1)!.GetAnimNameByType(AnimationType.Win));
    }

    [Fact]
    public void All_symbols_can_fade_in()
    {
        TwoLines();
        stage.Start(new AllSymbolsFadeInAnimation { Delay = 0.5f });
        SkeletonView symbol = stage.Reels.GetSymbol(0, 0)!.skeletonGraphic;
        // The symbols are hidden from the start, through the delay of half a second; the fade
        // begins only after it.
        Assert.Equal(0, symbol.Alpha);
        stage.Run(0.6f);
        Assert.InRange(symbol.Alpha, 0.05f, 0.9f);
        stage.Run(1);
        Assert.Equal((1, "Done"), (symbol.Alpha, stage.State));
    }

    [Theory]
    [InlineData(3, 0.05f)]
    [InlineData(4, 2.4f)]
    public void A_wide_win_is_announced_by_a_wave(int reels, float over)
    {
        stage.Spun(Symbols, new msg.SpinRecord { Outcome = { WinStage.Line(1, reels) } });
        // The mask is switched off first, so that finding it on at the end proves the action
        // enabled it.
        stage.Reels.blackMask!.Enabled = false;
        stage.Start(new PreludeWaveSymbols());
        if (reels == 4)
        {
            stage.Run(0.8f);
            float[] sizes = [.. new[] { (0, 1), (1, 0), (2, 0), (3, 0) }.Select(cell => stage.Reels.GetSymbol(cell.Item1, cell.Item2)!.Node.Scale.X)];
            Assert.Equal(1.35f, sizes[0], 0.05f);
            Assert.True(sizes[0] > sizes[1] && sizes[1] > sizes[2] && sizes[3] == 1, $"no wave: {string.Join(' ', sizes)}");
            Assert.Equal("Task", stage.State);
        }
        stage.Run(over);
        Assert.Equal("Done", stage.State);
        Assert.Equal(1, stage.Reels.GetSymbol(0, 1)!.Node.Scale.X, 0.001f);
        Assert.True(stage.Reels.blackMask.Enabled);
        Assert.True(stage.Reels.blackMask.Node.Index > stage.Reels.winOverLayer.Node.Index);
    }
}
