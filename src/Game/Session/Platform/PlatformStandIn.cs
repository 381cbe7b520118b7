/*
 * Answers the kit's static calls by method name in CallStatic. Some get their result at once;
 * others go through Ask or Work into one chain of tasks. There Ask posts the operation to the
 * server, Learn takes the session and the install state out of the reply, and Answer hands the
 * text to the callback set for the class. That callback has to be set before the answer comes, or
 * the text is dropped. The chain replaces the kept account while callers on another thread read
 * it.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Beaconry.Session;

/// <summary>
/// Stands where the kit of a phone's platform would be. Accounts and billing are the server's; what the kit knows on
/// this device, a key of its own and the last session, lies in <see cref="Secrets"/>. Operations run one after another
/// on other threads and answer like the kit, with one JSON text each.
/// </summary>
public sealed class PlatformStandIn : IPlatformClasses, IDisposable
{
    /// <summary>What players hear of as a lost connection.</summary>
    const long Unreachable = 503;
    /// <summary>
    /// Learn drops the kept session only when "login" is answered with this code; after another
    /// error the session stays for the next try.
    /// </summary>
    const long SessionEnded = 1155;

    readonly Game game = Game.Current;
    readonly ServerAddress server = Game.Current.One<ServerAddress>();
    readonly HttpClient http = Http.Client(TimeSpan.FromSeconds(10));
    readonly Dictionary<string, IPlatformCallback> callbacks = [];
    readonly string run = Guid.NewGuid().ToString("N");
    /// <summary>
    /// The tail of the chain. Work swaps it without a lock, so calls that queue work have to come
    /// from one thread.
    /// </summary>
    Task last = Task.CompletedTask;
    /// <summary>
    /// Null until the first Ask has run, so until then "isUserLoggedIn" is false. The records don't
    /// change but are replaced whole, so a reader on another thread sees either the old account or
    /// the new one.
    /// </summary>
    volatile Kept? kept;
    volatile bool isInstalled, canMakePurchases;

    /// <summary>
    /// Has to be set before the first Ask runs: Recall reads it once, and after that it is only
    /// written to.
    /// </summary>
    public ISecrets Secrets { get; set; } = new SecretsInMemory();

    public object? CallStatic(string type, string method, params object?[] arguments)
    {
        // Used inside the request delegates, so the key is the one held when the work runs, not
        // when it was asked for. Without a session the member is there with null.
        JsonObject InSession(params (string Key, JsonNode? Value)[] rest) =>
            new([new("session", Session?.Key), .. rest.Select(entry => KeyValuePair.Create(entry.Key, entry.Value))]);

        switch (method)
        {
            case "setDelegate":
                lock (callbacks)
                    callbacks[type] = (IPlatformCallback)arguments[0]!;
                return null;
            case "install":
                Ask(type, method, () => [], "OnSdkInstallError");
                return null;
            case "isSdkInstalled":
                return isInstalled;
            case "traceData":
                game.Log.Info($"{arguments[0]} {arguments[1]}");
                game.One<PlatformLog>().Write((string)arguments[0]!, (string)arguments[1]!);
                return null;
            case "setGameLanguage" or "startGameServer" or "logUserInfoUpdate":
                game.One<PlatformLog>().Write(method, string.Join(' ', arguments));
                return null;
            case "getQVSeid":
                return run;
            case "getBuglyData":
                return "";

            case "isUserLoggedIn":
                // Expires counts Unix seconds, and the second itself is already too late: with
                // 1000 kept, the answer is true at 999 and false at 1000.
                return Session is { } session && session.Expires > new DateTimeOffset(game.Clock.UtcNow).ToUnixTimeSeconds();
            case "login":
                // Ask has filled the kept account before it builds the request, so the device's
                // key is there even on the first call.
                Ask(type, method, () => InSession(("type", (int)arguments[0]!), ("device", kept!.Device)), "OnLoginError");
                return null;
            case "loginWithEmail" or "registerWithEmail":
                Ask(type, method, () => new() { ["email"] = (string)arguments[0]!, ["password"] = (string)arguments[1]! }, "OnLoginError");
                return null;
            case "logout":
                Ask(type, method, () => InSession(), "OnLogout");
                return null;
            case "getBindSocialInfo":
                Ask(type, method, () => InSession(), "OnGetBindInfoError");
                return null;
            case "BindOrLoginWithAgainConfirmLogin":
                Ask(type, method, () => InSession(("type", (int)arguments[0]!)), "OnBindOrLoginError");
                return null;
            case "AgainConfirmLogin":
                Ask(type, method, () => InSession(("login", (bool)arguments[0]!)), "OnBindOrLoginError");
                return null;

            case "showConversation" or "showFAQs":
                GenericTipWindow.Show(GenericTipWindow.TitleType.Blue, GenericTipWindow.IconType.None, "SUPPORT",
                    "This edition of the game has no support desk.", "OK", null, "", null);
                return null;
            case "RequestUnreadMessageCount":
                // Needs no server, but is queued all the same, so that the answer comes later and
                // from another thread like the others.
                Work(() =>
                {
                    Answer(type, """{"callback_function_name":"ltDidReceiveUnreadMessagesCount","hsMessagesCount":0}""");
                    return Task.CompletedTask;
                });
                return null;

            case "canMakePurchases":
                return canMakePurchases;
            case "startHelper":
                // The text is parsed while the request is built, within Ask's try: bad JSON is
                // answered as OnPaymentInitializeError and doesn't throw at the caller.
                Ask(type, method, () => new() { ["product_ids"] = JsonNode.Parse((string)arguments[0]!) }, "OnPaymentInitializeError");
                return null;
            // Product and cargo also go along as the payment part of a failure, so that the
            // receiver can tell which purchase failed.
            case "buy":
                (string product, string cargo) = ((string)arguments[0]!, (string)arguments[1]!);
                Ask(type, method, () => InSession(("product_id", product), ("through_cargo", cargo)), "OnPaymentPurchaseError",
                    new JsonObject { ["product_id"] = product, ["through_cargo"] = cargo }.ToJsonString());
                return null;
            default:
                throw new MissingMethodException(type, method);
        }
    }

    KeptSession? Session => kept?.Session;

    /// <summary>Asks the server. Whoever waits always gets an answer: without the server it is the failure.</summary>
    void Ask(string type, string operation, Func<JsonObject> request, string failure, string? payment = null) => Work(async () =>
    {
        // Done here and not in CallStatic, so that the secrets are read off the game's thread and
        // before the request needs them.
        kept ??= Recall();
        string text;
        try
        {
            text = await Post(operation, request().ToJsonString());
            // Comes before Answer, so the new session already counts when the delegate hears of
            // it. A reply that Learn can't read throws here and becomes the failure below.
            Learn(operation, JsonNode.Parse(text)!.AsObject());
        }
        catch (Exception e) when (e is HttpRequestException or IOException or OperationCanceledException or JsonException
            or InvalidOperationException or FormatException or UriFormatException or NullReferenceException)
        {
            game.Log.Warning($"The platform does not answer \"{operation}\": {e.Message}");
            // The error goes in as text within the JSON, as QVError reads it:
            // {"callback_function_name":"OnLoginError","error":"{\"errorCode\":503}"}. The payment
            // part is text once more inside that.
            JsonObject error = new() { ["errorCode"] = Unreachable };
            if (payment != null)
                error["paymentError"] = payment;
            text = new JsonObject { ["callback_function_name"] = failure, ["error"] = error.ToJsonString() }.ToJsonString();
        }
        // Whatever the server said, the session is gone from this device; the device's key stays
        // for the next guest login.
        if (operation == "logout")
            Keep(kept with { Session = null });
        Answer(type, text);
    });

    async Task<string> Post(string operation, string request)
    {
        using StringContent body = new(request, Encoding.UTF8, "application/json");
        using HttpResponseMessage reply = await http.PostAsync($"{await server.Find()}platform/{operation}", body);
        // Turns a refusing status into an HttpRequestException, which Ask answers with the
        // failure.
        reply.EnsureSuccessStatusCode();
        return await reply.Content.ReadAsStringAsync();
    }

    /// <summary>Keeps what the kit itself needs of an answer.</summary>
    void Learn(string operation, JsonObject answer)
    {
        // A reply without a name throws here, which makes Ask send the failure instead.
        string name = answer["callback_function_name"]!.GetValue<string>();
        if (name == "OnSdkInstallSuccess")
            (isInstalled, canMakePurchases) = (true, answer["can_make_purchases"]?.GetValue<bool>() ?? true);
        else if (answer["session"]?.GetValue<string>() is { } text)
        {
            // The session is JSON written as text inside the answer, so it is parsed a second
            // time.
            JsonNode session = JsonNode.Parse(text)!;
            Keep(kept! with { Session = new(session["session_key"]!.GetValue<string>(), session["expire_on"]!.GetValue<long>()) });
        }
        else if (operation == "login" && answer["error"]?.GetValue<string>() is { } error
            && JsonNode.Parse(error)!["errorCode"]!.GetValue<long>() == SessionEnded)
            Keep(kept! with { Session = null });
    }

    void Answer(string type, string text)
    {
        IPlatformCallback? callback;
        // The lock guards the dictionary against "setDelegate" on the caller's thread, and is let
        // go before the callback runs.
        lock (callbacks)
            callback = callbacks.GetValueOrDefault(type);
        callback?.onCommonResult(text);
    }

    /// <summary>Called on the game's thread; the work runs elsewhere, after all that was asked before.</summary>
    void Work(Func<Task> work)
    {
        // A copy, because the field is about to hold the new task: one that awaited the field
        // could wait for itself.
        Task before = last;
        IDisposable busy = game.Busy();
        last = Task.Run(async () =>
        {
            try
            {
                await before;
                await work();
            }
            catch (Exception e)
            {
                // Nothing leaves the task, for a failed one would throw at the next one's await
                // and its work would be skipped.
                game.Log.Exception(e);
            }
            finally
            {
                busy.Dispose();
            }
        });
    }

    Kept Recall()
    {
        try
        {
            // A text without a device is refused as well. A new account then gets 32 random bytes
            // as 64 hex digits and overwrites what was stored.
            if (Secrets.Read() is { } text && JsonSerializer.Deserialize<Kept>(text) is { Device: not null } known)
                return known;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or CryptographicException or JsonException)
        {
            game.Log.Warning($"This device's account can't be read and starts anew: {e.Message}");
        }
        Kept made = new(Convert.ToHexString(RandomNumberGenerator.GetBytes(32)), null);
        Keep(made);
        return made;
    }

    void Keep(Kept changed)
    {
        // Set first, so that a failed write costs only the next start and not the running game.
        kept = changed;
        try
        {
            Secrets.Write(JsonSerializer.Serialize(changed));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or CryptographicException)
        {
            game.Log.Warning($"The account can't be kept for the next start: {e.Message}");
        }
    }

    public void Dispose() => http.Dispose();

    /// <param name="Device">Owns the guest account of this device.</param>
    sealed record Kept(string Device, KeptSession? Session);

    sealed record KeptSession(string Key, long Expires);
}
