/*
 * Holds a login and converts it from and to JSON. FromMessage builds it from the platform's
 * answer, replacing a missing account type or expiry with a default and returning null on a
 * FormatException. ToJsonString goes the other way for log lines and omits fields, so its text
 * can't restore a session.
 */
using System.Text.Json;

namespace Beaconry.Session;

/// <summary>A login of the platform. The session key and the access token are credentials: nothing may log them.</summary>
public sealed class QVSession
{
    public QVAccountType AccountType { get; init; }

    /// <summary>The account's id.</summary>
    public string Ltid { get; init; } = "";
    public string SessionKey { get; init; } = "";
    public string? Email { get; init; }
    public string? Mobile { get; init; }
    public string? SnsPlatform { get; init; }
    public string? SnsId { get; init; }
    /// <summary>
    /// A credential like SessionKey, so ToJsonString leaves it out; a new secret field must be left
    /// out there too.
    /// </summary>
    public string? SnsAccessToken { get; init; }
    public string? SnsName { get; init; }

    /// <summary>Unix seconds.</summary>
    public long ExpireOn { get; init; }

    public QVAccountType GetAccountType() => AccountType;
    public string GetLtid() => Ltid;
    public string GetSessionKey() => SessionKey;

    /// <summary>For diagnostics: without the credentials.</summary>
    public string ToJsonString() => JsonSerializer.Serialize(new
    {
        account_type = AccountTypeText.Write(AccountType),
        ltid = Ltid,
        email = Email ?? "",
        sns_platform = SnsPlatform ?? "",
        sns_id = SnsId ?? "",
        sns_name = SnsName ?? "",
        expire_on = ExpireOn,
        mobile = Mobile ?? "",
    });

    /// <summary>Null when the text is no session.</summary>
    public static QVSession? FromMessage(string text)
    {
        // Only the exception's message is logged, not the text, which contains the session key.
        try
        {
            return Json.Read(text, json => new QVSession
            {
                AccountType = json.TryGetProperty("account_type", out JsonElement type)
                    ? AccountTypeText.Read(type.GetString())
                    : Lacks("account_type", QVAccountType.LTAccountTypeExpress),
                Ltid = json.Text("ltid"),
                SessionKey = json.Text("session_key"),
                Email = json.TextOrNull("email"),
                Mobile = json.TextOrNull("mobile"),
                SnsPlatform = json.TextOrNull("sns_platform"),
                SnsId = json.TextOrNull("sns_id"),
                SnsAccessToken = json.TextOrNull("sns_access_token"),
                SnsName = json.TextOrNull("sns_name"),
                ExpireOn = json.TryGetProperty("expire_on", out JsonElement expires) ? expires.GetInt64() : Lacks("expire_on", 0L),
            });
        }
        catch (FormatException e)
        {
            QVSdkUtils.Log(QVLogType.QVError, $" Could not create session: {e.Message}");
            return null;
        }
    }

    /// <summary>
    /// For fields a session can do without: logs the name of the field and returns the default. A
    /// message without expire_on gives ExpireOn 0, and one without account_type counts as an
    /// express account.
    /// </summary>
    static T Lacks<T>(string field, T value)
    {
        QVSdkUtils.Log(QVLogType.QVError, $" Lack of the `{field}` field in session.");
        return value;
    }
}
