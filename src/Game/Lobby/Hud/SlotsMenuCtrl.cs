/*
 * Runs two buttons of the slot HUD: one toggles the hamburger menu, the other leaves for the
 * lobby. Slot events set isBusy and stage, and UpdateState derives from them whether the menu
 * button works and how it is coloured. The menu reports its opening and closing over the global
 * bus, which drives the button's art and hides the area that catches taps beside it. Leaving goes
 * through one loading command, whose callbacks close the machine, start the lobby and offer a
 * retry on failure.
 */
using Beaconry.Metagame;
using Beaconry.Slots.Entities;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>The way back to the lobby, and the button of the menu. The menu is locked while the machine is busy.</summary>
public sealed class SlotsMenuCtrl : Component
{
    public const string PanelName = "SlotsMenuPanel";

    [Needed] public GameButton subMenuBtn = null!, exitBtn = null!;

    /// <summary>Without it the menu's button does nothing.</summary>
    public Node? menuList;
    [Needed] public HamburgerMenu hamburgerMenu = null!;
    [Needed] public SkeletonView hamSkel = null!;
    public Color busySkelColor = new(0.5f, 0.5f, 0.5f), normalSkelColor = Color.White;

    /// <summary>Takes taps beside the open menu.</summary>
    public PointerTrigger? trigger;

    readonly Subscriptions heard = new();
    /// <summary>
    /// One command for the component's life, so a retry can execute it again with the settings
    /// OnReturnLobby gave it.
    /// </summary>
    readonly LoadingCommand loadingCmd = new();
    Stage stage = Stage.Base;
    bool isBusy, isAutoSpin;

    protected override void OnCreated()
    {
        exitBtn.pointClick += OnReturnLobby;
        subMenuBtn.pointDown += OnSubMenuBtn;
        trigger?.On(PointerKind.Click, _ => CloseMenu());
        heard.App(EventName.OPEN_HAMBURGER_MENU, OnMenuOpens);
        heard.App(EventName.CLOSE_HAMBURGER_MENU, OnMenuCloses);
        heard.Slots(SlotsEvents.SPIN_START, OnSpinStart);
        heard.Slots(SlotsEvents.SPIN_END, OnSpinEnd);
        heard.Slots(SlotsEvents.ANIMATE_WINMETER, OnWinShown);
        heard.Slots(SlotsEvents.STAGE_CHANGE, OnStageChange);
        heard.Slots(SlotsEvents.SHOW_PANEL, OnShowPanel);
        heard.Slots(SlotsEvents.AUTOSPIN_ON, OnAutoSpinOn);
        heard.Slots(SlotsEvents.AUTOSPIN_OFF, OnAutoSpinOff);
    }

    protected override void OnDestroyed()
    {
        exitBtn.pointClick -= OnReturnLobby;
        subMenuBtn.pointDown -= OnSubMenuBtn;
        // Removes all entries of the trigger, whereas the buttons above lose only this class's
        // handlers.
        trigger?.Entries.Clear();
        heard.End();
    }

    protected override void OnEnabled()
    {
        menuList?.Active = false;
        trigger?.Node.Active = false;
        // This is also what prepares the menu on first use, so it must come before any click.
        hamburgerMenu.MenuReset();
        // OnReturnLobby switched it off, so a HUD that is shown again needs it back.
        exitBtn.enable = true;
        isAutoSpin = false;
        hamSkel.Play("menu_idle_close");
    }

    public void AddExitBtnListener(Action<PointerData?> listener) => exitBtn.pointClick += listener;
    public void RmvExitBtnListener(Action<PointerData?> listener) => exitBtn.pointClick -= listener;
    public void ShowGuid() => TutorialEventData.Show(4, 401, subMenuBtn.Node.WorldPosition);
    public void TriggerTutorial() => TutorialEventData.Done(4, 401);

    // ---- the menu ----

    void OnSubMenuBtn(PointerData? press)
    {
        if (menuList == null)
            return;
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        // While the menu is animating a press does not toggle it but still announces this panel,
        // so others such as the bet list close. OnShowPanel ignores the name here.
        if (hamburgerMenu.AcceptsClick)
            hamburgerMenu.OnClick();
        else
            SlotsEventDispatcher.Dispatch(SlotsEvents.SHOW_PANEL, PanelName);
        // Read after the click, so it tells the new direction: true when opening has just begun,
        // false when closing has.
        trigger?.Node.Active = hamburgerMenu.IsOpenOrOpening;
    }

    void CloseMenu()
    {
        // IsOpen is still true during closing, but CloseMenu ignores a second call. For a closed
        // menu SetNeedClose stores false and nothing follows.
        if (hamburgerMenu.IsOpen)
            hamburgerMenu.CloseMenu();
        else
            hamburgerMenu.SetNeedClose();
    }

    void OnMenuOpens() => PlayMenuArt("menu_intro", "menu_idle_open");

    void OnMenuCloses()
    {
        trigger?.Node.Active = false;
        PlayMenuArt("menu_outro", "menu_idle_close");
    }

    void PlayMenuArt(string first, string then)
    {
        hamSkel.Play(first);
        hamSkel.Queue(then);
    }

    void OnShowPanel(string panel)
    {
        if (panel != PanelName)
            CloseMenu();
    }

    // ---- moments of the machine ----

    void OnSpinStart() => OnBusyChange(true);

    // A win keeps it locked until the win meter has shown it.
    void OnSpinEnd(ulong totalWin, Stage next)
    {
        // A spin without a win that stays in the base game unlocks here. After a win of 500 the
        // lock holds until ANIMATE_WINMETER.
        if (totalWin == 0 && next == Stage.Base)
            OnBusyChange(false);
    }

    void OnWinShown(Stage next)
    {
        // Both must be Base: when free spins end, next is Base while stage is still Freespin, and
        // the unlocking is left to OnStageChange.
        if (next == Stage.Base && stage == Stage.Base)
            OnBusyChange(false);
    }

    void OnStageChange(Stage next)
    {
        stage = next;
        if (next == Stage.Base && !isAutoSpin)
            OnBusyChange(false);
        // Needed for the cases that skip OnBusyChange, such as entering free spins, where the
        // button must lock too.
        UpdateState();
    }

    /// <summary>
    /// Only remembered for the next stage change; it does not lock or unlock the button by itself.
    /// </summary>
    void OnAutoSpinOn() => isAutoSpin = true;
    void OnAutoSpinOff() => isAutoSpin = false;

    void OnBusyChange(bool busy)
    {
        isBusy = busy;
        // Closes the menu on unlocking as well as on locking.
        CloseMenu();
        UpdateState();
    }

    void UpdateState()
    {
        // Outside the base game an open menu is reset at once instead of animated, because its
        // button is switched off just below. A missing menuList makes the test false.
        if (stage != Stage.Base && menuList?.Active == true)
        {
            hamburgerMenu.MenuReset();
            trigger?.Node.Active = false;
            hamSkel.Play("menu_idle_close");
        }
        bool isFree = stage == Stage.Base && !isBusy;
        subMenuBtn.enable = isFree;
        hamSkel.Color = isFree ? normalSkelColor : busySkelColor;
    }

    // ---- back to the lobby ----

    void OnReturnLobby(PointerData? press)
    {
        // Blocks a second press while the lobby loads.
        exitBtn.enable = false;
        GlobalDispatcher.Dispatch(EventName.RETURN_TO_LOBBY);
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        trigger?.Node.Active = false;
        // The command must not release itself: OnLobbyLoaded does so, or the lobby once it has set
        // itself up.
        loadingCmd.autoRelease = false;
        loadingCmd.loadingWindowPath = PathName.loadingWindowFromSlotsToLobby.Address();
        loadingCmd.targetWindowPath = PathName.LobbyWindow.Address();
        loadingCmd.loadingDownloaded = () => GlobalDispatcher.Dispatch(EventName.SCREEN_CHANGE, false);
        loadingCmd.loadingLoaded = _ => CloseMachine();
        loadingCmd.loadComplete = OnLobbyLoaded;
        loadingCmd.loadFailed = OnLoadFailed;
        loadingCmd.Execute();
    }

    /// <summary>This one too: what follows must not need it.</summary>
    static void CloseMachine()
    {
        // Static and free of instance state, since closing these layers also takes away the window
        // this component sits in.
        foreach (UILayer layer in new[] { UILayer.Scene, UILayer.UI, UILayer.Window1 })
            GameCenter.UIManager.CloseLayerWindows(layer);
    }

    void OnLobbyLoaded(UIWindow lobby)
    {
        // A lobby with a start routine under key 0 gets Release for success and an error handler
        // for failure, so the command is held until it is ready. If the key is missing or has
        // another type, the command is released at once.
        if (lobby.ValueInput.GetValueOrDefault(0) is Action<Action, Action<string>> init)
            init(loadingCmd.Release, message =>
            {
                SdkService.LogError(message);
                OnLoadFailed(message);
            });
        else
            loadingCmd.Release();
    }

    // The machine may be gone by now, so there is only the way on.
    void OnLoadFailed(string message) => GenericTipWindow.Show("LOAD FAILED", message, "OK", loadingCmd.Execute);
}
