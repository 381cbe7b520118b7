namespace Beaconry.Session;

/// <summary>
/// Starts the game, and decides what becomes of every failed request and of each wish to begin the session anew.
/// </summary>
public sealed class GameGlobalLogic : Meditor
{
    const float VolumeStep = 0.02f;

    static readonly HashSet<int> tokenErrors = [1004, 1010, 1012, 1025, 1026], sessionErrors = [1127, 1128, 1129, 1130, 9999, 14000];

    readonly Subscriptions heard = new();
    readonly GameLauncher launcher = new();

    /// <summary>The machine that is entered or played stands upright.</summary>
    public static bool InPortraitSlots { get => Values.InPortraitSlots; set => Values.InPortraitSlots = value; }

    /// <summary>The theme of the machine entered last.</summary>
    public static int LastSlotsID { get => Values.LastSlotsID; set => Values.LastSlotsID = value; }

    static Shared Values => Game.Current.One<Shared>();

    protected override void OnCreated()
    {
        heard.App(EventName.NET_RELOGIN, OnRelogin);
        heard.App(EventName.NET_QUEST_FAILED, OnRequestFailed);
        heard.App(EventName.NET_ERROR_CODE, OnNetErrorCode);
        heard.App(EventName.RESTART_GAME, OnRestartGame);
        heard.App(EventName.SYNC_SERVER_TIME, OnSyncServerTime);
    }

    protected override void OnDestroyed() => heard.End();

    protected override void OnStarted() => launcher.Init();

    void OnRequestFailed(int code, string message)
    {
        SdkService.LogError($"OnRequestFailed code={code}");
        AmbientNetWork.Instance.Restart();
        if (tokenErrors.Contains(code))
        {
            SdkService.TraceData("c_token_invalid");
            OnRestartGame(false);
        }
        else if (sessionErrors.Contains(code))
        {
            SdkService.TraceData("c_session_invalid");
            Game.Prefs.Set(LoginDialog.LastLoginType, (int)Services.sdkService.GetLoginType());
            GameCenter.UIAccountCtrl?.OnLogout(false);
        }
        else
            OnRelogin(message);
    }

    void OnRelogin(string message)
    {
        SdkService.TraceData("c_popup_relogin", new() { ["msg"] = message });
        if (launcher.IsOver)
            Show();
        else
            GenericTipWindow.ShowInTurn(Show); // the launcher may have another question to the player

        void Show() => GenericTipWindow.ShowConnectionLost("OK", () => OnRestartGame(false));
    }

    /// <param name="activeLogin">The player chooses how to log in; otherwise it goes by itself.</param>
    void OnRestartGame(bool activeLogin)
    {
        Services.tokenService.Logged = false;
        if (!launcher.IsOver)
        {
            launcher.FindServer();
            return;
        }
        if (!PreloadingWindow.isOpened)
        {
            GlobalDispatcher.Dispatch(EventName.SCREEN_CHANGE, false);
            GameCenter.UIManager.CloseLayerWindows(UILayer.Scene);
            GameCenter.UIManager.CloseLayerWindows(UILayer.UI);
            GameCenter.UIManager.CloseLayerWindows(UILayer.Window1);
            // What waits there to be shown belongs to the session that ends.
            GameCenter.UIManager.CloseWindow(PathName.GameUIPopups.Address());
        }
        GameCenter.UIPaymentCtrl?.Reset();
        PreloadingWindow.Show(false);
        PreloadingWindow.ShowLogin(!activeLogin);
    }

    /// <param name="callback">Hears whether the player was told; without it the player always is.</param>
    static void OnNetErrorCode(long code, Action<bool>? callback)
    {
        DialogStringSettings texts = GameCenter.DialogStringSettings;
        if (texts.connectionLostErrorCodes.Contains(code))
        {
            GenericTipWindow.ShowConnectionLost("OK", null);
            callback?.Invoke(true);
        }
        else if (callback != null)
            callback(false);
        else
            GenericTipWindow.Show(texts.noticeTitle, texts.GetErrorStr(code), "OK", null);
    }

    static void OnSyncServerTime()
    {
        if (Services.playerService.Level < Services.DailyTaskOpenLevel)
            return;
        Services.dailyMissionService.RequestTaskList();
        Services.dailyMissionService.RequestChestList();
    }

    protected override void OnFrame()
    {
        if (Game.Pointer.WentDown)
            Services.tokenService.UpdateLastOperationTime();
        CheckServerEndTime();
        CheckHotKey();
    }

    /// <summary>A new day of the server has new settings. While the player reads of a failure, nothing is asked.</summary>
    static void CheckServerEndTime()
    {
        if (Services.tokenService.Logged && !GenericTipWindow.IsShown
            && !Services.playerService.requestServerTime && Services.ServerEndOfDayTime <= Services.ServerTime)
            Services.playerService.RequestSystemSetting();
    }

    void CheckHotKey()
    {
        Keys keys = Game.Keys;
        if (keys.IsDown(Key.Control) && keys.IsDown(Key.Up))
            Game.Mixer.Volume += VolumeStep;
        else if (keys.IsDown(Key.Control) && keys.IsDown(Key.Down))
            Game.Mixer.Volume -= VolumeStep;
        if (keys.IsDown(Key.Shift) && keys.WentDown(Key.M))
            Game.Mixer.Volume = Game.Mixer.Volume > 0 ? 0 : 1;
    }

    sealed class Shared
    {
        public bool InPortraitSlots;
        public int LastSlotsID;
    }
}
