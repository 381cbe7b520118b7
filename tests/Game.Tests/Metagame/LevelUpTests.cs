/*
 * Tests the popups that announce a new level or an opened machine, as AppPopupsMgr queues and
 * shows them. A level-up needs three messages, in any order: the new level, its reward and the new
 * bet multipliers. The helpers Bar, Reward and Bets send one each, and Shown tells which popup, if
 * any, hangs below the queue. Other tests check that messages do not pass for one another, that a
 * second level keeps its own rewards and that a restart empties the queue.
 */
using Beaconry.Metagame;

namespace Beaconry.Tests.Metagame;

public sealed class LevelUpTests : IDisposable
{
    readonly TestGame game = TestGame.InLobby();
    readonly AppPopupsMgr queue;

    public LevelUpTests()
    {
        queue = (AppPopupsMgr)GameCenter.UIManager.GetOpenedWindow(PathName.GameUIPopups.Address())!;
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The level is set before the event goes out, so that listeners find the new one when they
    /// read the service.
    /// </summary>
    static void Bar(uint level)
    {
        Services.playerService.Level = level;
        GlobalDispatcher.Dispatch(EventName.LEVEL_UP);
    }

    static void Reward() => GlobalDispatcher.Dispatch(EventName.LEVELUP_REWARD, new List<RewardData>
    {
        new(RewardKind.Coins, 0, SourceType.LevelUp, 45_000), new(RewardKind.VipPoints, 0, SourceType.LevelUp, 1_500),
    });

    static void Bets(ulong highest) => GlobalDispatcher.DispatchNetEvent(new(Protocol.GateWay_BetMultiplier,
        new gen.msg.BetMultipliersResponse { BetMultipliers = { 1, highest } }));

    /// <summary>
    /// Looks for a popup below the queue's node at each call and gives null while none is there,
    /// which the waits rely on.
    /// </summary>
    AppPopUpMeditorBase? Shown => queue.Node.GetBelow<AppPopUpMeditorBase>();

    [Theory]
    [InlineData("level reward bets")]
    [InlineData("bets level reward")]
    [InlineData("reward bets level")]
    public void A_new_level_shows_once_all_three_messages_are_there(string order)
    {
        foreach (string message in order.Split(' '))
        {
            game.Run(0.1f);
            // Checked before each of the three messages, so neither none, one nor two of them may
            // be enough.
            Assert.Null(Shown);
            if (message == "level")
                Bar(13);
            else if (message == "reward")
                Reward();
            else
                Bets(200);
        }
        game.RunUntil(() => Shown != null);
        var popup = Assert.IsType<AppPopUpLevelUpMeditor>(Shown);
        game.Run(1.5f);
        Assert.Equal(("13", "45,000"), (popup.levelNum.content, popup.awardCoinNum.Text));
        // The four lines are sorted before the comparison, so it does not matter which of the two
        // items tells of the points and which of the bet.
        Assert.Equal(["1.5K VIP", "MAX BET", "POINTS", "UP"], new[] { "Item1/Lines/First", "Item1/Lines/Second", "Item2/Lines/First", "Item2/Lines/Second" }.Select(game.TextOf).Order());

        game.RunUntil(() => Shown == null);
        // Once the popup has gone, its reward must be used up, or the next level would show it
        // again.
        Assert.Empty(Services.levelRewardService.GetRewardList());
    }

    [Fact]
    public void A_message_that_comes_alone_counts_for_its_own_level_only()
    {
        // Three messages of one kind do not make up the set of three different ones.
        Bets(200);
        Bets(200);
        Bets(200);
        game.Run(1);
        Assert.Null(Shown);
    }

    [Fact]
    public void A_special_level_waits_for_the_player_or_goes_by_itself()
    {
        Reward();
        Bets(200);
        Bar(15);
        game.RunUntil(() => Shown != null);
        var window = Assert.IsType<UILevelUpRewardWindow>(Shown);
        // The window opens on the old level, 14. The first Claim counts up to 15 and leaves the
        // window in place; the second closes it.
        Assert.Equal("14", window.lab_lv.content);
        game.Click("Claim");
        game.Run(2.3f);
        Assert.Equal(("15", 45_000ul), (window.lab_lv.content, window.lab_rewards.TargetValue));
        Assert.Same(window, Shown);
        game.Click("Claim");
        game.RunUntil(() => Shown == null, withinSeconds: 1.5f);

        Bets(200);
        Bar(20);
        Reward();
        game.RunUntil(() => Shown != null);
        // No click this time: the window has to go by itself within nine seconds.
        game.RunUntil(() => Shown == null, withinSeconds: 9);
    }

    [Fact]
    public void A_level_right_behind_another_tells_what_it_brings_itself()
    {
        Reward();
        Bets(200);
        Bar(13);
        game.RunUntil(() => Shown != null);
        AppPopUpMeditorBase first = Shown!;
        // These three arrive while the first popup is still up. The second must hold its own two
        // rewards and neither borrow from the first nor come up empty.
        Reward();
        Bets(300);
        Bar(14);
        game.RunUntil(() => Shown != null && Shown != first);
        game.Run(1.5f);
        var popup = Assert.IsType<AppPopUpLevelUpMeditor>(Shown);
        Assert.Equal(("14", 2), (popup.levelNum.content, popup.reward_count));
        Assert.True(game.Shows("Item1/Lines/First"));
    }

    [Fact]
    public void What_waits_to_be_shown_ends_with_the_session()
    {
        // The popup's address names SlotsIdleState as its moment, so it waits in the queue. The
        // IDLE sent after the restart would bring it out if it had outlived the session.
        GameSettings.PathConfig.map[PathName.QuestRewardPopup] = "samples/popup?name=Old&at=SlotsIdleState";
        queue.AddPopUp(PathName.QuestRewardPopup);
        GlobalDispatcher.Dispatch(EventName.RESTART_GAME, false);
        game.RunUntil(() => !Services.tokenService.Logged);
        game.RunToLobby();
        SlotsEventDispatcher.Dispatch(SlotsEvents.IDLE);
        game.Run(0.5f);
        Assert.Null(game.Game.Root.GetBelow<AppPopUpMeditorBase>());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_machine_that_opens_can_be_entered_at_once(bool overTheWholeScreen)
    {
        queue.AddPopUp(overTheWholeScreen ? PathName.GameUnlockFullScreenPopup : PathName.GameUnlockLitPopup, 60001);
        game.RunUntil(() => Shown != null);
        game.Run(1.5f);
        game.Click("Play");
        game.RunUntil(() => GameCenter.UIManager.IsWindowOpened("themes/60001/machine"), withinSeconds: 30);
        // Play has to take away both the popup and the lobby, whichever of the two popup sizes
        // offered it.
        Assert.Null(Shown);
        Assert.False(GameCenter.UIManager.IsWindowOpened("lobby/window"));
        game.Run(2);
    }
}
