/*
 * Shows what was bought and plays its way to the balance. Show stores the product and callback,
 * fills the panel and activates it. A press runs OnCollect, which lifts the matching balance,
 * dispatches the flight and starts Leave. Leave waits for the coins, closes the panel, returns the
 * balance and calls back. Show must come before a press, since the later steps read the product it
 * stored.
 */
using System.Collections;
using System.Numerics;
using Beaconry.Lobby;
using Beaconry.Session.Entities;
using Beaconry.Ui;

namespace Beaconry.Session;

/// <summary>Thanks for a purchase. Its button lets the coins or gems fly to the balance.</summary>
public sealed class PurchaseSucceedView : Component
{
    /// <summary>Of the panel after the press, and of the balance that counts up what has landed.</summary>
    const float LeastSeconds = 1, CountSeconds = 0.5f;

    public Label? titleText;
    public Label numText = null!;
    public GameButton btnOk = null!;
    public SkeletonView? skeletonGraphic;

    /// <summary>The balance is lifted here during the flight.</summary>
    public Node flyTransform = null!;
    public Picture coinIcon = null!, gemIcon = null!;

    ProductInfo? _productInfo;
    Action<ProductInfo>? closeCallback;

    protected override void OnCreated() => btnOk.pointClick += OnCollect;

    public void Show(ProductInfo product, Action<ProductInfo>? closed)
    {
        // Leave enables the button only at its very end, so a panel that was closed earlier than
        // that would otherwise come back with a dead button.
        btnOk.enable = true;
        (_productInfo, closeCallback) = (product, closed);
        Node.Active = true;
        GameCenter.CommonAudio.PlayEffect("Purchase");
        numText.Text = Utilities.GetNumberStr(product.baseValue);
        coinIcon.Node.Active = product.productType == ProductType.Coin;
        gemIcon.Node.Active = product.productType == ProductType.Diamond;
        if (!coinIcon.Node.Active && !gemIcon.Node.Active)
            return;
        // Each part is shifted by half the width of the other. With an icon 40 wide and a number
        // 100 wide, the icon's centre goes to -50 and the number's to 20, so the pair spans -70 to
        // 70.
        Node icon = coinIcon.Node.Active ? coinIcon.Node : gemIcon.Node;
        (float iconX, float textX) = SetIconAndTxtPos(icon, numText);
        icon.LocalPosition = new(iconX, icon.LocalPosition.Y, 0);
        numText.Node.LocalPosition = new(textX, numText.Node.LocalPosition.Y, 0);
    }

    /// <summary>Where icon and number stand so that the pair is centred.</summary>
    public (float IconX, float TextX) SetIconAndTxtPos(Node icon, Label text) => (-text.PreferredSize.X / 2, icon.Rect.Width / 2);

    /// <summary>
    /// Calls back before it returns, or not at all when the screen has no balance of this kind.
    /// OnCollect counts on both: its local variable is set right after the call or stays null.
    /// </summary>
    public void GetCoinOrGemView(uint kind, Action<HightLightView> callback)
    {
        if (CurrencyTarget.OfScreen(kind) is { } view)
            callback(view);
    }

    void OnCollect(PointerData? click)
    {
        // Keeps a second press from starting another flight while this one runs.
        btnOk.enable = false;
        bool isCoins = _productInfo!.productType == ProductType.Coin;
        HightLightView? balance = null;
        SkeletonCoinFlyInfo? flight = null;
        GetCoinOrGemView(isCoins ? RewardKind.Coins : RewardKind.Gems, view => balance = view);
        if (balance != null)
        {
            balance.hightLightObj!.SetParent(flyTransform, keepPlace: true);
            Vector3 start = (isCoins ? coinIcon : gemIcon).Node.WorldPosition, end = balance.positionObj!.WorldPosition;
            // Leave gets this same object and looks for coin_fly_view on it later; that member is
            // not set here.
            flight = new()
            {
                feature_name = "ShopCoins",
                coin_type = isCoins ? SkeletonCoinFlyInfo.Coins : SkeletonCoinFlyInfo.Gems,
                start_fly_ani = SkeletonCoinFlyInfo.AtOnce,
                start_pos = start,
                end_pos = end,
                contorll_pos = CurrencyTarget.Bend(start, end),
                incrementValue = _productInfo.baseValue,
                startScale = 0.6f,
            };
            GlobalDispatcher.Dispatch(EventName.PUBLIC_CURRENCY_EFFECT, flight);
        }
        StartRoutine(Leave(balance, flight));
    }

    IEnumerator Leave(HightLightView? balance, SkeletonCoinFlyInfo? flight)
    {
        yield return new Wait(LeastSeconds);
        if (flight?.coin_fly_view is { } coins)
        {
            // Also ends when the view is destroyed in mid-flight, so the panel cannot wait for
            // coins that are gone.
            while (coins is { IsAlive: true, IsFlying: true })
                yield return null;
            yield return new Wait(CountSeconds);
        }
        WindowMotion.Leave(Node, () =>
        {
            // The balance may have been destroyed during the wait, and then there is nothing to
            // put back. The callback comes last, when the panel is hidden and its button ready, so
            // it may call Show again without these lines undoing it.
            balance?.hightLightObj.IfAlive()?.SetParent(balance.parentObj, keepPlace: true);
            btnOk.enable = true;
            Node.Active = false;
            closeCallback?.Invoke(_productInfo!);
        });
    }
}
