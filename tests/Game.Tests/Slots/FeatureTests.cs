/*
 * Runs the graph tasks around free spins, picks and triggers one at a time on a WinStage and
 * checks what they show, what they tell the HUD and when they finish. Most tests play a spin
 * record first, because the tasks read their numbers and cells from it, then start the task and
 * run the clock. The last test has no graph task: it works a cloned pick board directly and plays
 * the server's part itself.
 */
using Beaconry.Slots;
using Beaconry.Slots.Contexts;
using Beaconry.Slots.Entities;

namespace Beaconry.Tests.Slots;

public sealed class FeatureTests : IDisposable
{
    readonly WinStage stage = new();

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// Cells are written as reel, then row: "00 21" is the top of reel 0 and the middle of reel 2.
    /// </summary>
    static msg.Outcome FreeSpins(uint count) => new() { FreeSpinOutcome = new() { NumOfSpins = count, Involved = WinStage.Cells("00 21") } };

    [Theory]
    [InlineData(Stage.Unspecified, Stage.Base, "HideWinMeter EnterStage")]
    [InlineData(Stage.Base, Stage.Freespin, "FreeEnterEnd EnterStage")]
    [InlineData(Stage.Freespin, Stage.Base, "FreeExitEnd EnterStage")]
    [InlineData(Stage.Freespin, Stage.Picker, "PickEnterEnd EnterStage")]
    [InlineData(Stage.Picker, Stage.Respin, "PickExitEnd EnterStage")]
    [InlineData(Stage.Respin, Stage.Freespin, "ReSpinExitEnd EnterStage")]
    [InlineData(Stage.Picker, Stage.Bonus, "EnterStage")]
    [InlineData(Stage.Base, Stage.Base, "EnterStage")]
    public void Entering_a_stage_ends_the_moment_that_led_there(Stage from, Stage to, string told)
    {
        // Unspecified stands for a window that has not entered a stage yet, so it is left as it
        // is.
        if (from != Stage.Unspecified)
            stage.Window.SyncStage(from);
        // Reaching the first stage may make calls of its own; clearing them leaves those of the
        // task, whose order is compared too.
        stage.Hud.Calls.Clear();

        stage.Start(new SyncStage { Stage = to });

        Assert.Equal(told, string.Join(' ', stage.Hud.Calls));
        Assert.Equal(to, stage.Window.CurStage);
    }

    [Fact]
    public void The_counter_adds_what_was_picked_to_the_free_spins()
    {
        (int Played, int Total) shown = default;
        // The answer serves as a spy: it keeps the arguments and returns null.
        stage.Hud.Answers["SyncFreeSpinsCounter"] = args => { shown = ((int)args[0]!, (int)args[1]!); return null; };
        msg.Context spins = new() { FreeSpinContext = new() { TotalSpins = 10, RemainSpins = 7 } };
        stage.Spun(Symbols, new msg.SpinRecord { Context = { spins } });

        // Of 10 spins 7 remain, so 3 are played, and the offset makes it 4.
        stage.Start(new SyncFreeSpinCounter { syncOffset = 1 });
        Assert.Equal((4, 10), shown);
        // An override of 0 counts as a value and replaces the 3 that the context would give.
        stage.Start(new SyncFreeSpinCounter { overridePlayed = 0 });
        Assert.Equal((0, 10), shown);

        var options = new msg.PickOptions();
        // The 9 has no client coordinate and so was not picked. The total becomes 10 + 3 + 2 = 15,
        // not 24.
        foreach (uint count in new uint[] { 3, 2, 9 })
            options.PickOption.Add(new msg.PickOption { Reward = new() { Type = (msg.RewardInfo.Types.RewardType)RewardType.FreespinTimes, Value = count }, ClientCoordinate = count < 9 ? new() : null });
        msg.Context picks = new() { PickBonusContexts = new() { PickBonusContexts_ = { new msg.PickBonusContext { OptionsList = { options } } } } };
        stage.Spun(Symbols, new msg.SpinRecord { Context = { spins, picks } });
        stage.Start(new SyncFreeSpinCounter { syncOffset = 1 });
        Assert.Equal((5, 15), shown);
    }

    const string Symbols = "1 2 3 4 5 6 7 8 9 10 1 2 3 4 5";

    [Fact]
    public void A_dialog_shows_what_was_won_and_lets_the_machine_go_on_with_the_tap()
    {
        SimpleFeaturePopup popup = stage.Dialog();
        stage.Window.popUpController.featurePopupMap[FeaturePopupType.FreeSpinEnter] = popup;
        // Two outcomes of one spin are added up: 5 + 3 gives the "8" on the dialog.
        stage.Spun(Symbols, new msg.SpinRecord { Outcome = { FreeSpins(5), FreeSpins(3) } });

        stage.Start(new ShowFeaturePopup { popUpType = FeaturePopupType.FreeSpinEnter });
        Assert.Equal("8", popup.txt!.text!.Text);
        Assert.Contains("FreeEnterStart", stage.Hud.Calls);
        // Time alone does not end the task here; it waits for the tap.
        stage.Run(0.3f);
        Assert.Equal("Task", stage.State);

        popup.spineButton!.ClickAction!();
        stage.Run(0.05f);
        Assert.Equal("Done", stage.State);
        // The graph is released at once, while the dialog still needs a moment to leave.
        Assert.True(popup.dialog.Active);
        stage.Run(1);
        Assert.False(popup.dialog.Active);

        // The next showing is the next caller's alone, and goes by itself.
        int called = 0;
        stage.Window.popUpController.ShowFeaturePopup(FeaturePopupType.FreeSpinEnter, 3, -1, () => called++);
        // There is no tap this time. A count of 0 would mean that the popup waits for one, and 2
        // that the callback came more than once.
        stage.Run(popup.autoExitDelay + 2);
        Assert.Equal(1, called);
        Assert.False(popup.dialog.Active);
    }

    [Fact]
    public void A_machine_without_the_dialog_goes_on_without_it()
    {
        stage.Spun(Symbols, new msg.SpinRecord { Outcome = { FreeSpins(5) } });
        // The popup map has no entry for this type, so the task reports an error and finishes
        // instead of waiting for a dialog that cannot come.
        stage.Start(new ShowFeaturePopup { popUpType = FeaturePopupType.Retrigger });
        stage.Run(0.1f);
        Assert.Equal("Done", stage.State);
        Assert.Equal("Machine has no dialog for Retrigger", Assert.Single(stage.Errors));
        stage.Errors.Clear();
    }

    [Fact]
    public void Trigger_symbols_step_forward_and_the_others_dim()
    {
        stage.Spun(Symbols, new msg.SpinRecord { Outcome = { FreeSpins(5) } });
        bool announced = false;
        // The listener has to be there before the start, because the event is raised within it,
        // before any time runs.
        SlotsEventDispatcher.AddListener(SlotsEvents.FREESPIN_TRIGGER, () => announced = true);

        stage.Start(new AnimateFreeSpinsTrigger());

        Assert.True(announced);
        Assert.Equal("00 21", stage.Winning);
        // Rows are split by bars. The two trigger cells keep their symbols, 1 and 8, and a dot
        // marks a dimmed one.
        Assert.Equal("1 . . . . | . . 8 . . | . . . . .", stage.Light);
        stage.Run(2.1f);
        Assert.Equal("Done", stage.State);
    }

    [Fact]
    public void The_spin_button_cuts_short_what_recalls_the_trigger()
    {
        // The cells come from the free spin context here, not from an outcome as in a spin that
        // has just triggered.
        msg.Context spins = new() { FreeSpinContext = new() { TotalSpins = 10, RemainSpins = 7, Involved = WinStage.Cells("00 21") } };
        stage.Spun(Symbols, new msg.SpinRecord { Context = { spins } });
        stage.Start(new AnimateContextTrigger { TriggeredStage = Stage.Freespin });
        stage.Run(1);
        Assert.Equal(("00 21", "Task"), (stage.Winning, stage.State));
        // The task is still running after 1 s, so it is the press that ends it within 0.05 s.
        stage.Hud.Press();
        stage.Run(0.05f);
        Assert.Equal("Done", stage.State);

        // The record holds no pick context, so there is nothing to recall and the task is done
        // without any time passing.
        stage.Start(new AnimateContextTrigger { TriggeredStage = Stage.Picker });
        Assert.Equal("Done", stage.State);
    }

    [Fact]
    public void Fades_begin_where_they_say_and_a_canvas_without_time_jumps()
    {
        Fader fader = new Node("Group").Add<Fader>();
        fader.Alpha = 0.7f;
        stage.Start(new SetCanvasGroupAlpha { target = fader, from = 0.2f, to = 1, duration = 0.5f, waitForComplete = true });
        // Starting near 0.2 shows that the fade takes its own start value and not the 0.7 that the
        // fader had.
        Assert.InRange(fader.Alpha, 0.19f, 0.4f);
        stage.Run(0.6f);
        Assert.Equal(1, fader.Alpha);
        Assert.Equal("Done", stage.State);

        // Without a duration the end value is set within the start, and the 0.9 is never seen
        // afterwards.
        stage.Start(new SetCanvasGroupAlpha { target = fader, from = 0.9f, to = 0.3f });
        Assert.Equal(0.3f, fader.Alpha);
    }

    [Fact]
    public void What_a_pick_opens_lies_in_the_chosen_box_and_open_boxes_stay_as_they_are()
    {
        var options = new msg.PickOptions();
        foreach (uint coins in new uint[] { 100, 200, 300, 400 })
            options.PickOption.Add(new msg.PickOption { Reward = new() { Type = (msg.RewardInfo.Types.RewardType)RewardType.Win, Value = coins } });
        // The server has settled the order of prizes beforehand: options 2, 0 and 3, thus 300, 100
        // and 400, whichever boxes are tapped.
        msg.PickBonusContext bonus = new() { OptionsList = { options }, PickedList = { new msg.PickedIndexes { Index = { 2, 0, 3 } } } };
        stage.Spun(Symbols, new msg.SpinRecord { Context = { new msg.Context { PickBonusContexts = new() { PickBonusContexts_ = { bonus } } } } });

        PickBonusController board = stage.Load<Node>("machines/lantern-wood/pick").Clone(stage.Stage.Node).Get<PickBonusController>()!;
        var sent = new Sent();
        // Replaces the command that would send the pick, so that the test can read the request and
        // answer it itself.
        board.sendPickRequest = sent;
        PickTier tier = board.Tiers[0];
        board.SyncState();
        stage.Run(2);

        Pick(1);
        // The second number is the option that is due, the last one the box that was tapped.
        Assert.Equal((0u, 2u, 0u, 1u), sent.Last);
        Assert.Equal(300ul, tier.OptionAt(1).Value);
        // Box 1 is open already, so the tap must not send a request.
        tier.OnSelectOption(1);
        Assert.False(board.sending);
        Pick(3);
        Assert.Equal((0u, 0u, 0u, 3u), sent.Last);
        Assert.Equal((300ul, 100ul), (tier.OptionAt(1).Value, tier.OptionAt(3).Value));
        // The sum of the two picks so far, 300 + 100.
        Assert.Equal("400", board.winTxt!.text!.Text);
        Pick(0);
        Assert.Equal("Complete", board.fsmOwner.State);

        void Pick(int box)
        {
            tier.OnSelectOption(box);
            // A second tap while the first awaits its answer must be ignored; otherwise the
            // request last sent would name box 2.
            tier.OnSelectOption(2);
            GlobalDispatcher.DispatchNetEvent(new(Net.Protocol.GateWay_Pick, new msg.PickResponse()));
            stage.Run(2);
        }
    }

    sealed class Sent : ICommand<uint, uint, uint, uint>
    {
        public (uint, uint, uint, uint) Last { get; private set; }
        public void Execute(uint a, uint b, uint c, uint d) => Last = (a, b, c, d);
    }
}
