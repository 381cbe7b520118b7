/*
 * Checks the tools a tester works with: the panel of forced outcomes, the ride window, the frame
 * rate, the log and a button that moves with the shape of the screen. The first two tests act on a
 * running TestGame through events, clicks and keys, and let time pass with Run or RunUntil before
 * they look at the result. The other two need no lobby: one turns a GaffeSpin into a debug
 * request, the other builds a Game by hand for a given screen size.
 */
using Beaconry.Slots.Runtime;
using Beaconry.Tests;

namespace Beaconry.Slots.Tests;

public sealed class ToolTests
{
    const string Panel = "tools/forced-outcomes", Ride = "tools/ride";

    [Fact]
    public void A_tester_chooses_what_the_next_spins_bring_and_sees_it_queued()
    {
        using TestGame game = TestGame.InLobby();
        // In the lobby the event must open nothing. Half a second passes before the check, so that
        // a window opening late would still be caught.
        GlobalDispatcher.Dispatch(EventName.SHOW_DEBUG_PANEL);
        game.Run(0.5f);
        Assert.False(GameCenter.UIManager.IsWindowOpened(Panel));

        Assert.False(game.Shows("Tools/Ride"));
        Services.slotService.EnterThemeRequest(Services.slotService.ThemesTable.GetTable(60001)!);
        game.RunUntil(EventName.ENTER_THEME_RESPONSE_SUCCEED);
        GlobalDispatcher.Dispatch(EventName.SHOW_DEBUG_PANEL);
        game.RunUntil(() => GameCenter.UIManager.IsWindowOpened(Panel));
        Assert.Equal("ClearThemeStatus: 60001", game.TextOf("Clear"));
        Node freeSpins = game.Node("Rows").Children.Single(item => item.GetBelow<Label>()!.Text == "Free spins");
        game.Game.Click(freeSpins);
        game.RunUntil(() => !GameCenter.UIManager.IsWindowOpened(Panel));

        game.Click("Tools/Ride/Lying");
        game.RunUntil(() => game.Shows("Panel/View/Label"));
        Assert.Equal("rtpLevel:0\tRideID :0\tFalse", game.TextOf("View/Label"));
        Assert.Contains("hemeID :60001", Assert.Single(game.Node("Rows").Children).GetBelow<Label>()!.Text);

        game.Click("Rides/Features");
        game.RunUntil(() => !GameCenter.UIManager.IsWindowOpened(Ride));
        // Opened a second time, the window must show the choice made before it closed: RideID goes
        // from 0 to 3 and the flag from False to True.
        game.Click("Tools/Ride/Lying");
        game.RunUntil(() => game.Shows("Panel/View/Label"));
        Assert.Equal("rtpLevel:0\tRideID :3\tTrue", game.TextOf("View/Label"));

        GlobalDispatcher.Dispatch(EventName.NET_QUEST_FAILED, 1004, "the session is over");
        game.Errors.Clear();
        game.Run(0.1f);
        game.RunToLobby();
        Assert.False(GameCenter.UIManager.IsWindowOpened(Ride));
        Assert.False(game.Shows("Tools/Ride"));
    }

    [Fact]
    public void A_tester_sees_the_frame_rate_and_can_open_the_log()
    {
        using TestGame game = TestGame.InLobby();
        Assert.Equal("60 fps", game.TextOf("FrameRate"));
        game.Host.Hold(Key.F12, true);
        game.Run(0.1f);
        Assert.True(game.Shows("Log/Scroll"));
    }

    [Fact]
    public void A_forced_spin_names_stops_picks_and_extras()
    {
        using var server = new SlotReplies();
        var spin = new GaffeSpin
        {
            reelStripInfos = { new() { reelStripId = 7, stop = 21, mystery = { [11] = 3 } } },
            picks = { new() { optionID = 2, subOptionIDs = { 0, 3 } }, new() { optionID = 4 } },
            jsonInfos =
            {
                new() { key = JsonKey.ColNum, value = "05" },
                new() { key = JsonKey.IsSuper, valueType = JsonValueType.Bool, value = "true" },
                new() { key = JsonKey.Prizes, valueType = JsonValueType.List, value = "1,2" },
                new() { key = JsonKey.data, valueType = JsonValueType.String, value = "\"x\"" },
            },
        };

        msg.DebugSetRequest forced = Services.debugService.CreateDebugSet(spin, 60001);

        Assert.Equal("(7, 21, 3)", $"({forced.ReelStripsInfo[0].ID}, {forced.ReelStripsInfo[0].Stop}, {forced.ReelStripsInfo[0].Mystery[11]})");
        // The pick of option 2 gives one coordinate per sub-option, (2, 0) and (2, 3). Option 4
        // has no sub-options and adds nothing.
        Assert.Equal([(2u, 0u), (2u, 3u)], forced.Picks.Select(pick => (pick.Coordinate.X, pick.Coordinate.Y)));
        // The value "05" was given without a valueType and comes out as the number 5, without its
        // leading zero.
        Assert.Equal("""{"ColNum":5,"IsSuper":true,"Prizes":[1,2],"data":"x"}""", forced.JsonInfo);

        // An entry without a key stands for the whole JSON, so the four entries before it no
        // longer appear.
        spin.jsonInfos.Add(new SimpleJsonInfo { value = """{"scenario":"fs"}""" });
        Assert.Equal("""{"scenario":"fs"}""", Services.debugService.CreateDebugSet(spin, 60001).JsonInfo);
    }

    [Theory]
    [InlineData(1218, 562, false, true)]
    [InlineData(562, 1218, true, false)]
    [InlineData(1280, 1024, true, true)] // nearly square: the lying place is always right
    public void The_button_has_its_place_on_every_screen(int width, int height, bool portrait, bool isLying)
    {
        using var game = new Game(new HeadlessHost { Screen = new(width, height) }, AppContext.BaseDirectory) { Log = { Console = false } };
        (Node lying, Node upright) = (new("Lying"), new("Upright"));
        // The button stays inactive until both places are set. The tuple assignment below works
        // from left to right, so Active is switched on last.
        var button = new Node("Button") { Active = false };
        ChangeGaffeBtn places = button.Add<ChangeGaffeBtn>();
        (places.debugLandscapeGo, places.debugPortraitGo, button.Active) = (lying, upright, true);

        // In the third case the event says portrait and the lying place must still be chosen, so
        // the flag alone cannot decide.
        GlobalDispatcher.Dispatch(EventName.SCREEN_CHANGE, portrait);

        Assert.Equal((isLying, !isLying), (lying.Active, upright.Active));
    }
}
