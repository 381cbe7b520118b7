/*
 * Tests the HUD's bet controls: the step buttons, the maximum button and the wheel that lists the
 * bets. Input goes in as clicks, drags or machine events, and the outcome is read from the labels,
 * the buttons' enable flags, the BetMultiplierIndex in the shared slot service and the number of
 * BET_CHANGE events.
 */
using Beaconry.Lobby;
using Beaconry.Slots.Entities;
using Beaconry.Ui;

namespace Beaconry.Tests.Lobby;

public sealed class BetTests : IDisposable
{
    /// <summary>
    /// With a minimum bet of 100 these multipliers give bets of 100, 200, 500 and 1K at indices 0
    /// to 3.
    /// </summary>
    readonly HudGame hud = new(1, 2, 5, 10);

    public void Dispose() => hud.Dispose();

    [Theory]
    [InlineData("first", 0, "Plus Max List")]
    [InlineData("middle", 1, "Minus Plus Max List")]
    [InlineData("last", 3, "Minus List")]
    [InlineData("spinning", 1, "")]
    [InlineData("auto", 1, "")]
    [InlineData("free spins", 1, "")]
    [InlineData("idle again", 1, "Minus Plus Max List")]
    public void Buttons_answer_where_there_is_a_bet_to_change_to(string moment, int index, string usable)
    {
        // Setting the index directly does not go through the buttons; the event sent next makes
        // them answer to it.
        HudGame.Slots.BetMultiplierIndex = index;
        if (moment == "auto")
            SlotsEventDispatcher.Dispatch(SlotsEvents.AUTOSPIN_ON);
        else if (moment == "free spins")
            hud.App.EnterStage(Stage.Freespin);
        else
            hud.App.SpinStart();
        // These cases start a spin and then come to rest, so the buttons must recover from being
        // locked. The three left out stay in their busy state.
        if (moment is not ("auto" or "free spins" or "spinning"))
            hud.App.Idle();

        // A button is looked for under Base/Bet first and directly under Base otherwise. The fixed
        // order of names gives the expected text its order.
        Assert.Equal(usable, string.Join(' ', new[] { "Minus", "Plus", "Max", "List" }.Where(button => hud.Window.Node.Find($"View/BottomPanel/Base/Bet/{button}") is { } node
            ? node.Get<GameButton>()!.enable
            : hud.Window.Node.Find($"View/BottomPanel/Base/{button}")!.Get<GameButton>()!.enable)));
    }

    [Fact]
    public void The_player_steps_through_the_bets_and_each_new_one_is_told_once()
    {
        hud.Game.Click("Bet/Plus");
        Assert.Equal("200", hud.Game.TextOf("Bet/Number"));
        hud.Game.Click("Base/Max");
        Assert.Equal("1K", hud.Game.TextOf("Bet/Number"));
        hud.Game.Click("Bet/Minus");
        Assert.Equal("500", hud.Game.TextOf("Bet/Number"));
        Assert.Equal(3, hud.Count(SlotsEvents.BET_CHANGE));

        hud.App.EnterStage(Stage.Base); // shows the same bet again
        Assert.Equal(3, hud.Count(SlotsEvents.BET_CHANGE));
    }

    [Fact]
    public void The_upright_form_that_waits_tells_of_no_bet()
    {
        // The upright window is loaded but not opened. Were it to report the change too, the count
        // would be 2.
        GameCenter.UIManager.LoadWindow("hud/upright");
        hud.Game.Run(0.5f);
        hud.Game.Click("Bet/Plus");
        Assert.Equal(1, hud.Count(SlotsEvents.BET_CHANGE));
    }

    [Fact]
    public void A_bet_is_picked_from_the_wheel_but_not_while_the_reels_run()
    {
        hud.Game.Click("Bet/List");
        hud.Game.Run(0.5f);
        BetListCtrl list = hud.Window.betListCtrl!;
        Assert.Equal(["100", "200", "500", "1K"], list.bet.Select(number => number.text!.Text));

        hud.Game.Game.Click(list.slideList.list[1]);
        hud.Game.Run(0.5f);
        Assert.Equal("200", hud.Game.TextOf("Bet/Number"));
        Assert.False(list.Node.Active);

        hud.App.SpinStart();
        // The wheel is closed by now, so its handlers are called directly, as a late choice would
        // do. Index 3 must be refused and the bet stay at 1.
        list.Select!(3);
        list.ValueChange!(3);
        Assert.Equal(1, HudGame.Slots.BetMultiplierIndex);
    }

    /// <summary>
    /// The hold is the pause between the last move and the release: 0.02 lets go in motion, 0.5
    /// after the wheel has stood still.
    /// </summary>
    [Theory]
    [InlineData(0.02f, "thrown")]
    [InlineData(0.5f, "let go at rest")]
    public void The_wheel_comes_to_rest_on_a_bet(float hold, string how)
    {
        hud.Game.Click("Bet/List");
        hud.Game.Run(0.5f);
        Node wheel = hud.Game.Node("BetList/Wheel");
        System.Numerics.Vector3 middle = wheel.WorldPosition;
        System.Numerics.Vector2 from = hud.Game.Game.WorldToScreen(new(middle.X, middle.Y));
        hud.Game.Host.Press(from);
        // Twelve steps of 20 pixels drag the wheel by 240 in all, which must bring it past the
        // first bet.
        for (int i = 1; i <= 12; i++)
        {
            hud.Game.Run(0.02f);
            hud.Game.Host.Move(from + new System.Numerics.Vector2(0, i * 20));
        }
        hud.Game.Run(hold);
        hud.Game.Host.Release(from + new System.Numerics.Vector2(0, 240));
        hud.Game.Run(4);

        int chosen = HudGame.Slots.BetMultiplierIndex;
        Assert.True(chosen > 0, how);
        // The chosen entry is at full scale, compared to two decimal places, so the wheel rests on
        // it and not between two bets.
        Assert.Equal(1, wheel.Get<SlideList>()!.list[chosen].Scale.X, 2);
        Assert.Equal(wheel.Get<SlideList>()!.list[chosen].GetBelow<Label>()!.Text, hud.Game.TextOf("Bet/Number"));
    }

    [Fact]
    public void A_spin_closes_the_wheel_even_while_it_opens()
    {
        hud.Game.Click("Bet/List");
        // No frame runs between the click and the spin, so the wheel is caught while still
        // opening.
        hud.App.SpinStart();
        hud.Game.Run(1);
        Assert.False(hud.Window.betListCtrl!.Node.Active);
        Assert.False(hud.Game.Shows("BesideBetList"));

        hud.App.Idle();
        hud.Game.Click("Bet/List");
        hud.Game.Run(0.5f);
        Assert.True(hud.Game.Shows("BesideBetList"));
        hud.Game.Click("BesideBetList");
        hud.Game.Run(0.5f);
        Assert.False(hud.Window.betListCtrl!.Node.Active);
    }
}
