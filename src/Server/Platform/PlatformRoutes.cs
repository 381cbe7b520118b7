using System.Text.Json;
using System.Text.Json.Nodes;
using Beaconry.Server.Play;

namespace Beaconry.Server.Platform;

/// <summary>
/// POST platform/{operation}, the server's half of the platform's account and payment kit. The request is one JSON
/// object, the answer is the text that the kit hands to its callback, unchanged:
/// <code>
/// install                            {}                                    also tells "can_make_purchases"
/// login                              {"type": 0, "device": key}            guest; the client makes and keeps the device key
///                                    {"type": 11, "session": key}          again as before
///                                    {"type": 2} or {"type": 10}           Facebook, Google
/// loginWithEmail, registerWithEmail  {"email", "password"}
/// logout, getBindSocialInfo          {"session": key}
/// BindOrLoginWithAgainConfirmLogin   {"session": key, "type": 2 or 10}
/// AgainConfirmLogin                  {"session": key, "login": true or false}
/// startHelper                        {"product_ids": ["1", "2"]}
/// buy                                {"session": key, "product_id", "through_cargo"}
/// </code>
/// "session" is the session_key of the last session that was answered. A client without network gets no answer at all:
/// its half must then make up an error of the same form. Keys and answers are credentials and belong in no log.
/// Tracing, language and support pages of the kit need no server.
/// </summary>
static class PlatformRoutes
{
    /// <summary>Null for an unknown operation.</summary>
    public static Task<byte[]?> Answer(House house, string operation, byte[] body)
    {
        JsonObject request = Read(body);
        string Text(string key) => Value(request, key, "");
        AccountKind type = (AccountKind)Value(request, "type", 0);
        JsonObject? answer;
        try
        {
            answer = operation switch
            {
                "install" => Install(house.Platform),
                "login" => Login(house, type, Text),
                "loginWithEmail" => LoggedIn(house.Accounts.LoginEmail(Text("email"), Text("password"))),
                "registerWithEmail" => LoggedIn(house.Accounts.RegisterEmail(Text("email"), Text("password"))),
                "logout" => Logout(house, Text("session")),
                "getBindSocialInfo" => BindInfo(house, Text("session")),
                "BindOrLoginWithAgainConfirmLogin" => house.Social.Bind(Text("session"), type),
                "AgainConfirmLogin" => house.Social.Confirm(Text("session"), Value(request, "login", false)),
                "startHelper" => StartBilling(house.Platform, request["product_ids"] as JsonArray ?? []),
                "buy" => Buy(house, Text("session"), Text("product_id"), Text("through_cargo")),
                _ => null,
            };
        }
        catch (AccountError e)
        {
            answer = Callback(operation switch
            {
                "getBindSocialInfo" => "OnGetBindInfoError",
                "BindOrLoginWithAgainConfirmLogin" or "AgainConfirmLogin" => "OnBindOrLoginError",
                "buy" => "OnPaymentPurchaseError",
                _ => "OnLoginError",
            }, ("error", Error(e.Code)));
        }
        return Task.FromResult(answer == null ? null : JsonSerializer.SerializeToUtf8Bytes(answer));
    }

    public static JsonObject Callback(string name, params ReadOnlySpan<(string Key, JsonNode? Value)> values)
    {
        JsonObject callback = new() { ["callback_function_name"] = name };
        foreach ((string key, JsonNode? value) in values)
            callback.Add(key, value);
        return callback;
    }

    /// <summary>A JSON text inside the JSON, as the kit has it.</summary>
    public static string SessionText(AccountSession session) => new JsonObject
    {
        ["account_type"] = KindText(session.Kind),
        ["ltid"] = session.Ltid,
        ["session_key"] = session.Key,
        ["expire_on"] = session.Expires,
    }.ToJsonString();

    static JsonObject Install(PlatformSettings settings)
    {
        long error = settings.InstallError;
        settings.InstallError = 0;
        return error != 0
            ? Callback("OnSdkInstallError", ("error", Error(error)))
            : Callback("OnSdkInstallSuccess", ("can_make_purchases", settings.CanMakePurchases));
    }

    static JsonObject Login(House house, AccountKind type, Func<string, string> text) => type switch
    {
        AccountKind.Guest when text("device") != "" => LoggedIn(house.Accounts.LoginGuest(text("device"))),
        AccountKind.Cached => LoggedIn(house.Accounts.LoginAgain(text("session"))),
        AccountKind.Facebook or AccountKind.Google => LoggedIn(house.Social.Login((AccountKind)type)),
        // The platform has no e-mail screen of its own to open.
        _ => throw new AccountError(AccountError.Cancelled),
    };

    static JsonObject LoggedIn(AccountSession session) => Callback("OnLoginSuccess", ("session", SessionText(session)));

    static JsonObject Logout(House house, string session)
    {
        house.Accounts.Logout(session);
        return Callback("OnLogout");
    }

    static JsonObject BindInfo(House house, string key)
    {
        AccountSession session = house.Accounts.Session(key);
        (string? email, var social) = house.Accounts.BindInfo(session.Ltid);
        JsonObject info = Callback("OnGetBindInfoSuccess", ("ltid", session.Ltid), ("social_detail", new JsonArray([.. social.Select(entry =>
            new JsonObject { [KindText(entry.Kind)] = new JsonObject { ["social_id"] = entry.Id, ["nick_name"] = entry.Name } })])));
        if (email != null)
            info.Add("email", email);
        return info;
    }

    static JsonObject StartBilling(PlatformSettings settings, JsonArray ids)
    {
        long error = settings.BillingError;
        settings.BillingError = 0;
        if (error != 0)
            return Callback("OnPaymentInitializeError", ("error", Error(error)));
        HashSet<string> asked = [.. ids.OfType<JsonValue>().Select(id => id.ToString())];
        JsonArray products = [.. Product.All.Where(product => asked.Contains(product.Id.ToString())).Select(product => new JsonObject
        {
            ["productId"] = product.Id.ToString(),
            ["title"] = product.Title,
            ["description"] = $"{product.Amount:N0} {(product.Kind == Product.Coins ? "coins" : "gems")}",
            ["price_currency_code"] = "USD",
            ["price"] = $"${product.Price:0.00}",
            ["price_amount_micros"] = (long)Math.Round((decimal)product.Price * 100) * 10_000,
        })];
        return Callback("OnPaymentInitializeSuccess", ("message", products.ToJsonString()));
    }

    static JsonObject Buy(House house, string session, string productId, string cargo)
    {
        PurchaseChoice choice = house.Platform.Purchase;
        house.Platform.Purchase = new();
        try
        {
            house.Billing.Buy(house.Accounts.Session(session).Ltid, productId, cargo, choice);
            return Callback("OnPaymentPurchaseSuccess", ("product_id", productId), ("through_cargo", cargo));
        }
        catch (PaymentError e)
        {
            JsonObject error = new() { ["errorCode"] = e.Code };
            if (e.Detail)
                error.Add("paymentError", new JsonObject { ["product_id"] = productId, ["through_cargo"] = cargo }.ToJsonString());
            return Callback("OnPaymentPurchaseError", ("error", error.ToJsonString()));
        }
    }

    static string Error(long code) => new JsonObject { ["errorCode"] = code }.ToJsonString();

    static string KindText(AccountKind kind) => kind switch
    {
        AccountKind.Guest => "express",
        AccountKind.Email => "email",
        AccountKind.Facebook => "facebook",
        AccountKind.Google => "google",
        _ => throw new ArgumentOutOfRangeException(nameof(kind), kind, "no session is of this kind"),
    };

    static T Value<T>(JsonObject request, string key, T missing) =>
        request[key] is JsonValue value && value.TryGetValue(out T? found) ? found : missing;

    static JsonObject Read(byte[] body)
    {
        try
        {
            return JsonNode.Parse(body) as JsonObject ?? [];
        }
        catch (JsonException e)
        {
            throw new Microsoft.AspNetCore.Http.BadHttpRequestException("the body is no JSON object", e);
        }
    }
}
