using System.Collections;

namespace Engine;

/// <summary>A step or a question of a graph. Content files author its public fields.</summary>
public abstract class GraphTask
{
    protected GraphRunner Runner => throw new NotImplementedException();
    protected Blackboard Blackboard => throw new NotImplementedException();

    /// <summary>Once, at the graph's first start. A text is an error: it is logged and the task is skipped whenever its turn comes.</summary>
    protected virtual string? OnInit() => null;

    /// <summary>Initialises a task that code made, outside of any graph.</summary>
    public void Prepare(GraphRunner runner) => throw new NotImplementedException();
}

public abstract class GraphAction : GraphTask
{
    public bool IsRunning => throw new NotImplementedException();

    /// <summary>Seconds since it was executed.</summary>
    protected float Elapsed => throw new NotImplementedException();

    /// <summary>Counts the executions, so that a late callback can tell whether it still matters.</summary>
    protected int RunNumber => throw new NotImplementedException();
    protected virtual void OnExecute() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnStop() { }

    /// <summary>Runs <see cref="OnStop"/> inside the call; the graph moves on in its next frame hook. Does nothing when the task is not running.</summary>
    protected void EndAction(bool success = true) => throw new NotImplementedException();

    /// <summary>Keeps the state without ever being done.</summary>
    protected void PauseAction() => throw new NotImplementedException();

    /// <summary>Hosted by the runner: it outlives the task unless <see cref="OnStop"/> stops it.</summary>
    protected Routine StartRoutine(IEnumerator steps) => throw new NotImplementedException();
}

public abstract class GraphAction<TAgent> : GraphAction where TAgent : class
{
    protected TAgent Agent => throw new NotImplementedException();
}

public abstract class GraphCondition : GraphTask
{
    protected virtual void OnWatch() { }
    protected abstract bool Check();
    protected virtual void OnUnwatch() { }
}

public abstract class GraphCondition<TAgent> : GraphCondition where TAgent : class
{
    protected TAgent Agent => throw new NotImplementedException();
}
