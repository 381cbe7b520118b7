/*
 * Checks profile changes through a running test server: renaming, favourite machines and finished
 * guide steps. Each test logs a client in, sends the change, and reads it back by another request
 * or a new login, so that the direct reply is not the only evidence.
 */
namespace Server.Tests.Play;

public class ProfileTests
{
    /// <summary>
    /// A null name means that the wish is refused. Outer spaces are trimmed, while an empty name,
    /// one of 21 characters and one with a line break are turned down.
    /// </summary>
    [Theory]
    [InlineData("  Ann  ", "Ann")]
    [InlineData("", null)]
    [InlineData("123456789012345678901", null)]
    [InlineData("An\nn", null)]
    public async Task A_name_that_is_not_allowed_leaves_the_old_one(string wish, string? name)
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        var renamed = await client.Ask<msg.RenameResponse>(new msg.RenameRequest { Name = wish });
        // A refused wish still gets a normal reply, which carries the old name.
        Assert.Equal(name ?? client.Login.Player.Name, renamed.Name);
        Assert.Equal(renamed.Name, (await client.Ask<msg.PlayerResponse>(new msg.PlayerRequest())).Name);
    }

    [Fact]
    public async Task Favourites_and_finished_guides_are_there_at_the_next_login()
    {
        await using TestServer server = await TestServer.Start();
        TestClient client = await server.Login();
        var profile = await client.Ask<msg.ProfileResponse>(new msg.ProfileRequest());
        Assert.Equal((2, "Dec 2026"), (profile.Themes.Count, profile.RegisterDate));

        var marked = await client.Ask<msg.MarkFavouriteResponse>(new msg.MarkFavouriteRequest { ThemeList = { [60001] = true, [1] = true } });
        // ID 1 is marked too but does not come back, so the reply lists what was accepted rather
        // than what was asked.
        Assert.Equal([60001], marked.ThemeList.Keys);
        // The same step goes twice in one packet; the login below must list it once.
        await client.Send(client.Packet(new msg.FtueStepRequest { FtueStep = 101 }, new msg.FtueStepRequest { FtueStep = 101 }));

        await client.LoginGame();
        Assert.Equal([60001], client.Pushed<msg.ThemeListResponse>().List.Where(theme => theme.Favourite).Select(theme => theme.ID));
        Assert.Equal([101u], client.Login.Extend.FtueSteps);
    }
}
