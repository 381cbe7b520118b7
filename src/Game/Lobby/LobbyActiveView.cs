/*
 * Decides which of the lobby's side entries are shown and keeps their countdowns going.
 * RefreshActive runs at the start, switches the buttons on or off and stores the quest's state in
 * questStatus, which the frame loop and the quest click then go by. OnFrame rewrites the countdown
 * texts when the server's second changes, and runs RefreshActive again once a running quest's time
 * is up.
 */
using System.Globalization;
using Beaconry.Metagame;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>What is going on now and can be joined from the lobby: an account to connect, gifts, the quest, the daily wheel.</summary>
public sealed class LobbyActiveView : Component
{
    const string quest = "CASINO\nQUEST", questPrefix = "CASINO QUEST\n", daysLeft = "{0} DAYS LEFT", timeLeft = "{0:00}:{1:00}:{2:00} LEFT";
    /// <summary>
    /// Running and Finished need an open module, a high enough level and a time inside the quest's
    /// span. Finished and None both hide the quest entry; Locked shows it with the lock.
    /// </summary>
    const int Locked = 0, Running = 1, Finished = 2, None = -1;
    const long Day = 86_400;

    public LobbyWindow LobbyView = null!;
    public GameButton btn_facebook = null!;
    public GameButton? btn_daily_bonus, btn_quest, btn_dance_party, btn_push_you_luck;
    public Label? lab_DailyBonus, lab_Quest, lab_PushYourLuck;
    public Graphic? icon_quest, lock_quest;
    public SimpleTooltips? toolTips_quest;

    /// <summary>Fill the places of entries that are not shown.</summary>
    public List<Node> ComeSoon = [];

    /// <summary>
    /// Written by RefreshActive alone, so a change of level or quest phase takes effect here with
    /// the next refresh, not by itself.
    /// </summary>
    int questStatus = None;

    /// <summary>The second for which the countdowns stand.</summary>
    long lastLeastTime;

    static GameModuleConfig Modules => GameSettings.GameModuleConfig;
    static QuestGroup Quest => Services.questService.group;

    protected override void OnCreated()
    {
        btn_facebook.pointClick += OnConnect;
        btn_daily_bonus?.pointClick += OnDailyBonus;
        btn_quest?.pointClick += OnQuest;
        btn_dance_party?.pointClick += OnDanceParty;
        btn_push_you_luck?.pointClick += OnPushYourLuck;
    }

    protected override void OnStarted() => RefreshActive();

    void RefreshActive()
    {
        // Counted up by Show below, so the Show calls must all come before the loop over ComeSoon.
        int shown = 0;
        Show(btn_facebook, !Services.sdkService.IsBind(Services.LoginType.Facebook));
        Show(btn_daily_bonus, GameSettings.PathConfig.Has(PathName.ThreeDailyBonusWindow)
            && Services.threeDailyService.SignValue < 3 && Services.playerService.Level > 1);
        // Has to be found first: the lock, the button, its parent and the text below all depend on
        // it.
        questStatus = FindQuestStatus();
        lock_quest?.Enabled = questStatus == Locked;
        btn_quest?.Node.Parent!.Active = questStatus is Locked or Running;
        Show(btn_quest, questStatus is Locked or Running);
        // Only the locked text is fixed. While the quest runs, OnFrame writes the text with the
        // time left.
        if (questStatus == Locked)
            lab_Quest?.Text = quest;
        btn_dance_party?.SetActive(false);
        Show(btn_push_you_luck, Modules.PushYourLuckOpen);
        // Each shown entry takes away one filler from the front of the list. With three entries
        // shown and five fillers, 0 to 2 are hidden and 3 and 4 stay.
        for (int i = 0; i < ComeSoon.Count; i++)
            ComeSoon[i].Active = i >= shown;

        void Show(GameButton? button, bool isThere)
        {
            button?.SetActive(isThere);
            if (isThere)
                shown++;
        }
    }

    static int FindQuestStatus()
    {
        if (!Modules.QuestOpen)
            return None;
        // The level is checked before the time, so a player below it sees the locked quest even
        // outside its span.
        if (Services.playerService.Level < Services.QuestOpenLevel)
            return Locked;
        // The start belongs to the span and the end does not, which matches the test for no time
        // left in OnFrame.
        if (Services.ServerTime < Quest.StartTime || Services.ServerTime >= Quest.EndTime)
            return None;
        return Quest.QuestID != -1 || Quest.Phase != Quest.MaxPhase ? Running : Finished;
    }

    protected override void OnFrame()
    {
        long now = Services.ServerTime;
        // Frames come far more often than seconds; without this the texts would be formatted anew
        // in each one.
        if (now == lastLeastTime)
            return;
        lastLeastTime = now;
        lab_DailyBonus?.Text = TimeUtil.FormatHMS(Services.threeDailyService.GetCD());
        lab_PushYourLuck?.Text = TimeUtil.FormatHMS(Services.pushYourLuckService.RespinCD);
        if (questStatus != Running)
            return;
        // Up to one day is shown as a clock, more as days rounded up: 86,401 seconds give (86,401
        // + 86,399) / 86,400 = 2 days. At zero the refresh finds the quest outside its span and
        // hides it.
        long left = Quest.EndTime - now;
        if (left <= 0)
            RefreshActive();
        else
            lab_Quest?.Text = questPrefix + (left <= Day
                ? TimeUtil.FormatHMS(left, timeLeft)
                : string.Format(CultureInfo.InvariantCulture, daysLeft, (left + Day - 1) / Day));
    }

    void OnConnect(PointerData? click)
    {
        SdkService.TraceData("c_fb_bind", new() { ["src"] = "l_icon" });
        GameCenter.UIAccountCtrl?.BindFacebook();
    }

    void OnDailyBonus(PointerData? click)
    {
        SdkService.TraceData("c_3days_login_info", new() { ["src"] = "l_icon" });
        LobbyView.OnOpenThreeDaily();
    }

    void OnQuest(PointerData? click)
    {
        SdkService.TraceData("c_quest_map", new() { ["src"] = "l_icon" });
        if (questStatus == Running)
            GameCenter.UIManager.OpenWindow(PathName.QuestWindow.Address(), showMask: true);
        else if (questStatus == Locked)
            toolTips_quest?.PlayShow();
    }

    void OnDanceParty(PointerData? click) => Game.Log.Info("Dance party");

    void OnPushYourLuck(PointerData? click) => LobbyView.OnTriggerLuck("l_icon");
}
