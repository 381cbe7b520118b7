namespace Beaconry.Slots.Runtime;

/// <summary>Plays the teaser before a big win.</summary>
public class PreCogController : Component
{
    public SkeletonView? graphic;
    public AnimationRef? ani;

    public virtual void Play(float duration, Action? completion)
    {
        if (completion != null)
            Tween.After(duration, completion);
    }
}
