/*
 * Checks routines: iterators that a component starts and the game steps on frame by frame. Most
 * tests write a small local iterator that counts or logs, start it on a host component, run frames
 * and compare what was recorded. Between them they cover when a step runs, what an iterator may
 * yield to wait for, and how a routine ends: by itself, by being stopped, with its host's
 * activity, or by an exception. The first step runs inside StartRoutine, so the counts and logs
 * include work done before any frame.
 */
using System.Collections;

namespace Engine.Tests.Motion;

public class RoutineTests
{
    [Fact]
    public void The_first_step_runs_inside_the_call_and_the_next_in_the_next_frame()
    {
        using var game = new TestEngine();
        var host = new Node("Host").Add<Plain>();
        int steps = 0;
        IEnumerator Steps()
        {
            while (steps < 3)
            {
                steps++;
                yield return null;
            }
        }
        Routine routine = host.StartRoutine(Steps());
        Assert.Equal(1, steps);
        game.Game.RunFrames(1);
        Assert.Equal(2, steps);
        // Started during a frame's hooks, it does not step twice in that frame.
        var starter = new Node("Starter").Add<Starter>();
        game.Game.RunFrames(1);
        Assert.Equal(1, starter.Steps);
        game.Game.RunFrames(2);
        // The third step was the last one. The iterator had to be resumed once more to leave its
        // loop, and only then does the routine stop running.
        Assert.Equal((3, false), (steps, routine.IsRunning));
    }

    sealed class Starter : Component
    {
        public int Steps;

        /// <summary>
        /// The routine starts from within a frame, and its first step runs here at once. The test
        /// expects a count of 1 after that frame, so the frame must not step it again.
        /// </summary>
        protected override void OnStarted() => StartRoutine(Count());

        IEnumerator Count()
        {
            while (true)
            {
                Steps++;
                yield return null;
            }
        }
    }

    [Fact]
    public void One_wait_serves_many_routines()
    {
        using var game = new TestEngine();
        var host = new Node("Host").Add<Plain>();
        // Shared by two routines that overlap in time, so the progress of a wait has to be kept
        // per routine. The first runs from 0 to 1.0 and the second from 0.25 to 1.25; progress
        // kept in the shared object would mix the two.
        var wait = new Wait(0.5f);
        var ends = new List<double>();
        IEnumerator Steps()
        {
            yield return wait;
            yield return wait;
            ends.Add(Math.Round(game.Game.Clock.Time, 2));
        }
        host.StartRoutine(Steps());
        game.Game.Run(0.25f);
        host.StartRoutine(Steps());
        game.Game.Run(1.5f);
        Assert.Equal([1.0, 1.25], ends);
    }

    [Fact]
    public void What_can_be_waited_for()
    {
        using var game = new TestEngine();
        var host = new Node("Host").Add<Plain>();
        var log = new List<string>();
        void Note(string text) => log.Add($"{game.Game.Clock.Frame}{text}");
        IEnumerator Empty() { yield break; }
        IEnumerator Two() { Note("a"); yield return null; Note("b"); }
        IEnumerator Steps(Routine other)
        {
            yield return Empty();
            Note(" no frame for an empty one");
            yield return Two();
            Note(" inner over");
            yield return new Wait(0);
            Note(" no time is one frame");
            yield return other;
            Note(" other over");
        }
        IEnumerator Four() { for (int i = 0; i < 4; i++) yield return null; }
        // The argument is evaluated first, so Four is started before Steps. It yields once in
        // frame 0 and again in frames 1, 2 and 3, then ends in frame 4, where the waiting routine
        // goes on without losing a frame.
        host.StartRoutine(Steps(host.StartRoutine(Four())));
        game.Game.RunFrames(6);
        // The number is the frame. The empty inner iterator costs none, and the outer one
        // continues in the same frame 1 in which Two ends.
        Assert.Equal(["0 no frame for an empty one", "0a", "1b", "1 inner over", "2 no time is one frame", "4 other over"], log);
    }

    [Fact]
    public void A_stopped_routine_never_steps_again_but_leaves_tidily()
    {
        using var game = new TestEngine();
        var host = new Node("Host").Add<Plain>();
        var log = new List<string>();
        Routine? self = null;
        IEnumerator Steps(string name)
        {
            // Disposing an iterator that is suspended at a yield runs its using block, which is
            // how the log shows that a stopped routine was cleaned up.
            using var end = new AtEnd(() => log.Add(name + " left"));
            // Needed before self is used: the first step runs inside StartRoutine, when self has
            // not been assigned yet.
            yield return null;
            if (name == "self")
                self!.Stop();
            yield return null;
            log.Add(name + " went on");
        }
        self = host.StartRoutine(Steps("self"));
        IEnumerator steps = Steps("by steps");
        host.StartRoutine(steps);
        // The routine is found by its iterator object, so the same instance has to be passed to
        // both calls.
        host.StopRoutine(steps);
        Assert.Equal(["by steps left"], log);
        game.Game.RunFrames(5);
        Assert.Equal(["by steps left", "self left"], log);
    }

    sealed class AtEnd(Action call) : IDisposable
    {
        public void Dispose() => call();
    }

    [Theory]
    [InlineData("disabled")]
    [InlineData("inactive")]
    [InlineData("inactive for a moment")]
    [InlineData("destroyed")]
    public void Routines_end_with_the_activity_of_their_host(string how)
    {
        using var game = new TestEngine();
        Node parent = new("Parent"), node = new("Host", parent);
        var host = node.Add<Plain>();
        int steps = 0;
        IEnumerator Steps()
        {
            // The count rises only when the iterator is resumed, so 0 means that it never went
            // past its first yield.
            for (; ; steps++)
                yield return null;
        }
        Routine routine = host.StartRoutine(Steps());
        switch (how)
        {
            case "disabled": host.Enabled = false; break;
            case "inactive": parent.Active = false; break;
            // The two assignments run from left to right, so the parent is off and on again within
            // one statement. The routine must have ended although the host is active afterwards.
            case "inactive for a moment": (parent.Active, parent.Active) = (false, true); break;
            case "destroyed": parent.Destroy(); break;
        }
        Assert.False(routine.IsRunning);
        game.Game.RunFrames(3);
        Assert.Equal(0, steps);
    }

    [Fact]
    public void Faults_are_logged_and_end_only_their_routine()
    {
        using var game = new TestEngine();
        var host = new Node("Host", new("Window")).Add<Plain>();
        int steps = 0;
        IEnumerator Good() { for (; ; steps++) yield return null; }
        IEnumerator Bad() { yield return null; throw new InvalidOperationException("broken"); }
        Routine bad = host.StartRoutine(Bad());
        // Started after the faulty routine, so the test shows that the exception does not keep
        // later routines from stepping.
        host.StartRoutine(Good());
        game.Game.RunFrames(3);
        Assert.Equal((3, false), (steps, bad.IsRunning));
        Assert.Equal(["Window/Host: InvalidOperationException: broken"], game.TakeErrors());

        host.Enabled = false;
        // On a disabled host the call does not throw: it returns a routine that is not running and
        // logs one error with the host's path.
        Assert.False(host.StartRoutine(Good()).IsRunning);
        Assert.Contains("Window/Host", Assert.Single(game.TakeErrors()));
        Assert.Equal(3, steps);
    }
}
