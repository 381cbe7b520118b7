/*
 * Drives a purchase as a chain of events. SelectProductInfo stores the product, and each answer
 * triggers the next step: billing list, CreateOrder, Buy, then AskAgain, which polls the order
 * until it succeeds, fails or times out. Answers are heard only between AddListeners and Reset.
 * Awaited lists share these listeners and Reset with purchases, so finishing one also forgets the
 * other.
 */
using Beaconry.Session.Entities;

namespace Beaconry.Session;

/// <summary>
/// Leads one purchase at a time from the player's choice to the goods: billing, order, payment, and then the question
/// to the server until it has granted them. Whoever starts one puts up a mask, which goes with "SET_STORE_MASK_VISIBLE".
/// </summary>
public sealed class UIPaymentController : Meditor
{
    /// <summary>
    /// Ends the purchase like other failures, but OnPaymentOrderFailed then shows no message.
    /// </summary>
    const long CancelledByPlayer = 3104;

    /// <summary>
    /// How often AskAgain queries a paid order before it gives up. With 10 tries, 1 second apart,
    /// the timeout comes after the tenth unfinished answer, at least 10 seconds in; with 0 it comes
    /// without a query.
    /// </summary>
    public int refreshOrderTotalCount = 10;
    public float refreshInterval = 1;

    readonly Subscriptions heard = new();
    int currentRefreshOrderCount;
    /// <summary>
    /// Null until the server has created an order. It tells events of the current order from those
    /// of others, and disarms a delayed query left over from a finished purchase.
    /// </summary>
    string? validatePaymentOrderId;
    DialogStringSettings _dialogStringSettings = null!;
    ProductInfo? _selectProductInfo;
    /// <summary>
    /// Begin sets this to null, so that OnProductListSucceed passes over the answer to a purchase's
    /// own request for ProductListTab.All.
    /// </summary>
    ProductListTab? awaitedList;
    Action? executeCallback;
    Action<long, string>? failedCallback;
    Action<ProductInfo>? purchaseSucceedCallback;

    /// <summary>The end of the day for which the store's list is known.</summary>
    public long LastEndofDay { get; private set; }

    static StoreService Store => Services.storeService;

    protected override void OnStarted() => _dialogStringSettings = GameCenter.DialogStringSettings;

    protected override void OnDestroyed() => heard.End();

    void AddListeners()
    {
        heard.App(EventName.PAYMENT_ORDER_CREATED_SUCCEED, OnCreateOrderSucceed);
        heard.App(EventName.PAYMENT_ORDER_CREATED_FAILED, OnCreateOrderFailed);
        heard.App(EventName.PAYMENT_ORDER_PAY_SUCCEED, OnPaymentOrderSucceed);
        heard.App(EventName.PAYMENT_ORDER_PAY_FAILED, OnPaymentOrderFailed);
        heard.App(EventName.PAYMENT_ORDER_PAY_REFRESH_SUCCEED, OnRefreshOrderSucceed);
        heard.App(EventName.STORE_PRODUCT_LIST_SUCCEED, OnProductListSucceed);
        heard.App(EventName.STORE_PRODUCT_LIST_FAILED, OnProductListFailed);
        heard.App(EventName.SDK_STORE_PRODUCT_LIST_SUCCEED, OnSDKProductListSucceed);
        heard.App(EventName.SDK_STORE_PRODUCT_LIST_FAILED, OnSDKProductListFailed);
    }

    /// <summary>Forgets the purchase or list that is under way. What was paid still arrives, through the server.</summary>
    public void Reset()
    {
        (validatePaymentOrderId, currentRefreshOrderCount, _selectProductInfo, awaitedList) = (null, 0, null, null);
        (executeCallback, failedCallback, purchaseSucceedCallback) = (null, null, null);
        heard.End();
    }

    void EndPurchase()
    {
        Reset();
        GlobalDispatcher.Dispatch(EventName.SET_STORE_MASK_VISIBLE, false);
    }

    // ---- lists ----

    /// <summary>Opens the store, once it knows today's offers.</summary>
    /// <param name="isLeft">Where its row comes to rest: at the coins, else at the gems.</param>
    public void ShowStoreList(bool isLeft)
    {
        // LastEndofDay starts at 0 and is set when an awaited store list arrives, so later
        // openings on the same day skip the request.
        if (LastEndofDay < Services.ServerEndOfDayTime)
            AwaitList(ProductListTab.StoreList, () => OpenStore(isLeft), null);
        else
        {
            (executeCallback, failedCallback) = (null, null);
            OpenStore(isLeft);
        }
    }

    static void OpenStore(bool isLeft) =>
        GameCenter.UIManager.OpenWindow(PathName.StoreWindow.Address(), args: isLeft);

    /// <summary>Fetches the store's offers ahead of time.</summary>
    public void SyncStoreList(Action? callback)
    {
        (executeCallback, failedCallback) = (callback, null);
        Store.RequestProductList(ProductListTab.StoreList);
    }

    /// <summary>Fetches the offer for the first purchase.</summary>
    public void ShowFirstRecharge(Action? succeed, Action<long, string>? failed) => AwaitList(ProductListTab.FirstRecharge, succeed, failed);

    void AwaitList(ProductListTab tab, Action? arrived, Action<long, string>? failed)
    {
        AddListeners();
        (awaitedList, executeCallback, failedCallback) = (tab, arrived, failed);
        Store.RequestProductList(tab);
    }

    void OnProductListSucceed(ProductListTab tab)
    {
        if (tab != awaitedList)
            return;
        if (tab == ProductListTab.StoreList)
            LastEndofDay = Services.ServerEndOfDayTime;
        // Copied first because Reset clears it, and run after Reset so that a request made inside
        // it is not wiped.
        Action? arrived = executeCallback;
        Reset();
        arrived?.Invoke();
    }

    void OnProductListFailed(long code, string text)
    {
        // Taken before Reset clears it. It is null when the store list was awaited, and then
        // TellError alone reports the failure.
        Action<long, string>? failed = failedCallback;
        Reset();
        failed?.Invoke(code, text);
        TellError(code);
    }

    // ---- one purchase ----

    public void SelectProductInfo(ProductInfo? product, Action<ProductInfo>? succeedCallback)
    {
        if (product == null)
        {
            Game.Log.Info("SelectProductInfo without a product");
            return;
        }
        switch (Store.sdkPaymentStep)
        {
            case SdkPaymentStep.RequestAllProduct or SdkPaymentStep.InitProgress:
                // Begin has not run for this choice, so there is only the mask to lower and no
                // state to clear.
                GlobalDispatcher.Dispatch(EventName.SET_STORE_MASK_VISIBLE, false);
                GenericTipWindow.ShowConnectionLost("OK", null);
                break;
            case SdkPaymentStep.Initialized:
                Begin(product, succeedCallback);
                // Billing is ready, so the handler is called directly instead of waiting for its
                // event.
                OnSDKProductListSucceed();
                break;
            default:
                Begin(product, succeedCallback);
                // The purchase goes on when SDK_STORE_PRODUCT_LIST_SUCCEED arrives. Begin has to
                // come first, or the handler would find no product.
                Store.RequestProductList(ProductListTab.All);
                break;
        }
    }

    void Begin(ProductInfo product, Action<ProductInfo>? succeedCallback)
    {
        AddListeners();
        (_selectProductInfo, purchaseSucceedCallback, awaitedList) = (product, succeedCallback, null);
    }

    void OnSDKProductListSucceed()
    {
        if (_selectProductInfo == null)
            Game.Log.Info("Billing is ready, and nobody waits for it");
        else if (Store.CheckCanPurchases())
            Store.CreateOrder(_selectProductInfo.productId);
        else
            End(_dialogStringSettings.paymentTips.paymentCanNotPurchase);
    }

    void OnSDKProductListFailed(long code, string extra)
    {
        if (_selectProductInfo == null)
            return;
        EndPurchase();
        TellError(code);
    }

    void OnCreateOrderSucceed(ulong productId, string orderId)
    {
        // An order for another product is not sent on to Buy. With product 5 chosen, an answer for
        // 7 ends the purchase, and so does an answer when nothing is chosen, since null differs
        // from every id.
        if (_selectProductInfo?.productId != productId)
        {
            EndPurchase();
            return;
        }
        validatePaymentOrderId = orderId;
        Store.Buy(orderId);
    }

    void OnCreateOrderFailed() => EndPurchase();

    void OnPaymentOrderFailed(long code, string extra, string orderId)
    {
        if (orderId != "" && !CheckMatchProductInfo(orderId))
            return;
        EndPurchase();
        if (code != CancelledByPlayer)
            TellError(code);
    }

    void OnPaymentOrderSucceed(string orderId)
    {
        if (!CheckMatchProductInfo(orderId))
            return;
        currentRefreshOrderCount = 0;
        AskAgain();
    }

    /// <summary>
    /// The wait starts anew after each unfinished answer. With a total of 3 the count goes 0, 1, 2,
    /// 3 over three queries, and the third unfinished answer leads to the timeout.
    /// </summary>
    void AskAgain()
    {
        if (currentRefreshOrderCount == refreshOrderTotalCount)
        {
            End(_dialogStringSettings.paymentTips.paymentTimeOut);
            return;
        }
        string? order = validatePaymentOrderId;
        Tween.After(refreshInterval, () =>
        {
            // The purchase may have ended or changed during the wait; then the remembered id no
            // longer matches and the old query is dropped.
            if (order == null || order != validatePaymentOrderId)
                return;
            currentRefreshOrderCount++;
            Store.RefreshPaymentOrder(order);
        }).For(this);
    }

    void OnRefreshOrderSucceed(string orderId)
    {
        if (!CheckMatchProductInfo(orderId))
        {
            EndPurchase();
            return;
        }
        // Not null here, because CheckMatchProductInfo has just found this order and compared its
        // product.
        PaymentStatus status = Store.GetPaymentOrder(orderId)!.status;
        switch (status)
        {
            case PaymentStatus.Success:
                GlobalDispatcher.Dispatch(EventName.SET_STORE_MASK_VISIBLE, false);
                Services.playerService.GetPlayerRequest();
                // Runs before Reset, which clears both the callback and the product. A purchase
                // started inside it would be wiped by the Reset that follows.
                purchaseSucceedCallback?.Invoke(_selectProductInfo!);
                Reset();
                break;
            case PaymentStatus.Fail:
                End(_dialogStringSettings.paymentTips.paymentFailed);
                break;
            default:
                Game.Log.Info($"Order {orderId} is {status}");
                AskAgain();
                break;
        }
    }

    /// <summary>Whether the order is the one that is being bought.</summary>
    bool CheckMatchProductInfo(string orderId) =>
        orderId == validatePaymentOrderId && _selectProductInfo is { } product && Store.GetPaymentOrder(orderId)?.protductId == product.productId;

    void End(string notice)
    {
        EndPurchase();
        Notify(notice);
    }

    void TellError(long code)
    {
        // Code 0 gets the general failure text; other codes go out as NET_ERROR_CODE for whoever
        // listens.
        if (code == 0)
            Notify(_dialogStringSettings.paymentTips.paymentFailed);
        else
            GlobalDispatcher.Dispatch(EventName.NET_ERROR_CODE, code, (Action<bool>?)null);
    }

    void Notify(string text) => GenericTipWindow.Show(_dialogStringSettings.noticeTitle, text, "OK", null);
}
