/*
 * Plays one enter animation and completes at its named event, so the game proceeds while the rest
 * of the animation runs and then hides the dialog. Faults checks that the animation has this
 * event, because nothing else here calls Complete.
 */
namespace Beaconry.Slots;

/// <summary>A single animation; at one of its events the game goes on behind it.</summary>
public sealed class IntroPopup : FeaturePopup, IChecked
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
        // Detached at the first match, so an event that occurs twice in one run completes only
        // once.
        run.Event -= OnEvent;
        Complete();
    }

    IEnumerable<ContentFault> IChecked.Faults()
    {
        // A skeleton or animation that is not found yields no fault here.
        if (skeletonGraphic?.Skeleton?.Find(enterAnimName) is { } enter && enter.Events.All(e => e.Name != exitEventName))
            yield return new(nameof(exitEventName), $"{enterAnimName} has no event \"{exitEventName}\"", enter.Events.Select(e => e.Name));
    }
}
