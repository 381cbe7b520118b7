/*
 * Buys from the store in a running game and checks what the player sees until the thanks window or
 * a notice comes up. A test opens the store, tells the server's platform how the next purchase
 * shall end, and only then clicks an item. The paying overlay marks a purchase under way: it must
 * stay while coins are awaited and go once the purchase has ended, well or badly.
 */
using Beaconry.Server.Platform;

namespace Beaconry.Tests.Session;

public sealed class StoreTests : IDisposable
{
    /// <summary>
    /// Names of two items in the list, also used as the first part of the paths to their texts and
    /// badges.
    /// </summary>
    const string Royal = "0-1", Pouch = "5-6";

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so each starts in a lobby of its
    /// own, and Dispose ends that game.
    /// </summary>
    readonly TestGame game = TestGame.InLobby();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Call it once from the lobby; it returns with the goods on show and a second more played.
    /// </summary>
    void OpenStore()
    {
        game.Run(0.6f);
        game.Click("Coins/Store");
        game.RunUntil(() => game.Shows("Panel/Goods"));
        game.Run(1);
    }

    /// <summary>
    /// Looks at the screen anew on each read, so it can serve as a condition to run until.
    /// </summary>
    bool IsPaying => game.Shows("Paying");

    [Fact]
    public void What_was_bought_flies_to_the_balance()
    {
        OpenStore();
        Assert.Equal("Royal Vault 120,000,000 $99.99", $"{game.TextOf($"{Royal}/Title")} {game.TextOf($"{Royal}/Well")} {game.TextOf($"{Royal}/Price")}");
        Assert.True(game.Shows($"{Royal}/Best"));
        Assert.False(game.Shows("1-2/Best"));

        game.Click(Royal);
        Assert.True(IsPaying);
        game.RunUntil(() => game.Shows("Thanks/Panel/Collect"));
        Assert.False(IsPaying);
        game.Run(1);
        game.Click("Thanks/Panel/Collect");
        // The second click must not pay again: 5,000,000 from the start and 120,000,000 bought
        // make 125,000,000, not 245,000,000.
        game.Click("Thanks/Panel/Collect");
        game.RunUntil(() => !game.Shows("Thanks"));
        Assert.Equal("125,000,000", game.TextOf("Coins/Amount"));

        game.Click("Panel/Close");
        game.RunUntil(() => !game.Shows("Panel/Goods"));
        game.Run(1);
        // Asked again with the store closed, and then of the service, so that the shown and the
        // held balance agree.
        Assert.Equal("125,000,000", game.TextOf("Coins/Amount"));
        Assert.Equal(125_000_000ul, Services.playerService.Coin);
    }

    [Theory]
    [InlineData(PurchaseResult.Cancelled, null)]
    [InlineData(PurchaseResult.Failed, "did not go through")]
    [InlineData(PurchaseResult.FailedWithoutDetail, "did not go through")]
    [InlineData(PurchaseResult.Refused, "did not go through")]
    [InlineData(PurchaseResult.NeverSettled, "takes long")]
    public void A_purchase_that_fails_gives_the_store_back(PurchaseResult result, string? notice)
    {
        OpenStore();
        game.Server!.Platform.Purchase = new() { Result = result };
        game.Click(Pouch);
        game.RunUntil(() => !IsPaying, withinSeconds: 15);
        // A cancelled purchase has no notice: the player chose it, so no message may show at all.
        if (notice != null)
        {
            game.RunToMessage(2);
            Assert.Contains(notice, GenericTipWindow.Instance.centerTip.Text);
            game.AnswerMessage();
        }
        Assert.False(GenericTipWindow.IsShown);
        // Removes only the errors this failure is expected to log; others stay in the list.
        game.Errors.RemoveAll(error => error.Contains("OnPurchaseError"));

        // The platform's answer is not set again, so the test counts on the bad result having been
        // used up by the first purchase.
        game.Click(Pouch);
        game.RunUntil(() => game.Shows("Thanks/Panel/Collect"));
    }

    [Fact]
    public void Coins_that_come_late_are_waited_for()
    {
        OpenStore();
        game.Server!.Platform.Purchase = new() { Result = PurchaseResult.PaidLate, Seconds = 4 };
        game.Click(Royal);
        game.Run(3);
        // Three of the four seconds are over, so the purchase must still be open.
        Assert.True(IsPaying);
        game.RunUntil(() => game.Shows("Thanks/Panel/Collect"));
    }

    [Fact]
    public void Billing_that_failed_to_start_is_tried_again_with_the_purchase()
    {
        OpenStore();
        game.Server!.Platform.BillingError = 3001;
        Services.storeService.RequestProductList(ProductListTab.All);
        // The failure has to be complete before the click, which then has to start billing again
        // by itself.
        game.RunUntil(() => Services.storeService.sdkPaymentStep == SdkPaymentStep.InitError);
        game.Errors.Clear();
        game.Click(Royal);
        game.RunUntil(() => game.Shows("Thanks/Panel/Collect"));
    }

    [Fact]
    public void A_list_that_somebody_else_asked_for_ends_no_purchase()
    {
        OpenStore();
        game.Server!.Platform.Purchase = new() { Result = PurchaseResult.PaidLate, Seconds = 3 };
        game.Click(Royal);
        game.Run(1);
        // A product list arrives one second into a purchase of three. At two seconds it must still
        // be open, and it ends only with its own coins.
        GameCenter.UIPaymentCtrl!.SyncStoreList(null);
        game.Run(1);
        Assert.True(IsPaying);
        game.RunUntil(() => game.Shows("Thanks/Panel/Collect"));
    }
}
