/*
 * Opens the about page from the lobby and presses its buttons, reading the results from the host's
 * clipboard and last opened address.
 */
namespace Beaconry.Tests.Lobby;

public sealed class AboutPageTests
{
    [Fact]
    public void The_account_is_copied_and_the_button_rests_until_that_was_told()
    {
        using TestGame game = TestGame.InLobby();
        game.Open(PathName.AboutPageWindow.Address(), showMask: true);
        game.Run(0.5f);
        Assert.Equal("Version 1.0.0", game.TextOf("Panel/Version"));
        game.Click("Panel/Copy");
        Assert.Equal(game.TextOf("Panel/Player"), $"UID: {game.Host.Clipboard}");

        // Emptying the clipboard reveals whether a press copied again. The press is ignored while
        // the notice shows and works once it has gone.
        game.Host.Clipboard = "";
        game.Click("Panel/Copy");
        Assert.Equal("", game.Host.Clipboard);
        game.Run(2);
        Assert.False(game.Shows("Panel/Copied"));
        game.Click("Panel/Copy");
        Assert.NotEqual("", game.Host.Clipboard);

        game.Click("Panel/Terms");
        Assert.Contains("terms", game.Host.OpenedAddress);
        game.Click("Panel/Close");
        game.Run(0.5f);
        Assert.False(game.Shows("Panel/Copy"));
    }
}
