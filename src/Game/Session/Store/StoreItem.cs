/*
 * Draws one pack of the store and reports a press on it. Assigning productInfo stores the product
 * and calls Refresh, which derives skin, picture and texts from its kind, price and value. A press
 * hands the stored product to clickCallback. Without a product, Refresh keeps the present look and
 * a press does nothing.
 */
using System.Globalization;
using Beaconry.Session.Entities;
using Beaconry.Ui;

namespace Beaconry.Session;

/// <summary>How a product looks from a price on.</summary>
public sealed class StorePicture
{
    public ProductType kind;
    public float from;

    /// <summary>A picture of the slot "goods".</summary>
    public string picture = "";
}

/// <summary>One pack in the store.</summary>
public sealed class StoreItem : Component
{
    /// <summary>Has a look for each kind and size of pack, in the order of <see cref="GetSkinIndex"/>.</summary>
    public SkeletonView skeletonGraphic = null!;

    /// <summary>From the cheapest up.</summary>
    public List<StorePicture> pictures = [];
    public Label? titleText, numText, priceText;
    public GameButton? btn;

    /// <summary>On the largest pack of coins.</summary>
    public Node? MaxValueTxt;
    public Action<ProductInfo>? clickCallback;

    ProductInfo? _productInfo;

    public ProductInfo? productInfo
    {
        get => _productInfo;
        set
        {
            _productInfo = value;
            Refresh();
        }
    }

    protected override void OnCreated() => btn?.pointClick += OnClick;

    void OnClick(PointerData? click)
    {
        if (_productInfo == null)
            return;
        SdkService.TraceData("c_store_item", new() { ["id"] = _productInfo.productId.ToString(CultureInfo.InvariantCulture) });
        // Dispatched ahead of the callback, so the mask has been asked for before a purchase can
        // begin.
        GlobalDispatcher.Dispatch(EventName.SET_STORE_MASK_VISIBLE, true);
        clickCallback?.Invoke(_productInfo);
    }

    public void Refresh()
    {
        if (_productInfo == null)
            return;
        skeletonGraphic.SkinIndex = GetSkinIndex();
        // Takes the last match, hence the rising order of the pictures. With coin looks from 0, 5
        // and 20, a price of 9.99 matches the first two and gets the one from 5. With no match the
        // slot keeps its picture.
        if (pictures.FindLast(look => look.kind == _productInfo.productType && look.from <= _productInfo.price) is { } look)
            skeletonGraphic.Slot("goods")?.Shown = look.picture;
        titleText?.Text = _productInfo.title;
        numText?.Text = Utilities.GetNumberStr(_productInfo.baseValue);
        // The invariant culture gives a decimal point on every device: 4.99 becomes "$4.99" and 5
        // becomes "$5".
        priceText?.Text = string.Create(CultureInfo.InvariantCulture, $"${_productInfo.price:G7}");
    }

    /// <summary>
    /// Also switches MaxValueTxt, so it is more than a lookup. Prices must equal the listed floats
    /// exactly: a coin pack at 19.99 gives 2, one at 49.99 falls through to 1, and no product gives
    /// 0.
    /// </summary>
    public int GetSkinIndex()
    {
        MaxValueTxt?.Active = _productInfo is { productType: ProductType.Coin, price: 99.99f };
        return (_productInfo?.productType, _productInfo?.price) switch
        {
            (ProductType.Coin, 99.99f) => 3,
            (ProductType.Coin, 19.99f) => 2,
            (ProductType.Coin, _) => 1,
            (ProductType.Diamond, 49.99f) => 6,
            (ProductType.Diamond, 19.99f) => 5,
            (ProductType.Diamond, _) => 4,
            _ => 0,
        };
    }
}
