/*
 * Runs purchases end to end against a test server: a client orders a product, the platform's buy
 * call answers with a callback, and the player's coins tell whether the goods came. The callback
 * and the state of the payment are separate things, so the tests read the first through Buy and
 * the second through Status. An order has to exist before Buy, because its through-cargo travels
 * with the call. Late payments come in when a test moves the server's clock, not by waiting.
 */
using System.Text.Json.Nodes;
using Beaconry.Server.Platform;

namespace Server.Tests.Platform;

public class PurchaseTests
{
    /// <summary>
    /// Each row gives the platform's behaviour, the callback expected from Buy, and the payment
    /// status before and after three seconds. The callback alone proves nothing: Refused reports
    /// OnPaymentPurchaseSuccess and still ends in Fail.
    /// </summary>
    [Theory]
    [InlineData(PurchaseResult.Paid, "OnPaymentPurchaseSuccess", msg.PaymentStatus.Success, msg.PaymentStatus.Success)]
    [InlineData(PurchaseResult.PaidLate, "OnPaymentPurchaseSuccess", msg.PaymentStatus.InPayment, msg.PaymentStatus.Success)]
    [InlineData(PurchaseResult.NeverSettled, "OnPaymentPurchaseSuccess", msg.PaymentStatus.InPayment, msg.PaymentStatus.InPayment)]
    [InlineData(PurchaseResult.Refused, "OnPaymentPurchaseSuccess", msg.PaymentStatus.Fail, msg.PaymentStatus.Fail)]
    [InlineData(PurchaseResult.Cancelled, "OnPaymentPurchaseError 3104 detailed", msg.PaymentStatus.InPayment, msg.PaymentStatus.InPayment)]
    [InlineData(PurchaseResult.FailedWithoutDetail, "OnPaymentPurchaseError 3105", msg.PaymentStatus.InPayment, msg.PaymentStatus.InPayment)]
    public async Task A_purchase_is_granted_when_its_payment_comes_in(PurchaseResult result, string callback, msg.PaymentStatus atOnce, msg.PaymentStatus later)
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        // Seconds must match the clock step below. With 3 in both places, PaidLate is still
        // InPayment at the first status check and Success at the second.
        server.Game.Platform.Purchase = new() { Result = result, Seconds = 3 };
        var order = await client.Ask<msg.PaymentCanvasOrderResponse>(new msg.PaymentCanvasOrderRequest { ProductID = 6 });
        // The through-cargo is JSON text whose pid repeats the order's ID, which ties a later buy
        // call to this order.
        Assert.Equal(order.PaymentOrderID, JsonNode.Parse(order.ThroughCargo)!["pid"]!.GetValue<string>());

        Assert.Equal(callback, await Buy(client, order));
        Assert.Equal(atOnce, await Status(client, order));
        server.Clock.Pass(3);
        Assert.Equal(later, await Status(client, order));

        var player = await client.Ask<msg.PlayerResponse>(new msg.PlayerRequest());
        // Goods follow the final status, not the callback: Success adds 1,000,000 coins and 20
        // VipExp to the starting 1,000,000 and 0, and other outcomes leave both untouched.
        Assert.Equal(later == msg.PaymentStatus.Success ? (2_000_000u, 20u) : (1_000_000u, 0u), (player.Coin, player.VipExp));
    }

    [Fact]
    public async Task Paying_twice_grants_once_and_nobody_pays_for_another()
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login(), other = await server.Login("other");
        var order = await client.Ask<msg.PaymentCanvasOrderResponse>(new msg.PaymentCanvasOrderRequest { ProductID = 11 });

        // The order was made in the first client's session, so the same product and cargo sent
        // from another session must fail.
        Assert.StartsWith("OnPaymentPurchaseError", await Buy(other, order));
        // Changing the product on the test's copy makes it disagree with the cargo, which still
        // comes from the order for product 11. The right ID is put back before the real purchase.
        order.ProductID = 1;
        Assert.StartsWith("OnPaymentPurchaseError", await Buy(client, order));
        order.ProductID = 11;
        Assert.Equal("OnPaymentPurchaseSuccess", await Buy(client, order));
        // A repeated buy reports success again but must not grant again: 1,000,000 + 5,000,000
        // gives the 6,000,000 checked below, where a second grant would give 11,000,000.
        Assert.Equal("OnPaymentPurchaseSuccess", await Buy(client, order));

        // The client never asked for the result: its next login brings the coins.
        await client.LoginGame();
        Assert.Equal(6_000_000u, client.Login.Player.Coin);
        msg.UserPay pay = client.Login.Extend.Pay;
        Assert.Equal((1u, 1u, true), (pay.RechargeTimes, pay.Goods[11], pay.FirstRechageGiftBuy));
        // Once bought, product 11 cannot be ordered again; the request is refused with code 17.
        Assert.Equal(17, await client.Refused(new msg.PaymentCanvasOrderRequest { ProductID = 11 }));
    }

    [Fact]
    public async Task Billing_offers_all_that_the_store_lists()
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        // Tab 99 brings the full list to compare with billing, while tabs 0 and 1 below bring nine
        // products and one.
        var all = await client.Ask<msg.PaymentCanvasProductResponse>(new msg.PaymentCanvasProductRequest { Tab = 99 });
        JsonArray ids = [.. all.Products.Select(product => (JsonNode)product.ProductID.ToString())];
        JsonObject started = await client.Platform("startHelper", new() { ["product_ids"] = ids });
        JsonArray sold = JsonNode.Parse(started["message"]!.GetValue<string>())!.AsArray();
        Assert.Equal(all.Products.Count, sold.Count);
        // Micros are millionths of the currency unit, so 99,990,000 stands for a price of 99.99.
        Assert.Equal(99_990_000, sold[0]!["price_amount_micros"]!.GetValue<long>());

        foreach ((uint tab, int count) in new[] { (0u, 9), (1u, 1) })
        {
            var list = await client.Ask<msg.PaymentCanvasProductResponse>(new msg.PaymentCanvasProductRequest { Tab = tab });
            Assert.Equal((tab, count), (list.Tab, list.Products.Count));
        }
    }

    /// <summary>
    /// Boils the platform's answer down to one string that a test row can hold. A cancelled
    /// purchase, for example, gives "OnPaymentPurchaseError 3104 detailed".
    /// </summary>
    static async Task<string> Buy(TestClient client, msg.PaymentCanvasOrderResponse order)
    {
        JsonObject answer = await client.Platform("buy", new()
        {
            ["session"] = client.SessionKey, ["product_id"] = order.ProductID.ToString(), ["through_cargo"] = order.ThroughCargo,
        });
        string name = answer["callback_function_name"]!.GetValue<string>();
        if (answer["error"] is not { } text)
            return name;
        // The error arrives as JSON text inside a JSON string, so it has to be parsed a second
        // time before its fields can be read.
        JsonNode error = JsonNode.Parse(text.GetValue<string>())!;
        return $"{name} {error["errorCode"]}{(error["paymentError"] == null ? "" : " detailed")}";
    }

    static async Task<msg.PaymentStatus> Status(TestClient client, msg.PaymentCanvasOrderResponse order) =>
        (await client.Ask<msg.PaymentCanvasRefreshResultResponse>(new msg.PaymentCanvasRefreshResultRequest { PaymentOrderID = order.PaymentOrderID })).Status;
}
