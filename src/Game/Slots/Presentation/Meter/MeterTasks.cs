using System.Collections;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>A moment, and then something that the meters do.</summary>
public abstract class DelayedMeterTask : GraphAction<StageController>
{
    Routine? waiting;

    protected abstract float Wait { get; }
    protected abstract void Act(ISlotsToApp app);

    protected override void OnExecute() => waiting = StartRoutine(Steps());

    IEnumerator Steps()
    {
        yield return new Wait(Wait);
        if (Agent.slotsWindow.SlotsAppInterface is { } app)
            Act(app);
        EndAction();
    }

    protected override void OnStop() => waiting?.Stop();
}

/// <summary>The win meter fades away.</summary>
public sealed class ClearWinMeter : DelayedMeterTask
{
    protected override float Wait => 0.2f;
    protected override void Act(ISlotsToApp app) => app.FadeOutWinMeter(0.2f);
}

/// <summary>The win meter disappears.</summary>
public sealed class HideWinMeter : DelayedMeterTask
{
    public float Delay = 0.3f;

    protected override float Wait => Delay;
    protected override void Act(ISlotsToApp app) => app.HideWinMeter();
}

/// <summary>Shows the player's coins and, when a feature is in progress, what it has won so far.</summary>
public sealed class SyncMeterOnInit : GraphAction<StageController>
{
    protected override void OnExecute()
    {
        ISlotsToApp app = Agent.slotsWindow.SlotsAppInterface!;
        SlotsService slots = Services.slotService;
        app.SetBalanceMeter(Services.playerService.Coin);
        if (slots.GetPickBonusContext() is { } bonus)
            app.SetWinMeter(slots.SingleBetWin - bonus.Win);
        else if (slots.GetFreeSpinContext() != null || slots.GetReSpinContext() != null)
            app.SetWinMeter(slots.SingleBetWin);
        else
            app.FadeOutWinMeter(0);
        EndAction();
    }
}

/// <summary>A new bet begins to win.</summary>
public sealed class ResetSingleBetWin : GraphAction
{
    protected override void OnExecute()
    {
        Services.slotService.SingleBetWin = 0;
        EndAction();
    }
}

/// <summary>Gives a win time to be seen, a large one more.</summary>
public sealed class TotalWinWait : GraphAction
{
    public enum FinishStatus { Success, Failure }

    public Var<float> waitTime = 1;
    public Var<float> bigWinWait = 1.8f;

    /// <summary>Goes by the whole reply, not only by the record at hand.</summary>
    public bool allRecord = true;
    public FinishStatus finishStatus;
    public OutcomeTypes outcomeTypes = OutcomeTypes.All;

    /// <summary>In bets.</summary>
    public float bigWinThreshold = 10;

    float _adjustedWaitTime;

    protected override void OnExecute()
    {
        SlotsService slots = Services.slotService;
        ulong win = allRecord ? slots.GetAllSpinRecordWin() : slots.GetOutcomeListWin(outcomeTypes);
        _adjustedWaitTime = win / (double)slots.GetBetAmount() >= bigWinThreshold ? bigWinWait.Value : waitTime.Value;
    }

    protected override void OnUpdate()
    {
        if (Elapsed >= _adjustedWaitTime)
            EndAction(finishStatus == FinishStatus.Success);
    }
}
