/*
 * Opens the rules of a machine, as tabs and as pages, and checks moving through them, closing them
 * and returning to play. Three tests open a prefab alone in a bare TestGame; the last replaces it
 * with a game at a machine and goes through the menu.
 */
namespace Beaconry.Tests.Lobby;

public sealed class RulesTests : IDisposable
{
    TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Each_tab_leads_to_its_section_and_lights_up_there()
    {
        game.Open("themes/60001/rules");
        game.Run(0.3f);
        Assert.True(game.Shows("Head/Symbols/Mark"));
        game.Click("Head/Lines");
        game.Click("Head/Features"); // still on the way
        game.Run(0.4f);
        // The click on Features came during the scroll to Lines and is ignored, so the mark ends
        // at Lines.
        Assert.Equal((false, true), (game.Shows("Head/Symbols/Mark"), game.Shows("Head/Lines/Mark")));
        game.Click("Head/Symbols");
        game.Run(0.4f);
        Assert.True(game.Shows("Head/Symbols/Mark"));
    }

    [Fact]
    public void They_can_be_closed_in_a_window_that_has_become_flat()
    {
        game.Open("themes/60001/rules");
        game.Run(0.3f);
        // At 1600 by 400 the window is four times as wide as high, and the close button must still
        // take a click.
        game.Host.Screen = new(1600, 400);
        game.Run(0.1f);
        bool isClosed = false;
        SlotsEventDispatcher.AddListener(SlotsEvents.CLOSE_RULES_WINDOW, () => isClosed = true);
        game.Click("Head/Close");
        Assert.True(isClosed);
    }

    [Fact]
    public void Pages_turn_around_the_end()
    {
        game.Open("samples/rules");
        // Left is hidden on the first page at the start, yet once the pages have gone round, Left
        // works from page 1 and leads to 3.
        Assert.Equal(("1 / 3", false), (game.TextOf("Count"), game.Shows("Left")));
        foreach (string page in new[] { "2 / 3", "3 / 3", "1 / 3" })
        {
            game.Click("Right");
            // The arrow disappears while a page turns, so a second click can not start another
            // turn.
            Assert.False(game.Shows("Right"));
            game.Run(0.6f);
            Assert.Equal(page, game.TextOf("Count"));
        }
        game.Click("Left");
        game.Run(0.6f);
        Assert.Equal("3 / 3", game.TextOf("Count"));
    }

    [Fact]
    public void The_machine_makes_room_for_its_rules_and_comes_back()
    {
        game.Dispose();
        game = TestGame.AtMachine(bet: 10);
        game.Click("TopPanel/Menu");
        game.Run(1);
        game.Click("MenuList/Rules");
        game.RunUntil(() => game.Shows("Pays/Fox"));
        Assert.Equal("25,000", game.TextOf("Pays/Fox/Five/Coins"));
        game.Run(1);
        game.Click("Head/Close");
        game.RunUntil(() => !game.Shows("Pays/Fox"));
        game.Run(1);
        game.Spin();
    }
}
