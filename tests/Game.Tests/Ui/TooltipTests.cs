/*
 * Checks when tooltips open, how they are laid out and when they go away again. Both kinds are
 * built on the sample window's canvas and timed by running the game in steps that fall shortly
 * before and after the expected moments.
 */
using Beaconry.Ui;

namespace Beaconry.Tests.Ui;

public sealed class TooltipTests : IDisposable
{
    readonly TestGame game = new();
    readonly Node canvas;

    public TooltipTests()
    {
        game.Open("samples/window");
        canvas = game.Node("Sample");
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Rewards_stand_side_by_side_for_a_second_after_the_last_call()
    {
        RewardItemTooltips tip = new Node("Tip", canvas) { Size = new(10, 50) }.Add<RewardItemTooltips>();
        foreach (int type in new[] { 1, 3 })
        {
            Node item = new($"Item{type}", tip.Node);
            // The label comes before the rolling text, which finds it on its own node.
            item.Add<Label>();
            tip.tooltipsItemMap[type] = new() { trans = item, text = item.Add<TextRolling>() };
        }

        tip.ShowItemToolTips(default, [new(1, 5), new(2, 6), new(3, 7)]); // there is no item for the second
        // The two items stand 200 apart around the middle, at -100 and 100. The reward of type 2
        // takes up no place.
        Assert.Equal(450, tip.Node.Size.X);
        Assert.Equal([("5", -100f), ("7", 100f)], tip.tooltipsItemMap.Values.Select(item => (item.text.text!.Text, item.trans.AnchoredPosition.X)));

        game.Run(0.6f);
        tip.ShowItemToolTips(default, [new(3, 8)]);
        Assert.False(tip.tooltipsItemMap[1].trans.Active);
        game.Run(0.6f);
        // This is 1.2 seconds after the first call but 0.6 after the second, which started the
        // time anew and hid the item it did not name.
        Assert.True(tip.isOpened);
        game.Run(0.5f);
        Assert.False(tip.isOpened);
    }

    [Fact]
    public void A_hint_pops_up_stays_for_a_second_and_goes()
    {
        SimpleTooltips hint = new Node("Hint", canvas) { Active = false }.Add<SimpleTooltips>();
        hint.duration = 0.4f;
        hint.PlayShow();
        game.Run(0.5f);
        hint.PlayShow();
        // A call while the hint is up must not start the pop from a small scale again.
        Assert.Equal(1, hint.Node.Scale.X, 0.01f);
        game.Run(1);
        // About 1.5 seconds after the first call the hint is shrinking, and 0.2 later it is gone.
        Assert.InRange(hint.Node.Scale.X, 0.1f, 0.9f);
        game.Run(0.2f);
        Assert.False(hint.Node.Active);
    }
}
