/*
 * Shows tutorial tips chosen by the player's spin count, and swaps the quest's details with the
 * notices at the left. SetQuestDetail jumps to the end state and ShowQuestDetail slides to the
 * same one; both do nothing when either part is missing from the window.
 */
using Beaconry.Metagame;
using Beaconry.Slots.Entities;

namespace Beaconry.Lobby;

// What a new player is shown, by the number of spins so far, and the details of the running quest.
public sealed partial class DefaultSlotsToApp
{
    const float SlideSeconds = 0.5f, SlideDelay = 0.3f;

    /// <summary>
    /// True from the start of a slide in ShowQuestDetail until the second of its two tweens is
    /// done.
    /// </summary>
    bool isPlaying;

    void OnIdle()
    {
        if (!Node.ActiveInTree)
            return;
        // Each tip hangs on one exact count: at 10 spins, for example, nothing shows. The guide at
        // 0 also depends on the tutorial service.
        switch (Services.playerService.SpinTimes)
        {
            case 11: ShowTip(3, 301); break;
            case 9: ShowTip(2, 201); break;
            case 0 when Services.tutorialService.CheckTutorialEffected(11): OnSpinGuide(); break;
        }
    }

    void OnSpinEnd(ulong win, Stage next)
    {
        if (!Node.ActiveInTree)
            return;
        switch (Services.playerService.SpinTimes)
        {
            case 4: ShowTip(7, 701); break;
            case 1: ShowTip(8, 801); break;
        }
    }

    /// <summary>
    /// The step is also the key into tutorial_Obj_list, so each step used here needs an entry
    /// there.
    /// </summary>
    void ShowTip(uint guide, uint step) => TutorialEventData.Show(guide, step, _window.tutorial_Obj_list[step].WorldPosition);

    void OnSpinGuide()
    {
        if (Node.ActiveInTree)
            ShowSpinGuid();
    }

    public void ShowSpinGuid() => TutorialEventData.Show(1, 102, _window.spinBtn.Node.WorldPosition, _window.spinBtn.Node);

    public void TriggerTutorial(uint guide, uint step) => TutorialEventData.Done(guide, step);

    // ---- the quest's details take the place of the notices ----

    /// <summary>Places them at once.</summary>
    void SetQuestDetail(bool show)
    {
        Game.Log.Info($"SetQuestDetail : {show}");
        if (_window.notifyLeftCtrl is not { } notices || _window.questDetailPanel is not { } details)
            return;
        // In both ranges X is the place out of view and Y the place in view.
        MoveX(notices.Node, show ? _window.notifyLeftXRange.X : _window.notifyLeftXRange.Y);
        MoveX(details, show ? _window.questDetailXRange.Y : _window.questDetailXRange.X);
        // Only the inner panel is switched for the notices; their own node stays active.
        notices.notifyPanel.Active = !show;
        details.Active = show;

        static void MoveX(Node node, float x) => node.AnchoredPosition = node.AnchoredPosition with { X = x };
    }

    /// <summary>Slides one out and then the other in.</summary>
    void ShowQuestDetail(bool show)
    {
        Game.Log.Info("ShowQuestDetail");
        // A call during a slide is dropped, not queued.
        if (isPlaying || _window.notifyLeftCtrl is not { } notices || _window.questDetailPanel is not { } details)
            return;
        isPlaying = true;
        Node leaves = show ? notices.Node : details, comes = show ? details : notices.Node;
        (show ? details : notices.notifyPanel).Active = true;
        Slide(leaves, show ? _window.notifyLeftXRange.X : _window.questDetailXRange.X);
        // Starts 0.3 seconds after the other and so ends last, at 0.8 seconds. Only then is the
        // part that left switched off and the next slide allowed.
        Slide(comes, show ? _window.questDetailXRange.Y : _window.notifyLeftXRange.Y).Delay(SlideDelay).OnDone(() =>
        {
            (show ? notices.notifyPanel : details).Active = false;
            isPlaying = false;
        });
        GlobalDispatcher.Dispatch(EventName.UI_SWITCH_NOTIFY_LEFT);

        static Tween Slide(Node node, float x) => Tween.To(node, Props.AnchoredX, x, SlideSeconds).Ease(Ease.OutCirc);
    }
}
