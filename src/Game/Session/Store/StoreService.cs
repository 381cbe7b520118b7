/*
 * Leads products and orders through the server and the platform's billing. A Login_Native event
 * requests the full product list, StartBilling hands its ids to the platform, and the platform's
 * answer makes billing Initialized. For a purchase, CreateOrder brings a reply that is stored as a
 * PaymentOrder, Buy starts the payment for it, and RefreshPaymentOrder fetches its status from the
 * server. The methods that ask return nothing; results arrive later through OnNetEvent or the
 * IDelegate methods and go out as events, on which callers take the next step.
 */
using System.Globalization;
using Beaconry.Session.Entities;

namespace Beaconry.Session;

/// <summary>How far the platform's billing is.</summary>
public enum SdkPaymentStep
{
    NotInit = 0,
    RequestAllProduct = 1,
    /// <summary>
    /// The server's full list came back empty, so the platform was not asked.
    /// </summary>
    RequestAllProductFailed = 2,
    InitProgress = 3,
    InitError = 4,
    Initialized = 5,
}

/// <summary>
/// What can be bought and what was ordered. The server makes and grants each order, the platform takes the money;
/// what they answer becomes events of the app bus.
/// </summary>
public sealed class StoreService : BaseService, QVPayment.IDelegate
{
    // Whether the platform knows the product, by id.
    readonly Dictionary<ulong, bool> _allProducts = [];
    /// <summary>
    /// Indexed by tab number, which is why it has 100 entries for so few named tabs. The entry for
    /// All stays empty, because that list goes to billing instead.
    /// </summary>
    readonly StoreProducts[] _productDic = [.. Enumerable.Range(0, (int)ProductListTab.All + 1).Select(_ => new StoreProducts())];
    /// <summary>
    /// Filled by Create_Order replies. Reset leaves it alone, so earlier orders can still be found
    /// when an answer about them comes late.
    /// </summary>
    readonly List<PaymentOrder> _storeOrders = [];

    public StoreService()
    {
        QVPayment.Instance.SetDelegate(this);
        Reset();
    }

    public SdkPaymentStep sdkPaymentStep { get; private set; }
    public bool isInitSdkPayment => sdkPaymentStep == SdkPaymentStep.Initialized;

    public void Reset()
    {
        _allProducts.Clear();
        sdkPaymentStep = SdkPaymentStep.NotInit;
    }

    // ---- products ----

    public void RequestProductList(ProductListTab tab) =>
        NetworkManager.Instance.Send(Protocol.Product_List, new msg.PaymentCanvasProductRequest { Tab = (uint)tab });

    /// <summary>
    /// A reply replaces the productList inside this object. A caller that keeps the StoreProducts
    /// sees the new products, while one that keeps the list itself still holds the old ones.
    /// </summary>
    public StoreProducts GetStoreProductsByTab(ProductListTab tab) => _productDic[(int)tab];
    public List<ProductInfo> GetStoreList() => GetStoreProductsByTab(ProductListTab.StoreList).productList;
    public List<ProductInfo> GetFirstRecharge() => GetStoreProductsByTab(ProductListTab.FirstRecharge).productList;

    /// <summary>
    /// Searches from the highest tab down, so a product in both FirstRecharge and StoreList is
    /// taken from FirstRecharge. Null means that no loaded list has it.
    /// </summary>
    public ProductInfo? GetProductInfo(ulong id) =>
        _productDic.Reverse().Select(products => products.GetProductInfo(id)).FirstOrDefault(product => product != null);

    // ---- orders ----

    public bool CheckCanPurchases() => QVPayment.Instance.CanMakePurchases();

    public void CreateOrder(ulong productId) =>
        NetworkManager.Instance.Send(Protocol.Create_Order, new msg.PaymentCanvasOrderRequest { ProductID = productId });

    public PaymentOrder? GetPaymentOrder(string? orderId) => _storeOrders.Find(order => order.paymentOrderId == orderId);

    /// <summary>Has the platform ask the player for the money.</summary>
    public void Buy(string orderId)
    {
        // The order must have been stored by OnOrderCreated. Its throughCargo comes back with the
        // platform's answer and is what leads from there to the order again.
        if (GetPaymentOrder(orderId) is { } order)
            QVPayment.Instance.Buy(Text(order.protductId), order.throughCargo);
    }

    /// <summary>Asks the server whether the money has come in.</summary>
    public void RefreshPaymentOrder(string orderId) =>
        NetworkManager.Instance.Send(Protocol.Refresh_Order, new msg.PaymentCanvasRefreshResultRequest { PaymentOrderID = orderId });

    // ---- what the server answers ----

    protected override void OnNetEvent(NetEventData data)
    {
        if (data.Key == Protocol.Login_Native)
        {
            sdkPaymentStep = SdkPaymentStep.RequestAllProduct;
            RequestProductList(ProductListTab.All);
        }
        else if (!data.Suc)
            return;
        else if (data.Key == Protocol.Product_List)
            OnProductList((msg.PaymentCanvasProductResponse)data.ResData!);
        else if (data.Key == Protocol.Create_Order)
            OnOrderCreated((msg.PaymentCanvasOrderResponse)data.ResData!);
        else if (data.Key == Protocol.Refresh_Order)
            OnOrderRefreshed((msg.PaymentCanvasRefreshResultResponse)data.ResData!);
    }

    void OnProductList(msg.PaymentCanvasProductResponse reply)
    {
        // Must stand before the range check: 99 is a valid index, so the full list would otherwise
        // be stored like a shop page.
        if (reply.Tab == (uint)ProductListTab.All)
        {
            StartBilling(reply);
            return;
        }
        // The number comes from the server, and one of 100 or more has no entry.
        if (reply.Tab >= _productDic.Length)
            return;
        // Taken over before the event goes out, so listeners already see the new purchase counts.
        if (reply.Pay != null)
            Services.playerService.UpdateUserPay(reply.Pay);
        // Coins come before gems, and within a kind the dearest is first: coins at 4.99 and 19.99
        // with gems at 49.99 end up as 19.99, 4.99, 49.99.
        _productDic[reply.Tab].productList =
            [.. reply.Products.Select(ProductInfo.From).OrderBy(product => product.productType).ThenByDescending(product => product.price)];
        GlobalDispatcher.Dispatch(EventName.STORE_PRODUCT_LIST_SUCCEED, (ProductListTab)reply.Tab);
    }

    void StartBilling(msg.PaymentCanvasProductResponse reply)
    {
        _allProducts.Clear();
        // False until the platform confirms the product in OnInitializeSuccess. Writing by index
        // lets an id occur twice, and Distinct below does the same for the platform's list.
        foreach (msg.PaymentProduct product in reply.Products)
            _allProducts[product.ProductID] = false;
        if (_allProducts.Count > 0)
        {
            // Set before the call, since an answer given during StartHelper would set the next
            // step and must not be overwritten.
            sdkPaymentStep = SdkPaymentStep.InitProgress;
            QVPayment.Instance.StartHelper([.. reply.Products.Select(product => Text(product.ProductID)).Distinct()]);
            return;
        }
        sdkPaymentStep = SdkPaymentStep.RequestAllProductFailed;
        // There is no platform error to report here, so code 0 and an empty text take its place.
        GlobalDispatcher.Dispatch(EventName.SDK_STORE_PRODUCT_LIST_FAILED, 0L, "");
    }

    void OnOrderCreated(msg.PaymentCanvasOrderResponse reply)
    {
        // Stored before the event, so a listener may call Buy with this order id straight away.
        _storeOrders.Add(new(reply.ProductID, reply.PaymentOrderID, reply.ThroughCargo));
        GlobalDispatcher.Dispatch(EventName.PAYMENT_ORDER_CREATED_SUCCEED, reply.ProductID, reply.PaymentOrderID);
    }

    void OnOrderRefreshed(msg.PaymentCanvasRefreshResultResponse reply)
    {
        if (GetPaymentOrder(reply.PaymentOrderID) is not { } order)
            return;
        // Of the methods here, only this one changes the status of an order. It does so before the
        // event, whose listeners get just the id and look the order up.
        order.status = (PaymentStatus)reply.Status;
        GlobalDispatcher.Dispatch(EventName.PAYMENT_ORDER_PAY_REFRESH_SUCCEED, reply.PaymentOrderID);
    }

    // ---- what the platform answers ----

    void QVPayment.IDelegate.OnInitializeSuccess(List<QVProduct> products)
    {
        sdkPaymentStep = SdkPaymentStep.Initialized;
        foreach (QVProduct product in products)
        {
            // NumberStyles.None accepts digits only: "1001" parses, "+1001" or " 1001" does not.
            // Products that the platform leaves out keep their false.
            if (ulong.TryParse(product.ProductId, NumberStyles.None, CultureInfo.InvariantCulture, out ulong id) && _allProducts.ContainsKey(id))
                _allProducts[id] = true;
            else
                Game.Current.Log.Info($"The server does not sell {product.ProductId}: {product.GetTitle()}, {product.GetFormattedPrice()}, {product.Description}");
        }
        GlobalDispatcher.Dispatch(EventName.SDK_STORE_PRODUCT_LIST_SUCCEED);
    }

    void QVPayment.IDelegate.OnInitializeError(QVError error)
    {
        sdkPaymentStep = SdkPaymentStep.InitError;
        SdkService.TraceData("c_store_init_error", new() { ["code"] = $"{error.GetErrorCode()}" });
        SdkService.LogError($"QVPayment.OnInitializeError, errorCode={error.GetErrorCode()}");
        GlobalDispatcher.Dispatch(EventName.SDK_STORE_PRODUCT_LIST_FAILED, error.GetErrorCode(), error.GetExtra() ?? "");
    }

    void QVPayment.IDelegate.OnPurchaseSuccess(string productId, string throughCargo)
    {
        SdkService.TraceData("c_store_purchased", new() { ["id"] = productId });
        // The order is found by the cargo and not by the product, as several orders may be for the
        // same product.
        string orderId = OrderIdOf(throughCargo);
        if (GetPaymentOrder(orderId) is not { } order)
        {
            Game.Current.Log.Warning($"Nobody ordered what was paid as \"{orderId}\"");
            return;
        }
        // A payment for another product must not complete the order: if 1001 was ordered and
        // "1002" paid, the order is reported as failed.
        if (Text(order.protductId) == productId)
        {
            // Says only that the platform reports the payment. The order's status stays InPayment
            // until the server's answer to a refresh changes it.
            GlobalDispatcher.Dispatch(EventName.PAYMENT_ORDER_PAY_SUCCEED, orderId);
            return;
        }
        Game.Current.Log.Warning($"Product {productId} was paid, but {order.protductId} ordered");
        GlobalDispatcher.Dispatch(EventName.PAYMENT_ORDER_PAY_FAILED, 0L, "", orderId);
    }

    void QVPayment.IDelegate.OnPurchaseError(QVError error)
    {
        SdkService.TraceData("c_store_error", new() { ["code"] = $"{error.GetErrorCode()}" });
        SdkService.LogError($"{{PaymentManagerScript.OnPurchaseError()}}，error={error.ToJsonString()}");

        // An error that names no order can only be about the purchase in progress, which must end.
        string cargo = error.GetPaymentError()?.ErrorThroughCargo ?? "";
        string orderId = cargo == "" ? "" : OrderIdOf(cargo);
        // An unknown order is only logged and the event still goes out, unlike in
        // OnPurchaseSuccess, because whoever waits for the purchase has to hear that it is over.
        if (GetPaymentOrder(orderId) == null)
            Game.Current.Log.Warning($"There is no order \"{orderId}\"");
        GlobalDispatcher.Dispatch(EventName.PAYMENT_ORDER_PAY_FAILED, error.GetErrorCode(), error.GetExtra() ?? "", orderId);
    }

    void QVPayment.IDelegate.OnCheckOngoingSubscriptOrders(List<QVSubscriptProduct> products) { }
    void QVPayment.IDelegate.OnCommonCallBack(string result) { }

    // It went through foreign hands.
    static string OrderIdOf(string cargo)
    {
        // The cargo is JSON with the order id under "pid", so {"pid":"A17"} gives "A17". A missing
        // id and text that raises a FormatException both give an empty string, which keeps the
        // exception out of the platform's callback.
        try
        {
            return Json.Read(cargo, json => json.TextOrNull("pid") ?? "");
        }
        catch (FormatException)
        {
            return "";
        }
    }

    /// <summary>
    /// Plain digits whatever the device's language, as the platform's ids are compared with this
    /// text and parsed back into numbers.
    /// </summary>
    static string Text(ulong id) => id.ToString(CultureInfo.InvariantCulture);
}
