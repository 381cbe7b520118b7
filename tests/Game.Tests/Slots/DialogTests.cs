/*
 * Runs the graph tasks that show a machine's dialogs and checks when a dialog closes and when the
 * graph goes from "Task" to "Done", which need not be the same moment. The constructor puts one
 * popup into four dialog slots of the pop-up controller and plays a spin with free spins and a
 * pick bonus. A test then starts a task, lets time run and compares. The last test builds popups
 * of its own, whose animation decides instead of a tap.
 */
using Beaconry.Slots;
using Beaconry.Ui;

namespace Beaconry.Tests.Slots;

/// <summary>Dialogs that a machine's graph shows by tasks of their own, and those that are a single animation.</summary>
public sealed class DialogTests : IDisposable
{
    readonly WinStage stage = new();
    readonly SimpleFeaturePopup parts;

    public DialogTests()
    {
        parts = stage.Dialog();
        PopUpController host = stage.Window.popUpController;
        host.freeEnterDialog = host.freeExitDialog = host.pickExitDialog = host.retriggerDialog = parts.dialog;
        host.freeEnterCtrl = host.freeExitCtrl = host.pickExitCtrl = host.retriggerCtrl = parts.skeletonGraphicCtrl;
        // The retrigger dialog shares the popup but gets no button here, as it has to close by
        // time alone.
        host.freeEnterSpineButton = host.freeExitSpineButton = host.pickExitSpineButton = parts.spineButton;
        host.freeEnterTxt = host.freeExitTxt = host.pickExitTxt = host.retriggerTxt = parts.txt;

        msg.PickBonusContext bonus = new() { OptionsList = { new msg.PickOptions() }, PickedList = { new msg.PickedIndexes() } };
        stage.Spun("1 2 3 4 5 6 7 8 9 10 1 2 3 4 5", new msg.SpinRecord
        {
            Outcome = { new msg.Outcome { FreeSpinOutcome = new() { NumOfSpins = 8 } } },
            Context = { new msg.Context { PickBonusContexts = new() { PickBonusContexts_ = { bonus } } } },
        });
        // The exit dialog prints this as "4,321", while the enter dialog prints the 8 spins of the
        // outcome above.
        Services.slotService.SingleBetWin = 4321;
    }

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(false, "8")]
    [InlineData(true, "4,321")]
    public void A_tap_counts_from_the_first_moment_on(bool leaves, string number)
    {
        // The type argument is needed because the two branches have no common type that the
        // compiler could infer.
        stage.Start<GraphAction>(leaves ? new ShowFreeExitDialog() : new ShowFreeEnterDialog());
        Assert.Equal((number, true, "Task"), (parts.txt!.text!.Text, parts.dialog.Active, stage.State));
        // No time has passed since the start, so this tap comes while the dialog is still on its
        // way in.
        parts.spineButton!.ClickAction!();
        stage.Run(0.05f);
        Assert.Equal((true, "Done"), (parts.dialog.Active, stage.State));
        stage.Run(0.5f);
        Assert.False(parts.dialog.Active);
    }

    // It has come in after 0.75 s.
    [Theory]
    [InlineData(false, true, 0)]
    [InlineData(true, false, 5)]
    [InlineData(true, true, 0.5f)]
    public void The_win_of_a_bonus_waits_for_a_tap_or_its_time(bool isAutoHide, bool isTapped, float seconds)
    {
        stage.Start(new ShowPickExitDialog { isAutoHide = isAutoHide });
        stage.Run(0.75f);
        if (isTapped)
            parts.spineButton!.ClickAction!();
        // Looks 0.1 s before and 0.1 s after the expected moment. Without a tap and with 5, the
        // state is still "Task" 4.9 s after the dialog came in and "Done" at 5.1 s. With 0 the
        // argument is negative, and the tap must not have taken effect yet.
        stage.Run(seconds - 0.1f);
        Assert.Equal("Task", stage.State);
        stage.Run(0.2f);
        Assert.Equal("Done", stage.State);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void More_free_spins_are_shown_for_a_moment_even_when_the_machine_goes_on(bool goesOn)
    {
        stage.Start(new ShowRetriggerDialog());
        stage.Run(1.5f);
        Assert.Equal((true, "Task"), (parts.dialog.Active, stage.State));
        // Disabling the runner breaks the task off, so its state becomes null. The dialog must
        // still be gone 2.1 s after the start.
        if (goesOn)
            stage.Stage.fsmOwner.Enabled = false;
        stage.Run(0.6f);
        Assert.Equal((false, goesOn ? null : "Done"), (parts.dialog.Active, stage.State));
    }

    [Fact]
    public void An_animation_lets_the_machine_go_on_at_its_event_or_at_its_end()
    {
        // Both nodes stay inactive until the popups have their fields; then the root alone is
        // switched on, and showing a popup activates the dialog.
        Node root = new("Intro", stage.Window.popUpController.Node) { Active = false }, dialog = new("dialog", root) { Active = false };
        SkeletonView view = dialog.Add<SkeletonView>();
        view.Skeleton = stage.Load<Skeleton>("samples/figure");
        SkeletonGraphicController controller = dialog.Add<SkeletonGraphicController>();
        controller.skeletonGraphic = view;
        IntroPopup intro = root.Add<IntroPopup>();
        (intro.dialog, intro.skeletonGraphic, intro.exitEventName) = (dialog, view, "a");
        FadeFeaturePop fade = root.Add<FadeFeaturePop>();
        (fade.dialog, fade.skeletonGraphicCtrl, fade.transitionAnimName) = (dialog, controller, "enter");
        (fade.fadeIn, fade.fadeOut) = (new("In", root), new("Out", root));
        root.Active = true;
        stage.Window.popUpController.featurePopupMap = new() { [FeaturePopupType.Feature] = intro, [FeaturePopupType.Feature2] = fade };

        stage.Start(new ShowFeaturePopup { popUpType = FeaturePopupType.Feature });
        // The event "a" ends the task while the animation is still playing, so the dialog is
        // active although the graph is done.
        stage.Run(0.3f);
        Assert.Equal((true, "Done"), (dialog.Active, stage.State));
        stage.Run(0.8f);
        Assert.False(dialog.Active);

        stage.Start(new ShowFeaturePopup { popUpType = FeaturePopupType.Feature2 });
        // This popup names no exit event: the graph waits for the end, between 0.9 s and 1.1 s,
        // and the dialog goes with it.
        stage.Run(0.9f);
        Assert.Equal((true, "Task"), (dialog.Active, stage.State));
        stage.Run(0.2f);
        Assert.Equal((false, "Done"), (dialog.Active, stage.State));
    }
}
