/*
 * Tests automatic spinning through the HUD, with HudGame standing in front of a machine that the
 * test plays. Start begins a run, Land reports a finished spin and Rest says that the machine is
 * idle, upon which the controller presses spin again. The tests count those presses and the
 * AUTOSPIN_OFF, pause and resume events on the slot bus to see when a run goes on, halts or ends.
 */
using Beaconry.Lobby;
using Beaconry.Slots.Entities;

namespace Beaconry.Tests.Lobby;

public sealed class AutoSpinTests : IDisposable
{
    readonly HudGame hud = new(1, 2, 5);
    readonly SlotsSpinSettingCtrl auto;

    public AutoSpinTests() => auto = hud.Window.Node.GetBelow<SlotsSpinSettingCtrl>()!;

    public void Dispose() => hud.Dispose();

    int Presses => hud.Count(SlotsEvents.SPIN_CLICK);

    void Start(int count)
    {
        // Replacing the options with a single count makes index 0 select it, whatever the window's
        // file offers.
        auto.spinNum = [count];
        auto.OnAutoSpinNumSelect(0);
        auto.OnAutoSpinStart();
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    [InlineData(-1, 12)]
    public void It_spins_as_often_as_chosen_and_the_last_spin_is_free_of_it(int count, int expected)
    {
        Start(count);
        Assert.Equal(1, Presses);
        // The first press comes from Start and further ones from Rest. A count of 3 thus presses
        // at the start and after the first two rounds, while -1 never runs out and gives 1 + 11 =
        // 12.
        for (int spin = 0; spin < 11; spin++)
        {
            hud.Land(0);
            hud.Rest();
        }
        Assert.Equal(expected, Presses);
        Assert.Equal(count == -1, auto.IsAutoSpin);
        Assert.Equal(count == -1, hud.Game.Shows("BottomPanel/Stop"));
        Assert.Equal(count == -1, !hud.Window.spinBtn.enable);
        Assert.Equal(count == -1 ? 0 : 1, hud.Count(SlotsEvents.AUTOSPIN_OFF));
    }

    [Fact]
    public void The_button_counts_down_and_stops_it()
    {
        Start(10);
        // The first of the ten spins is already under way.
        Assert.Equal("9", hud.Game.TextOf("Stop/Left"));
        hud.Land(0);
        // The stop comes between landing and resting, so the following Rest must not press again.
        hud.Game.Click("BottomPanel/Stop");
        hud.Rest();
        Assert.Equal(1, Presses);
        Assert.True(hud.Window.spinBtn.enable);
    }

    // The bet is 100; limits are five and ten bets.
    [Theory]
    [InlineData("loss", "0 0 0 0 0 0 0", 5)]
    [InlineData("loss", "100 0 100 0 0 0 0", 7)]
    [InlineData("loss", "0 0 0 0 f0 f0 0", 7)] // free spins cost nothing
    [InlineData("gain", "1100 0 0", 1)]
    [InlineData("gain", "600 600 0 0", 2)]
    [InlineData("gain", "0 f900 f200 0", 3)]
    [InlineData("none", "5000 0 0 0", 4)]
    public void It_stops_when_enough_is_lost_or_won(string rule, string wins, int spins)
    {
        // Limits are multiples of the bet: 500 lost or 1,000 won, both net of stakes. For "100 0
        // 100 0 0 0 0" the balance runs 0, -100, -100, -200, -300, -400, -500 and stops at the
        // seventh spin. For "0 f900 f200 0" it runs -100, 800, 1,000 and stops at the third.
        auto.loseMulOption = [5];
        auto.winMulOption = [10];
        if (rule == "loss")
            auto.OnStopLossAtSelect();
        if (rule == "gain")
            auto.OnStopWinAtSelect();
        Start(50);

        int played = 0;
        foreach (string win in wins.Split(' '))
        {
            if (!auto.IsAutoSpin)
                break;
            bool isFree = win[0] == 'f';
            // The stage has to be entered before the spin lands, since it decides whether the spin
            // costs a bet.
            hud.App.EnterStage(isFree ? Stage.Freespin : Stage.Base);
            hud.Land(ulong.Parse(win.TrimStart('f')));
            played++;
        }
        Assert.Equal(spins, played);
    }

    [Fact]
    public void A_bonus_game_waits_for_the_player_when_asked_to()
    {
        auto.OnStopOnBonusGameSelect();
        Start(-1);
        SlotsEventDispatcher.Dispatch(SlotsEvents.FREESPIN_TRIGGER);
        Assert.False(auto.IsAutoSpin);
        // The option is used up by the stop and has to be chosen again for another run.
        Assert.False(auto.StopOnBonusGame);
        Assert.Equal(1, hud.Count(SlotsEvents.SLOTS_PAUSE_FSM));

        hud.Game.Click("BottomPanel/Spin");
        // The second press finds nothing left to resume, so the event is still counted once.
        hud.Game.Click("BottomPanel/Spin");
        Assert.Equal(1, hud.Count(SlotsEvents.SLOTS_RESUME_FSM));
    }

    [Theory]
    [InlineData(EventName.CANCEL_AUTOSPIN)]
    [InlineData(EventName.NOT_ENOUGH_COINS)]
    [InlineData(EventName.LOADING_SLOTS_SUCCESS)]
    public void Others_can_stop_it(string name)
    {
        Start(-1);
        GlobalDispatcher.Dispatch(name);
        Assert.False(auto.IsAutoSpin);
        Assert.Equal(1, hud.Count(SlotsEvents.AUTOSPIN_OFF));
    }

    [Fact]
    public void Holding_the_spin_button_offers_counts_in_the_base_game_only()
    {
        hud.App.EnterStage(Stage.Freespin);
        Hold();
        Assert.False(hud.Game.Shows("Counts"));

        hud.App.EnterStage(Stage.Base);
        // Entering the stage is followed by Rest so that the machine is idle when the button is
        // held again.
        hud.Rest();
        Hold();
        hud.Game.Click("Counts/Count1");
        Assert.Equal("24", hud.Game.TextOf("Stop/Left"));
        Assert.False(hud.Game.Shows("Counts"));
        Assert.False(hud.Game.Shows("BesideCounts"));
    }

    void Hold()
    {
        System.Numerics.Vector3 middle = hud.Window.spinBtn.Node.WorldPosition;
        // The press needs screen pixels, so the button's world position is converted first.
        // Holding for 1 makes it a long press, and the short run after release lets the counts
        // appear.
        System.Numerics.Vector2 pixel = hud.Game.Game.WorldToScreen(new(middle.X, middle.Y));
        hud.Game.Host.Press(pixel);
        hud.Game.Run(1);
        hud.Game.Host.Release(pixel);
        hud.Game.Run(0.1f);
    }

    [Fact]
    public void The_panel_offers_limits_in_bets_and_changes_the_bet()
    {
        hud.Game.Click("Base/Auto");
        hud.Game.Run(0.5f);
        hud.Game.Click("Panel/Basic/Rules");
        Assert.Equal("500", hud.Game.TextOf("Advanced/LossLimit/Value"));
        hud.Game.Click("Shared/Bet/Plus");
        Assert.Equal("200", hud.Game.TextOf("Shared/Bet/Value"));
        // The limit is kept in bets and shown in coins: five bets of 100 are 500, and five of 200
        // are 1K.
        Assert.Equal("1K", hud.Game.TextOf("Advanced/LossLimit/Value"));
        Assert.Equal("200", hud.Game.TextOf("Base/Bet/Number"));
        hud.Game.Click("Shared/Turbo");
        Assert.True(hud.App.IsTurboSpin);

        GlobalDispatcher.Dispatch(EventName.RETURN_TO_LOBBY);
        Assert.False(hud.App.IsTurboSpin);
    }
}
