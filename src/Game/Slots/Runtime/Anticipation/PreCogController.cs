namespace Beaconry.Slots.Runtime;

/// <summary>Plays the teaser before a big win.</summary>
public class PreCogController : Component
{
    public SkeletonView? graphic;
    public AnimationRef? ani;

    protected override void OnCreated() => graphic?.Node.Active = false;

    /// <summary>Calls back after so many seconds, however long the animation is.</summary>
    public virtual void Play(float duration, Action? completion)
    {
        if (graphic is { } shown && ani is { } animation)
        {
            shown.Node.Active = true;
            shown.Play(animation.Name).Completed += run => shown.Node.Active = false;
        }
        if (completion != null)
            Tween.After(duration, completion).For(this);
    }
}
