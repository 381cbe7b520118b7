/*
 * Tests routines, delayed calls, pooled waits and the pool of nodes against the clock of a
 * headless game. The constructor puts a GameCoroutine on a node, which the static calls then work
 * through. Starting a routine runs it to its first yield at once; the rest happens only while a
 * test runs game time. What was executed is read from steps.
 */
using System.Collections;

namespace Beaconry.Tests.Core;

public sealed class RoutineTests : IDisposable
{
    readonly Game game = new(new HeadlessHost(), "");
    readonly List<string> steps = [];

    public RoutineTests() => new Node("Host").Add<GameCoroutine>();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Writes 1 at the start and one number after each second. Count(3) writes "end" after three
    /// seconds.
    /// </summary>
    IEnumerator Count(int to)
    {
        for (int i = 1; i <= to; i++)
        {
            steps.Add($"{i}");
            yield return GameCoroutine.waitOneSecond;
        }
        steps.Add("end");
    }

    [Fact]
    public void A_paused_routine_holds_after_its_wait_and_goes_on_in_place()
    {
        IEnumerator counting = Count(3);
        GameCoroutine.StartEnumerator(counting);
        // An enumerator that is already running is refused, as it can not be stepped from two
        // places.
        Assert.Throws<ArgumentException>(() => GameCoroutine.StartEnumerator(counting));
        game.Run(0.5f);
        GameCoroutine.PauseAllEnumerator();
        // The one-second wait runs out during the pause, but the routine does not step. Once
        // resumed it writes 2 without a new wait, then needs two more seconds for 3 and "end",
        // which fit into 2.5.
        game.Run(3);
        Assert.Equal(["1"], steps);
        GameCoroutine.ResumeEnumerator(counting);
        game.Run(2.5f);
        Assert.Equal(["1", "2", "3", "end"], steps);

        // It is forgotten now: nothing to stop, nothing to pause.
        GameCoroutine.StopEnumerator(counting);
        // Neither call may throw for a finished routine.
        GameCoroutine.PauseEnumerator(counting);
    }

    [Fact]
    public void A_routine_that_fails_is_forgotten_and_cleans_up()
    {
        IEnumerator Fail()
        {
            try
            {
                yield return null;
                throw new InvalidOperationException("broken");
            }
            finally
            {
                steps.Add("cleaned up");
            }
        }
        IEnumerator failing = Fail(), stopped = Fail();
        GameCoroutine.StartEnumerator(failing);
        GameCoroutine.StartEnumerator(stopped);
        // Stopping disposes the enumerator, which runs its finally block. That works because the
        // start has already brought it into the try.
        GameCoroutine.StopEnumerator(stopped);
        game.Run(0.1f);
        // The failed routine can be started again without the exception for running ones, so it
        // was forgotten. Its iterator is finished and adds no step.
        GameCoroutine.StartEnumerator(failing);
        Assert.Equal(["cleaned up", "cleaned up"], steps);
    }

    [Fact]
    public void Stopped_routines_never_step_again_not_even_one_that_stops_itself()
    {
        IEnumerator self = null!;
        IEnumerator StopMyself()
        {
            GameCoroutine.StopEnumerator(self);
            yield return null;
            steps.Add("still there");
        }
        // The field self is assigned before the call starts the routine, which needs it in its
        // very first step to stop itself.
        GameCoroutine.StartEnumerator(self = StopMyself());
        GameCoroutine.StartEnumerator(Count(5));
        GameCoroutine.StartEnumerator(Count(5));
        GameCoroutine.StopAllEnumerator();
        game.Run(3);
        // Each Count wrote its 1 on starting, before StopAllEnumerator.
        Assert.Equal(["1", "1"], steps);
    }

    [Fact]
    public void Delayed_calls_come_when_their_time_is_over()
    {
        void At(string name) => steps.Add($"{name} {game.Clock.Time:0.0}");
        // The units differ: DelayCall takes seconds as a fraction, DelayCallSec whole seconds,
        // DelayCall10PercentSec tenths, so 3 means 0.3 s. A delay of 0 comes at time 0.0.
        GameCoroutine.DelayCall(() => At("time"), 0.5f);
        GameCoroutine.DelayCallSec(() => At("seconds"), 2);
        GameCoroutine.DelayCall10PercentSec(() => At("tenths"), 3);
        GameCoroutine.DelayCallSec(() => At("none"), 0);
        game.Run(3);
        Assert.Equal(["none 0.0", "tenths 0.3", "time 0.5", "seconds 2.0"], steps);
    }

    [Fact]
    public void Waits_go_back_into_a_small_pool_when_what_they_wait_for_is_over()
    {
        ReferenceBoolean flag = new(false);
        int ended = 0;
        BooleanYieldStruct[] waits = [.. Enumerable.Range(0, 25).Select(_ => flag.Yiled())];
        foreach (BooleanYieldStruct wait in waits)
            GameCoroutine.self.StartRoutine(Wait(wait));
        GameCoroutine.self.StartRoutine(Wait(Tween.After(60, () => { }).Yield()));
        Tween stopped = Tween.After(60, () => { });
        GameCoroutine.self.StartRoutine(Wait(stopped.Yield()));
        game.Run(1);
        Assert.Equal(0, ended);

        flag.obj = true;
        stopped.Kill();
        game.RunFrames(2);
        // These are the 25 waits for the flag and the one for the killed tween. The other tween
        // has 60 seconds to go and keeps its routine waiting.
        Assert.Equal(26, ended);
        flag.obj = false;
        // Of 25 new waits 20 are old objects, so the pool kept no more than 20 of those returned.
        // A wait must not be used after it is over, as it may serve someone else by then.
        Assert.Equal(20, Enumerable.Range(0, 25).Count(_ => waits.Contains(flag.Yiled())));

        IEnumerator Wait(object wait)
        {
            yield return wait;
            ended++;
        }
    }

    [Fact]
    public void A_pool_reuses_what_is_alive_and_refuses_what_it_has()
    {
        var pool = new Node("Pool").Add<GameObjectPool>();
        Node template = new("Star");
        // A template that was not warmed gives null.
        Assert.Null(pool.Spawn(template));
        pool.Warm(template, 2);
        // Two nodes come from the stock and the third is made on demand, which leaves a count of
        // 0.
        Node first = pool.Spawn(template)!, second = pool.Spawn(template)!, third = pool.Spawn(template)!;
        Assert.Equal("Star", third.Name);
        Assert.True(first.Active);
        Assert.Equal(0, pool.GetCount(template));

        string? warning = null;
        game.Log.Written += (text, _, _) => warning = text;
        // A node the pool does not know is ignored without a warning, unlike one that is returned
        // twice.
        pool.Despawn(new Node("Moon"));
        pool.Despawn(first);
        pool.Despawn(template, second);
        Assert.Null(warning);
        pool.Despawn(second);
        Assert.Equal("重复回收物体 ： Star", warning);
        Assert.Equal(2, pool.GetCount(template));

        second.Destroy();
        // The second node was destroyed while it lay in the pool. Spawn passes over it and returns
        // the one that is alive.
        Assert.Same(first, pool.Spawn(template));
        pool.Despawn(first);
        pool.Node.Destroy();
        // Destroying the pool takes the nodes waiting in it along. The third is still out and
        // lives on.
        Assert.Equal([false, true], new[] { first.IsAlive, third.IsAlive });
    }
}
