/*
 * Checks single tweens from start to end: when the start value is read, what the first and last
 * frame show, and how delays, rounds, pauses and time scale act. Further tests end tweens early,
 * by finishing, killing or destroying their target, and check which callbacks still run and which
 * other tweens stay untouched. Each test builds its own engine, starts tweens on fresh nodes, runs
 * some frames and compares positions or counters. A tween shows its start in its first frame,
 * which shifts expected values by one frame.
 */
using System.Numerics;

namespace Engine.Tests.Motion;

public class TweenTests
{
    const float Frame = Stepping.Frame;

    [Fact]
    public void A_tween_shows_its_start_in_the_first_frame_and_its_end_in_the_last()
    {
        using var game = new TestEngine();
        var node = new Node("Box");
        Tween tween = Tween.To(node, Props.LocalX, 60, 60 * Frame).Ease(Ease.Linear);
        var seen = new List<float>();
        // 60 frames of duration give 61 pictures, because the first frame shows the start: 0, 1, 2
        // up to 60.
        for (int i = 0; i < 61; i++)
        {
            game.Game.RunFrames(1);
            seen.Add(node.LocalPosition.X);
        }

        Assert.Equal(Enumerable.Range(0, 61), seen.Select(x => (int)MathF.Round(x)));
        // Compared without rounding, as the last frame has to set the exact end value.
        Assert.Equal(60, seen[^1]);
        Assert.True(tween.IsDone);
    }

    [Fact]
    public void The_start_value_is_read_after_the_delay()
    {
        using var game = new TestEngine();
        Node node = new("Box"), placed = new("Placed");
        Tween.By(node, Props.LocalX, 10, 0.1f).Delay(0.5f);
        // OnBegin runs after the delay but before the start value is read, so the node starts from
        // 200 and ends at 210.
        Tween.By(placed, Props.LocalX, 10, 0.1f).Delay(0.5f).OnBegin(() => placed.LocalPosition = new(200, 0, 0));
        game.Game.Run(0.4f);
        Assert.Equal(0, node.LocalPosition.X);
        // Moved at 0.4 seconds, while the delay of 0.5 still runs. The tween adds its 10 to this
        // place and not to the 0 at which it was created.
        node.LocalPosition = new(100, 0, 0);
        game.Game.Run(0.3f);

        Assert.Equal((110f, 210f), (node.LocalPosition.X, placed.LocalPosition.X));
    }

    [Fact]
    public void A_curve_that_comes_back_leaves_the_value_where_it_was()
    {
        using var game = new TestEngine();
        var node = new Node("Box") { AnchoredPosition = new(0, 30) };
        float highest = 0;
        // The curve ends at 0 and not at 1, so the node has to come back to 30. Its lowest point,
        // -0.25 of 120, is 30 units away; the range below leaves room for frames that do not hit
        // that point.
        Tween.By(node, Props.AnchoredY, 120, 0.2f).Ease(Curve.Through((0, 0), (0.4f, -0.25f), (1, 0)))
            .OnStep(() => highest = Math.Max(highest, Math.Abs(node.AnchoredPosition.Y - 30)));
        game.Game.Run(0.3f);

        Assert.InRange(highest, 25, 35);
        Assert.Equal(30, node.AnchoredPosition.Y);
    }

    [Fact]
    public void Without_a_duration_the_end_is_there_before_anything_is_drawn()
    {
        using var game = new TestEngine();
        var node = new Node("Box");
        // A lift and the drop that follows it start in the same frame.
        Tween.By(node, Props.LocalY, 100, 0);
        Tween.By(node, Props.LocalY, -100, 0.1f).Ease(Ease.Linear);
        game.Game.RunFrames(1);
        // The tween of zero length is over within the first frame, and the second reads its start
        // afterwards. It shows 100 there, then drops to 0.
        Assert.Equal(100, node.LocalPosition.Y);
        game.Game.Run(0.1f);
        Assert.Equal(0, node.LocalPosition.Y, 3);
    }

    [Fact]
    public void A_call_that_repeats_itself_without_a_delay_does_not_hold_the_frame()
    {
        using var game = new TestEngine();
        int calls = 0;
        void Again()
        {
            calls++;
            Tween.After(0, Again);
        }
        Again();
        game.Game.RunFrames(2);
        // One call is made directly, so at least 2 proves that the timer fired. The upper bound
        // proves that a timer started by its own callback cannot keep a frame going without end.
        Assert.InRange(calls, 2, 10_000);
    }

    [Fact]
    public void Finishing_runs_the_rest_inside_the_call_and_killing_stops_where_it_stands()
    {
        using var game = new TestEngine();
        var node = new Node("Box");
        string heard = "";
        Tween finished = Tween.To(node, Props.LocalX, 10, 1).Delay(5).OnBegin(() => heard += "begin ").OnDone(() => heard += "done ");
        // The delay of 5 seconds is skipped, but OnBegin still runs before OnDone.
        finished.Finish();
        Assert.Equal("begin done ", heard);
        Assert.Equal(10, node.LocalPosition.X);

        Tween killed = Tween.To(node, Props.LocalX, 20, 1).Ease(Ease.Linear).OnDone(() => heard += "never");
        game.Game.Run(0.5f);
        killed.Kill();
        float there = node.LocalPosition.X;
        game.Game.Run(1);
        // Finishing a killed tween does nothing: the node stays where it was, and the callback is
        // not called.
        killed.Finish();
        // Half of the way from 10 to 20 is 15; the range allows for the first frame, which only
        // shows the start.
        Assert.InRange(there, 14, 16);
        Assert.Equal(there, node.LocalPosition.X);
        Assert.Equal("begin done ", heard);
    }

    [Fact]
    public void Finishing_from_its_own_step_ends_a_tween_once()
    {
        using var game = new TestEngine();
        int done = 0;
        // Assigned first because the lambda below captures the variable before Run has returned
        // the handle.
        Tween tween = default;
        // Finish is called while the tween's own step is still running. OnDone must be called for
        // that, and not a second time in the rest of the 2 seconds.
        tween = Tween.Run(1, share => { if (share > 0.2) tween.Finish(); }).OnDone(() => done++);
        game.Game.Run(2);
        Assert.Equal(1, done);
    }

    [Fact]
    public void Finishing_all_of_a_target_leaves_what_the_callbacks_start()
    {
        using var game = new TestEngine();
        Node node = new("Wheel"), other = new("Other");
        Tween next = default;
        Tween.By(node, Props.Turn, 90, 1).OnDone(() => next = Tween.By(node, Props.Turn, 45, 1));
        // A tween without a property has no target by itself; For ties it to the node, so that
        // FinishOf and KillOf reach it.
        Tween.Run(1, _ => { }).For(node);
        Tween untouched = Tween.By(other, Props.Turn, 90, 1);
        game.Game.RunFrames(3);
        game.Game.Tweens.FinishOf(node);

        // The callback starts another turn on the same node during FinishOf. Had that one been
        // finished too, the turn would be 135.
        Assert.Equal(90, node.Turn, 3);
        Assert.True(next.IsActive);
        Assert.True(untouched.IsActive);
        game.Game.Tweens.KillOf(node);
        Assert.False(next.IsActive);
    }

    [Fact]
    public void The_handle_of_an_ended_tween_never_touches_a_later_one()
    {
        using var game = new TestEngine();
        var node = new Node("Box");
        var old = new List<Tween>();
        for (int i = 0; i < 20; i++)
            old.Add(Tween.To(node, Props.LocalX, i, 0.01f));
        game.Game.Run(0.1f);
        int done = 0;
        // As many new timers as old handles, so that a handle that still reached a reused place
        // would hit one of them. A delay or pause set that way would keep done below 20.
        for (int i = 0; i < 20; i++)
            Tween.After(1, () => done++);
        foreach (Tween tween in old)
        {
            tween.Ease(Ease.Linear).Delay(100).OnDone(() => Assert.Fail("called by a later tween")).Pause();
            tween.Finish();
            tween.Kill();
            Assert.False(tween.IsActive);
        }
        game.Game.Run(1.1f);
        Assert.Equal(20, done);
        // A handle that never belonged to a tween can be killed without an exception.
        default(Tween).Kill();
    }

    [Fact]
    public void What_is_destroyed_takes_its_tweens_along_without_a_callback()
    {
        using var game = new TestEngine();
        Node window = new("Window"), below = new("Below", window), other = new("Other");
        var part = below.Add<Plain>();
        Tween[] dropped =
        [
            Tween.To(below, Props.LocalX, 5, 0.1f),
            Tween.After(0.1f, () => Assert.Fail("called after the end")).For(part),
            Tween.Sequence().Then(Tween.To(below, Props.LocalX, 5, 0.05f)).Call(() => Assert.Fail("called after the end")),
        ];
        int done = 0;
        // Only one of the two parts hangs on the destroyed node. The other runs to its end, and
        // the sequence still calls OnDone.
        Tween.Sequence().Then(Tween.To(below, Props.LocalY, 5, 0.1f)).With(Tween.To(other, Props.LocalY, 5, 0.1f)).OnDone(() => done++);
        game.Game.RunFrames(1);
        // Acts on the whole tree below the window, including the tween tied to a component, before
        // the next frame runs.
        window.Destroy();

        Assert.All(dropped, tween => Assert.False(tween.IsActive));
        game.Game.Run(0.3f);
        Assert.Equal((5, 1), (other.LocalPosition.Y, done));
    }

    [Fact]
    public void Tweens_below_a_node_can_be_killed_alone()
    {
        using var game = new TestEngine();
        Node window = new("Window"), below = new("Below", window), other = new("Other");
        var part = below.Add<Plain>();
        Tween[] inside = [Tween.By(window, Props.LocalX, 1, 1), Tween.By(below, Props.LocalX, 1, 1), Tween.After(1, () => { }).For(part)];
        Tween[] outside = [Tween.By(other, Props.LocalX, 1, 1), Tween.After(1, () => { })];
        // Takes in the window itself, its child node and the component on that child. A timer
        // without a target belongs to no node and lives on.
        game.Game.Tweens.KillBelow(window);
        Assert.All(inside, tween => Assert.False(tween.IsActive));
        Assert.All(outside, tween => Assert.True(tween.IsActive));
    }

    [Fact]
    public void Pausing_all_touches_only_the_tweens_that_exist()
    {
        using var game = new TestEngine();
        Node paused = new("Paused"), held = new("Held"), late = new("Late");
        Tween.To(paused, Props.LocalX, 1, 0.1f);
        // Paused by its own handle, which is kept apart from PauseAll: ResumeAll must not set it
        // going again.
        Tween.To(held, Props.LocalX, 1, 0.1f).Pause();
        game.Game.Tweens.PauseAll();
        Tween.To(late, Props.LocalX, 1, 0.1f);
        game.Game.Run(0.2f);
        Assert.Equal((0, 1), (paused.LocalPosition.X, late.LocalPosition.X));
        game.Game.Tweens.ResumeAll();
        game.Game.Run(0.2f);
        Assert.Equal((1, 0), (paused.LocalPosition.X, held.LocalPosition.X));
    }

    [Theory]
    [InlineData(LoopKind.Restart, 3, "0 5 0 5 0 5 10")]
    [InlineData(LoopKind.BackAndForth, 3, "0 5 10 5 0 5 10")]
    [InlineData(LoopKind.AddUp, 3, "0 5 10 15 20 25 30")]
    [InlineData(LoopKind.Restart, -1, "0 5 0 5 0 5 0")]
    public void Rounds_follow_each_other(LoopKind kind, int count, string expected)
    {
        using var game = new TestEngine();
        var node = new Node("Box");
        int done = 0;
        Tween tween = Tween.By(node, Props.LocalX, 10, 0.2f).Ease(Ease.Linear).Loop(count, kind).OnDone(() => done++);
        var seen = new List<int>();
        for (int i = 0; i < 7; i++)
        {
            game.Game.Step(0.1f);
            seen.Add((int)MathF.Round(node.LocalPosition.X));
        }
        Assert.Equal(expected, string.Join(" ", seen));
        Assert.Equal(count > 0 ? 1 : 0, done);
        Assert.Equal(count < 0, tween.IsActive);
        // Ends the endless tween, which calls OnDone for the first time. For the others, already
        // over, it must change nothing, so the count is 1 in each case.
        tween.Finish();
        Assert.Equal(1, done);
    }

    [Fact]
    public void Scaled_time_holds_all_but_unscaled_tweens()
    {
        using var game = new TestEngine();
        Node scaled = new("Scaled"), unscaled = new("Unscaled");
        // With a scale of 0 the game's time stands still, and only a tween marked as unscaled can
        // move on.
        game.Game.Clock.Scale = 0;
        Tween.To(scaled, Props.LocalX, 1, 0.1f);
        Tween.To(unscaled, Props.LocalX, 1, 0.1f).Unscaled();
        game.Game.Run(0.2f);
        Assert.Equal((0, 1), (scaled.LocalPosition.X, unscaled.LocalPosition.X));
    }

    [Fact]
    public void Knocks_and_shakes_end_where_they_began()
    {
        using var game = new TestEngine();
        Node punched = new("Punched") { LocalPosition = new(3, 7, -5) }, shaken = new("Shaken") { LocalPosition = new(3, 7, -5) };
        float highest = 0, lowest = 0, farthest = 0;
        Tween.Punch(punched, new(0, 30, 0), 0.4f, 15, 0.5f).OnStep(() =>
        {
            highest = Math.Max(highest, punched.LocalPosition.Y - 7);
            lowest = Math.Min(lowest, punched.LocalPosition.Y - 7);
        });
        Tween.Shake(shaken, new(20, 20, 20), 0.4f).OnStep(() =>
        {
            farthest = Math.Max(farthest, Vector3.Distance(shaken.LocalPosition, new(3, 7, -5)));
            // The strength passed in has a Z part of 20 as well, yet a shake has to leave Z alone.
            Assert.Equal(-5, shaken.LocalPosition.Z);
        });
        game.Game.Run(0.5f);

        Assert.InRange(highest, 20, 30);
        Assert.InRange(lowest, -14, -5);
        Assert.InRange(farthest, 8, 20);
        // Compared exactly: the end must put back the start place and leave no remainder of the
        // swing.
        Assert.Equal(new(3, 7, -5), punched.LocalPosition);
        Assert.Equal(new(3, 7, -5), shaken.LocalPosition);
    }

    [Fact]
    public void A_path_runs_through_its_points_at_an_even_pace()
    {
        Vector3[] points = [new(0, 0, 0), new(100, 0, 0), new(100, 300, 0)];
        Assert.Equal(points[0], Shapes.Path(0, points));
        Assert.Equal(points[2], Shapes.Path(1, points));
        // The share counts along the length and not by points. The path is 100 + 300 = 400 long,
        // so the corner lies at 0.25; counted by points, it would be at 0.5.
        Assert.True(Vector3.Distance(points[1], Shapes.Path(0.25, points)) < 0.1f);
        Vector3 before = points[0];
        for (int i = 1; i <= 50; i++)
        {
            Vector3 at = Shapes.Path(i / 50.0, points);
            // An even pace over 50 steps is 400 / 50 = 8 units a step.
            Assert.InRange(Vector3.Distance(before, at), 4, 13);
            before = at;
        }
    }

    [Fact]
    public void A_fault_in_a_callback_is_logged_with_its_place_and_stops_nothing_else()
    {
        using var game = new TestEngine();
        Node window = new("Window"), node = new("Box", window);
        int done = 0;
        Tween.To(node, Props.LocalX, 1, 0.1f).OnBegin(() => throw new InvalidOperationException("no begin")).OnDone(() => done++);
        Tween.After(0.1f, () => done++);
        game.Game.Run(0.2f);
        // One count comes from the other timer and one from the tween whose OnBegin threw, which
        // still ran to its end.
        Assert.Equal(2, done);
        Assert.Equal(["Window/Box: InvalidOperationException: no begin"], game.TakeErrors());
    }
}
