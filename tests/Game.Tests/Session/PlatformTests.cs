/*
 * Stands in for the platform's classes, so that calls to the kit can be read as text and its
 * answers can be made up. Setting a delegate in the game registers a callback here; a test hands
 * JSON to that callback, runs a frame and reads what the game's delegate was told. That delegate
 * is a proxy which writes down each call. A callback can be looked up only after the game has
 * registered it.
 */
using System.Reflection;
using Beaconry.Tests;

namespace Beaconry.Session.Tests;

/// <summary>What goes to the platform's kit, and what its answers call.</summary>
public sealed class PlatformTests : IPlatformClasses, IDisposable
{
    readonly TestGame game = new();
    readonly List<string> calls = [];
    readonly Dictionary<string, IPlatformCallback> callbacks = [];

    /// <summary>
    /// Field initializers run before this body, so the replacement is put in after the game has
    /// been made.
    /// </summary>
    public PlatformTests() => Platform.Classes = this;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Only the part of the type name after the last dot is kept, or the whole name if there is
    /// none. Registrations go to the callbacks and are left out of the calls, so tests compare just
    /// the real orders. A null argument is written as nothing, as in "buy(1, )".
    /// </summary>
    object? IPlatformClasses.CallStatic(string type, string method, params object?[] arguments)
    {
        string name = type[(type.LastIndexOf('.') + 1)..];
        if (method == "setDelegate")
            callbacks[name] = (IPlatformCallback)arguments[0]!;
        else
            calls.Add($"{name}.{method}({string.Join(", ", arguments)})");
        return null;
    }

    /// <summary>Notes every call of a delegate with its arguments.</summary>
    public class Notes : DispatchProxy
    {
        public List<string> Heard { get; } = [];

        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            Heard.Add($"{method!.Name}({string.Join(", ", arguments!.Select(Text))})");
            return null;
        }

        /// <summary>
        /// Missing values become empty text: a product "1" without a formatted price reads "1  0",
        /// with two spaces.
        /// </summary>
        static string? Text(object? value) => value switch
        {
            QVSession session => $"{session.AccountType} {session.Ltid}",
            QVError error => error.ToJsonString(),
            List<QVSocialInfo> social => string.Join("+", social.Select(info => info.ToJsonString())),
            List<QVProduct> products => string.Join("+", products.Select(product => $"{product.ProductId} {product.FormattedPrice} {product.Price}")),
            _ => value?.ToString(),
        };
    }

    /// <summary>
    /// The proxy implements T and derives from Notes at once. The compiler sees no relation between
    /// the two, hence the cast by way of object. T must be an interface, or Create throws.
    /// </summary>
    List<string> Listen<T>(Action<T> set) where T : class
    {
        T notes = DispatchProxy.Create<T, Notes>();
        set(notes);
        return ((Notes)(object)notes).Heard;
    }

    /// <summary>
    /// An unknown account type still logs in, but a session with nothing except its ltid arrives as
    /// null. An unreadable error becomes code 0. Names must match in case, and text that is no JSON
    /// object calls nothing.
    /// </summary>
    [Theory]
    [InlineData("""{"callback_function_name":"OnLoginSuccess","session":"{\"account_type\":\"FB\",\"ltid\":\"7\",\"session_key\":\"k\"}"}""", "OnLoginSuccess(LTAccountTypeFacebook 7)")]
    [InlineData("""{"callback_function_name":"OnLoginSuccess","session":"{\"account_type\":\"twitter\",\"ltid\":\"7\",\"session_key\":\"k\",\"expire_on\":5}"}""", "OnLoginSuccess(LTAccountTypeNotSpecified 7)")]
    [InlineData("""{"callback_function_name":"OnLoginSuccess","session":"{\"ltid\":\"7\"}"}""", "OnLoginSuccess()")]
    [InlineData("""{"callback_function_name":"OnLoginError","error":"{\"errorCode\":2104,\"extra\":\"x\"}"}""", """OnLoginError({"errorCode":2104,"extra":"x"})""")]
    [InlineData("""{"callback_function_name":"OnLoginError","error":"nonsense"}""", """OnLoginError({"errorCode":0})""")]
    [InlineData("""{"callback_function_name":"OnLogout"}""", "OnLogout()")]
    [InlineData("""{"callback_function_name":"OnBindOrLoginSuccess","isbind":true,"session":"{\"account_type\":\"google\",\"ltid\":\"8\",\"session_key\":\"k\"}"}""", "OnBindOrLoginSuccess(True, LTAccountTypeGoogle 8)")]
    [InlineData("""{"callback_function_name":"OnGetBindInfoSuccess","ltid":"7","social_detail":[{"facebook":{"social_id":"f","nick_name":"Ann"}}]}""", """OnGetBindInfoSuccess(7, {"account_type":"facebook","sns_id":"f","sns_name":"Ann"}, )""")]
    [InlineData("""{"callback_function_name":"onlogout"}""", null)]
    [InlineData("""{"callback_function_name":"OnResetPasswordSuccess"}""", null)]
    [InlineData("""["OnLogout"]""", null)]
    [InlineData("nonsense", null)]
    public void An_answer_calls_the_account_s_delegate(string text, string? call)
    {
        List<string> heard = Listen<QVAccount.IDelegate>(notes => QVAccount.Instance.SetDelegate(notes));
        // The answer comes on another thread, and the delegate must stay silent until the game's
        // own thread runs a frame. Waiting makes the check for silence meaningful and brings up
        // any exception.
        Task.Run(() => callbacks["QVAccountWrapper"].onCommonResult(text)).Wait();
        Assert.Empty(heard);

        game.Game.RunFrames(1);
        Assert.Equal(call == null ? [] : [call], heard);
    }

    /// <summary>
    /// With no billing switched on, the Google class serves. Amazon's products have no amount in
    /// micros, so their price is 0, and a subscription loses its price text too. Entries that are
    /// no objects are skipped, and an unreadable list is an empty one.
    /// </summary>
    [Theory]
    [InlineData("google", "QVGoogleiabWrapper", """["1","2"]""", """[{"productId":"1","price":"$4.99","price_amount_micros":4990000}]""", "1 $4.99 4990000")]
    [InlineData("amazon", "QVAmazonIapWrapper", """["1","2"]""", """[{"sku":"1","price":"$4.99"},{"sku":"2","price":"$1","productType":"SUBSCRIPTION"}]""", "1 $4.99 0+2  0")]
    [InlineData("huawei", "QVHuaweiiapWrapper", """["1","2"]""", """[{"productId":"1"},7]""", "1  0")]
    [InlineData("mycard", "QVMycardiabWrapper", "", "nonsense", "")]
    [InlineData("adyen", "QVAdyenPayWrapper", """["1","2"], USD""", """[{"product_id":"1","price":"4"}]""", "1 4 0")]
    [InlineData("", "QVGoogleiabWrapper", """["1","2"]""", "[]", "")]
    public void The_billing_that_is_switched_on_serves_the_store(string on, string type, string ids, string products, string read)
    {
        QVSettings settings = QVSettings.Instance;
        // The settings are one shared object, so the switches that are off are written as well;
        // otherwise one left on by an earlier case could win.
        settings.androidGoogleIabEnabled = on == "google";
        settings.androidAmazonIabEnabled = on == "amazon";
        settings.androidHuaweiIabEnabled = on == "huawei";
        settings.androidMycardEnabled = on == "mycard";
        settings.androidAdyenEnabled = on == "adyen";
        List<string> heard = Listen<QVPayment.IDelegate>(notes => QVPayment.Instance.SetDelegate(notes));

        QVPayment.Instance.StartHelper(["1", "2"]);
        // A purchase without a product id never reaches the kit, while an empty second argument is
        // passed on.
        QVPayment.Instance.Buy("", "cargo");
        QVPayment.Instance.Buy("1", "");
        Assert.Equal([$"{type}.startHelper({ids})", $"{type}.buy(1, )"], calls);

        // The product list travels as text inside the outer object, so it is parsed a second time.
        callbacks[type].onCommonResult(new System.Text.Json.Nodes.JsonObject { ["callback_function_name"] = "OnPaymentInitializeSuccess", ["message"] = products }.ToJsonString());
        game.Game.RunFrames(1);
        Assert.Equal([$"OnInitializeSuccess({read})"], heard);
    }

    /// <summary>
    /// An empty name sends nothing, and missing details are sent as {}. Details keep the order in
    /// which they were added, and of "ä" and the quote only the quote is escaped.
    /// </summary>
    [Fact]
    public void Events_travel_as_names_with_a_small_object()
    {
        SdkService.TraceData("c_one");
        SdkService.TraceData("c_two", new() { ["b"] = "1", ["a"] = "ä\"" });
        SdkService.TraceData("");
        Assert.Equal(["QVSdkWrapper.traceData(c_one, {}, 34)", """QVSdkWrapper.traceData(c_two, {"b":"1","a":"ä\""}, 34)"""], calls);

        QVSdk.Instance.Install();
        Assert.Equal(2, calls.Count);
        Assert.False(QVSdk.Instance.IsSdkInstalled());
    }
}
