/*
 * Connects the lobby's buttons with the store, pages and bonuses they open. OpenDoors shows or
 * hides each button, attaches its click through Open and listens for mission news; CloseDoors
 * takes the clicks off again, for which Open keeps every handler in doors. The flag sending is
 * shared with entering a machine and with the gifts, so that a request under way there also holds
 * back the profile page.
 */
using Beaconry.Metagame;
using Beaconry.Ui;

namespace Beaconry.Lobby;

// The doors to store, missions, bonuses and pages. A door whose feature is switched off, or whose room isn't built, is hidden.
public sealed partial class LobbyWindow
{
    public GameButton? advertisementBtn, userBtn, headBtn, cardsBtn, couponsBtn, missionBtn, vipBtn, newsBtn, luckBtn, maskBtn;

    /// <summary>How many missions can be claimed.</summary>
    public Node? missionPoint;
    public Label? missionPointTxt;

    /// <summary>The buttons that open the store, and whether it comes to rest at the coins.</summary>
    public Dictionary<GameButton, bool> storeBtns = [];

    /// <summary>
    /// Taking a handler off needs the very delegate that was put on, and a lambda written again
    /// would be another one. So it is kept here by button.
    /// </summary>
    readonly Dictionary<GameButton, Action<PointerData?>> doors = [];

    /// <summary>
    /// Goes in a pair with CloseDoors. Called twice in a row it would attach second handlers, while
    /// doors remembers just the latest for each button.
    /// </summary>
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
        // Open has just made the mask visible. It must stay hidden until ShowTip puts it up, where
        // a press on it closes the tip.
        maskBtn?.SetActive(false);
        luckPanel?.Active = Modules.PushYourLuckOpen;

        // Assigned, not added: the tip replaces whatever the click did before, and CloseDoors can
        // simply set it to null.
        foreach (UnLockFuncIcon icon in funcIconUnlockBtns)
            icon.btn.pointClick = _ => ShowTip(icon);
        foreach ((GameButton button, bool isLeft) in storeBtns)
        {
            Open(button, Modules.ShopOpen, () => OnStore(button, isLeft));
            // Holding a store button logs the player out, but only where login by email is
            // switched on.
            button.useHold = Services.EmailLoginSwitch;
            button.hold = Services.EmailLoginSwitch ? () => GameCenter.UIAccountCtrl?.Logout() : null;
        }

        heard.App(EventName.DAILYTASK_TASKLIST, ShowMissionPoint);
        heard.App(EventName.DAILYTASK_PROGRESS_UPDATE, ShowMissionPoint);
        heard.App(EventName.DAILYTASK_CHESTLIST, ShowMissionPoint);
        heard.App(EventName.DAILYTASK_REWARD_SUCCEED, (List<RewardData> _) => ShowMissionPoint());
        heard.App(EventName.DAILYTASK_CHEST_REWARD_SUCCEED, (int _) => ShowMissionPoint());
        // The events above tell of later changes only, so the point is brought up to date once by
        // hand.
        ShowMissionPoint();
    }

    void CloseDoors()
    {
        foreach ((GameButton button, Action<PointerData?> click) in doors)
            button.pointClick -= click;
        // Emptied so that the next OpenDoors starts afresh and no handler is taken off twice.
        doors.Clear();
        foreach (UnLockFuncIcon icon in funcIconUnlockBtns)
            icon.btn.pointClick = null;
        foreach (GameButton button in storeBtns.Keys)
            button.hold = null;
    }

    /// <summary>
    /// A button that the scene leaves out is passed over. A hidden one still gets its handler, so
    /// it works if it is shown later.
    /// </summary>
    void Open(GameButton? button, bool isThere, Action click)
    {
        if (button == null)
            return;
        button.SetActive(isThere);
        // One delegate goes both into doors and onto the button, which is what lets CloseDoors
        // find it.
        Action<PointerData?> handler = doors[button] = _ => click();
        button.pointClick += handler;
    }

    static void OpenMasked(PathName window, Action<UIWindow>? opened = null, Action<string>? failed = null) =>
        Windows.OpenWindow(window.Address(), showMask: true, opened, failed);

    // ---- store ----

    static void OnStore(GameButton button, bool isLeft)
    {
        SdkService.TraceData("c_store", new() { ["src"] = "lobby", ["btn"] = button.Node.Name });
        OpenStore(isLeft);
    }

    static void OpenStore(bool isLeft)
    {
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        // Checked here as well as at the buttons, because OnTriggerShop gets here without one.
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
        // Held from the request until the window has opened or failed. Both callbacks must clear
        // it, or the lobby would take no further entry into a machine.
        sending = true;
        Services.profileService.InfoRequest(() => OpenMasked(PathName.ProfileWindow, _ => sending = false, _ => sending = false));
    }

    void OnOpenEvents()
    {
        if (loading)
            return;
        // A flag apart from sending: it stops a second press from opening the events twice, but
        // leaves the other doors free.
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
        // The button's visibility follows the module switch alone. Below the required level a
        // press is traced and opens nothing.
        if (Modules.DailyMissionOpen && Player.Level >= Services.DailyTaskOpenLevel)
            OpenMasked(PathName.DailyMissionWindowLandscape);
    }

    /// <summary>
    /// Finished missions count as one together, however many there are, and each active weekly
    /// chest adds one: three finished missions and two active chests show 3. While the task list is
    /// empty the count is 0, whatever the chests say.
    /// </summary>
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
}
