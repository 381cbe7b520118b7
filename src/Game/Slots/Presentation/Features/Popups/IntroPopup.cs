namespace Beaconry.Slots;

/// <summary>A single animation; at one of its events the game goes on behind it.</summary>
public sealed class IntroPopup : FeaturePopup
{
    [Needed] public SkeletonView skeletonGraphic = null!;
    public string enterAnimName = "enter";
    public string exitEventName = "";
    public Speaker? audioSource;

    public override void Execute()
    {
        TakeParameters(skeletonGraphic);
        PlayOn(audioSource, Sounds?.IntroAudio);
        dialog.Active = true;
        skeletonGraphic.Advance(Game.Clock.Delta);
        SkeletonRun run = skeletonGraphic.Play(enterAnimName);
        run.Event += OnEvent;
        run.Completed += _ => dialog.Active = false;
    }

    void OnEvent(SkeletonRun run, SkeletonEvent e)
    {
        if (e.Name != exitEventName)
            return;
        run.Event -= OnEvent;
        Complete();
    }
}
