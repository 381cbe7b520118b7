/*
 * Graph tasks that open a dialog through the PopUpController and keep running until its callback
 * ends them. The first one runs in a sealed order: Execute notifies the app and picks the number,
 * the UI fades out if wanted, Show opens the dialog, and OnGone ends the task and fades the UI
 * back in. Subclasses may replace Execute and Show but not the order between them. The second task
 * does the same in short for free spins from a pick bonus, with a count of its own.
 */
using Beaconry.Slots.Contexts;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Shows a feature's dialog with its number, and ends when the player goes on.</summary>
public class ShowFeaturePopup : GraphAction<Node>
{
    public FeaturePopupType popUpType;
    /// <summary>
    /// -1 leaves the dialog's skin as it is, since only indexes from 0 up are applied.
    /// </summary>
    public Var<int> skin = -1;

    /// <summary>Skins by the prize that a pick opened.</summary>
    public Dictionary<RewardType, int>? JackpotSkinMap;

    /// <summary>From 0, for <see cref="FeaturePopupType.JackpotWin"/>.</summary>
    public int jackpotLevel;

    /// <summary>Shown in place of the own number.</summary>
    public Var<ulong> specifiedCount;
    public bool hideUI;

    protected SlotsWindow slotsWindow { get; private set; } = null!;

    protected override string? OnInit()
    {
        slotsWindow = Agent.GetAbove<SlotsWindow>()!;
        return slotsWindow == null ? $"{Agent.Path} belongs to no machine" : null;
    }

    protected sealed override void OnExecute()
    {
        // Must come before Show, because for a pick jackpot it also sets the skin that Show passes
        // on.
        ulong count = Execute();
        if (hideUI)
            GlobalDispatcher.Dispatch(EventName.UI_FADE_OUT, 0.5f);
        Show(count);
    }

    /// <summary>Announces the moment and gives the number to show.</summary>
    protected virtual ulong Execute()
    {
        SlotsService slots = Services.slotService;
        ISlotsToApp app = slotsWindow.SlotsAppInterface!;
        switch (popUpType)
        {
            case FeaturePopupType.FreeSpinEnter:
                app.FreeEnterStart();
                // With no newly won spins the total of the free spin context is shown, so that
                // context must exist then: 0 won and a total of 10 gives 10.
                return FeatureCounts.WonFreeSpins() is > 0 and ulong won ? won : slots.GetFreeSpinContext()!.TotalSpins;
            case FeaturePopupType.FreeSpinExit:
                app.FreeExitStart();
                return slots.SingleBetWin;
            case FeaturePopupType.Retrigger or FeaturePopupType.SuperRetrigger:
                app.RetriggerStart();
                return FeatureCounts.WonFreeSpins();
            case FeaturePopupType.PickEnter:
                app.PickEnterStart();
                return 0;
            case FeaturePopupType.PickExit:
                app.PickExitStart();
                return slots.GetPickBonusContext()!.Win;
            case FeaturePopupType.PickJackpotWin or FeaturePopupType.PickGrandJackpotWin:
                PickOption option = FeatureCounts.LastPicked();
                // A map that is set must have an entry for the picked type, since the lookup
                // throws otherwise.
                if (JackpotSkinMap != null)
                    skin.Value = JackpotSkinMap[option.Type];
                return option.JackpotWins;
            case FeaturePopupType.PickFreeSpinWin:
                return FeatureCounts.LastPicked().Value;
            case FeaturePopupType.ReSpinEnter or FeaturePopupType.ReSpinEnter2 or FeaturePopupType.ReSpinEnter3:
                app.ReSpinEnterStart();
                return FeatureCounts.WonRespins();
            case FeaturePopupType.ReSpinExit:
                app.ReSpinExitStart();
                return slots.SingleBetWin;
            case FeaturePopupType.JackpotWin:
                return FeatureCounts.WonJackpots(jackpotLevel + 1);
            default:
                return 0;
        }
    }

    /// <summary>
    /// A specified count replaces only the number on the dialog; Execute has run and notified the
    /// app by then.
    /// </summary>
    protected virtual void Show(ulong count) =>
        slotsWindow.popUpController.ShowFeaturePopup(popUpType, specifiedCount.IsNone ? count : specifiedCount.Value, skin.Value, OnGone);

    /// <summary>
    /// Also called at once when the machine has no dialog of this type, so the UI comes back in
    /// that case too.
    /// </summary>
    void OnGone()
    {
        EndAction();
        if (hideUI)
            GlobalDispatcher.Dispatch(EventName.UI_FADE_IN, 0.5f);
    }
}

/// <summary>Free spins that were won in a pick bonus.</summary>
public sealed class ShowFreeEnterPopUpFromPick : GraphAction<StageController>
{
    protected override void OnExecute()
    {
        Agent.slotsWindow.SlotsAppInterface!.FreeEnterStart();
        Agent.slotsWindow.popUpController.ShowFeaturePopup(FeaturePopupType.FreeSpinEnter, Count(), 0, () => EndAction());
    }

    static ulong Count()
    {
        SlotsService slots = Services.slotService;
        // An existing free spin context decides the number. Without one, the free spins among the
        // options picked in the first list are added up: picks 0 and 2 worth 5 and 3 spins give 8.
        if (slots.GetFreeSpinContext() is { } spins)
            return spins.TotalSpins;
        PickBonusContext picks = slots.GetPickBonusContext()!;
        return picks.PickedList[0]
            .Select(index => picks.OptionsList[0].list[index])
            .Where(option => option.Type == RewardType.FreespinTimes)
            .Aggregate(0ul, (sum, option) => sum + option.Value);
    }
}
