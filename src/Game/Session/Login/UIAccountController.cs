/*
 * Binds a Facebook account to the player's and logs the player out, in both cases by asking the
 * platform and waiting for an event, heard only while this component is enabled. A bind ends in
 * success, in failure or in a question to the player; QVAccount gets the answer, and a second pair
 * of events stands for the outcome. A logout, and a bind that succeeds by way of that question,
 * end in RESTART_GAME, whose flag says whether the player chooses how to log in.
 */
using LoginType = Beaconry.Session.Services.LoginType;

namespace Beaconry.Session;

public enum AccountAction
{
    None,
    BindFacebook,
    ChangeAccount,
    LogoutAccount,
}

/// <summary>Connects the player's account with a social one, and logs it out.</summary>
public sealed class UIAccountController : Meditor
{
    const long Cancelled = 2104;

    readonly Subscriptions heard = new();
    /// <summary>
    /// Carries the choice from OnLogout over to the LOGOUT_SDK event, which brings no argument.
    /// </summary>
    bool _showLoginAfterLogout;

    public AccountAction AccountAction { get; private set; }

    static DialogStringSettings Texts => GameCenter.DialogStringSettings;

    protected override void OnEnabled()
    {
        heard.App(EventName.BIND_ACCOUNT_SUCCEED, OnBindSucceed);
        heard.App(EventName.BIND_ACCOUNT_FAILED, OnBindFailed);
        heard.App(EventName.BIND_OR_LOGIN_ACCOUNT_SUCCEED, OnBindOrLoginSucceed);
        heard.App(EventName.BIND_OR_LOGIN_ACCOUNT_FAILED, OnBindOrLoginFailed);
        heard.App(EventName.BIND_OR_LOGIN_AGAIN_CONFIRM, OnBindOrLoginAgainConfirm);
        heard.App(EventName.LOGOUT_SDK, OnLogOutSDKSuccess);
    }

    protected override void OnDisabled() => heard.End();

    public void BindFacebook()
    {
        AccountAction = AccountAction.BindFacebook;
        ShowMask();
        Services.sdkService.BindFacebook();
    }

    /// <summary>Asks first; the login screen follows.</summary>
    public void Logout() =>
        GenericTipWindow.Show(Texts.noticeTitle, Texts.userTips.logoutConfirm, "Yes", "No", () => OnLogout(true), () => { });

    /// <param name="isShowLogin">The player then chooses how to log in; otherwise that goes by itself.</param>
    public void OnLogout(bool isShowLogin)
    {
        _showLoginAfterLogout = isShowLogin;
        Services.sdkService.Logout();
    }

    void OnLogOutSDKSuccess() => GlobalDispatcher.Dispatch(EventName.RESTART_GAME, _showLoginAfterLogout);

    void OnBindSucceed(LoginType loginType)
    {
        GenericTipWindow.Show(Texts.noticeTitle, Texts.userTips.bindSucceed, "OK", null);
        ScreenMaskWindow.Close();
        Reset();
    }

    void OnBindFailed(long code, string text) => Fail("OnBindFailed", code, text);

    void OnBindOrLoginSucceed(bool isBind)
    {
        Game.Log.Info(isBind ? "The account is connected." : "The player goes over to the other account.");
        ScreenMaskWindow.Close();
        Reset();
        // Restarts either way, as isBind changes only the log; false lets the login go by itself.
        GlobalDispatcher.Dispatch(EventName.RESTART_GAME, false);
    }

    void OnBindOrLoginFailed(long code, string text) => Fail("OnBindOrLoginFailed", code, text);

    void Fail(string what, long code, string text)
    {
        ScreenMaskWindow.Close();
        Game.Log.Info($"{what} code={code} {text}");
        if (code == Cancelled)
            return;
        // The type arguments are written out because a bare null has no type to infer.
        GlobalDispatcher.Dispatch<long, Action<bool>?>(EventName.NET_ERROR_CODE, code, null);
        Reset();
    }

    /// <param name="ltid">The account that owns the social one already; empty when there is none.</param>
    void OnBindOrLoginAgainConfirm(string ltid)
    {
        // The mask goes before the question and comes back only on Confirm, when there is
        // something to wait for again. Cancel is passed on as well, so QVAccount gets an answer
        // either way.
        ScreenMaskWindow.Close();
        string question = ltid == "" ? Texts.userTips.createAccountForBound : Texts.userTips.loginOtherAccountForBound;
        GenericTipWindow.Show(Texts.noticeTitle, question, "Confirm", "Cancel", () =>
        {
            ShowMask();
            QVAccount.Instance.AgainConfirmLogin(true);
        }, () => QVAccount.Instance.AgainConfirmLogin(false));
    }

    /// <summary>
    /// Leaves the mask up and relies on the event handlers to take it away: success, failure and
    /// the question each close it, and a handler for a new outcome has to do the same.
    /// </summary>
    static void ShowMask()
    {
        ScreenMaskWindow.Show();
        ScreenMaskWindow.SetParent(GameCenter.UIManager.canvas.Node);
    }

    void Reset() => (AccountAction, _showLoginAfterLogout) = (AccountAction.None, false);
}
