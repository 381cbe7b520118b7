/*
 * Checks that the quest popups show the right sum and that claiming leads to the quest map. The
 * constructor fills the quest service with small known rewards and points the map at a sample
 * window, so the expected sums can be added up by hand.
 */
using Beaconry.Metagame;

namespace Beaconry.Tests.Metagame;

public sealed class QuestPopupTests : IDisposable
{
    readonly TestGame game = TestGame.InLobby();
    readonly AppPopupsMgr queue;

    public QuestPopupTests()
    {
        queue = (AppPopupsMgr)GameCenter.UIManager.GetOpenedWindow(PathName.GameUIPopups.Address())!;
        GameSettings.PathConfig.map[PathName.QuestWindow] = "samples/window?title=Map";
        QuestGroup group = Services.questService.group;
        (group.Phase, group.QuestID) = (2, 7);
        group.Rewards = [Coins(1_000_000), new(RewardKind.Gems, 0, SourceType.QuestGroupReward, 55)];
        Services.questService.questMap.Clear();
        Services.questService.questMap[1] = [new() { QuestID = 7, Rewards = [Coins(1_000)] }];
        // The unlock popup adds up everything: 1,000,000 + 1,000 + 20,000 + 300,000 = 1,321,000,
        // without the gems. The reward popup takes quest 7 of phase 2 alone, 300,000; quest 7 of
        // phase 1 catches a search that overlooks the phase.
        Services.questService.questMap[2] = [new() { QuestID = 6, Rewards = [Coins(20_000)] }, new() { QuestID = 7, Rewards = [Coins(300_000)] }];
    }

    public void Dispose() => game.Dispose();

    static RewardData Coins(ulong value) => new(RewardKind.Coins, 0, SourceType.Quest, value);

    bool IsMapOpen => GameCenter.UIManager.IsWindowOpened(PathName.QuestWindow.Address());

    [Theory]
    [InlineData(PathName.QuestUnlockPopup, "1,321,000")]
    [InlineData(PathName.QuestRewardPopup, "300,000")]
    public void The_quest_tells_what_it_pays_and_leads_to_its_map(PathName popup, string coins)
    {
        queue.AddPopUp(popup);
        game.RunUntil(() => queue.Node.GetBelow<QuestPopup>() != null);
        game.Run(0.3f);
        Assert.Equal(coins, game.TextOf("Panel/Amount"));
        game.Click("Claim");
        game.Run(1);
        // The first click, 0.3 s after the popup appears, does not yet open the map; the second
        // does, and then the popup goes.
        Assert.False(IsMapOpen);

        game.Click("Claim");
        game.RunUntil(() => IsMapOpen);
        game.RunUntil(() => queue.Node.GetBelow<QuestPopup>() == null);
    }
}
