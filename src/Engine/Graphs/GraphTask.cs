using System.Collections;
using System.Globalization;

namespace Engine;

/// <summary>A step or a question of a graph. Content files author its public fields.</summary>
public abstract class GraphTask
{
    GraphRunner? runner;

    protected GraphRunner Runner => runner ?? throw new InvalidOperationException($"{GetType().Name} was not prepared");
    protected Blackboard Blackboard => Runner.Blackboard;

    /// <summary>Once, at the graph's first start. A text is an error: it is logged and the task is skipped whenever its turn comes.</summary>
    protected virtual string? OnInit() => null;

    /// <summary>Why the task can't work: skipped, so that the graph goes on without it.</summary>
    internal string? Fault { get; private set; }

    /// <summary>The variable that holds the agent, when it isn't found on the runner's own node.</summary>
    internal string? AgentVariable { get; set; }

    /// <summary>Plain fields that take a variable's value once, when the task is prepared.</summary>
    internal IReadOnlyList<(TypeShape.Member Field, string Variable)> Takes { get; set; } = [];

    /// <summary>Initialises a task that code made, outside of any graph. A graph's own tasks are prepared by their runner.</summary>
    public void Prepare(GraphRunner runner)
    {
        this.runner = runner;
        try
        {
            TakeVariables();
            Fault = FindAgent() ?? OnInit();
        }
        catch (Exception e)
        {
            Fault = $"{e.GetType().Name}: {e.Message}";
        }
        if (Fault != null)
            runner.Game.Log.Error($"{runner.Describe(this)}: {Fault}");
    }

    void TakeVariables()
    {
        foreach (TypeShape.Member member in TypeShape.Of(GetType()).Members)
        {
            if (member.Type.IsAssignableTo(typeof(IVar)) && member.Get(this) is IVar { IsBound: true } parameter)
            {
                parameter.Attach(Blackboard);
                member.Set(this, parameter);
            }
        }
        foreach ((TypeShape.Member field, string variable) in Takes)
        {
            if (!Blackboard.TryGet(variable, field.Type, out object? value))
                throw new InvalidOperationException($"{field.Name} takes \"{variable}\", which holds no {field.Type.Name}");
            field.Set(this, value);
        }
    }

    internal virtual string? FindAgent() => null;

    private protected string? FindAgent<TAgent>(ref TAgent? agent) where TAgent : class
    {
        if (AgentVariable != null)
            return null;
        agent = Runner.Node as TAgent ?? Runner.Node.Get<TAgent>();
        return agent == null ? $"there is no {typeof(TAgent).Name} on {Runner.Node.Path}" : null;
    }

    private protected TAgent AgentNow<TAgent>(TAgent? found) where TAgent : class
    {
        if (AgentVariable == null)
            return found ?? throw new InvalidOperationException($"{GetType().Name} has no agent");
        return Blackboard.Get<TAgent>(AgentVariable)
            ?? throw new InvalidOperationException($"{GetType().Name} has no agent: \"{AgentVariable}\" holds no {typeof(TAgent).Name}");
    }
}

/// <summary>What a state does. It runs from <see cref="OnExecute"/> until it ends itself or its state is left.</summary>
public abstract class GraphAction : GraphTask
{
    double begunAt;
    bool isPaused;

    public bool IsRunning { get; private set; }

    /// <summary>Seconds since it was executed, without those that the runner was paused.</summary>
    protected float Elapsed => (float)(Runner.Time - begunAt);

    /// <summary>Counts the executions, so that a late callback can tell whether it still matters.</summary>
    protected int RunNumber { get; private set; }

    internal bool HasFailed { get; private set; }

    protected virtual void OnExecute() { }

    /// <summary>Every frame from the one after <see cref="OnExecute"/>.</summary>
    protected virtual void OnUpdate() { }

    /// <summary>Once for each run: inside <see cref="EndAction"/>, or when the state is left before.</summary>
    protected virtual void OnStop() { }

    /// <summary>Runs <see cref="OnStop"/> inside the call; the graph moves on in its next frame hook. Does nothing when the task is not running.</summary>
    protected void EndAction(bool success = true)
    {
        if (!IsRunning)
            return;
        HasFailed = !success;
        Stop();
    }

    /// <summary>Keeps the state without ever being done; <see cref="GraphRunner.Enter"/> and transitions that are always tested lead out.</summary>
    protected void PauseAction() => isPaused = IsRunning;

    /// <summary>Hosted by the runner: it outlives the task unless <see cref="OnStop"/> stops it.</summary>
    protected Routine StartRoutine(IEnumerator steps) => Runner.StartRoutine(steps);

    public override string ToString() => IsRunning ? string.Create(CultureInfo.InvariantCulture, $"{GetType().Name}, {Elapsed:0.0} s") : GetType().Name;

    internal void Execute()
    {
        HasFailed = false;
        if (Fault != null)
            return;
        IsRunning = true;
        isPaused = false;
        RunNumber++;
        begunAt = Runner.Time;
        Run(isUpdate: false);
    }

    internal void Update()
    {
        if (IsRunning && !isPaused)
            Run(isUpdate: true);
    }

    internal void Stop()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        try
        {
            OnStop();
        }
        catch (Exception e)
        {
            Runner.Report(this, e);
        }
    }

    // A task that fails is over, and the graph goes on with the next one.
    void Run(bool isUpdate)
    {
        int run = RunNumber;
        try
        {
            if (isUpdate)
                OnUpdate();
            else
                OnExecute();
        }
        catch (Exception e)
        {
            Runner.Report(this, e);
            if (RunNumber == run)
                EndAction();
        }
    }
}

/// <typeparam name="TAgent">What the task works on: a component of the runner's node, or one that the graph names.</typeparam>
public abstract class GraphAction<TAgent> : GraphAction where TAgent : class
{
    TAgent? agent;

    protected TAgent Agent => AgentNow(agent);
    internal override string? FindAgent() => FindAgent(ref agent);
}

/// <summary>A question that decides whether a transition is taken. It may have effects: it is asked only when those before it hold.</summary>
public abstract class GraphCondition : GraphTask
{
    bool isWatching;

    /// <summary>Its state is entered; the actions have not run yet.</summary>
    protected virtual void OnWatch() { }
    protected abstract bool Check();

    /// <summary>Its state is left; the actions have stopped.</summary>
    protected virtual void OnUnwatch() { }

    /// <summary>Holds when the answer is no.</summary>
    internal bool IsInverted { get; set; }

    internal void Watch(bool on)
    {
        if (isWatching == on || Fault != null)
            return;
        isWatching = on;
        try
        {
            if (on)
                OnWatch();
            else
                OnUnwatch();
        }
        catch (Exception e)
        {
            Runner.Report(this, e);
        }
    }

    internal bool Holds()
    {
        if (Fault != null)
            return false;
        try
        {
            return Check() != IsInverted;
        }
        catch (Exception e)
        {
            Runner.Report(this, e);
            return false;
        }
    }
}

/// <inheritdoc cref="GraphAction{TAgent}"/>
public abstract class GraphCondition<TAgent> : GraphCondition where TAgent : class
{
    TAgent? agent;

    protected TAgent Agent => AgentNow(agent);
    internal override string? FindAgent() => FindAgent(ref agent);
}
