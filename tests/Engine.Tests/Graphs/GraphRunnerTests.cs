/*
 * Checks the order in which a graph runner starts, updates, stops and leaves its tasks. Step and
 * Question write what happens to them into one list: a bare name when executed or asked, "+" when
 * watching begins, "-" when a task stops or watching ends. Each test builds states on the shared
 * graph before the first frame, runs frames, and compares Heard, which empties the list as it is
 * read. Do, Once, Fail and Ask give factories, not tasks, because the graph makes its tasks from
 * them itself.
 */
using System.Collections;

namespace Engine.Tests.Graphs;

public class GraphRunnerTests : IDisposable
{
    /// <summary>
    /// Initialised before the constructor runs, so the engine is there when the node is made.
    /// </summary>
    readonly TestEngine game = new();
    readonly List<string> heard = [];
    readonly Graph graph = new() { Name = "test" };
    readonly GraphRunner runner;

    public GraphRunnerTests()
    {
        runner = new Node("Machine").Add<GraphRunner>();
        runner.Graph = graph;
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Read it once for each comparison: reading clears the list, so each text holds only what
    /// happened since the last reading.
    /// </summary>
    string Heard
    {
        get
        {
            string all = string.Join(" ", heard);
            heard.Clear();
            return all;
        }
    }

    void Frames(int count) => game.Game.RunFrames(count);

    /// <summary>Notes what happens to it, and does what the test says.</summary>
    sealed class Step(GraphRunnerTests test, string name, Action<Step>? execute = null, Action<Step>? update = null, Action<Step>? stop = null) : GraphAction
    {
        public new GraphRunner Runner => base.Runner;
        public new int RunNumber => base.RunNumber;
        public new float Elapsed => base.Elapsed;
        public void End(bool success = true) => EndAction(success);
        public void Pause() => PauseAction();
        public new Routine StartRoutine(IEnumerator steps) => base.StartRoutine(steps);

        protected override void OnExecute()
        {
            test.heard.Add(name);
            execute?.Invoke(this);
        }

        protected override void OnUpdate() => update?.Invoke(this);

        /// <summary>
        /// Runs when the step ends by itself and also when it is interrupted, so "-" alone doesn't
        /// tell which.
        /// </summary>
        protected override void OnStop()
        {
            test.heard.Add("-" + name);
            stop?.Invoke(this);
        }
    }

    Func<GraphAction> Do(string name, Action<Step>? execute = null, Action<Step>? update = null, Action<Step>? stop = null) =>
        () => new Step(this, name, execute, update, stop);

    Func<GraphAction> Once(string name) => Do(name, step => step.End());
    Func<GraphAction> Fail(string name) => Do(name, step => step.End(false));

    sealed class Question(GraphRunnerTests test, string name, Func<bool> answer) : GraphCondition
    {
        protected override void OnWatch() => test.heard.Add("+" + name);
        protected override void OnUnwatch() => test.heard.Add("-" + name);

        protected override bool Check()
        {
            // Notes the name before the answer is inverted, so an inverted question is heard like
            // any other.
            test.heard.Add(name);
            return answer();
        }
    }

    Func<GraphCondition> Ask(string name, Func<bool> answer, bool not = false) =>
        () => new Question(this, name, answer) { IsInverted = not };

    [Fact]
    public void It_starts_in_its_first_frame_and_stops_inside_the_call()
    {
        graph.State("A").Do(Do("a")).Go("B", Ask("?", () => true));
        graph.State("B").Do(Do("b"));
        runner.Enabled = false;
        Frames(2);
        runner.Enabled = true;
        // Enabling alone starts nothing; the first state is entered in the next frame.
        Assert.Null(runner.State);
        Frames(1);
        // Watching begins before the action executes, and the question isn't asked in this frame.
        Assert.Equal(("A", "+? a"), (runner.State, Heard));
        runner.Enter("B");
        // Entering stops the action, ends the watching and starts the new state before the call
        // returns.
        Assert.Equal(("B", "-a -? b"), (runner.State, Heard));
        runner.Enabled = false;
        Assert.Equal((null, "-b"), (runner.State, Heard));
        runner.Enabled = true;
        Frames(1);
        // After it was disabled it begins again at the first state, not where it stopped.
        Assert.Equal(("A", "+? a"), (runner.State, Heard));
    }

    [Fact]
    public void A_pause_holds_tasks_ways_and_the_next_action_but_lets_tasks_end()
    {
        int updates = 0;
        Step first = null!;
        graph.State("A").Do(Do("a", step => first = step, _ => updates++), Once("b")).Go("B");
        graph.State("B").Do(Do("c", step => { step.Runner.Paused = true; step.End(); }), Once("d"));
        Frames(3);
        // Three frames give two updates, since the first one only executes.
        Assert.Equal(2, updates);
        runner.Paused = true;
        runner.Paused = true;
        Frames(3);
        // A task may end during a pause and is stopped at once, but "b" has to wait.
        first.End();
        Frames(3);
        Assert.Equal((2, "a -a"), (updates, Heard));

        // It goes on in place; "c" then pauses the graph from inside its own execute.
        runner.Paused = false;
        Frames(5);
        // "c" pauses the runner and then ends, so its stop is heard while "d" is held back until
        // the pause is over.
        Assert.Equal("b -b c -c", Heard);
        runner.Paused = false;
        Frames(1);
        Assert.Equal("d -d", Heard);
    }

    [Fact]
    public void A_stopped_runner_knows_no_pause()
    {
        graph.State("A").Do(Once("a"));
        Frames(1);
        runner.Paused = true;
        runner.Enabled = false;
        // Disabling ends the pause, and setting it on a stopped runner has no effect, so the graph
        // starts unpaused when it is enabled again.
        runner.Paused = true;
        runner.Paused = false;
        Frames(2);
        Assert.Null(runner.State);
        runner.Enabled = true;
        Frames(1);
        Assert.Equal("a -a a -a", Heard);
    }

    [Fact]
    public void What_an_action_causes_at_once_is_noticed_and_the_way_is_taken_in_the_next_frame()
    {
        bool isPressed = false;
        // The button counts as pressed only if the question was already being watched when "a"
        // executed, so the test fails if the two change places.
        graph.State("A").Do(Do("a", _ => isPressed = heard.Contains("+pressed"))).Go("B", When.Always, Ask("pressed", () => isPressed));
        graph.State("B").Do(Once("b"));
        Frames(1);
        Assert.Equal(("A", "+pressed a"), (runner.State, Heard));
        Frames(1);
        Assert.Equal("pressed -a -pressed b -b", Heard);
    }

    [Fact]
    public void Ways_are_tested_in_order_once_a_frame()
    {
        graph.State("A")
            .Go("Never", Ask("no", () => false), Ask("unasked", () => true))
            .Go("Never", Ask("yes", () => true), Ask("not yes", () => true, not: true))
            .Go("Never", When.Failed)
            .Go("B", Ask("not no", () => false, not: true))
            .Go("Never");
        graph.State("B").Go("C");
        graph.State("C").Do(Once("c"));
        Frames(1);
        heard.Clear();
        Frames(1);
        // All watching ends, in the order of the ways, also for the question that wasn't asked.
        Assert.Equal("no yes not yes not no -no -unasked -yes -not yes -not no", Heard);
        Assert.Equal("B", runner.State);
        Frames(1);
        // B has nothing to do, but its way is taken a frame later: a runner takes one step through
        // the states in a frame.
        Assert.Equal("C", runner.State);
    }

    [Fact]
    public void Actions_run_one_after_another_or_side_by_side()
    {
        graph.State("A").Do(Once("a"), Do("b", null, step => step.End()), Once("c"), Once("d")).Go("B");
        graph.State("B").Do(Once("e"), Do("f", null, step => { if (step.Elapsed >= 0.049f) step.End(); }), Once("g")).Go("C");
        // State gives back the state already made under this name, so this changes B and adds no
        // second one.
        graph.State("B").Together = true;
        graph.State("C");
        Frames(1);
        Assert.Equal("a -a b", Heard);
        Frames(1);
        // "b" ends in an update, and what follows it begins a frame later.
        Assert.Equal("-b", Heard);
        Frames(1);
        // Actions that end as they execute follow each other within a frame, and the way is taken
        // in that frame too. In B, "f" doesn't hold up "g".
        Assert.Equal("c -c d -d e -e f g -g", Heard);
        Frames(2);
        // Two frames aren't enough for 0.049 seconds; in the third, "f" ends and C is entered in
        // the same frame.
        Assert.Equal(("B", ""), (runner.State, Heard));
        Frames(1);
        Assert.Equal(("C", "-f"), (runner.State, Heard));
    }

    /// <summary>
    /// One after another, the failure of "b" keeps "c" from starting. Side by side, all three run,
    /// and the one failure still makes the whole list a failed one.
    /// </summary>
    [Theory]
    [InlineData(false, "a -a b -b", "Failed")]
    [InlineData(true, "a -a b -b c -c", "Failed")]
    public void A_failure_ends_a_list_and_opens_its_own_way(bool together, string expected, string end)
    {
        graph.State("A").Do(Once("a"), Fail("b"), Once("c")).Go("Failed", When.Failed).Go("Done");
        graph.State("A").Together = together;
        graph.State("Failed");
        graph.State("Done");
        Frames(2);
        Assert.Equal((expected, end), (Heard, runner.State));
    }

    [Fact]
    public void Ending_runs_the_stop_callback_inside_and_a_late_end_does_nothing()
    {
        var ends = new List<Step>();
        graph.State("A").Do(Do("a", step =>
        {
            // The stop callback runs inside this call, but the state isn't left: the way is taken
            // in the next frame. The second call finds the step ended and does nothing.
            step.End();
            heard.Add($"still in {runner.State}");
            step.End();
            ends.Add(step);
        })).Go("B");
        graph.State("B").Do(Do("b", null, null, step => step.End()));
        Frames(1);
        Assert.Equal("a -a still in A", Heard);
        Frames(1);
        // A task kept from a state that was left can't end anything in the present one.
        ends[0].End();
        Assert.Equal(("b", "B"), (Heard, runner.State));
        runner.Enter("A");
        // Entering A stops "b", whose stop callback calls End itself without being stopped twice.
        // The run number is 2 the second time "a" runs.
        Assert.Equal((2, "-b a -a still in A"), (ends[1].RunNumber, Heard));
    }

    [Fact]
    public void A_paused_task_keeps_its_state_until_it_is_led_out()
    {
        bool isOver = false;
        int updates = 0;
        // A paused action gets no updates and doesn't end, so the first way stays shut. The second
        // is asked in any case and leads out as soon as its answer is true.
        graph.State("A").Do(Do("a", step => step.Pause(), _ => updates++)).Go("Never").Go("B", When.Always, Ask("?", () => isOver));
        graph.State("B").Do(Do("b", step => step.Pause()));
        graph.State("C");
        Frames(5);
        Assert.Equal(("A", 0), (runner.State, updates));
        isOver = true;
        Frames(1);
        Assert.Equal("B", runner.State);
        runner.Enter("C");
        Assert.Equal("C", runner.State);
    }

    [Fact]
    public void Entering_a_state_interrupts_the_present_list_at_once()
    {
        graph.State("A").Do(Once("a"), Do("b", step =>
        {
            // When this call returns, "b" is stopped, its state left and "c" started, as "now in
            // B" shows. The End after it comes too late to do anything, and the third action isn't
            // started.
            step.Runner.Enter("B");
            heard.Add($"now in {runner.State}");
            step.End();
        }), Once("never")).Go("Never", Ask("?", () => true));
        graph.State("B").Do(Do("c"));
        // Before its first frame it begins where it is told to.
        runner.Enter("B");
        Frames(2);
        Assert.Equal("c", Heard);
        runner.Enter("A");
        Assert.Equal("-c +? a -a b -b -? c now in B", Heard);
        Frames(3);
        Assert.Equal(("B", ""), (runner.State, Heard));

        // An unknown state and a disabled runner are told as errors in the log, not thrown at the
        // caller.
        runner.Enter("Nowhere");
        Assert.Contains("\"Nowhere\"", Assert.Single(game.TakeErrors()));
        runner.Enabled = false;
        runner.Enter("A");
        Assert.Contains("not enabled", Assert.Single(game.TakeErrors()));
        Assert.Null(runner.State);
    }

    [Fact]
    public void A_routine_outlives_its_task_and_ends_with_the_runner()
    {
        int steps = 0;
        IEnumerator Count()
        {
            // The first run stops at the yield before counting, so four frames give 3 steps,
            // though the task ended in the first.
            for (; ; steps++)
                yield return null;
        }
        graph.State("A").Do(Do("a", step => { step.StartRoutine(Count()); step.End(); })).Go("B");
        graph.State("B");
        Frames(4);
        Assert.Equal(("B", 3), (runner.State, steps));
        runner.Enabled = false;
        Frames(2);
        Assert.Equal(3, steps);
    }

    /// <summary>
    /// Fails in the place it is told to. An update is reached only if init and execute went well,
    /// so it needs no condition. Stop throws after a failed execute to show that it is still called
    /// and that its own error is logged as well.
    /// </summary>
    sealed class Broken(string fault) : GraphAction
    {
        protected override string? OnInit() => fault == "init" ? "nothing to work with" : null;
        protected override void OnExecute() { if (fault == "execute") throw new InvalidOperationException("broken"); }
        protected override void OnUpdate() => throw new InvalidOperationException("broken");
        protected override void OnStop() { if (fault == "execute") throw new InvalidOperationException("stop too"); }
    }

    sealed class NeedsAgent : GraphAction<Plain>
    {
        /// <summary>
        /// An exception thrown here would be logged like that of any failing task, so it shows up
        /// as a different message.
        /// </summary>
        protected override void OnExecute() => Assert.Fail("ran without its agent");
    }

    [Theory]
    [InlineData("init", "Machine: test, state A, Broken: nothing to work with")]
    [InlineData("execute", "Machine: test, state A, Broken: InvalidOperationException: broken\nMachine: test, state A, Broken: InvalidOperationException: stop too")]
    [InlineData("update", "Machine: test, state A, Broken: InvalidOperationException: broken")]
    [InlineData("agent", "Machine: test, state A, NeedsAgent: there is no Plain on Machine")]
    public void A_failing_task_is_logged_and_the_graph_plays_on(string fault, string message)
    {
        // A broken task is skipped and the list goes on with "b" to the normal way, unlike a task
        // that ends itself without success.
        graph.State("A").Do(() => fault == "agent" ? new NeedsAgent() : new Broken(fault), Once("b")).Go("B");
        graph.State("B");
        Frames(4);
        Assert.Equal(("b -b", "B"), (Heard, runner.State));
        Assert.Equal(message.Split('\n'), game.TakeErrors());
    }

    sealed class Adds : GraphAction<Node>
    {
        public Var<int> by, to;
        public Var<List<int>> all;

        protected override void OnExecute()
        {
            // Reads and writes the variable in the blackboard, so the second task goes on from the
            // first one's result: 5 + 3 = 8, then 11.
            to.Value += by.Value;
            all.Value.Add(to.Value);
            Agent.Name = $"{by.IsBound} {to.IsBound} {default(Var<int>).IsNone}";
            EndAction();
        }
    }

    [Fact]
    public void Tasks_share_the_variables_of_the_blackboard()
    {
        Node machine = runner.Node, board = new("Board", machine);
        // Each start value comes from a function, so a list is made anew for a blackboard. The
        // long and the mixed list are turned into the int and the list of ints that the tasks ask
        // for.
        graph.Variable("total", () => 5L);
        graph.Variable("all", () => new List<object?> { 1L, 2.0 });
        graph.Variable("board", () => "overridden by the template");
        // Set before the graph starts, so the graph's own value for "board" doesn't replace it.
        runner.Blackboard.Set("board", board);
        Func<GraphAction> adds = () => new Adds { by = 3, to = Var<int>.Of("total"), all = Var<List<int>>.Of("all"), AgentVariable = "board" };
        graph.State("A").Do(adds, adds);
        Frames(1);
        Assert.Equal(11, runner.Blackboard.Get<int>("total"));
        Assert.Equal([1, 2, 8, 11], runner.Blackboard.Get<List<int>>("all")!);
        // The constant 3 isn't bound, the variable is, and a default Var is none.
        Assert.Equal("False True True", board.Name);
        // A value of another type is reported as not found, and a missing number reads as 0.
        Assert.False(runner.Blackboard.TryGet("board", out Plain _));
        Assert.Equal(0, runner.Blackboard.Get<int>("missing"));
    }

    [Fact]
    public void A_steady_graph_allocates_nothing()
    {
        // Neither action ends and the second way is refused in each frame, so the runner does its
        // full work without changing state. Never is used because a Question would grow the list
        // of notes.
        graph.State("A").Do(Do("a"), Do("b")).Go("B").Go("B", When.Always, () => new Never());
        graph.State("A").Together = true;
        // Runs what happens only at the start before measuring begins.
        Frames(100);
        Assert.Equal(0, Allocation.Of(() => Frames(300)));
    }
}
