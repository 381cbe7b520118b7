namespace Beaconry.Ui;

/// <summary>Lets a looping animation begin at any of its moments, so that equal figures beside each other don't move as one.</summary>
public sealed class OwnTime : Component
{
    [Needed] public SkeletonView view = null!;
    public string animation = "Idle";

    protected override void OnCreated()
    {
        view.Started += Begin;
        if (view.Current() is { } run)
            Begin(run);
    }

    protected override void OnDestroyed() => view.Started -= Begin;

    void Begin(SkeletonRun run)
    {
        if (run.Loop && run.Animation.Name == animation)
            run.Time = Game.Dice.Float(0, run.Animation.Length);
    }
}
