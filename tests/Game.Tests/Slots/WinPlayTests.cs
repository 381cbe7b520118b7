/*
 * Plays one forced spin at a machine for each kind of celebration, waits until the machine is idle
 * and compares the numbers on both meters with the win in the server's reply.
 */
using Beaconry.Slots;

namespace Beaconry.Tests.Slots;

public class WinPlayTests
{
    static string Coins(ulong coins) => Utilities.GetCoinStr(coins, true, false);

    [Theory]
    [InlineData("win", "")]
    [InlineData("big", "Big")]
    [InlineData("huge", "Huge")]
    [InlineData("mega", "Mega")]
    public void The_meters_end_on_the_servers_numbers_whatever_is_celebrated(string scenario, string kind)
    {
        using TestGame game = TestGame.AtMachine(coins: 1_000_000, bet: 5);
        game.Force(scenario);
        game.Click("Spin");
        // A plain win has no celebration to wait for; the others must show their own kind.
        if (kind != "")
            game.RunUntil(() => game.Game.Find<WinCelebrationWindow>() is { } window && window.view.Children.Any(show => show.Active && show.Name == kind));
        game.RunUntil(SlotsEvents.IDLE, withinSeconds: 20);
        ulong win = Services.slotService.GetSpinResultWin();
        // The bet of 5 costs 500 coins, so 1,000,000 becomes 999,500 before the win is added.
        Assert.Equal((Coins(999_500 + win), Coins(win)), (game.TextOf("Balance/Number"), game.TextOf("Scale/Number")));
    }
}
