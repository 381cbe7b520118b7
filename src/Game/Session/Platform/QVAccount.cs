/*
 * Offers the platform's accounts to the game as one object. QVAccount passes each operation to a
 * wrapper, which calls the platform's class by method name. The result comes back as a JSON text
 * to Answers, which picks the delegate's method by the name in it and reads the values;
 * PlatformAnswers then makes the call on the game's thread. SetDelegate has to come first, since
 * the answers have no other way back.
 */
using System.Text.Json;

namespace Beaconry.Session;

/// <summary>Accounts of the platform. Everything is answered later, through the delegate.</summary>
public sealed class QVAccount
{
    readonly BaseAccountWrapper wrapper = new QVAccountAndroid();
    /// <summary>
    /// Only tells whether a delegate was set; the answers go to the one held by the wrapper's
    /// Answers.
    /// </summary>
    IDelegate? sdkDelegate;

    public static QVAccount Instance => Game.Current.One<QVAccount>();

    /// <summary>Of the last login or binding; a log-out leaves it.</summary>
    public QVSession? Session { get; internal set; }

    /// <summary>
    /// Each operation ends in one of these calls, on the game's thread. An error that couldn't be
    /// read arrives with code 0, and a session may be null, in which case QVAccount.Session is null
    /// too.
    /// </summary>
    public interface IDelegate
    {
        void OnLoginSuccess(QVSession? session);
        void OnLoginError(QVError error);
        void OnResetPasswordSuccess(string ltid);
        void OnResetPasswordError(QVError error);
        /// <summary>
        /// With PlatformStandIn this also comes when the server could not be reached, since the
        /// session on the device is dropped either way.
        /// </summary>
        void OnLogout();
        void OnBindAccountSuccess(QVSession? session);
        void OnBindAccountError(QVError error);

        /// <summary>The social account belongs to another one; <see cref="AgainConfirmLogin"/> answers.</summary>
        void OnBindOrLoginWithAgainConfirm(string ltid);
        void OnBindOrLoginSuccess(bool isBind, QVSession? session);
        void OnBindOrLoginError(QVError error);
        void OnCloseUserCenter();
        /// <summary>
        /// The email is empty, not null, when the answer has none.
        /// </summary>
        void OnGetBindInfoSuccess(string uid, List<QVSocialInfo>? socialDetail, string email);
        void OnGetBindInfoError(QVError error);
        /// <summary>
        /// Gets the answer's "ltid" as its message, unlike OnCountryCallingCodeSuccess, which gets
        /// "message".
        /// </summary>
        void OnResetMobilePasswordSuccess(string message);
        void OnResetMobilePasswordError(QVError error);
        void OnSendSmsCodeSuccess();
        void OnSendSmsCodeError(QVError error);
        void OnCountryCallingCodeSuccess(string message);
        void OnCountryCallingCodeError(QVError error);
    }

    /// <summary>
    /// Null is logged and changes nothing, so an earlier delegate stays. A second delegate takes
    /// the place of the first. Returns itself for chaining.
    /// </summary>
    public QVAccount SetDelegate(IDelegate? d)
    {
        if (d == null)
        {
            QVSdkUtils.Log(QVLogType.QVError, " `sdkDelegate` must not be null.");
            return this;
        }
        sdkDelegate = d;
        wrapper.SetDelegate(d);
        return this;
    }

    /// <summary>Whether there is a session to go on with.</summary>
    public bool IsUserLoggedIn() => sdkDelegate != null && wrapper.IsUserLoggedIn();

    /// <summary>
    /// The kind goes out as its number, LTAccountTypeCache as 11 for instance. The result comes as
    /// OnLoginSuccess or OnLoginError.
    /// </summary>
    public void Login(QVAccountType type) => wrapper.Login(type);
    public void LoginWithEmail(string email, string password) => wrapper.LoginWithEmail(email, password);
    public void RegisterWithEmail(string email, string password) => wrapper.RegisterWithEmail(email, password);
    public void Logout() => wrapper.Logout();
    public void GetBindInfo() => wrapper.GetBindInfo();
    public void BindOrLoginWithAgainConfirmLogin(QVAccountType type) => wrapper.BindOrLoginWithAgainConfirmLogin(type);

    /// <summary>Whether to go over to the other account; the present one stays otherwise.</summary>
    public void AgainConfirmLogin(bool login) => wrapper.AgainConfirmLogin(login);
}

/// <summary>
/// What QVAccount needs of a platform. A new operation needs a method here and in QVAccountAndroid,
/// and a case in PlatformStandIn.CallStatic, which throws on a name it doesn't know.
/// </summary>
abstract class BaseAccountWrapper
{
    public abstract void SetDelegate(QVAccount.IDelegate d);
    public abstract bool IsUserLoggedIn();
    public abstract void Login(QVAccountType type);
    public abstract void LoginWithEmail(string email, string password);
    public abstract void RegisterWithEmail(string email, string password);
    public abstract void Logout();
    public abstract void GetBindInfo();
    public abstract void BindOrLoginWithAgainConfirmLogin(QVAccountType type);
    public abstract void AgainConfirmLogin(bool login);
}

/// <summary>
/// The method names are a contract with the receiving class and differ in places from those here:
/// GetBindInfo calls "getBindSocialInfo". The order and types of the arguments belong to it too, as
/// the receiver casts them by position.
/// </summary>
sealed class QVAccountAndroid : BaseAccountWrapper
{
    readonly PlatformClass account = new("com.quorvane.sdk.lumbra3d.QVAccountWrapper");

    public override void SetDelegate(QVAccount.IDelegate d) => account.Call("setDelegate", new Answers(d));
    /// <summary>
    /// False as well when the platform gives back something other than a bool.
    /// </summary>
    public override bool IsUserLoggedIn() => account.Ask<bool>("isUserLoggedIn");
    public override void Login(QVAccountType type) => account.Call("login", (int)type);
    public override void LoginWithEmail(string email, string password) => account.Call("loginWithEmail", email, password);
    public override void RegisterWithEmail(string email, string password) => account.Call("registerWithEmail", email, password);
    public override void Logout() => account.Call("logout");
    public override void GetBindInfo() => account.Call("getBindSocialInfo");
    public override void BindOrLoginWithAgainConfirmLogin(QVAccountType type) => account.Call("BindOrLoginWithAgainConfirmLogin", (int)type);
    public override void AgainConfirmLogin(bool login) => account.Call("AgainConfirmLogin", login);

    sealed class Answers(QVAccount.IDelegate to) : PlatformAnswers
    {
        /// <summary>
        /// The values are read now and only the call is put off, because the JSON document is
        /// disposed once this returns. A missing member throws, and PlatformAnswers then drops the
        /// whole text with a warning; an unknown name gives null and nothing is called.
        /// </summary>
        protected override Action? Read(string? name, JsonElement answer, string text) => name switch
        {
            "OnLoginSuccess" => InSession(to.OnLoginSuccess, answer),
            "OnLoginError" => Fail(to.OnLoginError, answer),
            "OnResetPasswordSuccess" => With(to.OnResetPasswordSuccess, answer.Text("ltid")),
            "OnResetPasswordError" => Fail(to.OnResetPasswordError, answer),
            "OnLogout" => to.OnLogout,
            "OnBindAccountSuccess" => InSession(to.OnBindAccountSuccess, answer),
            "OnBindAccountError" => Fail(to.OnBindAccountError, answer),
            "OnBindOrLoginWithAgainConfirm" => With(to.OnBindOrLoginWithAgainConfirm, answer.Text("ltid")),
            "OnBindOrLoginSuccess" => BoundOrLoggedIn(answer.GetProperty("isbind").GetBoolean(), answer),
            "OnBindOrLoginError" => Fail(to.OnBindOrLoginError, answer),
            "OnCloseUserCenter" => to.OnCloseUserCenter,
            "OnGetBindInfoSuccess" => BindInfo(answer, text.Contains("email")),
            "OnGetBindInfoError" => Fail(to.OnGetBindInfoError, answer),
            "OnResetMobilePasswordSuccess" => With(to.OnResetMobilePasswordSuccess, answer.Text("ltid")),
            "OnResetMobilePasswordError" => Fail(to.OnResetMobilePasswordError, answer),
            "OnSendSmsCodeSuccess" => to.OnSendSmsCodeSuccess,
            "OnSendSmsCodeError" => Fail(to.OnSendSmsCodeError, answer),
            "OnCountryCallingCodeSuccess" => With(to.OnCountryCallingCodeSuccess, answer.Text("message")),
            "OnCountryCallingCodeError" => Fail(to.OnCountryCallingCodeError, answer),
            _ => null,
        };

        /// <summary>
        /// "session" is a text that holds JSON of its own. It is read at once, but
        /// QVAccount.Session is set only in the returned action, just before the delegate is
        /// called, so inside the callback both show the same session.
        /// </summary>
        static Action InSession(Action<QVSession?> call, JsonElement answer)
        {
            QVSession? session = QVSession.FromMessage(answer.Text("session"));
            return () => call(QVAccount.Instance.Session = session);
        }

        /// <summary>
        /// Wraps the two-argument method so that this way in also sets QVAccount.Session.
        /// </summary>
        Action BoundOrLoggedIn(bool isBind, JsonElement answer) => InSession(session => to.OnBindOrLoginSuccess(isBind, session), answer);

        Action BindInfo(JsonElement answer, bool hasEmail)
        {
            // "email" is optional: it is asked for only if the word occurs in the text, for Text
            // throws on a missing member.
            string ltid = answer.Text("ltid"), email = hasEmail ? answer.Text("email") : "";
            List<QVSocialInfo>? social = QVSocialInfo.FromMessages(answer.GetProperty("social_detail"));
            return () => to.OnGetBindInfoSuccess(ltid, social, email);
        }
    }
}
