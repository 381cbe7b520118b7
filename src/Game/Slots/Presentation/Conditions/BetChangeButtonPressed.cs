namespace Beaconry.Slots;

/// <summary>The player changed the bet since the state was entered.</summary>
public sealed class BetChangeButtonPressed : GraphCondition
{
    bool isPressed;

    protected override void OnWatch()
    {
        isPressed = false;
        SlotsEventDispatcher.AddListener(SlotsEvents.BET_CHANGE, OnPress);
    }

    protected override void OnUnwatch() => SlotsEventDispatcher.RmvListener(SlotsEvents.BET_CHANGE, OnPress);
    protected override bool Check() => isPressed;

    void OnPress() => isPressed = true;
}
