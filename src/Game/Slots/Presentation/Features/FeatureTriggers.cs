/*
 * Presents the moment a feature is won: its symbols animate, a bell rings over lowered music, and
 * the reels slide in at the opening. The trigger actions share one base, which raises the cells,
 * plays their win animation and ends the action after one win's time unless Loop is set.
 * Subclasses choose the cells, either from the context of a feature in progress or from the shown
 * record's outcomes, and may change how a cell maps to a segment.
 */
using System.Collections;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>Lets the symbols that won a feature step forward and show their win.</summary>
public abstract class TriggerAnimation : GraphAction<StageController>
{
    /// <summary>They go on for as long as the state lasts; otherwise for one win's time.</summary>
    public bool Loop;

    Wait wait = null!;
    Routine? ending;

    protected ReelsController Reels => Agent.reelsController!;

    protected override string? OnInit()
    {
        // Built once from the stage's settings; without settings the wait is 0 seconds.
        wait = new(Agent.slotsSettings?.symbolSettings.winDuration ?? 0);
        return Agent.reelsController == null ? $"{Agent.Node.Name} has no reels" : null;
    }

    protected void Animate(IEnumerable<Cell> cells)
    {
        foreach (Cell cell in cells)
            Animate(cell);
    }

    protected virtual void Animate(Cell cell)
    {
        Reel reel = Reels.reelMatrix.reels[cell.Reel];
        // Rows count from the top of the window, while segments also include the numAbove hidden
        // ones before it.
        Raise(cell, reel.segments[reel.numAbove + cell.Row]);
    }

    protected void Raise(Cell cell, Segment segment)
    {
        Reels.SetSymbolUp(cell.Reel, cell.Row);
        // The segment must hold a symbol. The last argument forces a replay, so a symbol already
        // playing its win starts over.
        segment.symbol!.Play(AnimationType.Win, Loop, 0, true);
    }

    protected void EndAfterWin()
    {
        // With Loop on, nothing here ends the action; it lasts until the graph leaves the state.
        if (!Loop)
            ending = StartRoutine(End());
    }

    IEnumerator End()
    {
        yield return wait;
        EndAction();
    }

    protected override void OnStop()
    {
        // A pending End must not call EndAction after the action has already stopped, for instance
        // through a press of the spin button.
        ending?.Stop();
        ending = null;
    }
}

/// <summary>A feature that is in progress shows what won it. The spin button cuts it short.</summary>
public sealed class AnimateContextTrigger : TriggerAnimation
{
    public Stage TriggeredStage;

    protected override void OnExecute()
    {
        // Added before the early exit below, because OnStop removes the listener whichever way the
        // action ends.
        Agent.slotsWindow.SlotsAppInterface!.AddSpinBtnListener(OnPress);
        SlotsService slots = Services.slotService;
        // Base and Unspecified have no trigger cells and finish quietly like a missing context,
        // whereas a stage not listed here throws.
        List<Cell>? cells = TriggeredStage switch
        {
            Stage.Freespin => slots.GetFreeSpinContext()?.Involved,
            Stage.Picker => slots.GetPickBonusContext()?.Involved,
            Stage.Respin => slots.GetReSpinContext()?.Involved,
            Stage.Unspecified or Stage.Base => null,
            _ => throw new ArgumentOutOfRangeException(nameof(TriggeredStage), TriggeredStage, "No spin wins this stage"),
        };
        if (cells is not { Count: > 0 })
        {
            EndAction();
            return;
        }
        Animate(cells);
        Reels.SetWinSymbolsLight(true);
        // Unlike the outcome triggers, a looping one ends at once and leaves the symbols playing,
        // so the graph needn't wait for it.
        if (Loop)
            EndAction();
        else
            EndAfterWin();
    }

    protected override void OnStop()
    {
        Agent.slotsWindow.SlotsAppInterface?.RmvSpinBtnListener(OnPress);
        base.OnStop();
    }

    void OnPress(PointerData? press) => EndAction();
}

/// <summary>The symbols of one kind of feature that the spin has just won.</summary>
public abstract class OutcomeTrigger<T>(string announcement) : TriggerAnimation where T : Outcome
{
    protected override void OnExecute()
    {
        // Without a matching outcome no symbol moves, yet the wait, the light and the announcement
        // still follow.
        foreach (T outcome in Services.slotService.GetOutcomeList()?.OfType<T>() ?? [])
            Animate(outcome.Involved);
        EndAfterWin();
        Light();
        SlotsEventDispatcher.Dispatch(announcement);
    }

    /// <summary>
    /// Separate from OnExecute so that a subclass can leave the light as it is.
    /// </summary>
    protected virtual void Light() => Reels.SetWinSymbolsLight(true);
}

public sealed class AnimateFreeSpinsTrigger() : OutcomeTrigger<FreeSpinOutcome>(SlotsEvents.FREESPIN_TRIGGER);

public sealed class AnimatePickBonusTrigger() : OutcomeTrigger<PickBonusOutcome>(SlotsEvents.PICK_TRIGGER);

public sealed class AnimateReSpinsTrigger() : OutcomeTrigger<ReSpinOutcome>(SlotsEvents.RESPIN_TRIGGER)
{
    /// <summary>Each cell of the machine is a reel of its own.</summary>
    public bool isIndenpdentReel;

    protected override void Animate(Cell cell)
    {
        if (!isIndenpdentReel)
        {
            base.Animate(cell);
            return;
        }
        // The outcome names a cell by column and row, but here each cell has its own reel, so the
        // pair becomes one reel index and the row becomes 0.
        int reel = Utilities.GetIndependentReelIndex((cell.Reel, cell.Row), Agent.slotsSettings!.independentSettings.reelVisibleCountList);
        Raise(new(reel, 0), Reels.reelMatrix.reels[reel].segments[1]);
    }

    protected override void Light() { }
}

/// <summary>Rings the bell of a feature over quieter music, which a later task brings back.</summary>
public sealed class PlayTriggerBell : GraphAction<StageController>
{
    protected override void OnExecute()
    {
        SlotsWindow window = Agent.slotsWindow;
        if (window.audioSettings?.StageSettings.GetValueOrDefault(Agent.stage) is { TriggerBell: { Clip: not null } bell } settings)
        {
            // The ducking value is the volume to fade to: 0.4 leaves a drop of 0.6 and fades,
            // while 1 leaves 0 and keeps the music untouched.
            if (1 - settings.TriggerBellBGDucking > 0.01f)
                Agent.music?.FadeTo(settings.TriggerBellBGDucking, settings.TriggerBellDuckingDuration);
            window.oneShot.audioSource.PlayOneShot(bell);
        }
        // Ends without waiting for the bell, which plays on by itself.
        EndAction();
    }
}

/// <summary>Slides the reels in when the machine opens.</summary>
public sealed class PlayIntroAnim : GraphAction
{
    [Needed] public Node reelGo = null!, introStartPos = null!, introEndPos = null!;
    public float waitTime = 0.7f;
    public float duration = 0.5f;

    protected override void OnExecute()
    {
        reelGo.WorldPosition = introStartPos.WorldPosition;
        // The action ends only when the slide is done: with the defaults, 0.7 seconds of delay
        // plus 0.5 of movement make 1.2.
        Tween.To(reelGo, Props.WorldPosition, introEndPos.WorldPosition, duration).Delay(waitTime).OnDone(() => EndAction());
    }
}
