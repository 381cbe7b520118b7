/*
 * Shows in the lobby whether the daily wheel can be spun, and opens it. OnFrame calls ShowLuck,
 * which turns RespinCD into a countdown or a claim button. A press goes to OnTriggerLuck, which
 * first requests the wheel's data if what is known belongs to an earlier day; OpenLuck then picks
 * the window by the same countdown.
 */
using Beaconry.Metagame;

namespace Beaconry.Lobby;

// The daily wheel: a countdown, then a button.
public sealed partial class LobbyWindow
{
    public Label? luckyText;
    public Node? luckClaimBtn, luckPanel;

    /// <summary>
    /// Neither a state (0 or 1) nor a countdown, which stops at 0, can be -1, so the first ShowLuck
    /// with a panel writes everything.
    /// </summary>
    int luck_state = -1;
    long luckSeconds = -1;

    /// <param name="source">Where the player pressed, for the analytics.</param>
    public void OnTriggerLuck(string source)
    {
        if (!Modules.PushYourLuckOpen)
            return;
        SdkService.TraceData("c_pyl", new() { ["scr"] = source });
        PushYourLuckService luck = Services.pushYourLuckService;
        if (luck.LastEndofDay >= Services.ServerEndOfDayTime)
        {
            OpenLuck();
            return;
        }
        if (sending)
            return;
        // Ignores further presses until the reply; a second request would replace the callback
        // that the service holds.
        sending = true;
        luck.WheelInfoRequest(0, () =>
        {
            sending = false;
            OpenLuck();
        });
    }

    void OpenLuck()
    {
        if (Services.pushYourLuckService.RespinCD >= 1)
        {
            OpenMasked(PathName.PushYourLuckPopWindow);
            return;
        }
        OpenMasked(PathName.PushYourLuckWindow, window =>
        {
            (window.ValueInput.GetValueOrDefault(0) as Action<object>)?.Invoke(this);
            TutorialEventData.Done(10, 1001);
            Node.Active = false;
        });
    }

    void ShowLuck()
    {
        if (!Modules.PushYourLuckOpen || luckPanel == null)
            return;
        long left = Services.pushYourLuckService.RespinCD;
        // Called each frame, but the labels change only when the number of seconds does.
        if (left == luckSeconds)
            return;
        luckSeconds = left;
        luckPanel.Active = left < 1;
        harvesetPanel?.Node.Active = left >= 1;
        luckyText?.Text = TimeUtil.FormatHMS(Math.Max(0, left));
        int state = left < 1 ? 1 : 0;
        if (state == luck_state)
            return;
        luck_state = state;
        luckClaimBtn?.Active = state == 1;
        luckyText?.Node.Active = state == 0;
    }

    void PushYourluckGuid()
    {
        // Waits until the start popups are queued and cleared, so that the pointer doesn't compete
        // with them.
        if (Modules.PushYourLuckOpen && luckPanel != null && Services.tutorialService.CheckTutorialEffected(1)
            && Services.pushYourLuckService.RespinCD < 1 && TriggerViewList.Count == 0
            && AppPopupsMgr.Self?.CheckPopupClear(PopupType.LobbyViewState) == true)
            TutorialEventData.Show(10, 1001, luckPanel.WorldPosition, luckPanel);
    }
}
