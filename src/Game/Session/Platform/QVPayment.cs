/*
 * Sells through one of several platform billings. QVPayment checks the arguments and passes each
 * call to the wrapper that QVSettings selects at that moment; the wrapper calls its platform class
 * by method name. Answers come back by name to the nested Answers class, which parses them and
 * returns an action on the delegate. SetDelegate reaches only the wrapper selected at the time, so
 * the settings must be final before it, and it belongs before StartHelper and Buy.
 */
using System.Text.Json;

namespace Beaconry.Session;

/// <summary>Payments through the billing that <see cref="QVSettings"/> switches on.</summary>
public sealed class QVPayment
{
    readonly BasePaymentWrapper google = new QVGoogleIabAndroid(), amazon = new QVAmazonIapAndroid(),
        huawei = new QVHuaweiIapAndroid(), mycard = new QVMycardIabAndroid(), adyen = new QVAdyenPayAndroid();

    public static QVPayment Instance => Game.Current.One<QVPayment>();

    /// <summary>
    /// Picked anew on each call, and the first switch that is on wins. Google is on by default, so
    /// turning on only androidAmazonIabEnabled still gives google; androidGoogleIabEnabled must be
    /// turned off as well. With all switches off the result is google too.
    /// </summary>
    BasePaymentWrapper Wrapper
    {
        get
        {
            QVSettings settings = QVSettings.Instance;
            return settings.androidGoogleIabEnabled ? google
                : settings.androidAmazonIabEnabled ? amazon
                : settings.androidHuaweiIabEnabled ? huawei
                : settings.androidMycardEnabled ? mycard
                : settings.androidAdyenEnabled ? adyen
                : google;
        }
    }

    public interface IDelegate
    {
        void OnInitializeSuccess(List<QVProduct> products);
        void OnInitializeError(QVError error);
        void OnPurchaseSuccess(string productId, string throughCargo);
        void OnPurchaseError(QVError error);
        void OnCheckOngoingSubscriptOrders(List<QVSubscriptProduct> products);
        void OnCommonCallBack(string result);
    }

    /// <summary>
    /// Null is logged and leaves an earlier delegate in place. The return value lets StartHelper be
    /// chained, and the chain goes on after a null as well.
    /// </summary>
    public QVPayment SetDelegate(IDelegate? d)
    {
        if (d == null)
            QVSdkUtils.Log(QVLogType.QVError, " `sdkDelegate` must not be null.");
        else
            Wrapper.SetDelegate(d);
        return this;
    }

    /// <summary>Starts the billing; the delegate hears what it sells.</summary>
    public void StartHelper(string[] productIds)
    {
        QVSdkUtils.Log(QVLogType.QVDebug, " Trying to start payment helper.");
        Wrapper.StartHelper(productIds);
    }

    public bool CanMakePurchases() => Wrapper.CanMakePurchases();

    /// <param name="throughCargo">The order's text from the game server; it comes back with the result.</param>
    public void Buy(string? productId, string? throughCargo)
    {
        // Nothing is sent and the delegate is not called for an empty id, so a caller that waits
        // for a result must check the id first.
        if (string.IsNullOrEmpty(productId))
        {
            QVSdkUtils.Log(QVLogType.QVWarn, " `productId` must not be empty.");
            return;
        }
        // Only a warning: the purchase goes on, with null turned into an empty text.
        if (string.IsNullOrEmpty(throughCargo))
            QVSdkUtils.Log(QVLogType.QVWarn, " `throughCargo` is empty, is this really what you want?");
        Wrapper.Buy(productId, throughCargo ?? "");
    }
}

/// <summary>
/// Holds what the billings share. A subclass names its platform class and overrides the start call
/// or the parsing where its billing differs.
/// </summary>
abstract class BasePaymentWrapper(string type)
{
    protected readonly PlatformClass billing = new(type);

    /// <summary>
    /// The wrapper passes itself along so that Answers parses with the overrides of the subclass.
    /// </summary>
    public void SetDelegate(QVPayment.IDelegate d) => billing.Call("setDelegate", new Answers(d, this));
    public bool CanMakePurchases() => billing.Ask<bool>("canMakePurchases");
    public void Buy(string productId, string throughCargo) => billing.Call("buy", productId, throughCargo);

    /// <summary>
    /// The ids travel as one JSON text, not as an array: a and b become ["a","b"].
    /// </summary>
    public virtual void StartHelper(string[] productIds) => billing.Call("startHelper", ListText(productIds));

    protected virtual List<QVProduct> ReadProducts(string message) => ProductList.Read(message, QVProduct.FromGoogle);
    protected virtual Action? ReadNameless(QVPayment.IDelegate to, string text) => null;

    protected static string ListText(string[] productIds)
    {
        string ids = JsonSerializer.Serialize(productIds);
        QVSdkUtils.Log(QVLogType.QVWarn, $" productids:{ids}");
        return ids;
    }

    sealed class Answers(QVPayment.IDelegate to, BasePaymentWrapper wrapper) : PlatformAnswers
    {
        /// <summary>
        /// The answer is parsed here, before the returned action runs; the action only carries the
        /// finished values to the delegate. Names are compared with case, and an unknown one gives
        /// null.
        /// </summary>
        protected override Action? Read(string? name, JsonElement answer, string text) => name switch
        {
            null => wrapper.ReadNameless(to, text),
            "OnPaymentInitializeSuccess" => With(to.OnInitializeSuccess, wrapper.ReadProducts(answer.Text("message"))),
            "OnPaymentInitializeError" => Fail(to.OnInitializeError, answer),
            "OnPaymentPurchaseSuccess" => Bought(answer.Text("product_id"), answer.Text("through_cargo")),
            "OnPaymentPurchaseError" => Fail(to.OnPurchaseError, answer),
            "onCheckOnGoingSubScriptOrder" => With(to.OnCheckOngoingSubscriptOrders, ProductList.Read(answer.Text("message"), QVSubscriptProduct.From)),
            _ => null,
        };

        /// <summary>
        /// Carries two values, where With is used for delegate methods that take one.
        /// </summary>
        Action Bought(string product, string cargo) => () => to.OnPurchaseSuccess(product, cargo);
    }
}

sealed class QVGoogleIabAndroid() : BasePaymentWrapper("com.quorvane.sdk.lumbra3d.payment.QVGoogleiabWrapper");

sealed class QVAmazonIapAndroid() : BasePaymentWrapper("com.quorvane.sdk.lumbra3d.payment.QVAmazonIapWrapper")
{
    protected override List<QVProduct> ReadProducts(string message) => ProductList.Read(message, QVProduct.FromAmazon);
}

sealed class QVHuaweiIapAndroid() : BasePaymentWrapper("com.quorvane.sdk.lumbra3d.payment.QVHuaweiiapWrapper");

sealed class QVMycardIabAndroid() : BasePaymentWrapper("com.quorvane.sdk.lumbra3d.payment.QVMycardiabWrapper")
{
    /// <summary>
    /// Takes no ids, so the argument is dropped, and the product list below is empty whatever the
    /// message says.
    /// </summary>
    public override void StartHelper(string[] productIds) => billing.Call("startHelper");
    protected override List<QVProduct> ReadProducts(string message) => [];
}

sealed class QVAdyenPayAndroid() : BasePaymentWrapper("com.quorvane.sdk.payment.adyen.lumbra3d.QVAdyenPayWrapper")
{
    /// <summary>
    /// The currency is fixed here and goes along as a second argument.
    /// </summary>
    public override void StartHelper(string[] productIds) => billing.Call("startHelper", ListText(productIds), "USD");
    protected override List<QVProduct> ReadProducts(string message) => ProductList.Read(message, QVProduct.FromAdyen);
    /// <summary>
    /// An answer without a name is handed on as raw text; the base class gives no action for it.
    /// </summary>
    protected override Action? ReadNameless(QVPayment.IDelegate to, string text) => () => to.OnCommonCallBack(text);
}
