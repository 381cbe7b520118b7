using Beaconry.Session;
using Beaconry.Tests;

namespace Beaconry.Session.Tests;

public class StartTests
{
    [Fact]
    public void A_first_start_ends_in_the_lobby_as_a_guest()
    {
        using TestGame game = TestGame.InLobby();

        Assert.Equal(5_000_000u, Services.playerService.Coin);
        Assert.Equal(Services.LoginType.Device, Services.sdkService.GetLoginType());
        Assert.True(GameCenter.UIManager.IsWindowOpened("lobby/window"));
    }
}
