using Beaconry.Slots.Entities;

namespace Beaconry.Lobby;

/// <summary>Says what a press of the spin button does: while the reels run, it stops them.</summary>
public sealed class SpinWord : Component
{
    public string spin = "SPIN", stop = "STOP";
    [Needed] public Label label = null!;

    /// <summary>Its slot "tip" is about the next spin.</summary>
    [Needed] public SkeletonView art = null!;

    protected override void OnEnabled()
    {
        SlotsEventDispatcher.AddListener(SlotsEvents.SPIN_START, OnSpinStart);
        SlotsEventDispatcher.AddListener<ulong, Stage>(SlotsEvents.SPIN_END, OnSpinEnd);
        Say(spin, withTip: true);
    }

    protected override void OnDisabled()
    {
        SlotsEventDispatcher.RmvListener(SlotsEvents.SPIN_START, OnSpinStart);
        SlotsEventDispatcher.RmvListener<ulong, Stage>(SlotsEvents.SPIN_END, OnSpinEnd);
    }

    void OnSpinStart() => Say(stop, withTip: false);
    void OnSpinEnd(ulong totalWin, Stage next) => Say(spin, withTip: true);

    void Say(string word, bool withTip)
    {
        label.Text = word;
        art.Slot("tip")?.Shown = withTip ? "tip" : null;
    }
}
