using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Whether the coins pay the bet. Each time they don't, the player is told and auto-spin ends.</summary>
public sealed class CanSpin : GraphCondition<StageController>
{
    protected override bool Check()
    {
        bool canSpin = Agent.slotsWindow.SlotsAppInterface!.CanSpin();
        if (!canSpin)
            GlobalDispatcher.Dispatch(EventName.NOT_ENOUGH_COINS);
        return canSpin;
    }
}
