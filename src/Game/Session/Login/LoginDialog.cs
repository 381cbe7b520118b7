/*
 * Runs the login from the choice of a way in to the open lobby. PreloadingWindow calls Show for
 * the buttons or CheckAutoLogin for the silent way; both run Init, which sets the server,
 * subscribes to the app bus and starts a new attempt. The platform's answer comes as an event, and
 * its session key goes on to the game server. When both the login and the themes have arrived, in
 * either order, CheckComplete opens the lobby, and the loading screen closes once that is ready.
 * Failures offer the buttons again or a restart.
 */
using Beaconry.Ui;
using LoginType = Beaconry.Session.Services.LoginType;

namespace Beaconry.Session;

public enum LoginChannel
{
    Device,
    Facebook,
    GooglePlay,
}

/// <summary>
/// Gets the player into the game: by itself where a session, the last way or a first start allow it, otherwise by the
/// buttons. It hears the app bus also while it is hidden, and ends by opening the lobby.
/// </summary>
public sealed class LoginDialog : Meditor
{
    public const string LastLoginType = "LastLoginType";
    /// <summary>
    /// Keys in the saved preferences. Within this class the name ServerAddress means this key, not
    /// the class of that name in the namespace.
    /// </summary>
    const string InstallFinished = "InstallFinished", UserName = "UserName", ServerAddress = "ServerAddress";
    /// <summary>
    /// Codes that OnLoginSDKFailed answers in their own way. UIAccountController holds the value of
    /// Cancelled too; a change has to be made in both.
    /// </summary>
    const long Cancelled = 2104, UnknownAddress = 1158;

    /// <summary>Seconds after a login in which the lobby must come up.</summary>
    const float Patience = 40;

    public LoginChannel channel;

    /// <summary>All of the login by e-mail, where the server allows it.</summary>
    public Node btnDialog = null!;
    public GameButton btnFacebook = null!, btnGuest = null!, btnGoogle = null!, loginBtn = null!;
    public TextField input = null!, password = null!;

    /// <summary>Follows the name that the player types, unless that is an address already.</summary>
    public string mailDomain = "";
    public Node toggleGroup = null!;
    public Toggle toggle1 = null!, toggle2 = null!;
    /// <summary>
    /// Passed to SetUrl as they stand. Init compares testIP with the Url saved at the last login to
    /// decide which toggle is on.
    /// </summary>
    public string testIP = "", awsIP = "";
    public Node? loginMask;

    /// <summary>Shown while a login is running.</summary>
    public Label progressTxt = null!;

    /// <summary>Makes room for the dialog with its clip "ask", and takes it back with "go on".</summary>
    public ClipPlayer room = null!;

    readonly Subscriptions heard = new();
    string curIP = "";
    bool loginSucceed, getThemesSucceed;
    /// <summary>
    /// Grows with each Init, so that a timer from an earlier login can tell that it is out of date.
    /// </summary>
    int attempt;

    /// <summary>
    /// A typed "ann" becomes "ann@" followed by mailDomain; a text that has an "@" in it stays as
    /// it is.
    /// </summary>
    string Address => input.Text.Contains('@') ? input.Text : $"{input.Text}@{mailDomain}";

    static SdkService Sdk => Services.sdkService;

    public void Show()
    {
        Game.Log.Info($"LoginDialog Show : {TimeUtil.SinceStart()}");
        Node.Active = true;
        ChangeButtonsEnable(true);
        Init();
    }

    public void Hide()
    {
        // The subscriptions don't hang on the node being active, since an automatic login runs
        // while it is hidden; so they have to be ended here by hand.
        End();
        Game.Log.Info("LoginDialog Hide");
        Node.Active = false;
    }

    protected override void OnEnabled() => room.Play("ask");
    protected override void OnDisabled() => room.Play("go on");

    public void Init()
    {
        Game.Log.Info($"LoginDialog OnEnable : {TimeUtil.SinceStart()}");
        if (Game.Prefs.Text(UserName) is { Length: > 0 } last)
            input.Text = input.Placeholder = last;

        toggle1.Changed = OnToggle1Changed;
        toggle2.Changed = OnToggle2Changed;
        (Game.Prefs.Text(ServerAddress) == testIP ? toggle1 : toggle2).IsOn = true;

        // The toggles count only when the player moves them.
        UseServer(VersionCheck.Instance.CurServerInfoNode!.url);

        heard.App(EventName.LOGIN_SDK_SUCCEED, OnLoginSDKSucceed);
        heard.App(EventName.LOGIN_SDK_FAILED, OnLoginSDKFailed);
        heard.App(EventName.LOGIN_SUCCEED, OnLoginSucceed);
        heard.App(EventName.GET_THEMES_SUCCEED, OnGetThemesSucceed);
        heard.App(EventName.NET_QUEST_FAILED, OnRequestFailed);
        loginSucceed = getThemesSucceed = false;
        attempt++;
        btnFacebook.pointClick = _ => OnLoginFacebook();
        btnGuest.pointClick = _ => OnLoginDevice();
        btnDialog.Active = Services.EmailLoginSwitch;
    }

    public void End() => heard.End();

    /// <summary>Logs in without asking: with the last session, the last way, or as a guest on the first start.</summary>
    public void CheckAutoLogin()
    {
        Init();
        SdkService.TraceData("c_login_start");
        // An existing session wins over the remembered way. The first start marks itself as done
        // before it logs in as a guest, so a failure there isn't taken for a first start next
        // time. None of these ways shows the dialog; only LetPlayerChoose does, for None, EMail
        // and whatever else has no case of its own.
        if (Sdk.CheckIsUserLoggedIn())
            Sdk.LoginAuto();
        else if (Game.Prefs.Int(InstallFinished) == 0)
        {
            Game.Prefs.Set(InstallFinished, 1);
            Sdk.LoginFromExpress();
        }
        else
        {
            switch ((LoginType)Game.Prefs.Int(LastLoginType, (int)LoginType.None))
            {
                case LoginType.Google:
                    Sdk.LoginFromGoogle();
                    break;
                case LoginType.Facebook:
                    Sdk.LoginFromFacebook();
                    break;
                case LoginType.Device:
                    Sdk.LoginFromExpress();
                    break;
                default:
                    LetPlayerChoose();
                    break;
            }
        }
    }

    public void OnToggle1Changed(bool on)
    {
        if (on)
            UseServer(testIP);
    }

    public void OnToggle2Changed(bool on)
    {
        if (on)
            UseServer(awsIP);
    }

    void UseServer(string address)
    {
        curIP = address;
        NetworkManager.Instance.SetUrl(curIP);
    }

    void LetPlayerChoose()
    {
        Node.Active = true;
        ChangeButtonsEnable(true);
    }

    void ChangeButtonsEnable(bool enable)
    {
        btnFacebook.SetActive(enable);
        btnGuest.SetActive(enable);
        btnGoogle.SetActive(enable);
        loginBtn.enable = enable;
        progressTxt.Node.Active = !enable;
        loginMask?.Active = !enable;
    }

    void OnLoginFacebook()
    {
        SdkService.TraceData("c_fb_bind", new() { ["src"] = "login" });
        ChangeButtonsEnable(false);
        Sdk.LoginFromFacebook();
    }

    void OnLoginDevice()
    {
        ChangeButtonsEnable(false);
        Sdk.LoginFromExpress();
    }

    public void OnLoginGoogle()
    {
        ChangeButtonsEnable(false);
        Sdk.LoginFromGoogle();
    }

    /// <summary>Leaves the asking to the platform.</summary>
    public void OnLoginEmail()
    {
        ChangeButtonsEnable(false);
        Sdk.LoginFromEmail(null, null);
    }

    public void OnLoginBtn()
    {
        if (input.Text == "")
            return;
        ChangeButtonsEnable(false);
        Sdk.LoginFromEmail(Address, password.Text);
    }

    public void OnRegisterEmail() => OnRegisterEmail(password.Text);

    public void OnRegisterEmail(string password)
    {
        DialogStringSettings texts = GameCenter.DialogStringSettings;
        if (input.Text == "")
            GenericTipWindow.Show(texts.noticeTitle, texts.userTips.usernameEmpty, "OK", null);
        else
            Sdk.RegisterFromEmail(input.Text, password);
    }

    void OnLoginSDKSucceed(string sessionKey, LoginType loginType, string ltid)
    {
        if (loginType == LoginType.None)
        {
            LetPlayerChoose();
            Game.Log.Warning("This kind of account is not supported.");
            return;
        }
        PreloadingWindow.Reach(0.75f);
        SdkService.TraceData("c_login_gs_start");
        // The platform's login is only the first half; LOGIN_SUCCEED is awaited next. When an
        // e-mail session is resumed without typing, Address is built from the name that Init took
        // from the preferences.
        Services.playerService.LoginSDKRequeset(sessionKey, loginType, ltid,
            loginType == LoginType.EMail ? new() { ["email"] = Address } : null);
    }

    void OnLoginSDKFailed(long errorCode, string text)
    {
        DialogStringSettings texts = GameCenter.DialogStringSettings;
        // The order counts. An unknown address is registered at once with the same name and
        // password, so a first login by e-mail asks for a new account. With no name typed the
        // guard fails and one of the two general cases takes over: they free the buttons and
        // restart the game on OK.
        switch (errorCode)
        {
            case Cancelled:
                Utilities.DelayCall(GameCoroutine.self, 1, LetPlayerChoose);
                break;
            case UnknownAddress when input.Text != "":
                Game.Log.Info($"OnLoginSDKFailed errorCode={errorCode}");
                ChangeButtonsEnable(false);
                Sdk.RegisterFromEmail(Address, password.Text);
                break;
            case var _ when texts.connectionLostErrorCodes.Contains(errorCode):
                ChangeButtonsEnable(true);
                GenericTipWindow.ShowConnectionLost("OK", Restart);
                break;
            default:
                ChangeButtonsEnable(true);
                GenericTipWindow.Show(texts.noticeTitle, texts.GetErrorStr(errorCode), "OK", Restart);
                break;
        }
    }

    /// <summary>
    /// The flag tells whether the player chooses the way in after the restart: true when the dialog
    /// was on screen, false when the login went by itself.
    /// </summary>
    void Restart() => GlobalDispatcher.Dispatch(EventName.RESTART_GAME, Node.Active);

    void OnLoginSucceed()
    {
        loginSucceed = true;
        Game.Prefs.Set(UserName, input.Text);
        Game.Prefs.Set(ServerAddress, NetworkManager.Instance.Url);
        // Say this is attempt 3 and a restart after 10 seconds runs Init: attempt is 4 when the
        // timer fires at 40, and nothing happens. The timer also stays quiet once the loading
        // screen has been closed.
        int present = attempt;
        Utilities.DelayCall(GameCoroutine.self, Patience, () =>
        {
            if (present == attempt && PreloadingWindow.isOpened)
                LoseLobby(getThemesSucceed ? "The lobby does not come up." : "The server sent no machines.");
        });
        CheckComplete();
    }

    void OnGetThemesSucceed()
    {
        getThemesSucceed = true;
        CheckComplete();
    }

    // The dialog for the player is the start scene's.
    void OnRequestFailed(int code, string message) => ChangeButtonsEnable(true);

    void CheckComplete()
    {
        if (!loginSucceed || !getThemesSucceed)
            return;
        PreloadingWindow.Reach(0.9f);
        GameCenter.UIManager.OpenWindow(PathName.LobbyWindow.Address(), false, OnLobbyOpened, LoseLobby);
    }

    void OnLobbyOpened(UIWindow lobby)
    {
        // The lobby may offer, under key 0, a start routine that reports back through two
        // callbacks; without one, being opened counts as being ready.
        if (lobby.ValueInput.GetValueOrDefault(0) is Action<Action, Action<string>> init)
            init(OnLobbyInitComplete, LoseLobby);
        else
            OnLobbyInitComplete();
    }

    void OnLobbyInitComplete()
    {
        Game.Log.Info("LoginDialog: OnLobbyInitComplete");
        // Close also hides this dialog, which ends its subscriptions, and turns isOpened false,
        // which silences the timer of OnLoginSucceed.
        PreloadingWindow.Close();
    }

    void LoseLobby(string error)
    {
        Game.Log.Info("LoginDialog: OnLobbyInitFailed");
        SdkService.LogError(error);
        GenericTipWindow.ShowConnectionLost("OK", Restart);
    }
}
