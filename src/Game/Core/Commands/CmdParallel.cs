namespace Beaconry.Core;

/// <summary>Runs commands side by side until all are done.</summary>
public sealed class CmdParallel : CmdAction
{
    public List<IActionCommand> actionList = [];
    readonly ParallelRun run = new();

    public override void Execute() => run.Start(actionList, true, base.Execute);
}

/// <summary>Runs commands side by side until all are done, or until one is.</summary>
public sealed class CmdParallelMono : CmdActionMono
{
    public List<IActionCommand> actionList = [];
    public bool isWaitAllComplete;
    readonly ParallelRun run = new();

    public override void Execute() => run.Start(actionList, isWaitAllComplete, base.Execute);
}

sealed class ParallelRun
{
    readonly List<(IActionCommand Child, Action<IActionCommand> Listener)> waiting = [];
    Action done = null!;
    bool all, isOver;

    /// <summary>Without commands it is done at once, like an empty sequence.</summary>
    public void Start(IReadOnlyList<IActionCommand> actions, bool waitForAll, Action whenDone)
    {
        (done, all, isOver) = (whenDone, waitForAll, false);
        int left = actions.Count;
        if (left == 0)
        {
            done();
            return;
        }
        foreach (IActionCommand child in actions.ToArray())
        {
            // One that was done at once may have ended the group; the others still run, unheard.
            if (!isOver)
                Listen(child);
            child.Execute();
        }

        void Listen(IActionCommand child)
        {
            Action<IActionCommand> listener = null!;
            listener = _ =>
            {
                child.complete -= listener;
                waiting.Remove((child, listener));
                if (--left == 0 || !all)
                    End();
            };
            waiting.Add((child, listener));
            child.complete += listener;
        }
    }

    void End()
    {
        isOver = true;
        foreach ((IActionCommand child, Action<IActionCommand> listener) in waiting)
            child.complete -= listener;
        waiting.Clear();
        done();
    }
}
