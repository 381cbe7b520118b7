using Beaconry.Slots.Entities;

namespace Beaconry.Lobby;

/// <summary>Says what a press of the spin button does: while the reels run, it stops them.</summary>
public sealed class SpinWord : Component
{
    public string spin = "SPIN", stop = "STOP";
    [Needed] public Label label = null!;

    protected override void OnEnabled()
    {
        SlotsEventDispatcher.AddListener(SlotsEvents.SPIN_START, OnSpinStart);
        SlotsEventDispatcher.AddListener<ulong, Stage>(SlotsEvents.SPIN_END, OnSpinEnd);
        label.Text = spin;
    }

    protected override void OnDisabled()
    {
        SlotsEventDispatcher.RmvListener(SlotsEvents.SPIN_START, OnSpinStart);
        SlotsEventDispatcher.RmvListener<ulong, Stage>(SlotsEvents.SPIN_END, OnSpinEnd);
    }

    void OnSpinStart() => label.Text = stop;
    void OnSpinEnd(ulong totalWin, Stage next) => label.Text = spin;
}
