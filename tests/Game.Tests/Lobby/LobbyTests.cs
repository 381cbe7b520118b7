/*
 * Follows the player through the lobby: which machines let them in, how favourites and sorting
 * behave, and how entering a machine succeeds, fails or leads back. The tests find tiles by the
 * name written on them, press their buttons and wait on conditions, since tiles and machines
 * appear over several frames. Some also change the shared Services, the path table or the server's
 * faults, to bring about a state that clicks alone would not reach.
 */
using Beaconry.Lobby;
using Beaconry.Server;

namespace Beaconry.Tests.Lobby;

public sealed class LobbyTests : IDisposable
{
    const string Wood = "LANTERN WOOD", Honey = "HONEY HOLLOW", Jade = "Jadebell", Frost = "FROSTPIP";

    /// <summary>
    /// Not readonly, because the favourites test puts another game here; Dispose then ends
    /// whichever one the field holds.
    /// </summary>
    TestGame game = TestGame.InLobby(NewPlayer.Fresh);

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Searched anew on each use, so tiles that were rebuilt or sorted are seen as they stand now.
    /// </summary>
    List<LobbyIcon> Tiles => game.Node("Machines/Tiles").GetAllBelow<LobbyIcon>();

    static string NameOf(LobbyIcon tile) => tile.Node.Find("Tile/Name")!.Get<Label>()!.Text;

    /// <summary>
    /// Waits until a tile bears the name, then demands exactly one, so a doubled tile fails the
    /// test here.
    /// </summary>
    LobbyIcon Tile(string name)
    {
        game.RunUntil(() => Tiles.Exists(tile => NameOf(tile) == name));
        return Tiles.Single(tile => NameOf(tile) == name);
    }

    /// <summary>
    /// Lets 0.6 s pass before the click, which keeps two presses in a row at least that far apart.
    /// </summary>
    void Press(Node node)
    {
        game.Run(0.6f);
        game.Game.Click(node);
    }

    [Fact]
    public void Only_what_can_be_played_lets_the_player_in()
    {
        Assert.False(Tile(Wood).isLocked);
        Assert.Equal("UNLOCK AT\nLEVEL 2", Tile(Honey).lockText.Text);
        Assert.Equal("COMING\nSOON!", Tile(Frost).lockText.Text);
        foreach (string closed in new[] { Honey, Jade, Frost })
        {
            Press(Tile(closed).enterBtn.Node);
            game.Run(0.3f);
            Assert.True(Tile(closed).lockTips.Node.Active);
        }
        // Pressing a closed tile shows its tip but must not be logged as an entry.
        Assert.DoesNotContain("c_g_enter_click", string.Concat(game.Lines));

        Services.playerService.Level = 2;
        // The level alone is not enough in this test: handing the tile its own data again makes it
        // judge its lock anew.
        Tile(Honey).SetData(Tile(Honey).tbl!);
        Assert.False(Tile(Honey).isLocked);
    }

    [Fact]
    public void A_machine_to_come_counts_down_to_its_day()
    {
        LobbyIcon jade = Tile(Jade);
        game.Run(1.1f);
        Assert.True(jade.day2UnlockRoot.Active);
        Assert.False(jade.lockIcon.Active);

        // 3,600 seconds ahead reads as 01:00:00. The tile picks up the changed time by itself
        // within a tenth of a second, without SetData.
        jade.tbl!.StartTime = Services.ServerTime + 3_600;
        game.Run(0.1f);
        Assert.Equal("01:00:00", jade.day2UnlockTime.Text);
        // 360,000 seconds are 100 hours; at that distance a sentence takes the place of the clock.
        jade.tbl.StartTime = Services.ServerTime + 360_000;
        jade.SetData(jade.tbl);
        game.Run(0.1f);
        Assert.Equal((false, "COME BACK TOMORROW TO PLAY!"), (jade.day2UnlockRoot.Active, jade.lockText.Text));
        // With no time left the countdown goes away, but the machine stays locked: reaching the
        // day does not open it by itself.
        jade.tbl.StartTime = Services.ServerTime;
        game.Run(0.1f);
        Assert.Equal((false, true, "COMING\nSOON!"), (jade.day2UnlockRoot.Active, jade.isLocked, jade.lockText.Text));
    }

    [Fact]
    public void The_server_remembers_a_favourite_and_it_can_stand_first()
    {
        // The first game has to end before the next starts, as both are reached through the same
        // static Services.
        game.Dispose();
        game = TestGame.InLobby();
        List<gen.msg.MarkFavouriteResponse> answers = [];
        GlobalDispatcher.AddListener<NetEventData>(EventName.NetEvent, data =>
        {
            if (data.ResData is gen.msg.MarkFavouriteResponse answer)
                answers.Add(answer);
        });
        Press(Tile(Honey).favouriteBtn.Node);
        Press(Tile(Wood).favouriteBtn.Node);
        Press(Tile(Wood).favouriteBtn.Node);
        game.Run(2.5f);
        // Three presses come back as one answer. Wood (60001) was switched on and off again and so
        // ends false, while Honey (60002) ends true; ordering by key makes the comparison
        // independent of the answer's order.
        Assert.Equal([new(60001, false), new(60002, true)], Assert.Single(answers).ThemeList.OrderBy(theme => theme.Key));

        game.Click("Sort/Favourites");
        game.Run(0.3f);
        game.Click("Sort/New"); // too early
        game.Run(1);
        Assert.Equal([Honey, Wood], Tiles.Take(2).Select(NameOf));

        // The restart forces a new login, so the marks checked afterwards have to come from what
        // the server kept.
        GlobalDispatcher.Dispatch(EventName.RESTART_GAME, false);
        game.RunUntil(() => !Services.tokenService.Logged);
        game.RunToLobby();
        Assert.True(Tile(Honey).favourite.Enabled);
        Assert.False(Tile(Wood).favourite.Enabled);
    }

    [Fact]
    public void Two_taps_lead_into_one_machine_and_home_leads_back()
    {
        game.Run(1);
        Press(Tile(Wood).enterBtn.Node);
        // Asks for the same machine a second time while the press is being handled. A single
        // preload line in the log proves that just one entry began.
        GlobalDispatcher.Dispatch(EventName.LOBBY_ENTER_SLOTS, 60001);
        game.RunUntil(SlotsEvents.IDLE, withinSeconds: 30);
        game.Run(1.5f);
        Assert.False(game.Shows("Machines/Tiles"));
        Assert.Single(game.Lines, line => line.Contains("c_g_preload_start"));

        game.Click("TopPanel/Home");
        game.RunUntil(() => game.Shows("Machines/Tiles"), withinSeconds: 20);
        game.Run(2);
        // Coming home must rebuild the list once; tiles left from before would raise the count
        // above 12.
        Assert.Equal(12, Tiles.Count);
        Press(Tile(Wood).enterBtn.Node);
        game.RunUntil(SlotsEvents.IDLE, withinSeconds: 30);
    }

    [Fact]
    public void A_machine_that_can_not_be_loaded_leaves_the_player_in_the_lobby()
    {
        Dictionary<PathName, string> paths = GameSettings.PathConfig.map;
        (string path, paths[PathName.SlotsPath]) = (paths[PathName.SlotsPath], "themes/{0}/nowhere");
        Press(Tile(Wood).enterBtn.Node);
        Assert.Equal("LOAD FAILED", game.RunToMessage());
        game.AnswerMessage();
        game.Errors.Clear();
        game.Run(2);
        Assert.True(game.Shows("Machines/Tiles"));
        Assert.False(game.Shows("BottomPanel/Spin"));

        paths[PathName.SlotsPath] = path;
        Press(Tile(Wood).enterBtn.Node);
        game.RunUntil(SlotsEvents.IDLE, withinSeconds: 30);
    }

    [Fact]
    public void A_machine_that_the_server_does_not_open_leaves_nothing_over_the_lobby()
    {
        // Three faults use up the attempts the client makes for one request, so the player gets
        // the message; a fourth attempt would have been answered.
        game.Server!.Faults.Add(new() { Match = "msg.ThemeEntryRequest", Status = 502, Count = 3 });
        Press(Tile(Wood).enterBtn.Node);
        Assert.Equal("CONNECTION LOST", game.RunToMessage());
        game.AnswerMessage();
        game.Errors.Clear();
        game.RunToLobby();
        Press(Tile(Wood).enterBtn.Node);
        game.RunUntil(SlotsEvents.IDLE, withinSeconds: 30);
    }

    [Fact]
    public void A_jackpot_grows_by_what_it_gains_in_a_second_at_any_frame_rate()
    {
        LobbyIcon wood = Tile(Wood);
        game.Run(1.5f);
        ulong before = wood.jackpotTxt!.TargetValue;
        game.Run(10);
        // Ten seconds bring about 42,000, or 4,200 a second, with 100 either way for frames that
        // do not end exactly on the second.
        Assert.InRange(wood.jackpotTxt.TargetValue - before, 41_900ul, 42_100ul);
    }
}
