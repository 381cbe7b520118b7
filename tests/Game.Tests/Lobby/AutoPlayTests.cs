/*
 * Plays ten automatic spins in a real machine with forced outcomes, counting SPIN_START events to
 * see that they begin and end by themselves.
 */
using Beaconry.Ui;

namespace Beaconry.Tests.Lobby;

public sealed class AutoPlayTests
{
    [Fact]
    public void Ten_spins_play_themselves_in_a_real_machine()
    {
        using TestGame game = TestGame.AtMachine(coins: 1_000_000, bet: 5);
        game.Force("none", "win", "none", "none", "win", "none", "none", "win", "none", "none");
        int spins = 0;
        SlotsEventDispatcher.AddListener(SlotsEvents.SPIN_START, () => spins++);

        // Calls the button's hold handler directly, without simulating a long press.
        game.Node("BottomPanel/Spin").Get<GameButton>()!.hold!();
        game.Run(0.1f);
        game.Click("Counts/Count0");
        Assert.False(game.Node("Base/Bet/Plus").Get<GameButton>()!.enable);
        game.RunUntil(() => spins == 10, withinSeconds: 120);
        game.RunUntil(SlotsEvents.IDLE);
        // The extra time after idling would let an unwanted eleventh spin show itself.
        game.Run(4);

        Assert.Equal(10, spins);
        Assert.True(game.Node("Base/Bet/Plus").Get<GameButton>()!.enable);
        Assert.Equal(Utilities.GetNumberStr(Services.playerService.Coin), game.TextOf("Balance/Number"));
        game.Spin();
        Assert.Equal(11, spins);
    }
}
