/*
 * Leaves a machine at awkward moments, during a spin and while reward coins still fly, and checks
 * that the balance is neither lost nor counted twice. Both tests wait for the lobby to show, then
 * compare the number on screen with the player service.
 */
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Tests.Lobby;

public sealed class ReturnTests
{
    [Fact]
    public void The_player_may_leave_in_the_middle_of_a_spin_and_come_back()
    {
        using TestGame game = TestGame.AtMachine(coins: 1_000_000, bet: 5);
        game.Click("BottomPanel/Spin");
        game.Run(0.5f);
        game.Click("TopPanel/Home");
        game.RunUntil(() => game.Shows("Tiles") && !game.Shows("TopPanel/Home"), withinSeconds: 30);
        game.Run(3);
        // The old window must be gone before the machine is entered again, or two would listen to
        // the same events.
        Assert.Null(game.Game.Find<SlotsWindow>());

        game.EnterMachine(60001);
        game.RunUntil(SlotsEvents.IDLE);
        game.Run(2);
        ulong before = Services.playerService.Coin;
        // Forces a spin without a win, so the balance must drop by exactly one bet.
        game.Force("none");
        game.Spin();
        Assert.Equal(before - Services.slotService.GetBetAmount(), Services.playerService.Coin);
        Assert.Equal(Utilities.GetNumberStr(Services.playerService.Coin), game.TextOf("Balance/Number"));
    }

    [Fact]
    public void A_reward_that_still_flies_when_the_player_leaves_counts_once()
    {
        using TestGame game = TestGame.AtMachine();
        GlobalDispatcher.Dispatch(EventName.PUBLIC_CURRENCY_EFFECT, new SkeletonCoinFlyInfo
            { feature_name = "LevelUpLit", start_fly_ani = SkeletonCoinFlyInfo.AtOnce, start_pos = new(-3, 0, 0), end_pos = new(3, 2, 0), incrementValue = 45_000 });
        // Leaves while the 45,000 are still in the air; their landing must not add to a lobby
        // balance that already holds them.
        game.Click("TopPanel/Home");
        game.RunUntil(() => game.Shows("Coins/Amount"));
        game.Run(3);
        Assert.Equal(Utilities.GetNumberStr(Services.playerService.Coin), game.TextOf("Coins/Amount"));
    }
}
