/*
 * Connects the game with the platform's kit, its accounts and its help desk. Public methods pass
 * requests on; the outcomes arrive later in the delegate methods, which log them and dispatch
 * events. Init installs the kit, and the success answer registers this service with QVAccount and
 * QVHelpshift, so account answers can be heard only after that. A login then starts the game
 * server call and asks for the connected accounts, which IsBind reads from a list kept here. The
 * static methods for analytics and errors need no instance of the service.
 */
using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using LoginType = Beaconry.Session.Services.LoginType;

namespace Beaconry.Session;

/// <summary>
/// The game's side of the platform: installs its kit, logs in and out, connects social accounts, and turns what the
/// kit answers into events of the app bus. Also the one way to analytics and to the error log.
/// </summary>
public sealed class SdkService : BaseService, QVSdk.IDelegate, QVAccount.IDelegate, QVHelpshift.IDelegate
{
    // Without escapes that nobody needs: nothing of it reaches a web page.
    static readonly JsonSerializerOptions plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>
    /// Filled by OnGetBindInfoSuccess and emptied by Init. Until that answer arrives, IsBind is
    /// false for each kind.
    /// </summary>
    readonly List<BindSocialInfo> bindSocialInfos = [];
    /// <summary>
    /// Set once OnLogMessage is subscribed. A second successful installation would otherwise add it
    /// again and report each error twice.
    /// </summary>
    bool hearsCrashes;

    public bool IsInstalled => QVSdk.Instance.IsSdkInstalled();

    /// <summary>
    /// Read from QVAccount on each use and not kept here, so it can be null, or another session,
    /// from one call to the next.
    /// </summary>
    static QVSession? Session => QVAccount.Instance.Session;

    /// <summary>Installs the kit unless it is installed already; "SDK_INSTALLED_SUCCEED" or "SDK_INSTALLED_FAILED" follows.</summary>
    public void Init()
    {
        bindSocialInfos.Clear();
        // When the kit is installed already, neither of the two events is dispatched, so a caller
        // that waits for one should look at IsInstalled first.
        if (!IsInstalled)
        {
            Info($"{Game.Current.Clock.SinceStart} SdkService QVSDK not install !");
            // The delegate has to be set first, because Install returns without doing anything
            // when there is none.
            QVSdk.Instance.SetDelegate(this).Install();
        }
        // Marks the end of the request, not of the installation, whose outcome comes through the
        // delegate.
        Info("SdkService QVSDK Init End !");
    }

    /// <summary>Tells the platform how far the player is.</summary>
    public void UpdateUserInfo(uint userLevel, uint userVipLevel, bool isPaidUser)
    {
        // Without a session there is no id to report under, and nothing is sent. The account's id
        // serves as the user's name as well.
        if (Session is { } session)
            QVSdk.Instance.LogUserInfoUpdate("0", session.Ltid, session.Ltid, Text(userLevel), Text(userVipLevel), isPaidUser);
    }

    /// <summary>Whether a social account of that kind is connected.</summary>
    public bool IsBind(LoginType loginType) => bindSocialInfos.Exists(info => info.loginType == loginType);

    /// <summary>
    /// Kinds without a counterpart become None, so the way back is not exact: LTAccountTypeCache
    /// gives None, and None gives LTAccountTypeUnknown. A new kind has to be added to both methods.
    /// </summary>
    public static LoginType ConvertToLoginType(QVAccountType accountType) => accountType switch
    {
        QVAccountType.LTAccountTypeExpress => LoginType.Device,
        QVAccountType.LTAccountTypeEmail => LoginType.EMail,
        QVAccountType.LTAccountTypeFacebook => LoginType.Facebook,
        QVAccountType.LTAccountTypeGoogle => LoginType.Google,
        _ => LoginType.None,
    };

    public static QVAccountType ConvertToAccountType(LoginType loginType) => loginType switch
    {
        LoginType.Device => QVAccountType.LTAccountTypeExpress,
        LoginType.EMail => QVAccountType.LTAccountTypeEmail,
        LoginType.Facebook => QVAccountType.LTAccountTypeFacebook,
        LoginType.Google => QVAccountType.LTAccountTypeGoogle,
        _ => QVAccountType.LTAccountTypeUnknown,
    };

    /// <summary>
    /// A credential: callers may send it but must not log it.
    /// </summary>
    public string? GetSessionKey() => Session?.SessionKey;
    public string? GetSessionLtid() => Session?.Ltid;
    public LoginType GetLoginType() => Session is { } session ? ConvertToLoginType(session.AccountType) : LoginType.None;
    /// <summary>
    /// Answers for e-mail accounts only; a Facebook session gives null even if it carries an
    /// address.
    /// </summary>
    public string? GetAccountEmail() => Session is { AccountType: QVAccountType.LTAccountTypeEmail } session ? session.Email : null;

    /// <summary>Whether <see cref="LoginAuto"/> has a session to go on with.</summary>
    public bool CheckIsUserLoggedIn() => QVAccount.Instance.IsUserLoggedIn();

    /// <summary>
    /// Names the cached session instead of a kind of account. As with the other logins, the result
    /// comes through OnLoginSuccess or OnLoginError.
    /// </summary>
    public void LoginAuto() => QVAccount.Instance.Login(QVAccountType.LTAccountTypeCache);

    /// <summary>As a guest: the account belongs to this device.</summary>
    public void LoginFromExpress() => QVAccount.Instance.Login(QVAccountType.LTAccountTypeExpress);
    public void LoginFromFacebook() => QVAccount.Instance.Login(QVAccountType.LTAccountTypeFacebook);
    public void LoginFromGoogle() => QVAccount.Instance.Login(QVAccountType.LTAccountTypeGoogle);
    public void RegisterFromEmail(string username, string password) => QVAccount.Instance.RegisterWithEmail(username, password);

    /// <summary>Without an address the platform shows its own way to log in by e-mail.</summary>
    public void LoginFromEmail(string? email, string? password)
    {
        if (string.IsNullOrEmpty(email))
            QVAccount.Instance.Login(QVAccountType.LTAccountTypeEmail);
        else
            QVAccount.Instance.LoginWithEmail(email, password ?? "");
    }

    public void Logout()
    {
        Info("Logout");
        // Only the request: LOGOUT_SDK is dispatched when the platform answers with OnLogout.
        QVAccount.Instance.Logout();
    }

    public void BindFacebook()
    {
        Info("SdkService QVSDK BindFacebook!");
        // Returns before the outcome is known; the OnBindOrLogin methods below turn it into
        // events.
        QVAccount.Instance.BindOrLoginWithAgainConfirmLogin(QVAccountType.LTAccountTypeFacebook);
    }

    public void BindGoogle()
    {
        Info("SdkService QVSDK BindGoogle!");
        QVAccount.Instance.BindOrLoginWithAgainConfirmLogin(QVAccountType.LTAccountTypeGoogle);
    }

    /// <summary>Asks for the reward of a connected account that was not paid yet.</summary>
    public void CheckBindReward()
    {
        // Asks only when the session itself is a Facebook one and playerService has not noted the
        // reward yet. A Google session, or a guest with no Facebook login, asks for nothing.
        if (Session == null)
            Info("CheckBindReward session null");
        else if (Session.AccountType == QVAccountType.LTAccountTypeFacebook && !Services.playerService.isBindReward(LoginType.Facebook))
            Services.playerService.RequestBindReward(LoginType.Facebook, null);
    }

    public void ShowConversation()
    {
        PlayerService player = Services.playerService;
        // Sent first, so that the platform has the current level and VIP level when the
        // conversation opens. Without a session this step does nothing and the conversation opens
        // all the same.
        UpdateUserInfo(player.Level, player.VipLevel, player.IsPaidUser());
        QVHelpshift.Instance.ShowConversation();
    }

    public void ShowFAQs() => QVHelpshift.Instance.ShowFAQs();
    /// <summary>
    /// The count arrives in ltDidReceiveUnreadMessagesCount, which only logs it.
    /// </summary>
    public void RequestUnreadMsgCount() => QVHelpshift.Instance.RequestUnreadMessagesCount(true);

    /// <summary>Tells the analytics what the player did.</summary>
    public static void TraceData(string eventName, Dictionary<string, string>? paramDic = null) => QVSdk.Instance.TraceData(
        eventName, JsonSerializer.Serialize(paramDic ?? [], plain), QVDataChannelType.THINKINGGAME | QVDataChannelType.GOOGLE_ANALYTICS);

    /// <summary>The one place where errors of the client are reported.</summary>
    public static void LogError(string message)
    {
        Game.Current.Log.Error(message);
        TraceData("c_log_error", new() { ["message"] = message });
    }

    public static void LogException(Exception e)
    {
        // ToString sends the type, the message and the stack trace, not the message alone.
        TraceData("c_log_exception", new() { ["message"] = e.ToString() });
        Game.Current.Log.Exception(e);
    }

    public static void Log(string message) { }

    /// <summary>An event for the phone's own analytics.</summary>
    public static void AnalyticsLog(string name, string? parameterName, string? parameterValue) =>
        Reports.Write(name, string.IsNullOrEmpty(parameterName) ? "" : $"{parameterName}={parameterValue}");

    /// <summary>
    /// Receives the phone's analytics events as well as the entries "crash-log" and "user".
    /// AnalyticsLog writes a parameter as one text, such as "id=7" for id and 7, or an empty text
    /// when the parameter has no name.
    /// </summary>
    static PlatformLog Reports => Game.Current.One<PlatformLog>();

    void QVSdk.IDelegate.OnSdkInstallSuccess(string message)
    {
        Info($"{Game.Current.Clock.SinceStart} SdkService QVSDK successfully installed, message: {message}.");
        QVSdk.Instance.setGameLanguage(QVLanguage.English);
        // From here on the answers of QVAccount reach this service, so a login belongs after the
        // installation.
        QVAccount.Instance.SetDelegate(this);
        if (!hearsCrashes)
            Game.Current.Log.Written += OnLogMessage;
        hearsCrashes = true;

        string seid = QVSdkUtils.GetSeID();
        Info($"dispach SDK_INSTALLED_SUCCEED seid={seid}");
        // The header is set even when the platform has no id; its content is then empty.
        Net.Rpc.ProtokitUtil.Instance.SetCustomHeaderContent("qv-seid", seid);
        QVHelpshift.Instance.SetDelegate(this);
        // Dispatched last, so that a handler that logs in or sends a request at once finds the
        // delegates and the header in place.
        GlobalDispatcher.Dispatch(EventName.SDK_INSTALLED_SUCCEED);
    }

    static void OnLogMessage(string msg, string trace, LogLevel logType)
    {
        // This filter also keeps the handler from calling itself without end: the line below goes
        // to the same log, but as info. Writing it as an error would break that.
        if (logType is not (LogLevel.Error or LogLevel.Exception))
            return;
        Info($"CrashListener msg={msg},trace={trace},logType={logType}");
        // Only the message is reported; the trace stays in the game's log.
        Reports.Write("crash-log", msg);
    }

    void QVSdk.IDelegate.OnSdkInstallError(QVError error)
    {
        Info($"SdkService QVSDK Error code: {error.ErrorCode}");
        GlobalDispatcher.Dispatch(EventName.SDK_INSTALLED_FAILED, error.ErrorCode);
    }

    void QVSdk.IDelegate.OnReceiveNotificationMessage(string channel, int isAppInForeground, string message) =>
        Warn($"Quorvane Sample UIManagerScript OnReceiveNotificationMessage = {message}");

    void QVSdk.IDelegate.OnPushNotificationClickBack(string message) =>
        Warn($"Quorvane Sample UIManagerScript OnPushNotificationClickBack = {message}");

    /// <summary>
    /// The token is left out of the log line on purpose of the parameter list alone: only
    /// isRegister is written.
    /// </summary>
    void QVSdk.IDelegate.OnSdkPushRegisterReadyMessage(bool isRegister, string pushToken) =>
        Warn($"Quorvane Sample UIManagerScript OnSdkPushRegisterReadyMessage isRegister = {isRegister}");

    /// <summary>
    /// The interface demands these, but the game does not react to them.
    /// </summary>
    void QVSdk.IDelegate.OnNotificationAuthorizationStatus(QVNotificationAuthorizationStatus status) { }
    void QVSdk.IDelegate.OnGetNotificationAuthorizationStatus(QVNotificationAuthorizationStatus status) { }
    void QVSdk.IDelegate.OnRequestIDFATrackingAuthorization(QVIDFAAuthorizationStatus status) { }
    void QVSdk.IDelegate.OnReceiveMarketingMessage(string message) { }
    void QVSdk.IDelegate.OnRequestPermissionResult(Dictionary<string, object?> result) { }
    void QVSdk.IDelegate.OnQueryDeviceLevelSuccess(string message) { }
    void QVSdk.IDelegate.OnQueryDeviceLevelFail() { }
    void QVSdk.IDelegate.clipPhotoPathSuccess(string path) { }
    void QVSdk.IDelegate.clipPhotoPathFailed(QVError error) { }

    void QVAccount.IDelegate.OnLoginSuccess(QVSession? session)
    {
        // A session that can't be read is none: the login dialog must hear of it.
        if (session == null)
        {
            // Uses the same arguments as OnLoginError, with 0 for the code and an empty extra, so
            // handlers need only one form.
            GlobalDispatcher.Dispatch(EventName.LOGIN_SDK_FAILED, 0L, "");
            return;
        }
        // ToJsonString omits the session key and the access token, which is why it may stand in a
        // log line.
        Info($"SdkService QVSDK OnLoginSuccess sessionId={session.ToJsonString()}");
        // Handlers get the key, the login type and the account's id in this order. The first is a
        // credential and must not be logged by them.
        GlobalDispatcher.Dispatch(EventName.LOGIN_SDK_SUCCEED, session.SessionKey, ConvertToLoginType(session.AccountType), session.Ltid);
        QVSdk.Instance.startGameServer();
        // The list behind IsBind is renewed only when this is answered, so a handler of
        // LOGIN_SDK_SUCCEED can still see the earlier state.
        QVAccount.Instance.GetBindInfo();
        Reports.Write("user", session.Ltid);
    }

    void QVAccount.IDelegate.OnLoginError(QVError error)
    {
        Info($"SdkService QVSDK OnLoginError error{error.ToJsonString()}");
        // A missing extra is sent as an empty text, so handlers need no null check.
        GlobalDispatcher.Dispatch(EventName.LOGIN_SDK_FAILED, error.ErrorCode, error.extra ?? "");
    }

    void QVAccount.IDelegate.OnLogout()
    {
        Info("SdkService QVSDK OnLogout ");
        GlobalDispatcher.Dispatch(EventName.LOGOUT_SDK);
    }

    void QVAccount.IDelegate.OnBindAccountSuccess(QVSession? session)
    {
        TraceData("c_fb_bound");
        // The login type is taken from the session QVAccount holds now, not from the parameter.
        GlobalDispatcher.Dispatch(EventName.BIND_ACCOUNT_SUCCEED, GetLoginType());
        Info("SdkService QVSDK [lantrelsdk] OnBindAccountSuccess");

        // In again, now with the connected account.
        PreloadingWindow.Show(false);
        PreloadingWindow.ShowLogin(true);
    }

    void QVAccount.IDelegate.OnBindAccountError(QVError error)
    {
        TraceData("c_fb_bound_error", Code(error));
        GlobalDispatcher.Dispatch(EventName.BIND_ACCOUNT_FAILED, error.ErrorCode, error.extra ?? "");
        Warn($"SdkService QVSDK [lantrelsdk] User bind account failed, error code: {error.ErrorCode},error extra: {error.extra}");
    }

    /// <summary>
    /// Nothing is changed here: the event passes the id of the account on, and what happens next is
    /// left to its handlers.
    /// </summary>
    void QVAccount.IDelegate.OnBindOrLoginWithAgainConfirm(string ltid)
    {
        TraceData("c_fb_bound_before", new() { ["ltid"] = ltid });
        Info($"SdkService QVSDK [lantrelsdk] account has been bound before , can't be bound again,ltid={ltid}");
        GlobalDispatcher.Dispatch(EventName.BIND_OR_LOGIN_AGAIN_CONFIRM, ltid);
    }

    /// <summary>
    /// The session is used only for the log line, so null is accepted and leaves that part of the
    /// line empty.
    /// </summary>
    void QVAccount.IDelegate.OnBindOrLoginSuccess(bool isBind, QVSession? session)
    {
        TraceData("c_fb_bound_login");
        Info($"SdkService QVSDK isBind={isBind} {session?.ToJsonString()}");
        GlobalDispatcher.Dispatch(EventName.BIND_OR_LOGIN_ACCOUNT_SUCCEED, isBind);
    }

    void QVAccount.IDelegate.OnBindOrLoginError(QVError error)
    {
        TraceData("c_fb_bound_login_error", Code(error));
        GlobalDispatcher.Dispatch(EventName.BIND_OR_LOGIN_ACCOUNT_FAILED, error.ErrorCode, error.extra ?? "");
        Warn($"SdkService QVSDK User bindOrLogin account failed, error code: {error.ErrorCode},error extra: {error.extra}");
    }

    void QVAccount.IDelegate.OnGetBindInfoSuccess(string uid, List<QVSocialInfo>? socialDetail, string email)
    {
        Info($"SdkService QVSDK OnGetBindInfoSuccess, ltid={uid},,email={email},socialDetailCount={socialDetail?.Count ?? 0},session={Session?.ToJsonString()}");
        // Each answer replaces the whole list; without this a second answer would add the accounts
        // twice. A null socialDetail, which is what an unreadable list gives, leaves it empty, and
        // IsBind is then false throughout.
        bindSocialInfos.Clear();
        foreach (QVSocialInfo info in socialDetail ?? [])
        {
            Info($"QVSocialInfo={info.ToJsonString()}");
            // A kind that ConvertToLoginType does not know is kept with LoginType.None, and a
            // missing id or name becomes an empty text.
            bindSocialInfos.Add(new(ConvertToLoginType(info.AccountType), info.SnsId ?? "", info.SnsName ?? ""));
        }
    }

    /// <summary>
    /// The list stays as it was, so IsBind goes on answering from the last good answer or from the
    /// emptied list.
    /// </summary>
    void QVAccount.IDelegate.OnGetBindInfoError(QVError error) =>
        Warn($"SdkService QVSDK OnGetBindInfoError, error code: {error.ErrorCode},error extra: {error.extra}");

    void QVAccount.IDelegate.OnResetPasswordSuccess(string ltid) { }
    void QVAccount.IDelegate.OnResetPasswordError(QVError error) { }
    void QVAccount.IDelegate.OnCloseUserCenter() { }
    void QVAccount.IDelegate.OnResetMobilePasswordSuccess(string message) { }
    void QVAccount.IDelegate.OnResetMobilePasswordError(QVError error) { }
    void QVAccount.IDelegate.OnSendSmsCodeSuccess() { }
    void QVAccount.IDelegate.OnSendSmsCodeError(QVError error) { }
    void QVAccount.IDelegate.OnCountryCallingCodeSuccess(string message) { }
    void QVAccount.IDelegate.OnCountryCallingCodeError(QVError error) { }

    void QVHelpshift.IDelegate.ltDidReceiveUnreadMessagesCount(int count) => Info($"Helpshift UnreadMessagesCount={count}");

    /// <summary>
    /// Analytics parameters are texts, so the code is converted; code 12 becomes the pair "code"
    /// and "12".
    /// </summary>
    static Dictionary<string, string> Code(QVError error) => new() { ["code"] = Text(error.ErrorCode) };
    /// <summary>
    /// Invariant, so that the text does not change with the language of the device. Levels and
    /// error codes are widened to long to share this method.
    /// </summary>
    static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
    static void Info(string text) => Game.Current.Log.Info(text);
    static void Warn(string text) => Game.Current.Log.Warning(text);
}
