/*
 * Carries the reason of a failed operation from the platform's JSON to the delegates and back into
 * text. QVError.FromMessage reads the outer error and leaves a purchase's part to QVPaymentError,
 * which is JSON kept as text inside the first.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Beaconry.Session;

/// <summary>Why an operation of the platform failed.</summary>
public sealed class QVError
{
    /// <summary>
    /// 0 when the error's text could not be read.
    /// </summary>
    public long ErrorCode { get; init; }
    public QVPaymentError? paymentError { get; init; }
    public string? extra { get; init; }

    public long GetErrorCode() => ErrorCode;
    public QVPaymentError? GetPaymentError() => paymentError;
    public string? GetExtra() => extra;

    /// <summary>
    /// The payment part is written as a text and not as an object, since FromMessage asks for a
    /// string. An empty extra is left out and so reads back as null.
    /// </summary>
    public string ToJsonString()
    {
        JsonObject json = new() { ["errorCode"] = ErrorCode };
        if (paymentError != null)
            json["paymentError"] = paymentError.ToJsonString();
        if (!string.IsNullOrEmpty(extra))
            json["extra"] = extra;
        return json.ToJsonString();
    }

    /// <summary>An error that can't be read is one without a code: whoever waits must hear of it.</summary>
    public static QVError FromMessage(string text)
    {
        QVSdkUtils.Log(QVLogType.QVDebug, $"QVError message: {text}");
        try
        {
            return Json.Read(text, json => new QVError
            {
                ErrorCode = json.GetProperty("errorCode").GetInt64(),
                paymentError = json.TextOrNull("paymentError") is { } payment ? QVPaymentError.FromMessage(payment) : null,
                extra = json.TextOrNull("extra"),
            });
        }
        catch (FormatException)
        {
            // Also reached when only the payment part is unreadable; the code is then 0 even if
            // the text had one.
            return new();
        }
    }
}

/// <summary>Which purchase an error is about.</summary>
public sealed class QVPaymentError
{
    public string? ErrorProductId { get; init; }

    /// <summary>The order's text as the game server made it.</summary>
    public string? ErrorThroughCargo { get; init; }
    public string? ErrorNotMatchUid { get; init; }

    /// <summary>
    /// The property names become the JSON keys, so they have to match those FromMessage asks for.
    /// </summary>
    public string ToJsonString() => JsonSerializer.Serialize(new { product_id = ErrorProductId, through_cargo = ErrorThroughCargo });

    /// <summary>
    /// Product and cargo are required: a missing or null one throws a FormatException, which
    /// QVError.FromMessage catches.
    /// </summary>
    internal static QVPaymentError FromMessage(string text)
    {
        QVPaymentError error = Json.Read(text, json => new QVPaymentError
        {
            ErrorProductId = json.Text("product_id"),
            ErrorThroughCargo = json.Text("through_cargo"),
            ErrorNotMatchUid = json.TextOrNull("not_match_uid"),
        });
        QVSdkUtils.Log(QVLogType.QVDebug, $"Error message paymentDict:{error.ErrorProductId} {error.ErrorThroughCargo}");
        return error;
    }
}
