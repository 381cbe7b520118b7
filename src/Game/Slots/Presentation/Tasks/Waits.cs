using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Ends with the first call of its trigger, which needs an entry to listen on.</summary>
public sealed class WaitForClick : GraphAction<PointerTrigger>
{
    protected override void OnExecute() => Agent.Entries[0].Calls += OnClick;
    protected override void OnStop() => Agent.Entries[0].Calls -= OnClick;

    void OnClick(PointerData? press) => EndAction();
}

/// <summary>Ends after <see cref="WaitTime"/> seconds, or as soon as the player presses spin.</summary>
public sealed class WaitOrSpinButtonPressed : GraphAction<StageController>
{
    public float WaitTime = 1;

    protected override void OnExecute() => Agent.slotsWindow.SlotsAppInterface?.AddSpinBtnListener(OnPress);
    protected override void OnStop() => Agent.slotsWindow.SlotsAppInterface?.RmvSpinBtnListener(OnPress);

    protected override void OnUpdate()
    {
        if (Elapsed >= WaitTime)
            EndAction();
    }

    void OnPress(PointerData? press) => EndAction();
}
