/*
 * Holds dialog texts in fields that start out empty, those for users and payments in groups of
 * their own, and turns error codes into text.
 */
using System.Globalization;

namespace Beaconry.Core;

/// <summary>Texts of the common dialogs.</summary>
public sealed class DialogStringSettings
{
    public string noticeTitle = "";
    public string errorTitle = "";
    public UserTips userTips = new();
    public PaymentTips paymentTips = new();

    /// <summary>Codes that are shown as a lost connection.</summary>
    public List<long> connectionLostErrorCodes = [];
    public Dictionary<long, string> errorCodeSettings = [];

    /// <summary>
    /// A listed text is returned as it stands, even if empty. A code without one shows its number,
    /// so 404 gives "errorCode=404". The codes for a lost connection are not consulted here.
    /// </summary>
    public string GetErrorStr(long errorCode) =>
        errorCodeSettings.TryGetValue(errorCode, out string? text)
            ? text
            : string.Create(CultureInfo.InvariantCulture, $"errorCode={errorCode}");
}

public sealed class UserTips
{
    public string usernameEmpty = "";
    public string logoutConfirm = "";
    public string bindSucceed = "";
    public string createAccountForBound = "";
    public string loginOtherAccountForBound = "";
}

public sealed class PaymentTips
{
    public string paymentFailed = "";
    public string paymentTimeOut = "";
    public string paymentCanNotPurchase = "";
}
