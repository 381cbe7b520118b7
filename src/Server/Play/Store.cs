/*
 * Lists what is for sale, takes orders and reports how a payment stands. Order writes a PaymentNew
 * record under a fresh id, and Refresh finds it by that id and lets Billing settle it before it
 * reads the status. Nothing here credits a balance.
 */
using Beaconry.Server.Platform;
using Beaconry.Server.Storage;
using Beaconry.Server.Transport;

namespace Beaconry.Server.Play;

/// <summary>What is for sale. Coins and gems are only granted by the billing, when a payment has come in.</summary>
sealed record Product(ulong Id, uint Kind, float Price, ulong Amount, ulong VipPoints, string Title, uint Tab = Product.StoreTab)
{
    /// <summary>
    /// Product kinds have numbers of their own: gems are 2 here but 3 in Play.RewardKind, so a Kind
    /// must go through the RewardKind property before it is used in a reward.
    /// </summary>
    public const uint Coins = 1, Gems = 2;
    /// <summary>
    /// EveryTab is for requests and is not the tab of any product.
    /// </summary>
    public const uint StoreTab = 0, FirstPurchaseTab = 1, EveryTab = 99;

    public uint RewardKind => Kind == Coins ? Play.RewardKind.Coins : Play.RewardKind.Gems;

    // The client picks an item's look by its price.
    public static readonly IReadOnlyList<Product> All =
    [
        new(1, Coins, 99.99f, 120_000_000, 1_000, "Royal Vault"),
        new(2, Coins, 49.99f, 50_000_000, 500, "Golden Coffer"),
        new(3, Coins, 19.99f, 16_000_000, 200, "Lucky Chest"),
        new(4, Coins, 9.99f, 7_000_000, 100, "Coin Crate"),
        new(5, Coins, 4.99f, 3_000_000, 50, "Coin Sack"),
        new(6, Coins, 1.99f, 1_000_000, 20, "Coin Pouch"),
        new(7, Gems, 49.99f, 6_000, 500, "Gem Hoard"),
        new(8, Gems, 19.99f, 2_000, 200, "Gem Casket"),
        new(9, Gems, 4.99f, 400, 50, "Gem Purse"),
        new(11, Coins, 1.99f, 5_000_000, 20, "Welcome Pack", FirstPurchaseTab),
    ];
}

/// <summary>
/// The client names a product or an order by id, and the rest comes from Product.All or the stored
/// record.
/// </summary>
static class Store
{
    public static void Open(Routes routes, Billing billing)
    {
        routes.Add<msg.PaymentCanvasProductRequest>(Products);
        routes.Add<msg.PaymentCanvasOrderRequest>(Order);
        routes.Add<msg.PaymentCanvasRefreshResultRequest>((visit, request) => Refresh(visit, request, billing));
    }

    static msg.PaymentCanvasProductResponse Products(Visit visit, msg.PaymentCanvasProductRequest request)
    {
        // Goes along so that the client knows what was bought. The list itself is filtered by tab
        // alone, and a tab without products gives an empty one.
        msg.UserPay pay = visit.Extend.UserPay;
        return new()
        {
            Tab = request.Tab,
            Pay = pay,
            FirstRechargeMul = 1,
            Products = { Product.All.Where(product => request.Tab == Product.EveryTab || product.Tab == request.Tab).Select(Show) },
        };
    }

    /// <summary>
    /// The index counts after the filter, so Seq is the place in the list sent: the Welcome Pack,
    /// product 11, is 1 in its own tab and 10 in EveryTab.
    /// </summary>
    static msg.PaymentProduct Show(Product product, int index) => new()
    {
        ProductID = product.Id,
        ProductType = product.Kind,
        Price = product.Price,
        BaseValue = product.Amount,
        VipExp = product.VipPoints,
        Title = product.Title,
        Seq = (uint)index + 1,
        Rewards = { new msg.Reward { MainType = product.RewardKind, Value = product.Amount, Source = msg.Reward.Types.SourceType.Shop } },
    };

    static msg.PaymentCanvasOrderResponse Order(Visit visit, msg.PaymentCanvasOrderRequest request)
    {
        // An unknown id ends the request before any record is made.
        Product product = Product.All.FirstOrDefault(product => product.Id == request.ProductID)
            ?? throw Refusal.NotAllowed($"product {request.ProductID} is not for sale");
        if (product.Tab == Product.FirstPurchaseTab && visit.Extend.UserPay.FirstRechageGiftBuy)
            throw Refusal.NotAllowed("the first-purchase offer can be bought once");

        string id = Secret.New();
        // The id is new, so this creates the record. Price and kind are copied into it from the
        // product, not taken from the request.
        dbstate.PaymentNew order = visit.Record<dbstate.PaymentNew>(id);
        order.Id = id;
        order.Uid = visit.User.Uid;
        order.LtID = visit.User.LtID;
        order.ProductID = product.Id;
        order.ProductType = product.Kind;
        order.ProductPrice = product.Price;
        order.StartTime = visit.Now;
        // Id abc gives {"pid":"abc"}. The id is put in unescaped, so it must hold no quotes or
        // backslashes.
        return new() { ProductID = product.Id, PaymentOrderID = id, ThroughCargo = $$"""{"pid":"{{id}}"}""" };
    }

    static msg.PaymentCanvasRefreshResultResponse Refresh(Visit visit, msg.PaymentCanvasRefreshResultRequest request, Billing billing)
    {
        dbstate.PaymentNew order = visit.Record<dbstate.PaymentNew>(request.PaymentOrderID);
        // An id that was never ordered yields a blank record without an Id, and the answer is a
        // failed payment, not a Refusal, so the session goes on.
        if (order.Id == "")
            return new() { PaymentOrderID = request.PaymentOrderID, Status = msg.PaymentStatus.Fail };
        // Comes before the reply is built, because settling may change the Status that the reply
        // reads from the same order.
        billing.SettleIfDue(visit, order);
        return new() { PaymentOrderID = order.Id, Status = order.Status };
    }
}
