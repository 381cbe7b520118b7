/*
 * Announces the moments of a spin or feature through SlotsEventDispatcher and moves the bars to
 * suit. The start of a feature's entry or exit fades them out and sets isFadeOut; the matching end
 * brings them back and clears it. The meters read the same flag and set their values without a
 * roll while it is up.
 */
using Beaconry.Slots.Entities;

namespace Beaconry.Lobby;

// The moments of the machine. Around a feature the bars make room for its dialogs.
public sealed partial class DefaultSlotsToApp
{
    const float BarSeconds = 1;

    /// <summary>The bars are out, and what was entered or left brings them back.</summary>
    bool isFadeOut;

    public void Idle() => Tell(SlotsEvents.IDLE);

    public void SpinStart()
    {
        // Only a spin of the base stage leaves a bet open. It is noted before the event goes out,
        // so that listeners already find it.
        unpaidBet = CurStage == Stage.Base ? Services.slotService.GetBetAmount() : 0;
        Tell(SlotsEvents.SPIN_START);
    }

    public void SpinEnd() =>
        SlotsEventDispatcher.Dispatch(SlotsEvents.SPIN_END, Services.slotService.GetAllSpinRecordWin(), Services.slotService.GetNextStage());

    public void FreeEnterStart() => HideBars(SlotsEvents.FREESPIN_ENTER_START);
    public void FreeEnterEnd() => ShowBars(SlotsEvents.FREESPIN_ENTER_COMPLETE);
    public void FreeExitStart() => HideBars(SlotsEvents.FREESPIN_EXIT_START);
    public void FreeExitEnd() => ShowBars(SlotsEvents.FREESPIN_EXIT_COMPLETE);

    public void RetriggerStart() => Tell(SlotsEvents.RETRRIGGER_START);
    public void RetriggerEnd() => Tell(SlotsEvents.RETRRIGGER_COMPLETE);

    public void PickEnterStart() => HideBars(SlotsEvents.PICK_ENTER_START);

    /// <summary>The bottom bar stays away: there is nothing to spin or bet.</summary>
    public void PickEnterEnd()
    {
        // After a fade-out only the top bar comes back; otherwise both may be showing, and the
        // bottom one is switched off.
        if (isFadeOut)
            SetTopFadeIn(BarSeconds);
        else
            _window.bottomPanel.Active = false;
        isFadeOut = false;
        Tell(SlotsEvents.PICK_ENTER_COMPLETE);
    }

    public void PickExitStart()
    {
        // PickEnterEnd has left only the top bar, so it alone fades here, but the flag makes
        // PickExitEnd fade both in.
        isFadeOut = true;
        SetTopFadeOut(BarSeconds);
        Tell(SlotsEvents.PICK_EXIT_START);
    }

    public void PickExitEnd() => ShowBars(SlotsEvents.PICK_EXIT_COMPLETE);

    public void ReSpinEnterStart() => HideBars(SlotsEvents.RESPIN_ENTER_START);
    public void ReSpinEnterEnd() => ShowBars(SlotsEvents.RESPIN_ENTER_COMPLETE);
    public void ReSpinExitStart() => HideBars(SlotsEvents.RESPIN_EXIT_START);
    public void ReSpinExitEnd() => ShowBars(SlotsEvents.RESPIN_EXIT_COMPLETE);

    public void PreludeStart() => Tell(SlotsEvents.PRELUDE_START);
    public void PreludeEnd() => Tell(SlotsEvents.PRELUDE_COMPLETE);

    static void Tell(string moment) => SlotsEventDispatcher.Dispatch(moment);

    void HideBars(string moment)
    {
        isFadeOut = true;
        FadeOut(BarSeconds);
        Tell(moment);
    }

    void ShowBars(string moment)
    {
        // An end that comes without its start has nothing to fade in, so the bars are just made
        // visible.
        if (isFadeOut)
            FadeIn(BarSeconds);
        else
            ShowBarsNow();
        isFadeOut = false;
        Tell(moment);
    }
}
