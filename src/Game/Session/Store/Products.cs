using Beaconry.Session.Entities;

namespace Beaconry.Session;

/// <summary>The lists in which the server offers its products. The numbers are those of the wire.</summary>
public enum ProductListTab
{
    StoreList = 0,
    FirstRecharge = 1,

    /// <summary>Everything that can be bought, for the platform's billing.</summary>
    All = 99,
}

/// <summary>Something that the store sells for money.</summary>
public sealed class ProductInfo
{
    public ulong productId;
    public ProductType productType;

    /// <summary>In dollars.</summary>
    public float price;
    public float sales;
    public List<RewardData> rewards = [];

    /// <summary>The coins or gems that it brings.</summary>
    public ulong baseValue;
    public ulong vipExp;
    public string title = "";
    public uint limitNum;
    public long endTime;
    public uint seq;

    public static ProductInfo From(msg.PaymentProduct product) => new()
    {
        productId = product.ProductID,
        productType = (ProductType)product.ProductType,
        price = product.Price,
        sales = product.Sales,
        rewards = [.. product.Rewards.Select(RewardData.From)],
        baseValue = product.BaseValue,
        vipExp = product.VipExp,
        title = product.Title,
        limitNum = product.LimitNum,
        endTime = product.EndTime,
        seq = product.Seq,
    };
}

/// <summary>The products of one list.</summary>
public sealed class StoreProducts
{
    public List<ProductInfo> productList = [];

    public void Clear() => productList.Clear();
    public ProductInfo? GetProductInfo(ulong id) => productList.Find(product => product.productId == id);
}

/// <summary>An order of this run of the game.</summary>
/// <param name="throughCargo">The server's text about it, which goes through the platform unchanged.</param>
public sealed record PaymentOrder(ulong protductId, string paymentOrderId, string throughCargo)
{
    public PaymentStatus status = PaymentStatus.InPayment;
}
