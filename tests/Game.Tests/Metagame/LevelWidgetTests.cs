/*
 * Tests the experience bar by setting level and experience on the player service and sending
 * GET_EXP, as Gain does. The bar animates over several frames and itself sends LEVEL_UP for each
 * level it passes, which the tests count in levelUps.
 */
using Beaconry.Metagame;

namespace Beaconry.Tests.Metagame;

public sealed class LevelWidgetTests : IDisposable
{
    readonly TestGame game = new();
    readonly ExpProgressCtrl bar;
    int levelUps;

    public LevelWidgetTests()
    {
        PlayerService player = Services.playerService;
        // Level n starts at (n - 1) * 1,000 and is 1,000 wide, so 250 at level 1 is 25% and 2,500
        // at level 3 is 50%.
        for (uint level = 1; level <= 4; level++)
            player.LevelMap[level] = new((level - 1) * 1_000, 1_000);
        (player.Level, player.Exp) = (1, 250);
        GlobalDispatcher.AddListener(EventName.LEVEL_UP, () => levelUps++);
        UIWindow window = game.Open("samples/window?title=Levels");
        Node? widget = null;
        GameCenter.AssetManager.LoadAsset<Node>("hud/level", template => widget = template.Clone(window.Node), game.Errors.Add);
        // Also stops on an error, so a failed load ends here and not in a long wait.
        game.RunUntil(() => widget != null || game.Errors.Count > 0);
        bar = widget!.Get<ExpProgressCtrl>()!;
    }

    public void Dispose() => game.Dispose();

    static void Gain(uint level, ulong exp)
    {
        (Services.playerService.Level, Services.playerService.Exp) = (level, exp);
        GlobalDispatcher.Dispatch(EventName.GET_EXP);
    }

    [Fact]
    public void The_bar_fills_once_for_every_level_on_the_way()
    {
        Assert.Equal("25%", bar.desc.Text);
        Gain(1, 999);
        game.Run(0.6f);
        Assert.Equal((0, "99%"), (levelUps, bar.desc.Text));

        Gain(3, 2_500);
        game.Run(2);
        Assert.Equal((2, "50%"), (levelUps, bar.desc.Text));
    }

    [Fact]
    public void What_is_won_while_the_bar_moves_is_not_lost()
    {
        Gain(2, 1_200);
        game.Run(0.1f);
        // Comes 0.1 s into the first move. The bar must still pass both levels and end at 10%,
        // since 2,100 is 100 into level 3.
        Gain(3, 2_100);
        game.Run(2);
        Assert.Equal((2, "10%"), (levelUps, bar.desc.Text));
    }

    [Fact]
    public void Level_and_way_to_the_next_take_turns()
    {
        game.Run(1);
        Assert.Equal((true, false), (game.Shows("Exp/Percent"), game.Shows("Level/Text")));
        game.RunUntil(() => game.Shows("Level/Text") && !game.Shows("Exp/Percent"), withinSeconds: 4);
        Assert.Equal("1", game.TextOf("Level/Text"));
        // The new number must show although the text is taking turns with the percentage.
        Gain(2, 1_000);
        game.Run(2);
        Assert.Equal("2", game.TextOf("Level/Text"));
    }
}
