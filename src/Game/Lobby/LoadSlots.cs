using Beaconry.Slots.Runtime;

namespace Beaconry.Lobby;

/// <summary>
/// Leads into a machine: asks the server for it, shows its loading screen, brings up machine and controls side by side,
/// and lets them meet. Each owner has one of its own and is called back once, whichever way it ends.
/// </summary>
public sealed class LoadSlots
{
    /// <summary>Machine and controls are ready.</summary>
    public Action? complete;

    /// <summary>The player has confirmed a failure, or turned back.</summary>
    public Action? loadFailed;
    public Action? requestFailed;

    /// <summary>The loading screen covers everything.</summary>
    public Action? loadingLoaded;

    readonly LoadingCommand loadSlotsCmd = new();
    bool sending, enterSucceed, loadingDownoaded, gameUILoaded, slotsLoaded, _isPortrait;
    IAppToSlots? slots;
    ISlotsToApp? gameUI;
    UIWindow? loading;

    public Action? fadeOutClosed => loadSlotsCmd.fadeOutClosed;

    /// <summary>How a machine starts, by its own entry or that of all others.</summary>
    public static SlotsStartup StartupOf(int id)
    {
        Dictionary<int, SlotsStartup> map = GameSettings.StartupSettings.map;
        return map.GetValueOrDefault(id) ?? map[0];
    }

    public void Execute(int id, bool isPortrait)
    {
        if (sending)
            return;
        GlobalDispatcher.AddListener(EventName.ENTER_THEME_RESPONSE_SUCCEED, OnEnterThemeSucceed);
        GlobalDispatcher.AddListener<int, string>(EventName.NET_QUEST_FAILED, OnRequestFailed);
        enterSucceed = loadingDownoaded = gameUILoaded = slotsLoaded = false;
        sending = true;
        Services.slotService.EnterThemeRequest(Services.slotService.ThemesTable.GetTable(id) ?? new ThemeTable { ID = id });

        _isPortrait = isPortrait;
        loadSlotsCmd.autoLoadLoading = loadSlotsCmd.autoRelease = false;
        loadSlotsCmd.loadingWindowPath = PathName.SlotsLoadingPath.Address(id);
        loadSlotsCmd.targetWindowPath = PathName.SlotsPath.Address(id);
        // Not before the screen turns: its shape decides how finely pictures are drawn.
        if (isPortrait == Game.Current.Host.Portrait)
            Game.Current.Assets.ReadAhead(loadSlotsCmd.targetWindowPath);
        loadSlotsCmd.loadFailed = OnLoadFailed;
        loadSlotsCmd.loadingDownloaded = OnLoadingDownloaded;
        loadSlotsCmd.loadingLoaded = OnLoadingLoaded;
        loadSlotsCmd.startDownload = OnStartDownload;
        loadSlotsCmd.loadComplete = SlotsLoaded;
        loadSlotsCmd.broken = false;
        loadSlotsCmd.LoadLoadingBase();
    }

    // ---- the loading screen opens when the server has answered and the screen is there, in either order ----

    void OnEnterThemeSucceed()
    {
        Game.Current.Log.Info("OnEnterThemeSucceed!!");
        enterSucceed = true;
        if (loadingDownoaded)
            OpenLoading();
    }

    void OnLoadingDownloaded()
    {
        loadingDownoaded = true;
        if (enterSucceed)
            OpenLoading();
    }

    void OpenLoading()
    {
        SdkService.TraceData("c_g_preload_start");
        GlobalDispatcher.Dispatch(EventName.SCREEN_CHANGE, _isPortrait);
        loadSlotsCmd.OpenLoadingWindow();
    }

    void OnLoadingLoaded(UIWindow window)
    {
        loading = window;
        window.ValueInput[2] = (Action)TurnBack;
        loadingLoaded?.Invoke();
        GameCenter.UIManager.OpenWindow((_isPortrait ? PathName.GameUIForPortrait : PathName.GameUIForLandscape).Address(),
            callback: GameUILoaded, failed: OnLoadFailed);
    }

    void OnStartDownload(long size) => (loading?.ValueInput.GetValueOrDefault(1) as Action<bool>)?.Invoke(true);

    void TurnBack()
    {
        AssetManager.cancelMap[loadSlotsCmd.targetWindowPath] = true;
        loadSlotsCmd.broken = true;
        OnConfirmLoadFailed();
    }

    // ---- machine and controls meet when both are there ----

    void GameUILoaded(UIWindow window)
    {
        if (!sending)
        {
            // The player has turned back meanwhile.
            GameCenter.UIManager.CloseWindow(window._url);
            return;
        }
        gameUILoaded = true;
        gameUI = window.Node.Get<ISlotsToApp>();
        if (slotsLoaded)
            InitSlotsAndUI();
    }

    void SlotsLoaded(UIWindow window)
    {
        slotsLoaded = true;
        slots = window as IAppToSlots;
        if (gameUILoaded)
            InitSlotsAndUI();
    }

    void InitSlotsAndUI()
    {
        (IAppToSlots? machine, ISlotsToApp? controls) = (slots, gameUI);
        (slots, gameUI) = (null, null);
        machine!.Init(controls!);
        controls!.Init();
        complete?.Invoke();
    }

    // ---- the end ----

    public void Release()
    {
        SdkService.TraceData("c_g_preload_end");
        Forget();
        requestFailed = null;
        loadSlotsCmd.Release();
    }

    void Forget()
    {
        sending = false;
        complete = loadFailed = loadingLoaded = null;
        (slots, gameUI, loading) = (null, null, null);
        GlobalDispatcher.RmvListener(EventName.ENTER_THEME_RESPONSE_SUCCEED, OnEnterThemeSucceed);
        GlobalDispatcher.RmvListener<int, string>(EventName.NET_QUEST_FAILED, OnRequestFailed);
    }

    void OnLoadFailed(string message)
    {
        SdkService.LogError("SlotsOnLoadFailed" + message);
        GenericTipWindow.Show("LOAD FAILED", message, "OK", OnConfirmLoadFailed);
    }

    void OnConfirmLoadFailed()
    {
        GlobalDispatcher.Dispatch(EventName.SCREEN_CHANGE, false);
        loadFailed?.Invoke();
    }

    // What the player reads about it is the start scene's.
    void OnRequestFailed(int code, string message)
    {
        SdkService.LogError("SlotsOnRequestFailed : " + message);
        requestFailed?.Invoke();
        requestFailed = null;
        loadSlotsCmd.broken = true;
        // The cover may have come before the answer, and then no further step would take it away.
        loadSlotsCmd.Release();
        Forget();
    }
}
