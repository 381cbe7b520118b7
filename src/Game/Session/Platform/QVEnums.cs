/*
 * Holds the fixed values of the platform's interface: kinds of accounts, languages, log levels,
 * permission states and event channels. AccountTypeText translates between the platform's
 * spellings and QVAccountType, through one table for both directions.
 */
namespace Beaconry.Session;

/// <summary>
/// The numbers are sent to the platform by Login and BindOrLoginWithAgainConfirmLogin, so a present
/// one must keep its meaning.
/// </summary>
public enum QVAccountType
{
    LTAccountTypeUnknown = -1,
    LTAccountTypeExpress = 0,
    LTAccountTypeEmail = 1,
    LTAccountTypeFacebook = 2,
    LTAccountTypeVK = 3,
    LTAccountTypeWechat = 4,
    LTAccountTypeGooglePlus = 5,
    LTAccountTypeGameCenter = 6,
    LTAccountTypeNotSpecified = 7,
    LTAccountTypeMobile = 8,
    LTAccountTypeNaver = 9,
    LTAccountTypeGoogle = 10,

    /// <summary>Only a way to log in: again as before.</summary>
    LTAccountTypeCache = 11,
    LTAccountTypeApple = 12,
    LTAccountTypeTwitter = 13,
    LTAccountTypePlatform = 14,
}

/// <summary>
/// The values follow from the order, Arabic 0, Dutch 1, English 2, so an insertion shifts the ones
/// after it.
/// </summary>
public enum QVLanguage
{
    Arabic,
    Dutch,
    English,
    French,
    German,
    Indonesian,
    Italian,
    Japanese,
    Korean,
    Norwegian,
    Polish,
    Portuguese,
    Russian,
    SimplifiedChinese,
    Spanish,
    Swedish,
    Thai,
    TraditionalChinese,
    Turkish,
}

public enum QVLogType
{
    QVError,
    QVWarn,
    QVDebug,
}

/// <summary>
/// The first member is 0 and thus what an unset field holds.
/// </summary>
public enum QVNotificationAuthorizationStatus
{
    Unkown,
    NotDetermined,
    Denied,
    Authorized,
}

public enum QVIDFAAuthorizationStatus
{
    Unkown,
    NotDetermined,
    SystemLoweriOS14,
    Denied,
    Authorized,
}

/// <summary>Who gets an analytics event: a set of bits.</summary>
public static class QVDataChannelType
{
    /// <summary>
    /// -1 has every bit set, so a test against any single channel matches.
    /// </summary>
    public const int ALL_NOINCLUDE_ADJUST = -1;
    /// <summary>
    /// Each channel is one bit, to be joined with |: FACEBOOK | BI is 5.
    /// </summary>
    public const int FACEBOOK = 1;
    public const int THINKINGGAME = 2;
    public const int BI = 4;
    public const int RUM = 8;
    public const int ADJUST = 16;
    public const int GOOGLE_ANALYTICS = 32;
}

/// <summary>How the platform writes kinds of accounts.</summary>
static class AccountTypeText
{
    /// <summary>
    /// Keys are in lower case because Read lowers its text before the lookup. Where a kind has
    /// several spellings their order counts: "fb-business" is read as Facebook and written back as
    /// "facebook".
    /// </summary>
    static readonly Dictionary<string, QVAccountType> types = new()
    {
        ["express"] = QVAccountType.LTAccountTypeExpress,
        ["email"] = QVAccountType.LTAccountTypeEmail,
        ["facebook"] = QVAccountType.LTAccountTypeFacebook,
        ["fb"] = QVAccountType.LTAccountTypeFacebook,
        ["fb-business"] = QVAccountType.LTAccountTypeFacebook,
        ["vk"] = QVAccountType.LTAccountTypeVK,
        ["wechat"] = QVAccountType.LTAccountTypeWechat,
        ["googleplus"] = QVAccountType.LTAccountTypeGooglePlus,
        ["gamecenter"] = QVAccountType.LTAccountTypeGameCenter,
        ["gc"] = QVAccountType.LTAccountTypeGameCenter,
        ["mobile"] = QVAccountType.LTAccountTypeMobile,
        ["naver"] = QVAccountType.LTAccountTypeNaver,
        ["google"] = QVAccountType.LTAccountTypeGoogle,
        ["cache"] = QVAccountType.LTAccountTypeCache,
        ["apple"] = QVAccountType.LTAccountTypeApple,
    };

    /// <summary>
    /// Null gives Unknown, a text outside the table NotSpecified: "Google" is read as 10, "twitter"
    /// as 7. Write gives "unknown" for a kind without an entry, and reading that back gives
    /// NotSpecified.
    /// </summary>
    public static QVAccountType Read(string? text) =>
        text == null ? QVAccountType.LTAccountTypeUnknown
        : types.GetValueOrDefault(text.ToLowerInvariant(), QVAccountType.LTAccountTypeNotSpecified);

    // The first of several spellings is the one to write.
    public static string Write(QVAccountType type) => types.FirstOrDefault(pair => pair.Value == type).Key ?? "unknown";
}
