/*
 * Runs a list of commands in order, beginning each one when the one before reports complete. Both
 * commands hand their list to a SequenceRun, along with their base Execute, which raises their own
 * complete. An empty list is done at once.
 */
namespace Beaconry.Core;

/// <summary>Runs commands one after another.</summary>
public sealed class CmdSequence : CmdAction
{
    public List<IActionCommand> actionList = [];
    readonly SequenceRun run = new();

    public override void Execute() => run.Start(actionList, base.Execute);
}

/// <inheritdoc cref="CmdSequence"/>
public sealed class CmdSequenceMono : CmdActionMono
{
    public List<IActionCommand> actionList = [];
    readonly SequenceRun run = new();

    public override void Execute() => run.Start(actionList, base.Execute);
}

sealed class SequenceRun
{
    IReadOnlyList<IActionCommand> actionList = [];
    Action done = null!;
    int index;

    public void Start(IReadOnlyList<IActionCommand> actions, Action whenDone)
    {
        (actionList, done, index) = (actions, whenDone, -1);
        Next();
    }

    void Next()
    {
        index++;
        if (index >= actionList.Count)
        {
            done();
            return;
        }
        // Hooked before Execute because a command may complete within that call.
        actionList[index].complete += OnComplete;
        actionList[index].Execute();
    }

    void OnComplete(IActionCommand child)
    {
        // Must come before Next, which moves index on to another command.
        actionList[index].complete -= OnComplete;
        Next();
    }
}
