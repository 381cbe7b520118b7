/*
 * Checks the bars, meters, spin button and menu around a slot machine by driving hud.App and
 * reading what the nodes then show. A test calls a method or dispatches an event, lets game time
 * pass with Game.Run, and looks up nodes or their text by path. Animations move only while that
 * time runs, so the seconds between two steps decide whether a roll or fade is under way or over.
 * xUnit builds a new instance for each case, so the HudGame and what a test changes on it are not
 * shared between cases.
 */
using Beaconry.Slots.Entities;
using Beaconry.Ui;

namespace Beaconry.Tests.Lobby;

public sealed class HudTests : IDisposable
{
    readonly HudGame hud = new();

    public void Dispose() => hud.Dispose();

    TestGame Game => hud.Game;
    Node Top => hud.Window.topPanel;
    Node Bottom => hud.Window.bottomPanel;

    // ---- bars ----

    [Fact]
    public void Bars_make_room_for_a_feature_and_come_back_as_they_were()
    {
        Graphic veil = Game.Node("BottomPanel/Bar").Get<Graphic>()!;
        veil.Alpha = 0.5f;
        // Registers 0.5 as the alpha this graphic has to return to. The last two assertions
        // compare it with Win, which gets no entry here and has to come back at 1.
        hud.Window.transparentGraphics[veil] = veil.Color;

        hud.App.FreeEnterStart();
        Game.Run(0.5f);
        // The bars are already on their way out or gone. If this second request took the present
        // alpha as the one to restore, the veil would come back fainter than 0.5.
        GlobalDispatcher.Dispatch(EventName.UI_FADE_OUT, 0.2f); // a dialog asks for the same
        Game.Run(1);
        Assert.False(Top.Active || Bottom.Active);

        hud.App.FreeEnterEnd();
        Game.Run(1.1f);
        Assert.True(Top.Active && Bottom.Active);
        Assert.Equal(0.5f, veil.Alpha, 3);
        Assert.Equal(1, Game.Node("BottomPanel/Win").Get<Graphic>()!.Alpha);
    }

    [Fact]
    public void The_lower_bar_stays_away_from_a_pick_bonus()
    {
        hud.App.PickEnterEnd(); // a bonus that goes on after a restart has no start
        Assert.True(Top.Active);
        Assert.False(Bottom.Active);

        hud.App.PickExitStart();
        Game.Run(1.1f);
        // The start of the exit takes the upper bar away as well, so for a while neither is there;
        // PickExitEnd then brings back both, though no PickEnterStart ever ran.
        Assert.False(Top.Active);
        hud.App.PickExitEnd();
        Game.Run(1.1f);
        Assert.True(Top.Active && Bottom.Active);
    }

    [Theory]
    [InlineData(1218, 562)]
    [InlineData(1024, 768)]
    [InlineData(1700, 640)]
    public void Every_button_is_in_reach_on_screens_of_all_shapes(int width, int height)
    {
        // The shapes run from 1024 by 768, about 1.33 times as wide as high, through 1218 by 562,
        // about 2.17, to 1700 by 640, about 2.66. The short run after it gives the layout time to
        // follow the new size.
        Game.Host.Screen = new(width, height);
        Game.Run(0.1f);
        foreach (string button in new[] { "TopPanel/Home", "TopPanel/Menu", "BottomPanel/Store", "Bet/List", "Bet/Plus", "Base/Max", "BottomPanel/Spin", "Base/Auto" })
            Assert.True(Game.Game.Pointer.Reaches(Game.Node(button)), button);
        // Reaching the buttons is not enough: the lower bar must also end at the screen's right
        // edge, compared in whole pixels.
        Assert.Equal(width, Right(Game.Node("BottomPanel/Bar")), 0);
    }

    /// <summary>
    /// Takes the node's far corner into the world, keeps X alone, and turns that into screen
    /// pixels. Y is set to 0 because just the horizontal edge matters.
    /// </summary>
    float Right(Node node) => Game.Game.WorldToScreen(new(node.ToWorld(new(node.Rect.Max, 0)).X, 0)).X;

    // ---- spinning ----

    [Theory]
    [InlineData(100, true)]
    [InlineData(99, false)]
    public void A_spin_needs_the_whole_bet(ulong coins, bool can)
    {
        // The smallest bet is 100, so 100 coins are just enough and 99 are one short.
        Services.playerService.Coin = coins;
        Assert.Equal(can, hud.App.CanSpin());
        // CanSpin does more than answer: when it refuses, it also brings up the tip window, and
        // when it agrees it must not.
        Assert.Equal(!can, GenericTipWindow.IsShown);
        Game.Run(0.5f);
        Game.Errors.Clear(); // there is no server to ask for the player's record
    }

    [Fact]
    public void Space_spins_unless_something_covers_the_button_and_Escape_leads_one_step_back()
    {
        int pressed = 0, left = 0;
        hud.App.AddSpinBtnListener(_ => pressed++);
        GlobalDispatcher.AddListener(EventName.RETURN_TO_LOBBY, () => left++);
        Press(Key.Space);
        Assert.Equal(1, pressed);

        Game.Click("TopPanel/Menu");
        Game.Run(0.5f);
        // With the menu open, Space must not reach the spin button, and Escape closes the menu
        // without leaving. That is why the counts stay at one press and no exit until the second
        // Escape.
        Press(Key.Space);
        Press(Key.Escape);
        Assert.Equal((1, 0), (pressed, left));
        Game.Run(0.5f);
        Assert.False(Game.Shows("MenuList"));
        Press(Key.Escape);
        Assert.Equal((1, 1), (pressed, left));
        Game.Errors.Clear(); // there is no server to meet in the lobby
    }

    /// <summary>
    /// Holds the key for a tenth of a second and releases it for another, so that frames see both
    /// states and the next Press counts as a new one.
    /// </summary>
    void Press(Key key)
    {
        Game.Host.Hold(key, true);
        Game.Run(0.1f);
        Game.Host.Hold(key, false);
        Game.Run(0.1f);
    }

    // ---- meters ----

    [Fact]
    public void The_win_rolls_up_can_be_hurried_and_does_not_write_into_a_cleared_meter()
    {
        bool? quick = null;
        // The win is 200 and the total after it 500, so the roll starts at 300. Half a second
        // later the meter has to stand strictly between the two, which the range 301 to 499
        // expresses.
        AnimateWinMeterSlamAction? slam = hud.App.AnimateWinMeter(Stage.Base, 2, 200, 500, coins => $"{coins}", (hurried, _) => quick = hurried);
        Game.Run(0.5f);
        Assert.InRange(int.Parse(Game.TextOf("Win/Room")), 301, 499);

        slam!();
        Game.Run(0.05f);
        Assert.True(quick);
        // Hides the meter just after the roll was hurried. Any step still pending would write
        // during the next half second or over the 7 set afterwards.
        hud.App.HideWinMeter();
        Game.Run(0.5f);
        hud.App.SetWinMeter(7);
        Assert.Equal("7", Game.TextOf("Win/Room"));
        // A roll-up of nothing has to leave the text alone and not put a 0 in place of the 7.
        hud.App.RollupWinMeter(0, 0);
        Assert.Equal("7", Game.TextOf("Win/Room"));
    }

    [Fact]
    public void A_win_of_ten_bets_is_celebrated_and_then_stands_in_the_meter()
    {
        bool done = false;
        // At ten bets no slam action comes back, so the end is known from the callback alone. The
        // formatter given here would write 1500; the comma in the expected text shows that the
        // final number is not written with it.
        Assert.Null(hud.App.AnimateWinMeter(Stage.Base, 10, 1000, 1500, coins => $"{coins}", (_, _) => done = true));
        Game.RunUntil(() => done);
        Assert.Equal("1,500", Game.TextOf("Win/Room"));
    }

    [Fact]
    public void The_balance_rolls_to_its_goal_whatever_it_shows_at_that_moment()
    {
        hud.App.SetBalanceMeter(9_000);
        hud.App.RollupBalanceMeter(1_000, 1);
        Game.Run(0.3f);
        // The second amount is added to the goal of the running roll, not to the number on show:
        // 9,000 + 1,000 + 500 makes 10,500. Starting from the number shown at 0.3 s would end too
        // low.
        hud.App.RollupBalanceMeter(500, 1);
        Game.Run(1.1f);
        Assert.Equal("10,500", Game.TextOf("Balance/Number"));

        hud.App.RollupBalanceMeter(500, 1);
        Game.Run(0.3f);
        // Setting the meter ends the roll towards 11,000; a tenth of a second later nothing may
        // have moved it from 8,000.
        hud.App.SetBalanceMeter(8_000); // the next spin's bet
        Game.Run(0.1f);
        Assert.Equal("8,000", Game.TextOf("Balance/Number"));
    }

    [Fact]
    public void A_reward_that_lands_after_the_next_spin_began_counts_once()
    {
        hud.App.SetBalanceMeter(1_000_000);
        Services.playerService.Coin += 90_000;
        GlobalDispatcher.Dispatch(EventName.UI_ROLL_UP_COINS, 45_000ul);
        // This balance already holds both halves of the 90,000, less the bet of 100: 1,089,900.
        // The second landing after SpinStart must add nothing, or the meter would end at
        // 1,134,900.
        hud.App.SetBalanceMeter(Services.playerService.Coin - HudGame.MinBet);
        hud.App.SpinStart();
        GlobalDispatcher.Dispatch(EventName.UI_ROLL_UP_COINS, 45_000ul);
        Game.Run(1);
        Assert.Equal("1,089,900", Game.TextOf("Balance/Number"));
    }

    [Fact]
    public void Coins_that_land_before_the_player_s_record_tells_of_them_are_counted_with_it()
    {
        PlayerService player = Services.playerService;
        hud.App.SetBalanceMeter(player.Coin);
        GlobalDispatcher.Dispatch(EventName.UI_ROLL_UP_COINS, 45_000ul);
        Game.Run(1);
        // The record names a balance that includes the 45,000 already shown. Adding it again would
        // give 1,090,000.
        GlobalDispatcher.DispatchNetEvent(new(Protocol.GateWay_Player, new msg.PlayerResponse { Level = player.Level, Coin = player.Coin + 45_000 }));
        Game.Run(1);
        Assert.Equal("1,045,000", Game.TextOf("Balance/Number"));
    }

    [Fact]
    public void A_reward_that_lands_while_a_feature_begins_is_there_when_the_bars_come_back()
    {
        hud.App.SetBalanceMeter(Services.playerService.Coin);
        hud.App.FreeEnterStart();
        Services.playerService.Coin += 45_000;
        // The coins land while the bars are on their way out, so the meter must keep the amount
        // although nobody sees it roll.
        GlobalDispatcher.Dispatch(EventName.UI_ROLL_UP_COINS, 45_000ul);
        hud.App.FreeEnterEnd();
        Game.Run(1.5f);
        Assert.Equal("1,045,000", Game.TextOf("Balance/Number"));
    }

    /// <summary>
    /// The setting chosen is the one with the highest BetRatio not above the win's ratio: 4.9 still
    /// falls to 1, while 5 is just enough for 5.
    /// </summary>
    [Theory]
    [InlineData(0.5, 0)]
    [InlineData(1, 1)]
    [InlineData(4.9, 1)]
    [InlineData(5, 5)]
    public void Larger_wins_roll_longer(double ratio, float level) =>
        Assert.Equal(level, hud.App.GetMeterRollUpSettingInfo(Stage.Base, ratio)!.BetRatio);

    [Fact]
    public void Free_spins_are_counted_in_the_place_of_the_bet()
    {
        hud.App.EnterStage(Stage.Freespin);
        hud.App.SyncFreeSpinsCounter(3, 10);
        Assert.Equal("3 / 10", Game.TextOf("Free/Count/Number"));
        Assert.False(Game.Shows("BottomPanel/Base"));
        // A count of 0 out of 0 means there is nothing to count, so the whole Free group goes away
        // instead of showing zeros.
        hud.App.SyncFreeSpinsCounter(0, 0);
        Assert.False(Game.Shows("BottomPanel/Free"));
    }

    // ---- the menu ----

    [Theory]
    [InlineData("spin", false)]
    [InlineData("spin lose", true)]
    [InlineData("spin win", false)]
    [InlineData("spin win shown", true)]
    [InlineData("free", false)]
    [InlineData("free base", true)]
    public void The_menu_is_locked_while_the_machine_is_busy(string moments, bool usable)
    {
        // Plays the words in order on one machine. After "spin win" the menu stays locked until
        // the win meter event arrives, while "spin lose" frees it at once; "free" locks it without
        // any spin.
        foreach (string moment in moments.Split(' '))
        {
            switch (moment)
            {
                case "spin": hud.App.SpinStart(); break;
                case "lose": hud.End(0); break;
                case "win": hud.End(50); break;
                case "shown": SlotsEventDispatcher.Dispatch(SlotsEvents.ANIMATE_WINMETER, Stage.Base); break;
                case "free": hud.App.EnterStage(Stage.Freespin); break;
                case "base": hud.App.EnterStage(Stage.Base); break;
            }
        }
        Assert.Equal(usable, Game.Node("TopPanel/Menu").Get<GameButton>()!.enable);
    }

    [Fact]
    public void The_menu_opens_and_a_spin_closes_it_even_while_it_opens()
    {
        Game.Click("TopPanel/Menu");
        Game.Run(0.5f);
        Assert.True(Game.Shows("MenuList/Rules"));
        Assert.Equal(1, Game.Node("MenuList/Sound").GetBelow<Label>()!.Alpha);
        Game.Click("Sound/On");
        Assert.Equal(0, Game.Game.Mixer.Volume);
        Assert.Equal("SOUND OFF", Game.TextOf("MenuList/Sound"));
        hud.App.SpinStart();
        Game.Run(0.6f);
        Assert.False(Game.Shows("MenuList"));

        hud.End(0);
        Game.Click("TopPanel/Menu");
        // No time passes between the click and the spin, so the menu is closed while it is still
        // opening. The longer wait of 1.2 s would show an opening that finishes late and brings
        // the menu back.
        hud.App.SpinStart();
        Game.Run(1.2f);
        Assert.False(Game.Shows("MenuList"));
        Assert.False(Game.Shows("BesideMenu"));

        hud.End(0);
        Game.Click("TopPanel/Menu");
        // Entering a stage has to clear BesideMenu immediately: no frame runs before the check.
        hud.App.EnterStage(Stage.Freespin);
        Assert.False(Game.Shows("BesideMenu"));
    }
}
