namespace Beaconry.Core;

/// <summary>Plays an animation once, or up to the end of its first loop, and runs commands on its events.</summary>
public sealed class PlaySkeletonGraphic : CmdActionMono
{
    public SkeletonView graphic = null!;
    public string animName = "";
    public bool loop;
    public bool autoHide;

    /// <summary>By the event's name or its text.</summary>
    public Dictionary<string, ICommand> eventCmdMap = [];

    public override void Execute()
    {
        Leave();
        graphic.Node.Active = true;
        graphic.Event += OnEvent;
        graphic.Completed += OnCompleted;
        graphic.Play(animName, loop);
    }

    void OnEvent(SkeletonRun run, SkeletonEvent e)
    {
        if (eventCmdMap.TryGetValue(e.Name, out ICommand? command) || eventCmdMap.TryGetValue(e.Text, out command))
            command.Execute();
    }

    void OnCompleted(SkeletonRun run)
    {
        Leave();
        if (autoHide)
            graphic.Node.Active = false;
        base.Execute();
    }

    void Leave()
    {
        graphic.Event -= OnEvent;
        graphic.Completed -= OnCompleted;
    }
}
