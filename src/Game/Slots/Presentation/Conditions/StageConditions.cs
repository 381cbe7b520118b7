using Beaconry.Slots.Contexts;
using Beaconry.Slots.Entities;

namespace Beaconry.Slots;

// About where the machine goes next and what feature is in progress.

/// <summary>Where the last reply leads.</summary>
public sealed class IsNextStage : GraphCondition
{
    public Stage NextStage;

    protected override bool Check() => Services.slotService.GetNextStage() == NextStage;
    public override string ToString() => $"next stage is {NextStage}";
}

/// <summary>Where the machine goes on that was entered.</summary>
public sealed class IsStatusNextStage : GraphCondition
{
    public Stage NextStage;

    protected override bool Check() => Services.slotService.SlotsStatus.NextStage == NextStage;
}

/// <summary>Whether free spins or a pick bonus are in progress. There is no answer for other stages.</summary>
public sealed class HasContext : GraphCondition
{
    public Stage stage;

    protected override bool Check() => stage switch
    {
        Stage.Picker => Services.slotService.GetPickBonusContext() != null,
        Stage.Freespin => Services.slotService.GetFreeSpinContext() != null,
        _ => false,
    };
}

/// <summary>Where the pick bonus or the respins were won.</summary>
public sealed class CheckContextOrigin : GraphCondition
{
    public Stage stage;
    public ContextOrigin origin;

    protected override bool Check() => stage switch
    {
        Stage.Picker => Services.slotService.GetPickBonusContext()?.Origin == origin,
        Stage.Respin => Services.slotService.GetReSpinContext()?.Origin == origin,
        _ => false,
    };
}

/// <summary>Whether the pick bonus has more to open.</summary>
public sealed class HasNextPick : GraphCondition
{
    protected override bool Check() => Services.slotService.GetPickBonusContext()?.NextPick != null;
}
