/*
 * Checks how a SkeletonView plays animations over time: loops, queues, tracks, mixing, events and
 * the pose that is left behind. xUnit makes a new instance for each test, so each has its own
 * game, view and lists. The constructor notes what the view announces in heard, and Heard returns
 * these lines and empties the list, so an assertion sees only what happened since the last one.
 * Time moves either by game.Run, which steps through frames, or by view.Advance, which moves this
 * view alone in one step. Dispose fails a test that left anything in errors.
 */
namespace Engine.Tests.Skeletons;

public sealed class SkeletonTests : IDisposable
{
    const float Frame = Stepping.Frame;

    /// <summary>
    /// Nodes are made without naming a game, so this one has to exist before the constructor makes
    /// the view's node.
    /// </summary>
    readonly Game game = new(new HeadlessHost(), "");
    readonly List<string> errors = [];
    readonly List<string> heard = [];
    readonly SkeletonView view;

    public SkeletonTests()
    {
        // Everything above the plain log level counts as an error. A test that provokes one must
        // clear the list before it ends, or Dispose fails it.
        game.Log.Written += (text, _, level) => { if (level != LogLevel.Log) errors.Add(text); };
        view = new Node("View").Add<SkeletonView>();
        view.Skeleton = Sample;
        view.Started += run => heard.Add($"{run.Animation.Name} started");
        view.Completed += run => heard.Add($"{run.Animation.Name} completed");
        view.Ended += run => heard.Add($"{run.Animation.Name} ended");
        view.Event += (_, mark) => heard.Add(mark.Name);
    }

    public void Dispose()
    {
        // The game goes first, so that what is logged while it shuts down is still checked.
        game.Dispose();
        Assert.Empty(errors);
    }

    /// <summary>
    /// A new skeleton at each read. The bones form a chain in which the number is the parent's
    /// index: arm one unit out on root, hand two units out on arm. Wave turns the arm, Grow and Nod
    /// move the root, Ring has only events, and Still is empty with length 0.
    /// </summary>
    static Skeleton Sample => new("sample",
        [new("root", -1), new("arm", 0, X: 1), new("hand", 1, X: 2)],
        [new("face", 0, Color.White, "face"), new("glow", 1, Color.Clear, "glow")],
        [
            Move("Wave", 1, Keyed.Turn, 1, 0, 90),
            Move("Grow", 1, Keyed.ScaleX, 0, 1, 3),
            Move("Nod", 1, Keyed.Y, 0, 0, 10),
            new("Ring", 0.5f, [new(0, "first"), new(0.25f, "middle"), new(0.5f, "last")], []),
            new("Still", 0, [], []),
        ],
        [new("default", []), new("gold", [])], []);

    /// <summary>
    /// Two keys with a straight line between them, so values are easy to foretell: Nod goes from 0
    /// to 10 in one second and stands at 2.5 after a quarter.
    /// </summary>
    static SkeletonAnimation Move(string name, float length, Keyed what, int bone, float from, float to) =>
        new(name, length, [], [new NumberTimeline(what, bone, [0, length], [Ease.Linear, Ease.Linear], [from, to])]);

    string Heard()
    {
        string all = string.Join(", ", heard);
        heard.Clear();
        return all;
    }

    [Fact]
    public void Every_round_of_a_loop_tells_its_events_and_then_completes()
    {
        view.Play("Ring", loop: true);
        Assert.Equal("Ring started", Heard());
        game.Run(0.3f);
        Assert.Equal("first, middle", Heard());
        game.Run(0.2f);
        // The round ends at 0.5: the event at the very end comes before the completion, and the
        // one at 0 already belongs to the next round.
        Assert.Equal("last, Ring completed, first", Heard());

        // A long frame spans two ends.
        view.Advance(1);
        Assert.Equal("middle, last, Ring completed, first, middle, last, Ring completed, first", Heard());
    }

    [Fact]
    public void A_round_length_holds_at_any_frame_rate()
    {
        foreach (int rate in new[] { 30, 45, 60, 144 })
        {
            view.Play("Ring", loop: true);
            // Drops the completions of the rate before, which would otherwise be counted again.
            heard.Clear();
            game.Run(5, 1f / rate);
            // 5 / 0.5 = 10 rounds. At 45 frames a second a round takes 22.5 frames, so the time
            // left over at a round's end must carry into the next, or the count falls short.
            Assert.Equal(10, heard.Count(line => line == "Ring completed"));
        }
    }

    [Fact]
    public void A_replaced_run_never_completes_but_lets_its_waiters_go()
    {
        SkeletonRun wave = view.Play("Wave");
        bool completed = false;
        wave.Completed += _ => completed = true;
        game.Run(0.5f);
        Assert.False(wave.IsComplete);

        view.Play("Grow");
        // IsComplete also turns true when a run is replaced, so whoever waits for it goes on; the
        // Completed event stays silent.
        Assert.True(wave.IsComplete);
        game.Run(1);
        Assert.False(completed);
        // Grow completes but does not end: Ended is told when something takes a run's place, and
        // nothing did.
        Assert.Equal("Wave started, Wave ended, Grow started, Grow completed", Heard());
    }

    [Fact]
    public void A_destroyed_view_lets_its_waiters_go()
    {
        SkeletonRun wave = view.Play("Wave");
        view.Node.Destroy();
        Assert.True(wave.IsComplete);
    }

    [Fact]
    public void Listeners_may_play_clear_and_destroy()
    {
        // Added after the constructor's listener, so "last" is noted before Play adds its own
        // lines.
        view.Event += (_, mark) =>
        {
            if (mark.Name == "last")
                view.Play("Wave");
        };
        view.Play("Ring");
        game.Run(0.6f);
        // The event at the very end came first, so the replaced run did not complete any more.
        Assert.Equal("Ring started, first, middle, last, Ring ended, Wave started", Heard());

        view.Completed += _ => view.Node.Destroy();
        game.Run(1);
        Assert.False(view.IsAlive);
        // The view is gone after its listener ran, so no "Wave ended" follows.
        Assert.Equal("Wave completed", Heard());
    }

    [Fact]
    public void A_queued_animation_follows_without_losing_time()
    {
        view.Play("Wave");
        view.Queue("Nod");
        view.Advance(1.25f);
        // Wave takes 1 of the 1.25 seconds and Nod gets the other 0.25, which is 2.5 of its 10.
        Assert.Equal(2.5f, view.Bone("root")!.Y, 3);
        Assert.Equal("Wave started, Wave completed, Wave ended, Nod started", Heard());

        // After a loop: at the end of the round in which it was queued.
        view.Play("Ring", loop: true);
        view.Advance(0.6f);
        // Queued at 0.6, in the round from 0.5 to 1: at 0.99 Ring still plays, at 1.01 Nod does.
        view.Queue("Nod");
        view.Advance(0.39f);
        Assert.Equal("Ring", view.Current()!.Animation.Name);
        view.Advance(0.02f);
        Assert.Equal("Nod", view.Current()!.Animation.Name);

        // With a delay: counted from the start of the one before, ended or not.
        view.Play("Ring");
        view.Queue("Nod", delay: 0.8f);
        view.Advance(0.79f);
        Assert.Equal("Ring", view.Current()!.Animation.Name);
        // 0.79 + 0.11 = 0.9, which is 0.1 past the delay, although Ring was over at 0.5.
        view.Advance(0.11f);
        Assert.Equal(0.1f, view.Current()!.Time, 3);

        view.Clear();
        // With nothing before it there is no start to count from, so Wave plays at once in spite
        // of the delay.
        view.Queue("Wave", delay: 5);
        Assert.Equal("Wave", view.Current()!.Animation.Name);
    }

    [Fact]
    public void What_code_sets_stays_until_an_animation_keys_it()
    {
        Bone root = view.Bone("root")!, arm = view.Bone("arm")!;
        root.X = 7;
        view.Play("Grow");
        game.Run(0.5f);
        Assert.Equal(7, root.X);
        Assert.Equal(2, root.ScaleX, 3);

        // Only Grow moved the scale: it goes back to rest when Wave takes over. Nothing else does.
        view.Play("Wave");
        Assert.Equal(1, root.ScaleX);
        Assert.Equal(7, root.X);
        game.Run(0.5f);
        Assert.Equal(45, arm.Turn, 3);

        view.Clear();
        // With no run left nothing writes the pose, so the arm stays where Wave left it.
        game.Run(0.5f);
        Assert.Equal(45, arm.Turn, 3);

        view.Slot("face")!.Color = Color.Black;
        // Only the slots go back to their rest values; the bone keeps its 7 until the full reset
        // below.
        view.Reset(slotsOnly: true);
        Assert.Equal((Color.White, 7), (view.Slot("face")!.Color, root.X));
        view.Reset();
        Assert.Equal((0, 0), (root.X, arm.Turn));
    }

    [Fact]
    public void The_higher_track_wins_where_both_move_a_value()
    {
        Bone root = view.Bone("root")!;
        view.Play("Nod", loop: true);
        SkeletonRun upper = view.Play("Nod", track: 1);
        // Held still at 0.9, the upper track gives a steady 9, while the lower one alone would
        // give 5 after half a second.
        upper.Speed = 0;
        upper.Time = 0.9f;
        game.Run(0.5f);
        Assert.Equal(9, root.Y, 3);
        view.Clear(1);
        game.Run(Frame);
        // The lower run went on unseen beneath the upper one, so it shows 5 and one frame more.
        Assert.InRange(root.Y, 5, 5.5f);
    }

    [Fact]
    public void A_run_can_be_held_moved_and_turned_back()
    {
        Bone root = view.Bone("root")!;
        SkeletonRun run = view.Play("Nod");
        run.Speed = 0;
        game.Run(0.5f);
        Assert.Equal(0, root.Y);

        // Set to the end it shows that at once and still completes.
        run.Time = 1;
        Assert.Equal(10, root.Y);
        Assert.False(run.IsComplete);
        // Setting the time only changes the pose. Completion is told by the next frame, even at
        // speed 0.
        game.Run(Frame);
        Assert.True(run.IsComplete);
        Assert.Equal("Nod started, Nod completed", Heard());

        run = view.Play("Nod");
        // Turned back at its very start, the run begins from its end instead, hence 10 at once;
        // after 0.75 seconds 2.5 is left.
        run.Speed = -1;
        Assert.Equal(10, root.Y);
        game.Run(0.75f);
        Assert.Equal(2.5f, root.Y, 2);
        Assert.False(run.IsComplete);
        game.Run(0.25f);
        Assert.True(run.IsComplete);
        Assert.Equal(0, root.Y, 3);

        // Events that a jump passes over are not heard.
        heard.Clear();
        // The jump to 0.3 passes "first" and "middle"; the frames then run to 0.6 and meet only
        // "last" at 0.5.
        view.Play("Ring").Time = 0.3f;
        game.Run(0.3f);
        Assert.Equal("Nod ended, Ring started, last, Ring completed", Heard());
    }

    [Fact]
    public void A_new_animation_can_lead_over_from_the_last_pose()
    {
        Bone root = view.Bone("root")!;
        view.Play("Nod").Time = 1;
        // Set after the first Play, so it applies to the runs that follow.
        view.Mix = 0.2f;
        // Held at 0, the new Nod asks for 0 while the old pose stands at 10. Over 0.2 seconds the
        // value goes 10, 5, 0.
        view.Play("Nod").Speed = 0;
        Assert.Equal(10, root.Y, 3);
        view.Advance(0.1f);
        Assert.Equal(5, root.Y, 3);
        view.Advance(0.1f);
        Assert.Equal(0, root.Y, 3);

        // What the new one does not move goes to rest as gently, also when it is cut short itself.
        view.Current()!.Time = 1;
        view.Play("Still");
        view.Advance(0.1f);
        Assert.Equal(5, root.Y, 3);
        // Cuts the way to rest short at 5. The new mix starts from there, so after half of its
        // time 2.5 is left.
        view.Play("Ring");
        view.Advance(0.1f);
        Assert.Equal(2.5f, root.Y, 3);
        view.Advance(0.1f);
        Assert.Equal(0, root.Y, 3);
        // The mix is over and Ring keys no bone, so the value set here must stay.
        root.Y = 3;
        view.Advance(0.1f);
        Assert.Equal(3, root.Y);
    }

    [Fact]
    public void An_inactive_view_stands_still_and_shows_its_animation_when_it_comes_back()
    {
        view.Node.Active = false;
        SkeletonRun run = view.Play("Nod");
        run.Time = 0.5f;
        game.Run(1);
        Assert.Equal(0.5f, run.Time);
        view.Node.Active = true;
        // No frame has run since the node became active, so waking up applies the pose by itself.
        Assert.Equal(5, view.Bone("root")!.Y, 3);

        view.Frozen = true;
        game.Run(1);
        Assert.Equal(0.5f, run.Time);
        view.Frozen = false;
        view.Speed = 0.5f;
        game.Run(0.5f);
        // Half a second at half speed adds 0.25 to the 0.5 that was kept.
        Assert.Equal(0.75f, run.Time, 3);
    }

    [Fact]
    public void An_unknown_animation_is_logged_and_ends_at_once()
    {
        SkeletonRun run = view.Play("Wafe", loop: true);
        game.Run(Frame);
        Assert.True(run.IsComplete);
        Assert.Contains("\"Wafe\"", Assert.Single(errors));
        // The expected message must go, or Dispose would fail the test.
        errors.Clear();
    }

    [Fact]
    public void A_listener_that_throws_stops_only_itself()
    {
        // Still has length 0 but completes only with the next frame, which leaves time to add a
        // listener to the returned run.
        view.Play("Still").Completed += _ => throw new InvalidOperationException("no");
        game.Run(Frame);
        Assert.Equal("Still started, Still completed", Heard());
        Assert.Contains("no", Assert.Single(errors));
        errors.Clear();
    }

    [Fact]
    public void A_follower_keeps_its_node_on_a_bone()
    {
        view.Node.LocalPosition = new(50, 0, 0);
        BoneFollower follower = new Node("Follower").Add<BoneFollower>();
        follower.View = view;
        follower.BoneName = "hand";
        view.Play("Wave").Speed = 0;
        view.Current()!.Time = 1;
        game.Run(Frame);
        // One to the right, then the arm stands upright.
        Assert.Equal(150, follower.Node.LocalPosition.X, 2);
        Assert.Equal(200, follower.Node.LocalPosition.Y, 2);

        follower.BoneName = "arm";
        game.Run(Frame);
        Assert.Equal(0, follower.Node.LocalPosition.Y, 2);
    }

    [Fact]
    public void A_clone_has_its_own_pose()
    {
        view.Animation = "Nod";
        view.SkinIndex = 1;
        var twin = view.Node.Clone().Get<SkeletonView>()!;
        game.Run(0.5f);
        Assert.Equal(5, twin.Bone("root")!.Y, 2);
        // Naming an animation does not start it on the view that is already running, while the
        // clone begins with it.
        Assert.Equal(0, view.Bone("root")!.Y);
        Assert.Equal("gold", twin.Skin);

        twin.Skeleton = Sample;
        // A new skeleton brings new runs, and the named animation starts again on it.
        Assert.Equal("Nod", twin.Current()!.Animation.Name);
    }

    [Fact]
    public void Steady_playing_allocates_nothing()
    {
        view.Play("Wave", loop: true);
        view.Play("Ring", loop: true, track: 1);
        for (int i = 0; i < 100; i++)
            view.Advance(Frame);
        heard.Capacity = 10_000;
        view.Event += (_, _) => { };
        heard.Clear();
        // A view of its own, because the listeners on the other one build strings and would spoil
        // the count.
        var quiet = new Node("Quiet").Add<SkeletonView>();
        quiet.Skeleton = view.Skeleton;
        quiet.Play("Ring", loop: true);
        // Four rounds before measuring, so that what is allocated once is already there.
        quiet.Advance(2);
        Assert.Equal(0, Allocation.Of(() =>
        {
            for (int i = 0; i < 1000; i++)
                quiet.Advance(Frame);
        }));
    }
}
