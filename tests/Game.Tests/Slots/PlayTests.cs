/*
 * Plays complete spins against the game's server with forced results and compares the reels on
 * screen, the coins and the number of symbols with what is expected. The rows are read from the
 * slot service, so the screen is checked against the server's reply and not against fixed symbols.
 */
using Beaconry.Slots.Runtime;
using Beaconry.Tests;

namespace Beaconry.Slots.Tests;

/// <summary>Whole spins, as a player sees them.</summary>
public sealed class PlayTests
{
    [Fact]
    public void Reels_land_where_the_server_says_and_the_win_is_paid()
    {
        using TestGame game = TestGame.AtMachine(coins: 1_000_000, bet: 5);
        game.Force("none", "win");

        game.Spin();
        // A spin costs 500 at this bet, so two leave 999,000 before the win.
        Assert.Equal(999_500u, Services.playerService.Coin);
        Assert.Equal(ServerRows(), game.Rows);

        game.Spin();
        ulong win = Services.slotService.GetSpinResultWin();
        Assert.True(win > 0);
        Assert.Equal(999_000 + win, Services.playerService.Coin);
        Assert.Equal(ServerRows(), game.Rows);
    }

    [Fact]
    public void A_machine_opens_with_all_symbols_that_it_will_need()
    {
        using TestGame game = TestGame.AtMachine(coins: 1_000_000, bet: 1);
        // Counts inactive symbols as well, so one that is created during a spin and then hidden
        // would show up.
        int Symbols() => game.Machine.Node.GetAllBelow<Symbol>(inactiveToo: true).Count;
        int symbols = Symbols();
        for (int spin = 0; spin < 15; spin++)
        {
            game.Force("none");
            game.Spin();
        }
        Assert.Equal(symbols, Symbols());
    }

    static IEnumerable<string> ServerRows()
    {
        // The reply lists symbols by reel, and this turns them into rows from top to bottom.
        var reels = Services.slotService.GetReelInfoList()!;
        return Enumerable.Range(0, reels[0].SymbolInfoList.Count).Select(row => string.Join(' ', reels.Select(reel => reel.SymbolInfoList[row].SymbolID)));
    }
}
