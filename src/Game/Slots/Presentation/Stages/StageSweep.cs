namespace Beaconry.Slots;

/// <summary>Draws leaves, honey or whatever a machine is made of across the scene, so that one stage gives way to the next unseen.</summary>
public sealed class StageSweep : Component
{
    /// <summary>Its animation "Across" covers everything after half a second.</summary>
    [Needed] public SkeletonView view = null!;
    [Needed] public Speaker speaker = null!;

    public void Cross()
    {
        view.Play("Across");
        speaker.Play();
    }
}
