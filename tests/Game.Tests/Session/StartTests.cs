/*
 * Plays whole starts of the game against a test server and breaks them at chosen points: a
 * request, the asset store, the lobby's path, the address lookup, the token. The recurring path is
 * to run until a message shows, check its text, mend the cause, answer the message and run on to
 * the lobby. The cause has to be mended before the answer, since the answer sets off the next try.
 * Game state is read through static services, so values to compare are taken before the step that
 * may change them. The choice of a server and the check of addresses are tested directly on
 * VersionFile.
 */
using Beaconry.Server.Transport;
using Beaconry.Tests;

namespace Beaconry.Session.Tests;

public class StartTests
{
    [Fact]
    public void A_first_start_ends_in_the_lobby_as_a_guest_and_the_next_as_the_same_player()
    {
        using TestGame game = TestGame.InLobby();
        // Kept before the restart, because the service is asked again afterwards and must then
        // give the same number.
        ulong id = Services.playerService.ID;

        Assert.Equal(5_000_000u, Services.playerService.Coin);
        Assert.Equal(Services.LoginType.Device, Services.sdkService.GetLoginType());
        Assert.True(GameCenter.UIManager.IsWindowOpened("lobby/window"));

        GlobalDispatcher.Dispatch(EventName.RESTART_GAME, false);
        // No frame is run between the event and this check, so the preloading window has to open
        // during the dispatch itself.
        Assert.True(PreloadingWindow.isOpened);
        game.RunToLobby();
        Assert.Equal(id, Services.playerService.ID);
    }

    /// <summary>
    /// Six steps times three answers make 18 pairs; the one skipped leaves 17 cases.
    /// </summary>
    public static TheoryData<string, string?> Failures()
    {
        TheoryData<string, string?> cases = [];
        foreach (string step in new[] { "platform/install", "version-beaconry.json", "qa-beaconry.json", "SystemSetting", "platform/login", "LoginLantrel" })
            foreach (string? answer in new[] { null, "garbage", "{}" })
                if ((step, answer) != ("version-beaconry.json", "{}")) // which is sound
                    cases.Add(step, answer);
        return cases;
    }

    [Theory]
    [MemberData(nameof(Failures))]
    public void Whatever_step_fails_the_player_can_try_again_until_it_works(string step, string? answer)
    {
        using BadLine line = new() { Spoils = step, Answer = answer };
        using TestGame game = TestGame.Started(find: line.To);

        // The line stays spoilt through the first retry, so the second message proves that a retry
        // which fails can itself be retried.
        Assert.Equal("CONNECTION LOST", game.RunToMessage());
        TryAgain();
        Assert.Equal("CONNECTION LOST", game.RunToMessage());
        // Has to come before the next answer, or the third try would fail like the two before.
        line.Spoils = null;
        TryAgain();
        // Drops what the provoked failures logged, so that only errors from the run that should
        // succeed remain.
        game.Errors.Clear();
        game.RunToLobby();

        // Only the very first login is a guest's without asking.
        void TryAgain()
        {
            game.AnswerMessage();
            // After a failed platform login the retry asks how to log in, and the start would wait
            // there without this click.
            if (step == "platform/login")
                game.Click("Guest");
        }
    }

    [Fact]
    public void When_two_things_fail_at_once_each_can_be_tried_again()
    {
        string store = Directory.CreateTempSubdirectory().FullName;
        using BadLine line = new() { Spoils = "version-beaconry.json" };
        using TestGame game = TestGame.Started(find: line.To);
        // Set right after the start and before any frame is run by the test, so the catalog is
        // missing from the first try on.
        game.Game.Assets.Remote = store; // an empty folder has no catalog

        // With both causes in place each answer must lead to another message. Four rounds are more
        // than the two failures, so neither retry may get lost behind the other.
        for (int i = 0; i < 4; i++)
        {
            Assert.Equal("CONNECTION LOST", game.RunToMessage());
            game.AnswerMessage();
        }
        line.Spoils = null;
        game.Game.Assets.Remote = null;
        game.Errors.Clear();
        // How many messages are still to come is not fixed here, so the loop answers whichever
        // shows until the login is through.
        while (!Services.tokenService.Logged)
        {
            game.Run(1);
            if (GenericTipWindow.IsShown)
                game.AnswerMessage();
            // Counts from the start of the game, so the four rounds above use up part of the 60 as
            // well.
            Assert.True(game.Game.Clock.SinceStart < 60, "the start stands still");
        }
        game.Errors.Clear();
        game.RunToLobby();
        // This overload deletes only an empty directory and throws otherwise, so nothing may have
        // been written into the store.
        Directory.Delete(store);
    }

    [Fact]
    public void A_lobby_that_does_not_come_up_can_be_tried_again()
    {
        using TestGame game = TestGame.Started();
        // The path map is reached through the settings, so the test waits for these to exist and
        // then changes the entry before the lobby is opened.
        game.RunUntil(() => game.Game.Find<GameSettings>() != null);
        Dictionary<PathName, string> map = GameSettings.PathConfig.map;
        string lobby = map[PathName.LobbyWindow];
        map[PathName.LobbyWindow] = "no/such/window";

        Assert.Equal("CONNECTION LOST", game.RunToMessage());
        // The retry looks the path up again, so the true one must be back before the message is
        // answered.
        map[PathName.LobbyWindow] = lobby;
        game.AnswerMessage();
        game.Errors.Clear();
        game.RunToLobby();
    }

    [Fact]
    public void A_server_that_appears_a_minute_later_is_found()
    {
        // The lambda captures the variable and not its value: setting it to true later changes
        // what the next lookup gets.
        bool isThere = false;
        using TestGame game = TestGame.Started(find: server => isThere ? Task.FromResult(server.Address) : throw new IOException("not yet"));
        game.RunToMessage();
        // The message stays unanswered for this minute; the server is found only by the retry that
        // follows.
        game.Run(60);

        isThere = true;
        game.AnswerMessage();
        game.RunToLobby();
    }

    [Fact]
    public void Maintenance_can_be_waited_for_and_an_old_version_must_be_updated()
    {
        using TestGame game = TestGame.Started();
        // Both flags are set, yet maintenance must be told first. The update window is due only
        // once maintenance is over and the message has been answered.
        game.Server!.Settings.Maintenance = game.Server.Settings.ForceUpdate = true;
        Assert.Equal("Undergoing Maintenance", game.RunToMessage());

        game.Server.Settings.Maintenance = false;
        game.AnswerMessage();
        game.RunUntil(() => ForceUpdateWindow.Instance.view.Active);
        game.Run(1);
        Assert.Equal("A new version is ready", game.TextOf("Update/View/Panel/Ribbon/Title"));
        game.Click("View/Panel/Update");
        // The button has two effects, checked on the host: the address is opened and the game
        // quits.
        Assert.Equal("https://example.invalid/", game.Host.OpenedAddress);
        Assert.True(game.Host.HasQuit);
    }

    /// <summary>
    /// The client is 1.4.2 in each row. In the first, 1.5.0 starts too high and the open range at
    /// index 2 beats 1.0.0-1.9.9. In the second, 1.0.0-1.4.0 wins as the highest end, although
    /// 1.4.2 lies past it. A range may start exactly at the client's version, and -1 means that
    /// none fits.
    /// </summary>
    [Theory]
    [InlineData("1.5.0 1.0.0-1.9.9 1.0.0", 2)] // the first without an upper bound
    [InlineData("1.0.0-1.2.0 1.0.0-1.4.0 1.0.0-1.3.0", 1)] // otherwise the one that reaches furthest
    [InlineData("1.4.2", 0)]
    [InlineData("1.5.0", -1)]
    [InlineData("", -1)]
    public void The_server_that_serves_this_version_is_chosen(string servers, int chosen)
    {
        // A range without a dash gets null as its upper bound. The index goes into the address,
        // which lets the assertion tell which entry was chosen; an empty string gives an empty
        // list.
        List<ServerInfo> list = [.. servers.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((range, i) =>
            new ServerInfo(range.Split('-')[0], range.Split('-').ElementAtOrDefault(1), $"http://{i}/", false, false))];
        VersionFile file = new(list, null);
        if (chosen < 0)
            Assert.Throws<FormatException>(() => file.Choose("1.4.2"));
        else
            Assert.Equal($"http://{chosen}/", file.Choose("1.4.2").url);
    }

    [Fact]
    public void An_address_that_is_no_web_page_is_never_opened()
    {
        using TestGame game = new();
        foreach (string address in new[] { "file:///etc/passwd", "/usr/bin/true", "steam://run/1", "" })
            Assert.False(VersionFile.IsWebAddress(address), address);
    }

    [Fact]
    public void A_short_token_is_renewed_for_as_long_as_the_game_runs()
    {
        using TestGame game = TestGame.Started();
        // Set before the login, so the very first token is already a short one.
        game.Server!.Settings.TokenLife = 30;
        game.RunToLobby();
        game.Run(300);

        // 12 to 16 renewals in 300 seconds are one every 19 to 25, which is before a life of 30
        // runs out.
        Assert.InRange(game.Lines.Count(line => line.StartsWith("c_token_refresh_suc")), 12, 16);
        Assert.True(Services.tokenService.Logged);

        // Also when one of the renewals is lost altogether: the player logs in again, and it goes on.
        game.Server.Faults.Add(new Fault { Match = "msg.RefreshRequest", Drop = true, Count = 3 });
        game.RunToMessage();
        game.AnswerMessage();
        game.Errors.Clear();
        game.RunToLobby();
        // The lines pile up over the whole game, so only the difference to this count belongs to
        // the next minute.
        int before = game.Lines.Count(line => line.StartsWith("c_token_refresh_suc"));
        game.Run(60);
        Assert.InRange(game.Lines.Count(line => line.StartsWith("c_token_refresh_suc")) - before, 2, 4);
    }

    [Fact]
    public void Who_does_nothing_for_a_quarter_of_an_hour_starts_anew()
    {
        using TestGame game = TestGame.InLobby();
        // Twice 890 seconds with a click between: each stretch stays below the 900 of a quarter of
        // an hour, though together they are 1,780. So the click must restart the count, and 20
        // more seconds bring it to 910.
        game.Run(890, frame: 0.1f);
        game.Click("Portrait");
        game.Run(890, frame: 0.1f);
        Assert.False(PreloadingWindow.isOpened);
        game.Run(20, frame: 0.1f);
        Assert.Contains("Token status : TOO_LONG_UNACTIVE", game.Lines);
        game.RunToLobby();
    }
}
