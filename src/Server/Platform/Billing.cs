/*
 * Carries out a purchase in two steps: Buy checks the order and marks it as paid, and SettleIfDue
 * grants the goods once the order's EndTime has come. The order is a record of the player, found
 * by the id inside the cargo text. SettleIfDue changes the visit but doesn't save it, so its
 * caller must, as Buy does.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Beaconry.Server.Play;

namespace Beaconry.Server.Platform;

public sealed class PaymentError(long code, bool detail) : Exception($"payment error {code}")
{
    public long Code => code;

    /// <summary>Whether the client is told which purchase failed.</summary>
    public bool Detail => detail;

    public const long Cancelled = 3104, Failed = 3105;
}

/// <summary>Takes payments that cost nothing. The only place that settles an order, and it settles each one once.</summary>
sealed class Billing(House house)
{
    const string Paid = "paid";

    /// <param name="ltid">The account of the session that pays.</param>
    /// <param name="cargo">The order's text from the game server, which names its id.</param>
    public void Buy(string ltid, string productId, string cargo, PurchaseChoice choice) => house.Database.Transact(() =>
    {
        long player = house.Database.Value<long?>("SELECT id FROM player WHERE ltid = @0", ltid)
            ?? throw new PaymentError(PaymentError.Failed, detail: true);
        Visit visit = house.Visit(player);
        dbstate.PaymentNew order = visit.Record<dbstate.PaymentNew>(OrderId(cargo));
        // The cargo must name an order of this player for this very product.
        if (order.Id == "" || order.ProductID.ToString() != productId)
            throw new PaymentError(PaymentError.Failed, detail: true);
        // Paid before, and the answer was lost on its way.
        if (order.Status == msg.PaymentStatus.Success || order.PayInfo == Paid)
            return 0;
        if (order.Status != msg.PaymentStatus.InPayment)
            throw new PaymentError(PaymentError.Failed, detail: true);

        switch (choice.Result)
        {
            case PurchaseResult.Paid:
            case PurchaseResult.PaidLate:
                order.PayInfo = Paid;
                // PaidLate with 3 seconds at time 1000 sets 1003, so the next line grants nothing
                // yet. Paid sets 1000 and settles at once.
                order.EndTime = visit.Now + (choice.Result == PurchaseResult.PaidLate ? choice.Seconds : 0);
                SettleIfDue(visit, order);
                break;
            case PurchaseResult.Refused: order.Status = msg.PaymentStatus.Fail; break;
            case PurchaseResult.NeverSettled: break;
            // The throwing cases leave before Save with the order untouched and still in payment,
            // so it can be tried again.
            case PurchaseResult.Cancelled: throw new PaymentError(PaymentError.Cancelled, detail: true);
            case PurchaseResult.Failed: throw new PaymentError(PaymentError.Failed, detail: true);
            case PurchaseResult.FailedWithoutDetail: throw new PaymentError(PaymentError.Failed, detail: false);
        }
        visit.Save();
        return 0;
    });

    /// <summary>Grants what has been paid for, once the payment has come in.</summary>
    public void SettleIfDue(Visit visit, dbstate.PaymentNew order)
    {
        if (order.Status != msg.PaymentStatus.InPayment || order.PayInfo != Paid || order.EndTime > visit.Now)
            return;
        // Set before the credits: a second call then stops at the check above and grants nothing
        // twice.
        order.Status = msg.PaymentStatus.Success;
        order.IsAward = 1;
        order.AwardTime = visit.Now;

        // First throws for an unknown id, so a product must stay in the list while orders for it
        // are open.
        Product product = Product.All.First(product => product.Id == order.ProductID);
        Ledger.Credit(visit, product.RewardKind, product.Amount);
        Ledger.Credit(visit, RewardKind.VipPoints, product.VipPoints);

        msg.UserPay pay = visit.Extend.UserPay;
        pay.Goods[product.Id] = pay.Goods.GetValueOrDefault(product.Id) + 1;
        pay.RechargeTimes++;
        // Counted in hundredths: a price of 4.99 adds 499. Without rounding, the cast could cut a
        // float just below 499 to 498.
        pay.RechargeMoney += (ulong)MathF.Round(product.Price * 100);
        if (product.Kind == Product.Coins)
            pay.RechargeCoins += product.Amount;
        else
            pay.RechargeGems += product.Amount;
        // Once true, it stays true whatever is bought later.
        pay.FirstRechageGiftBuy |= product.Tab == Product.FirstPurchaseTab;
    }

    static string OrderId(string cargo)
    {
        try
        {
            // {"pid": "7"} gives "7". A missing pid gives "", and so does the number 7, for which
            // GetValue throws InvalidOperationException. Buy refuses an order whose id is empty.
            return JsonNode.Parse(cargo)?["pid"]?.GetValue<string>() ?? "";
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            return "";
        }
    }
}
