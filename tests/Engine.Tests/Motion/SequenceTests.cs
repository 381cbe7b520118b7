/*
 * Checks tweens that are put together into a sequence, where Then appends a part, With runs one
 * beside the part before it, and Wait and Call fill in pauses and callbacks. The tests run the
 * game for known spans and compare positions, call order and end times with sums worked out by
 * hand. They also treat the sequence as one tween that can be finished, looped or eased as a
 * whole.
 */
namespace Engine.Tests.Motion;

public class SequenceTests
{
    [Fact]
    public void Parts_follow_each_other_or_run_side_by_side()
    {
        using var game = new TestEngine();
        Node panel = new("Panel"), glow = new("Glow");
        double calledAt = 0;
        Tween whole = Tween.Sequence()
            .Then(Tween.To(panel, Props.LocalX, 40, 0.4f).Ease(Ease.Linear))
            .Then(Tween.By(panel, Props.LocalX, 10, 0.1f).Ease(Ease.Linear))
            .With(Tween.To(glow, Props.LocalX, 1, 0.1f).Ease(Ease.Linear))
            .Wait(0.5f)
            .Call(() => calledAt = game.Game.Clock.Time);
        // 0.4 + 0.1 + 0.5 seconds; the glow runs beside the second part and adds nothing.
        Assert.Equal(1, whole.Seconds, 3);

        // The first frame shows the start, so times are measured from its clock.
        game.Game.RunFrames(1);
        double begun = game.Game.Clock.Time;
        game.Game.Run(0.2f);
        Assert.Equal((20f, 0f), (MathF.Round(panel.LocalPosition.X), glow.LocalPosition.X));
        game.Game.Run(0.25f);
        // At 0.45 seconds the first part is over at 40 and the second is halfway through its 10,
        // as is the glow through its 1.
        Assert.Equal((45f, 0.5f), (MathF.Round(panel.LocalPosition.X), MathF.Round(glow.LocalPosition.X, 2)));
        game.Game.Run(0.5f);
        Assert.Equal(0, calledAt);
        game.Game.Run(0.1f);
        Assert.Equal(begun + 1, calledAt, 3);
        Assert.Equal((50f, 1f), (panel.LocalPosition.X, glow.LocalPosition.X));
        Assert.False(whole.IsActive);
    }

    [Fact]
    public void Finishing_runs_all_that_is_left_in_order()
    {
        using var game = new TestEngine();
        var node = new Node("Box");
        string heard = "";
        Tween whole = Tween.Sequence()
            .Call(() => heard += "a").Then(Tween.By(node, Props.LocalX, 1, 1).OnDone(() => heard += "b"))
            .Then(Tween.Sequence().Call(() => heard += "c").Then(Tween.By(node, Props.LocalX, 1, 1)))
            .Call(() => heard += "d").OnDone(() => heard += "e");
        game.Game.RunFrames(2);
        Assert.Equal("a", heard);
        whole.Finish();
        // The rest runs inside Finish in the order it would have had in time: the parts, then the
        // inner sequence, and the callback of the whole last.
        Assert.Equal("abcde", heard);
        Assert.Equal(2, node.LocalPosition.X);
    }

    [Theory]
    [InlineData(LoopKind.Restart, "0 10 0 10 0 10 11")]
    [InlineData(LoopKind.BackAndForth, "0 10 11 10 0 10 11")]
    [InlineData(LoopKind.AddUp, "0 10 11 21 22 32 33")]
    public void Rounds_of_a_sequence(LoopKind kind, string expected)
    {
        using var game = new TestEngine();
        var node = new Node("Box");
        Tween.Sequence()
            .Then(Tween.By(node, Props.LocalX, 10, 0.1f))
            .Then(Tween.By(node, Props.LocalX, 1, 0.1f))
            .Loop(3, kind);
        var seen = new List<float>();
        for (int i = 0; i < 7; i++)
        {
            game.Game.Step(0.1f);
            seen.Add(MathF.Round(node.LocalPosition.X));
        }
        Assert.Equal(expected, string.Join(" ", seen));
    }

    [Fact]
    public void An_ease_over_the_whole_never_leaves_its_length()
    {
        using var game = new TestEngine();
        var node = new Node("Box");
        float highest = 0;
        Tween.Sequence().Then(Tween.By(node, Props.LocalX, 10, 0.5f).Ease(Ease.Linear)).Then(Tween.By(node, Props.LocalX, 10, 0.5f).Ease(Ease.Linear))
            .Ease(Ease.OutBack).OnStep(() => highest = Math.Max(highest, node.LocalPosition.X));
        game.Game.Run(0.5f);
        // OutBack rises above 1 before its end and is already past it at half time, about 1.09.
        // The sequence is held at its full length, so the node stands at 20 and not beyond.
        Assert.Equal(20, node.LocalPosition.X, 3);
        game.Game.Run(0.6f);
        Assert.Equal((20f, 20f), (node.LocalPosition.X, highest));
    }
}
