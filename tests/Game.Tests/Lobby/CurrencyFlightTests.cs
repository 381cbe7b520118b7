/*
 * Tests the coins and gems that fly to the HUD's counters. Fly dispatches a PUBLIC_CURRENCY_EFFECT
 * event, the top-info window adds a node for the flight, and the counter grows when it arrives.
 */
using Beaconry.Lobby;
using Beaconry.Ui;

namespace Beaconry.Tests.Lobby;

public sealed class CurrencyFlightTests : IDisposable
{
    readonly HudGame hud = new();
    readonly UITopInfoWindow window;

    public CurrencyFlightTests()
    {
        window = (UITopInfoWindow)hud.Game.Open("hud/top-info");
        // Sets a small known balance, so that the sums are easy to read in the label.
        hud.App.SetBalanceMeter(1_000);
    }

    public void Dispose() => hud.Dispose();

    /// <summary>
    /// One child belongs to the window itself; the others are flights.
    /// </summary>
    int Flights => window.Node.Children.Count - 1;

    SkeletonCoinFlyInfo Fly(ulong amount, string feature = "Mission", int how = SkeletonCoinFlyInfo.AtOnce, string kind = SkeletonCoinFlyInfo.Coins)
    {
        HightLightView balance = hud.Window.coin_hightlight_view;
        var info = new SkeletonCoinFlyInfo
        {
            feature_name = feature, incrementValue = amount, start_fly_ani = how, coin_type = kind,
            start_pos = new(1, 1, 0), end_pos = balance.positionObj!.WorldPosition, highLight = balance,
        };
        GlobalDispatcher.Dispatch(EventName.PUBLIC_CURRENCY_EFFECT, info);
        return info;
    }

    /// <summary>
    /// The two times bracket the arrival: the balance is unchanged at the first and complete at the
    /// second. Letting the coins appear first delays both by 0.5.
    /// </summary>
    [Theory]
    [InlineData(SkeletonCoinFlyInfo.AtOnce, 1.1f, 1.9f)]
    [InlineData(0, 1.6f, 2.4f)] // the coins appear first
    public void Coins_arrive_at_the_balance_which_grows_then(int how, float before, float after)
    {
        Fly(500, how: how);
        hud.Game.Run(before);
        Assert.Equal("1,000", hud.Game.TextOf("Balance/Number"));
        hud.Game.Run(after - before);
        Assert.Equal("1,500", hud.Game.TextOf("Balance/Number"));
        hud.Game.Run(1);
        Assert.Equal(0, Flights);
        Assert.Equal("BalancePlace", hud.Window.coin_hightlight_view.hightLightObj!.Parent!.Name);
    }

    [Fact]
    public void A_feature_has_one_flight_at_a_time_and_loses_no_coin()
    {
        Fly(500);
        hud.Game.Run(0.4f);
        Fly(70);
        Fly(1_000, "Quest");
        // Three calls make two flights, because the second one for Mission comes while the first
        // is under way. Its 70 still count: 1,000 + 500 + 70 + 1,000 = 2,570.
        Assert.Equal(2, Flights);
        hud.Game.Run(3);
        Assert.Equal("2,570", hud.Game.TextOf("Balance/Number"));
        Assert.Equal(0, Flights);
    }

    [Fact]
    public void Gems_go_to_the_gems()
    {
        hud.Window.gemRolling!.SetTo(5ul);
        // The target position and highlight are still those of the balance; coin_type alone sends
        // the amount to the gems.
        Fly(20, kind: SkeletonCoinFlyInfo.Gems);
        hud.Game.Run(3);
        Assert.Equal("25", hud.Game.TextOf("Gems/Number"));
        Assert.Equal("1,000", hud.Game.TextOf("Balance/Number"));
    }

    [Fact]
    public void A_machine_left_in_the_middle_of_a_flight_leaves_nothing_behind()
    {
        Fly(500);
        hud.Game.Run(0.4f);
        hud.Window.CloseWindow();
        hud.Game.Run(3);
        Assert.Equal(0, Flights);
    }
}
