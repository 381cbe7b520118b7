namespace Engine;

/// <summary>
/// Runs a graph on its node. Enabling starts it in the next frame hook, disabling stops it inside the call.
/// Tasks are updated and transitions taken in the frame hook and nowhere else, except by <see cref="Enter"/>.
/// </summary>
public sealed class GraphRunner : Component
{
    readonly Dictionary<string, RunningState> states = [];
    Graph? prepared;
    RunningState? current;
    bool hasBegun;
    bool paused;

    // Changes with every entry, so that what was interrupted knows that it must not go on.
    int visit;

    [Needed]
    public Graph? Graph { get; set; }

    /// <summary>The graph's variables; by default the component on the same node.</summary>
    public Blackboard Blackboard { get => field ?? Node.Get<Blackboard>()!; set; }

    public string? State => current?.Name;

    /// <summary>
    /// Nothing is updated and nothing new begins; what tweens, routines and callbacks end meanwhile has ended.
    /// A stopped runner can't be paused, and stopping ends a pause.
    /// </summary>
    public bool Paused { get => paused; set => paused = value && IsActive; }

    /// <summary>Seconds that the graph has run, without pauses.</summary>
    internal double Time { get; private set; }

    /// <summary>Leaves the present state and enters the named one at once, also from inside the present state's own actions.</summary>
    public void Enter(string state)
    {
        if (!IsActive)
        {
            Game.Log.Error($"{Describe()} is not enabled and can't enter \"{state}\"");
            return;
        }
        hasBegun = true;
        Prepare();
        if (states.TryGetValue(state, out RunningState? next))
            Enter(next);
        else
            Game.Log.Error($"{Describe()} has no state \"{state}\"; it has {string.Join(", ", states.Keys)}");
    }

    protected override void OnCreated()
    {
        Blackboard ??= Node.Add<Blackboard>();
        FillBlackboard();
    }

    protected override void OnFrame()
    {
        if (paused || Graph == null)
            return;
        if (!hasBegun)
        {
            if ((Graph.Start ?? Graph.States.Keys.FirstOrDefault()) is { } start)
                Enter(start);
            return;
        }
        Time += Game.Clock.Delta;
        if (current == null)
            return;
        int visit = this.visit;
        Update(current);
        if (this.visit == visit && !paused)
            MoveOn(current);
    }

    protected override void OnDisabled()
    {
        visit++;
        Leave();
        current = null;
        hasBegun = paused = false;
    }

    /// <summary>Where it stands, for messages: Base is in "Show" (Hold, 0.5 s).</summary>
    public override string ToString()
    {
        if (current == null)
            return $"{Node.Name} is in no state";
        IEnumerable<string> running = current.Actions.Where(action => action.IsRunning).Select(action => action.ToString());
        return $"{Node.Name} is in \"{State}\" ({(paused ? "paused; " : "")}{string.Join("; ", running.DefaultIfEmpty("nothing runs"))})";
    }

    void Prepare()
    {
        if (prepared == Graph || Graph == null)
            return;
        prepared = Graph;
        FillBlackboard();
        states.Clear();
        foreach ((string name, GraphState state) in Graph.States)
            states[name] = new(name, state);
        foreach (RunningState state in states.Values)
        {
            foreach (GraphTask task in state.Tasks)
                task.Prepare(this);
        }
    }

    void FillBlackboard()
    {
        foreach ((string name, Func<object?> value) in Graph?.Variables ?? [])
        {
            if (!Blackboard.Values.ContainsKey(name))
                Blackboard.Values[name] = value();
        }
    }

    void Enter(RunningState next)
    {
        int visit = ++this.visit;
        Leave();
        if (this.visit != visit)
            return;
        current = next;
        next.Next = 0;
        // First the conditions: an action may at once cause what they wait for.
        foreach (RunningWay way in next.Ways)
        {
            foreach (GraphCondition condition in way.Conditions)
            {
                condition.Watch(true);
                if (this.visit != visit)
                    return;
            }
        }
        Execute(next);
    }

    void Leave()
    {
        if (current is not { } state)
            return;
        foreach (GraphAction action in state.Actions)
            action.Stop();
        foreach (RunningWay way in state.Ways)
        {
            foreach (GraphCondition condition in way.Conditions)
                condition.Watch(false);
        }
    }

    /// <summary>Executes what may begin: all at once, or one after another as long as each ends at once.</summary>
    void Execute(RunningState state)
    {
        int visit = this.visit;
        while (state.Next < state.Actions.Length)
        {
            if (!state.Together && state.Next > 0)
            {
                GraphAction last = state.Actions[state.Next - 1];
                if (last.IsRunning || paused)
                    return;
                if (last.HasFailed)
                    break;
            }
            state.Actions[state.Next++].Execute();
            if (this.visit != visit)
                return;
        }
    }

    void Update(RunningState state)
    {
        int visit = this.visit;
        bool mayGoOn = !state.IsRunning;
        foreach (GraphAction action in state.Actions)
        {
            action.Update();
            if (this.visit != visit)
                return;
        }
        if (mayGoOn)
            Execute(state);
    }

    void MoveOn(RunningState state)
    {
        int visit = this.visit;
        bool isDone = state.IsDone, hasFailed = isDone && state.HasFailed;
        foreach (RunningWay way in state.Ways)
        {
            if (!(way.When == When.Always || (way.When == When.Failed ? hasFailed : isDone)))
                continue;
            bool holds = true;
            for (int i = 0; holds && i < way.Conditions.Length; i++)
            {
                holds = way.Conditions[i].Holds();
                // The question itself led elsewhere.
                if (this.visit != visit)
                    return;
            }
            if (!holds)
                continue;
            Enter(way.To);
            return;
        }
    }

    internal void Report(GraphTask task, Exception e) =>
        Game.Log.Write($"{Describe(task)}: {e.GetType().Name}: {e.Message}", e.StackTrace ?? "", LogLevel.Exception);

    internal string Describe(GraphTask? task = null)
    {
        string text = $"{Node.Path}: {prepared?.Name ?? Graph?.Name ?? "no graph"}";
        if (task == null)
            return text;
        string? state = states.Values.FirstOrDefault(state => state.Tasks.Contains(task))?.Name;
        return $"{text}{(state == null ? "" : $", state {state}")}, {task.GetType().Name}";
    }

    sealed class RunningState(string name, GraphState state)
    {
        public readonly string Name = name;
        public readonly bool Together = state.Together;
        public readonly GraphAction[] Actions = [.. state.Actions.Select(make => make())];
        public readonly RunningWay[] Ways = [.. state.Ways.Select(way => new RunningWay(way.To, way.When, [.. way.Conditions.Select(make => make())]))];

        /// <summary>The first action that was not executed yet.</summary>
        public int Next;

        public IEnumerable<GraphTask> Tasks => Actions.Concat<GraphTask>(Ways.SelectMany(way => way.Conditions));

        public bool IsRunning
        {
            get
            {
                foreach (GraphAction action in Actions)
                {
                    if (action.IsRunning)
                        return true;
                }
                return false;
            }
        }

        public bool HasFailed
        {
            get
            {
                for (int i = 0; i < Next; i++)
                {
                    if (Actions[i].HasFailed)
                        return true;
                }
                return false;
            }
        }

        public bool IsDone => !IsRunning && (Next == Actions.Length || !Together && HasFailed);
    }

    sealed record RunningWay(string To, When When, GraphCondition[] Conditions);
}
