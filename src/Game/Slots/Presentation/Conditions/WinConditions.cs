using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

// About how much was won.

/// <summary>Coins won so far with the present bet.</summary>
public sealed class CheckFreeSpinTotalWin : GraphCondition
{
    public int value;
    public CompareMethod checkType;

    protected override bool Check() => checkType.Holds((float)Services.slotService.SingleBetWin, value);
}

/// <summary>Coins won so far by the respins in progress; never holds without any.</summary>
public sealed class CheckReSpinTotalWin : GraphCondition
{
    public int value;
    public CompareMethod checkType;

    protected override bool Check() =>
        Services.slotService.GetReSpinContext() is { } respins && checkType.Holds((float)respins.TotalWinSoFar, value);
}

/// <summary>Coins won so far by the pick bonus in progress.</summary>
public sealed class CheckPickTotalWin : GraphCondition
{
    public int value;
    public CompareMethod checkType;

    protected override bool Check()
    {
        Contexts.PickBonusContext? bonus = Services.slotService.GetPickBonusContext();
        if (bonus == null)
            Runner.Game.Log.Info("PickContext is Null");
        return checkType.Holds(bonus?.Win ?? 0, (ulong)value);
    }
}

/// <summary>Win to bet, of the shown record's outcomes or of the whole reply.</summary>
public sealed class CheckWinBetRatio : GraphCondition
{
    public float value;
    public CompareMethod checkType;
    public bool allRecord;

    /// <summary>Only what a pick bonus has won, whatever <see cref="outcomeTypes"/> says.</summary>
    public bool isPickWin;
    public OutcomeTypes outcomeTypes = OutcomeTypes.All;

    protected override bool Check()
    {
        if (isPickWin)
            outcomeTypes = OutcomeTypes.PickBonusOutcome;
        SlotsService slots = Services.slotService;
        ulong win = allRecord ? slots.GetAllSpinRecordWin() : slots.GetOutcomeListWin(outcomeTypes);
        return checkType.Holds((float)((double)win / slots.GetBetAmount()), value);
    }
}
