/*
 * Turns the outcome that the platform settings hold for Facebook or Google into a login, a binding
 * or an error. Login and Bind both draw that outcome through Take, which then sets it back to
 * success. When Bind cannot tie the identity to the current account, it keeps the question in
 * waiting under that account's Ltid, and Confirm takes it out again and logs in to the identity.
 */
using System.Collections.Concurrent;
using System.Text.Json.Nodes;

namespace Beaconry.Server.Platform;

/// <summary>
/// Facebook and Google as the settings play them. Binding an identity that another account owns asks back first; the
/// current account keeps its progress whatever the player answers.
/// </summary>
sealed class SocialLogins(House house)
{
    // What each account was asked about, until it answers or asks for something else.
    readonly ConcurrentDictionary<string, (AccountKind Kind, SocialChoice Choice)> waiting = [];

    public AccountSession Login(AccountKind kind)
    {
        SocialChoice choice = Take(kind);
        return choice.Result switch
        {
            SocialResult.Cancel => throw new AccountError(AccountError.Cancelled),
            SocialResult.Failure => throw new AccountError(choice.Code),
            _ => house.Accounts.LoginSocial(kind, choice.Id, choice.Name),
        };
    }

    public JsonObject Bind(string sessionKey, AccountKind kind)
    {
        AccountSession current = house.Accounts.Session(sessionKey);
        // Runs before the checks below, so a bind that fails also drops the older question and a
        // late Confirm cannot answer it.
        waiting.TryRemove(current.Ltid, out _);
        // Must stand before Take, which reads Google's setting for each kind but Facebook and
        // would use it up.
        if (kind is not (AccountKind.Facebook or AccountKind.Google))
            throw new AccountError(AccountError.Cancelled);

        SocialChoice choice = Take(kind);
        string owner = "";
        switch (choice.Result)
        {
            case SocialResult.Cancel: throw new AccountError(AccountError.Cancelled);
            case SocialResult.Failure: throw new AccountError(choice.Code);
            case SocialResult.Taken: house.Accounts.LoginSocial(kind, choice.Id, choice.Name); break;
        }
        // ConflictWithoutAccount skips the binding, so owner keeps its starting value. Otherwise a
        // null from BindSocial leads to the question below.
        if (choice.Result != SocialResult.ConflictWithoutAccount
            && house.Accounts.BindSocial(sessionKey, kind, choice.Id, choice.Name, out owner) is { } bound)
            return Answer(isBind: true, bound);

        waiting[current.Ltid] = (kind, choice);
        return PlatformRoutes.Callback("OnBindOrLoginWithAgainConfirm", ("ltid", owner));
    }

    public JsonObject Confirm(string sessionKey, bool login)
    {
        AccountSession current = house.Accounts.Session(sessionKey);
        // TryRemove comes first so that a no uses up the question too.
        if (!waiting.TryRemove(current.Ltid, out var asked) || !login)
            throw new AccountError(AccountError.Cancelled);
        return Answer(isBind: false, house.Accounts.LoginSocial(asked.Kind, asked.Choice.Id, asked.Choice.Name));
    }

    static JsonObject Answer(bool isBind, AccountSession session) => PlatformRoutes.Callback(
        "OnBindOrLoginSuccess", ("isbind", isBind), ("session", PlatformRoutes.SessionText(session)));

    SocialChoice Take(AccountKind kind)
    {
        PlatformSettings settings = house.Platform;
        SocialChoice choice = kind == AccountKind.Facebook ? settings.Facebook : settings.Google;
        if (choice.Result is SocialResult.Success)
            return choice;
        // Another result than success lasts for one try: with Facebook on Failure the first login
        // throws choice.Code, the next one reaches LoginSocial with the same Id and Name.
        SocialChoice usual = choice with { Result = SocialResult.Success };
        if (kind == AccountKind.Facebook)
            settings.Facebook = usual;
        else
            settings.Google = usual;
        return choice;
    }
}
