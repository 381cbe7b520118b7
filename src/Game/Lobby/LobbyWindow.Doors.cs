using Beaconry.Metagame;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>A feature that is still closed: its icon explains itself when it is pressed.</summary>
public sealed class UnLockFuncIcon
{
    /// <summary>The tip.</summary>
    public Node obj = null!;

    /// <summary>Has the clips "tutorial_show" and "tutorial_close".</summary>
    public ClipPlayer anim = null!;
    public GameButton btn = null!;

    /// <summary>How long the tip stays.</summary>
    public float delay = 4;
}

// The doors to store, missions, bonuses and pages. A door whose feature is switched off, or whose room isn't built, is hidden.
public sealed partial class LobbyWindow
{
    public GameButton? advertisementBtn, userBtn, headBtn, cardsBtn, couponsBtn, missionBtn, vipBtn, newsBtn, luckBtn, maskBtn;
    public List<UnLockFuncIcon> funcIconUnlockBtns = [];

    /// <summary>How many missions can be claimed.</summary>
    public Node? missionPoint;
    public Label? missionPointTxt;

    /// <summary>The buttons that open the store, and whether it comes to rest at the coins.</summary>
    public Dictionary<GameButton, bool> storeBtns = [];

    /// <summary>The daily wheel: a countdown, then a button.</summary>
    public Label? luckyText;
    public Node? luckClaimBtn, luckPanel;

    readonly Dictionary<GameButton, Action<PointerData?>> doors = [];
    UnLockFuncIcon? _unLockFuncIcon;
    Tween _tween;
    int luck_state = -1;
    long luckSeconds = -1;

    void OpenDoors()
    {
        Open(advertisementBtn, true, () => SdkService.TraceData("c_l_ads"));
        Open(userBtn, true, () => Game.Log.Info($"Click {userBtn!.Node.Name}"));
        Open(couponsBtn, true, () => Game.Log.Info($"Click {couponsBtn!.Node.Name}"));
        Open(vipBtn, true, () => Game.Log.Info($"Click {vipBtn!.Node.Name}"));
        Open(headBtn, Paths.Has(PathName.ProfileWindow), OnOpenProfile);
        Open(cardsBtn, Paths.Has(PathName.EventsWindow), OnOpenEvents);
        Open(missionBtn, Modules.DailyMissionOpen, OnOpenMissions);
        Open(newsBtn, Paths.Has(PathName.NewsFadeWindow), () =>
        {
            SdkService.TraceData("c_news_click", new() { ["src"] = "lobby" });
            OpenMasked(PathName.NewsFadeWindow);
        });
        Open(luckBtn, Modules.PushYourLuckOpen, () => OnTriggerLuck("lobby"));
        Open(maskBtn, true, CloseTip);
        maskBtn?.SetActive(false);
        luckPanel?.Active = Modules.PushYourLuckOpen;

        foreach (UnLockFuncIcon icon in funcIconUnlockBtns)
            icon.btn.pointClick = _ => ShowTip(icon);
        foreach ((GameButton button, bool isLeft) in storeBtns)
        {
            Open(button, Modules.ShopOpen, () => OnStore(button, isLeft));
            button.useHold = Services.EmailLoginSwitch;
            button.hold = Services.EmailLoginSwitch ? () => GameCenter.UIAccountCtrl?.Logout() : null;
        }

        heard.App(EventName.DAILYTASK_TASKLIST, ShowMissionPoint);
        heard.App(EventName.DAILYTASK_PROGRESS_UPDATE, ShowMissionPoint);
        heard.App(EventName.DAILYTASK_CHESTLIST, ShowMissionPoint);
        heard.App(EventName.DAILYTASK_REWARD_SUCCEED, (List<RewardData> _) => ShowMissionPoint());
        heard.App(EventName.DAILYTASK_CHEST_REWARD_SUCCEED, (int _) => ShowMissionPoint());
        ShowMissionPoint();
    }

    void CloseDoors()
    {
        foreach ((GameButton button, Action<PointerData?> click) in doors)
            button.pointClick -= click;
        doors.Clear();
        foreach (UnLockFuncIcon icon in funcIconUnlockBtns)
            icon.btn.pointClick = null;
        foreach (GameButton button in storeBtns.Keys)
            button.hold = null;
    }

    void Open(GameButton? button, bool isThere, Action click)
    {
        if (button == null)
            return;
        button.SetActive(isThere);
        Action<PointerData?> handler = doors[button] = _ => click();
        button.pointClick += handler;
    }

    static void OpenMasked(PathName window, Action<UIWindow>? opened = null, Action<string>? failed = null) =>
        Windows.OpenWindow(Paths.GetPath(window), showMask: true, opened, failed);

    // ---- store ----

    static void OnStore(GameButton button, bool isLeft)
    {
        SdkService.TraceData("c_store", new() { ["src"] = "lobby", ["btn"] = button.Node.Name });
        OpenStore(isLeft);
    }

    static void OpenStore(bool isLeft)
    {
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        if (Modules.ShopOpen)
            GameCenter.UIPaymentCtrl?.ShowStoreList(isLeft);
    }

    public void OnTriggerShop() => OpenStore(true);

    // ---- pages ----

    void OnOpenProfile()
    {
        SdkService.TraceData("c_profile_click", new() { ["src"] = "lobby" });
        if (sending)
            return;
        sending = true;
        Services.profileService.InfoRequest(() => OpenMasked(PathName.ProfileWindow, _ => sending = false, _ => sending = false));
    }

    void OnOpenEvents()
    {
        if (loading)
            return;
        loading = true;
        SdkService.TraceData("c_event_click", new() { ["src"] = "lobby" });
        OpenMasked(PathName.EventsWindow, _ => loading = false, message =>
        {
            loading = false;
            SdkService.LogError("lobby_open_event_failed" + message);
        });
    }

    void OnOpenMissions()
    {
        SdkService.TraceData("c_mission", new() { ["src"] = "lobby" });
        if (Modules.DailyMissionOpen && Player.Level >= Services.DailyTaskOpenLevel)
            OpenMasked(PathName.DailyMissionWindowLandscape);
    }

    void ShowMissionPoint()
    {
        DailyMissionService missions = Services.dailyMissionService;
        int count = 0;
        if (missions.taskList.Count > 0)
            count = (missions.taskList.Exists(task => task.Status == Metagame.TaskStatus.Finish) ? 1 : 0)
                + missions.weekChests.Count(chest => chest.Status == UserCollectionStatus.Active);
        missionPoint?.Active = count > 0;
        missionPointTxt?.Text = count > 0 ? $"{count}" : "";
    }

    // ---- features that are still closed ----

    void ShowTip(UnLockFuncIcon icon)
    {
        CloseTip();
        _unLockFuncIcon = icon;
        SdkService.TraceData("c_g_locked_icon", new() { ["name"] = icon.btn.Node.Name });
        maskBtn?.SetActive(true);
        icon.btn.enable = false;
        icon.obj.Active = true;
        icon.anim.Play("tutorial_show");
        _tween = Tween.After(icon.delay, CloseTip).For(this);
    }

    void CloseTip()
    {
        if (_unLockFuncIcon is not { } icon)
            return;
        _unLockFuncIcon = null;
        icon.anim.Play("tutorial_close");
        maskBtn?.SetActive(false);
        _tween.Kill();
        Utilities.DelayCall(this, icon.anim.Length("tutorial_close"), () =>
        {
            icon.btn.enable = true;
            icon.obj.Active = false;
        });
    }

    // ---- the daily wheel ----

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
        if (left == luckSeconds)
            return;
        luckSeconds = left;
        luckPanel.Active = left < 1;
        harvesetPanel?.Node.Active = left >= 1;
        luckyText?.Text = left < 1 ? "00:00:00" : TimeUtil.FormatHMS(left, "{0:00}:{1:00}:{2:00}");
        int state = left < 1 ? 1 : 0;
        if (state == luck_state)
            return;
        luck_state = state;
        luckClaimBtn?.Active = state == 1;
        luckyText?.Node.Active = state == 0;
    }

    void PushYourluckGuid()
    {
        if (Modules.PushYourLuckOpen && luckPanel != null && Services.tutorialService.CheckTutorialEffected(1)
            && Services.pushYourLuckService.RespinCD < 1 && TriggerViewList.Count == 0
            && Windows.GetOpenedWindow(Paths.GetPath(PathName.GameUIPopups)) is AppPopupsMgr popups && popups.CheckPopupClear(PopupType.LobbyViewState))
            TutorialEventData.Show(10, 1001, luckPanel.WorldPosition, luckPanel);
    }

    // ---- what greets the player ----

    void QueueStartPopups(AppPopupsMgr popups)
    {
        if (Paths.Has(PathName.ThreeDailyBonusWindow) && Services.threeDailyService.CheckBonusSignable())
        {
            TriggerViewList.Add(PathName.ThreeDailyBonusWindow);
            Services.threeDailyService.DailyBonusShowRequest(() => QueueThreeDaily(popups));
        }

        HighRollerService chest = Services.highRollerService;
        if (Modules.HighRollingOpen && chest.FirstLogin && chest.State == HighRollerService.Ready)
            Queue(popups, PathName.HighRollerWindow, new List<object?> { coin_hightlight_view, (int)PopupType.LobbyViewState });

        if (Paths.Has(PathName.WelcomBonusWindow) && Player.Level == 1 && !Services.tutorialService.CheckTutorialEffected(WelcomeTaken))
            Queue(popups, PathName.WelcomBonusWindow, coin_hightlight_view);

        const Services.LoginType facebook = Services.LoginType.Facebook;
        if (!Paths.Has(PathName.FaceBookRewardWindow) || !Services.tutorialService.CheckTutorialEffected(1)
            || !Services.sdkService.IsBind(facebook) || Player.isBindReward(facebook))
            return;
        TriggerViewList.Add(PathName.FaceBookRewardWindow);
        Player.RequestBindReward(facebook, rewards =>
        {
            Player.SetBindReward(facebook);
            popups.AddPopUp(PathName.FaceBookRewardWindow, new List<object?> { rewards.FirstOrDefault().Value }, TriggerAlready);
        });
    }

    void Queue(AppPopupsMgr popups, PathName window, object? argument)
    {
        TriggerViewList.Add(window);
        popups.AddPopUp(window, argument, TriggerAlready);
    }

    void QueueThreeDaily(AppPopupsMgr popups) => popups.AddPopUp(PathName.ThreeDailyBonusWindow, coin_hightlight_view, TriggerAlready);

    /// <summary>The gifts of the first three days: today's, or what is to come.</summary>
    public void OnOpenThreeDaily()
    {
        if (sending)
            return;
        bool isDue = Services.threeDailyService.CheckBonusSignable();
        sending = true;
        Services.threeDailyService.DailyBonusShowRequest(() =>
        {
            sending = false;
            if (isDue && Popups is { } popups)
                QueueThreeDaily(popups);
            else
                OpenMasked(PathName.ThreeDailyStaticWindow);
        });
    }

    /// <summary>The offer for a player who has never bought anything.</summary>
    public void OnTriggerFirstPurchase()
    {
        if (Player.Level <= 10 || Player.userPay.FirstRechageGiftBuy || Popups is not { } popups || !Paths.Has(PathName.FirstPurchaseWindow))
            return;
        TriggerViewList.Add(PathName.FirstPurchaseWindow);
        GameCenter.UIPaymentCtrl?.ShowFirstRecharge(
            () => popups.AddPopUp(PathName.FirstPurchaseWindow, coin_hightlight_view, TriggerAlready),
            (_, _) => TriggerAlready(PathName.FirstPurchaseWindow));
    }

    static AppPopupsMgr? Popups => Windows.GetOpenedWindow(Paths.GetPath(PathName.GameUIPopups)) as AppPopupsMgr;
}
