/*
 * Latches a press of the spin button, so that Check can still report it when polled later.
 */
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>The spin button was pressed since the state was entered.</summary>
public sealed class SpinButtonPressed : GraphCondition<StageController>
{
    bool isPressed;

    ISlotsToApp? Hud => Agent.slotsWindow.SlotsAppInterface;

    protected override void OnWatch()
    {
        // Cleared before listening, so a press from an earlier watch doesn't count.
        isPressed = false;
        Hud?.AddSpinBtnListener(OnPress);
    }

    protected override void OnUnwatch() => Hud?.RmvSpinBtnListener(OnPress);
    protected override bool Check() => isPressed;

    void OnPress(PointerData? press) => isPressed = true;
}
