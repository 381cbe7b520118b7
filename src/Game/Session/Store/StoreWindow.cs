/*
 * Builds the store's row of packs and hands a chosen pack to the payment controller. OnCreated
 * fills the row, OnWindowOpen scrolls it to the wanted end, and OnEnabled and OnDisabled attach
 * and detach the same handlers. A click on a pack goes to SelectProductInfo, which calls
 * OnShowPurchaseSucceed once the goods are granted. Closing runs from OnCloseStore, with or
 * without the first purchase offer, through Leave to Finish.
 */
using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Session;

/// <summary>The packs that the server offers, in one row: coins first, then gems. Each opening makes a new one.</summary>
public sealed class StoreWindow : UIWindow
{
    public GameButton closeStoreBtn = null!;
    public GameButton? closeBuySuccessBtn;

    /// <summary>Buttons that show the panel below, by product.</summary>
    public Dictionary<GameButton, ulong> buyBtnDic = [];
    public Node? buySuccessPanel;
    public ScrollView scrollRect = null!;
    public Node storeItemTemplate = null!, storeDividerItemTemplate = null!;
    public PurchaseSucceedView _purchaseSucceedView = null!;

    /// <summary>Covers the store while a purchase runs.</summary>
    public Node payingMask = null!;
    public WindowMotion? motion;

    readonly List<StoreItem> _storeItems = [];
    bool isLeft;

    protected override void OnCreated()
    {
        _storeItems.Clear();
        Node row = scrollRect.Content!;
        row.DestroyChildren();
        List<ProductInfo> products = Services.storeService.GetStoreProductsByTab(ProductListTab.StoreList).productList;
        Game.Log.Info($"The store offers {products.Count} products");
        for (int i = 0; i < products.Count; i++)
        {
            ProductInfo product = products[i];
            // A divider goes in where the type differs from the pack before, so the products must
            // come grouped by type. Types A, A, B give one divider, named 2-divider, ahead of the
            // third pack.
            if (i > 0 && product.productType != products[i - 1].productType)
                Put(storeDividerItemTemplate, $"{i}-divider");
            StoreItem item = Put(storeItemTemplate, $"{i}-{product.productId}").Get<StoreItem>()!;
            // The controller is looked up at the click, and without one the click starts nothing.
            item.clickCallback = chosen => GameCenter.UIPaymentCtrl?.SelectProductInfo(chosen, OnShowPurchaseSucceed);
            item.productInfo = product;
            _storeItems.Add(item);
        }

        Node Put(Node template, string name)
        {
            Node made = template.Clone(row);
            made.Name = name;
            made.Active = true;
            made.Scale = Vector3.One;
            return made;
        }
    }

    protected override void OnWindowOpen()
    {
        isLeft = args is [true, ..];
        GameCenter.CommonAudio.PlayEffect("GenericPopUp");
        // The row starts at the far end and slides to the wanted one: isLeft gives start 1 and
        // target 0, else start 0 and target 1.
        float start = isLeft ? 1 : 0;
        scrollRect.Share = new(start, 0);
        Tween.To(scrollRect, Props.Scroll, new Vector2(1 - start, 0), 0.8f).Ease(Ease.OutBack);
    }

    protected override void OnEnabled()
    {
        closeStoreBtn.pointClick += OnCloseStore;
        closeBuySuccessBtn?.pointClick += HideBuySuccess;
        foreach (GameButton button in buyBtnDic.Keys)
            button.pointClick += ShowBuySuccess;
        GlobalDispatcher.AddListener<bool>(EventName.SET_STORE_MASK_VISIBLE, ShowMask);
    }

    protected override void OnDisabled()
    {
        // Must mirror OnEnabled: a handler left attached here would run twice per event after the
        // next enabling.
        closeStoreBtn.pointClick -= OnCloseStore;
        closeBuySuccessBtn?.pointClick -= HideBuySuccess;
        foreach (GameButton button in buyBtnDic.Keys)
            button.pointClick -= ShowBuySuccess;
        GlobalDispatcher.RmvListener<bool>(EventName.SET_STORE_MASK_VISIBLE, ShowMask);
    }

    void ShowMask(bool visible) => payingMask.Active = visible;
    void ShowBuySuccess(PointerData? click) => buySuccessPanel?.Active = true;
    void HideBuySuccess(PointerData? click) => buySuccessPanel?.Active = false;

    public void OnShowPurchaseSucceed(ProductInfo product)
    {
        GlobalDispatcher.Dispatch(EventName.SET_STORE_MASK_VISIBLE, false);
        _purchaseSucceedView.Show(product, null);
    }

    /// <summary>Whoever has never bought anything is made an offer before the store closes.</summary>
    void OnCloseStore(PointerData? click)
    {
        // Blocks a second click, which would ask for the offer again while the first answer is on
        // its way.
        closeStoreBtn.enable = false;
        // The offer is skipped if the gift was bought or its window, the controller or the popup
        // manager is missing. Otherwise Leave waits for the popup's callback or a failed fetch.
        if (Services.playerService.userPay.FirstRechageGiftBuy || !GameSettings.PathConfig.Has(PathName.FirstPurchaseWindow)
            || GameCenter.UIPaymentCtrl is not { } payment || AppPopupsMgr.Self is not { } popups)
            Leave();
        else
            payment.ShowFirstRecharge(() => popups.AddPopUp(PathName.FirstPurchaseWindow, null, _ => Leave()), (_, _) => Leave());
    }

    void Leave()
    {
        if (motion == null)
            Finish();
        else
            motion.Leave(Finish);
    }

    /// <summary>
    /// The machine is told to resume only here, so each path from the close button has to end in
    /// this method.
    /// </summary>
    void Finish()
    {
        GameCenter.UIManager.CloseWindow(_url);
        SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_RESUME_FSM);
    }
}

/// <summary>A window of the store that needs nothing of its own.</summary>
public sealed class RechargeWindow : UIWindow;
