namespace Beaconry.Ui;

/// <summary>
/// Plays the animations of a skeleton by name, tells one listener of their start, events and end, and runs
/// the commands that content files put on their events.
/// </summary>
public sealed class SkeletonGraphicController : Component
{
    public SkeletonView skeletonGraphic = null!;

    /// <summary>By animation: one command for each of its events, in their order.</summary>
    public Dictionary<string, List<ICommand>>? commandDic;

    /// <summary>Names that stand for an animation of another name.</summary>
    public Dictionary<string, AnimationRef>? AnimReferenceMap;

    /// <summary>Lets <see cref="EventAction"/> also hear animations without commands.</summary>
    public bool isForceNotifyEvent;

    /// <summary>Run by <see cref="Play"/> once an animation has started.</summary>
    public Dictionary<string, Action>? animationStartCallback;

    int _commandIndex;

    public Action<string>? StartAction { get; set; }

    /// <summary>Animation and event.</summary>
    public Action<string, string>? EventAction { get; set; }

    /// <summary>At the end of each loop too.</summary>
    public Action<string>? EndAction { get; set; }

    // Windows play their first animation before anything in them has started.
    protected override void OnCreated() => AddListeners();

    public void AddListeners()
    {
        RmvListeners();
        skeletonGraphic.Started += OnStart;
        skeletonGraphic.Event += OnEvent;
        skeletonGraphic.Completed += OnComplete;
    }

    public void RmvListeners()
    {
        skeletonGraphic.Started -= OnStart;
        skeletonGraphic.Event -= OnEvent;
        skeletonGraphic.Completed -= OnComplete;
    }

    public void Play(string name, bool isLoop = false)
    {
        string animation = AnimReferenceMap != null && AnimReferenceMap.TryGetValue(name, out AnimationRef other) ? other.Name : name;
        skeletonGraphic.Play(animation, isLoop);
        skeletonGraphic.Advance(Game.Clock.Delta);
        animationStartCallback?.GetValueOrDefault(name)?.Invoke();
    }

    void OnStart(SkeletonRun run)
    {
        StartAction?.Invoke(run.Animation.Name);
        _commandIndex = 0;
    }

    void OnEvent(SkeletonRun run, SkeletonEvent e)
    {
        string animation = run.Animation.Name;
        if (commandDic != null && commandDic.TryGetValue(animation, out List<ICommand>? commands))
        {
            if (_commandIndex >= commands.Count)
                return;
            commands[_commandIndex++].Execute();
        }
        else if (!isForceNotifyEvent)
            return;
        EventAction?.Invoke(animation, e.Name);
    }

    void OnComplete(SkeletonRun run) => EndAction?.Invoke(run.Animation.Name);
}
