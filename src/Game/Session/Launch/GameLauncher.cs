/*
 * Brings the game from its first frame to the login. Init fills the check list and waits for the
 * platform's kit; its success starts two branches side by side, one through VersionCheck to the
 * server's settings, the other through the asset manager to the newest catalog. Each branch ticks
 * its entry in checkList and calls CheckReadyToPredownload, so whichever ends last loads the
 * game's settings, and OnSettingsLoaded hands over to the login. A failed kit, catalog or settings
 * load leads to a dialog whose button repeats just that step.
 */
namespace Beaconry.Session;

public enum LaunchChecker
{
    GetSystemSetting,
    CatalogCheck,
}

/// <summary>
/// The way from the first frame to the login: the platform's kit, then two branches at once, the server with its
/// settings and the newest content, then the settings of the game.
/// </summary>
public sealed class GameLauncher
{
    const string SettingsAddress = "settings/game";

    static readonly PathName[] first =
        [PathName.LobbyWindow, PathName.GameUIForLandscape, PathName.GameUIForPortrait, PathName.WinCelebration, PathName.GameTutorialWindow];

    /// <summary>
    /// An entry must be there as false before its branch starts: the test looks for a false value,
    /// so an empty list would count as done.
    /// </summary>
    readonly Dictionary<LaunchChecker, bool> checkList = [];

    /// <summary>The login has taken over.</summary>
    public bool IsOver { get; private set; }

    public void Init()
    {
        SdkService.TraceData("c_launch_start");
        checkList.Clear();
        checkList[LaunchChecker.GetSystemSetting] = false;
        checkList[LaunchChecker.CatalogCheck] = false;
        PreloadingWindow.Show(true);
        GlobalDispatcher.AddListener(EventName.SDK_INSTALLED_SUCCEED, OnSdkInstalledSucceed);
        GlobalDispatcher.AddListener<long>(EventName.SDK_INSTALLED_FAILED, OnSdkInstalledFailed);
        Services.sdkService.Init();
    }

    static void OnSdkInstalledFailed(long code)
    {
        // The button repeats only the kit's Init; the listeners added by the launcher's Init are
        // still in place and hear the next outcome.
        GenericTipWindow.ShowConnectionLost("OK", Services.sdkService.Init);
        SdkService.TraceData("c_launch_SDK_failed", new() { ["code"] = $"{code}" });
    }

    void OnSdkInstalledSucceed()
    {
        SdkService.TraceData("c_launch_SDKed");
        PreloadingWindow.Reach(0.3f);
        FindServer();
        GameCenter.AssetManager.Initialize(CheckAndUpdateCatalog, OnInitializeFailed);
    }

    /// <summary>Looks for the game server and its settings; also again, when they did not come.</summary>
    public void FindServer() => VersionCheck.Instance.StartCheck(OnCheckVersionOver);

    void OnCheckVersionOver()
    {
        SdkService.TraceData("c_launch_version_checked");
        // Not null here: VersionCheck calls back only after its Choose has set the server.
        NetworkManager.Instance.SetUrl(VersionCheck.Instance.CurServerInfoNode!.url);
        GlobalDispatcher.AddListener(EventName.SYNC_SYSTEM_SETTING, OnSystemSettingResponse);
        Services.playerService.RequestSystemSetting();
    }

    void OnSystemSettingResponse()
    {
        SdkService.TraceData("c_launch_ss_resp");
        GlobalDispatcher.RmvListener(EventName.SYNC_SYSTEM_SETTING, OnSystemSettingResponse);
        PreloadingWindow.Reach(0.5f);
        checkList[LaunchChecker.GetSystemSetting] = true;
        CheckReadyToPredownload();
    }

    void CheckAndUpdateCatalog() => GameCenter.AssetManager.CheckAndUpdateCatalog(
        () =>
        {
            checkList[LaunchChecker.CatalogCheck] = true;
            CheckReadyToPredownload();
            SdkService.TraceData("c_launch_catalog_updated");
        },
        error =>
        {
            SdkService.LogError(error);
            // Both branches can fail at the same time, so this dialog goes through ShowInTurn, as
            // those of VersionCheck do.
            GenericTipWindow.ShowInTurn(() => GenericTipWindow.ShowConnectionLost("OK", CheckAndUpdateCatalog));
        });

    static void OnInitializeFailed(string error)
    {
        SdkService.LogError(error);
        GenericTipWindow.Show("Initialize Failed", error, "OK", null);
    }

    void CheckReadyToPredownload()
    {
        // With the server's settings there and the catalog still out, one value is false and this
        // call does nothing; the catalog's own call goes on. A retry after a failed load passes at
        // once, as both stay true.
        if (checkList.ContainsValue(false))
            return;
        GameCenter.AssetManager.LoadAsset<Node>(SettingsAddress, OnSettingsLoaded, error =>
        {
            SdkService.LogError(error);
            GenericTipWindow.ShowConnectionLost("OK", CheckReadyToPredownload);
        });
    }

    void OnSettingsLoaded(Node settings)
    {
        settings.Clone(GameCenter.self.Node);
        IsOver = true;
        PreloadingWindow.Reach(0.6f);
        PreloadingWindow.ShowLogin(true);
        foreach (PathName window in first)
            GameCenter.UIManager.LoadWindow(window.Address());
    }
}
