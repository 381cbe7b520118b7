/*
 * Hides the image at creation, then lets the skeleton's events drive one shared alpha tween, where
 * a new fade replaces the one before.
 */
namespace Beaconry.Ui;

/// <summary>Darkens the screen and clears it again on two events of an animation.</summary>
public sealed class SpineEventScreenFade : Component
{
    public SkeletonView skeletonGraphic = null!;
    public Graphic image = null!;
    public string fadeInEvent = "FadeIn";
    public float fadeInDuration = 1;
    public string fadeOutEvent = "FadeOut";
    public float fadeOutDuration = 1;

    Tween fade;

    protected override void OnCreated() => image.Visible = false;
    protected override void OnStarted() => skeletonGraphic.Event += OnEvent;
    protected override void OnDestroyed() => skeletonGraphic.Event -= OnEvent;

    void OnEvent(SkeletonRun run, SkeletonEvent e)
    {
        if (e.Name == fadeInEvent)
        {
            // Ends the earlier fade first, so that two tweens don't pull at the same alpha.
            fade.Kill();
            image.Visible = true;
            fade = Tween.To(image, Props.Alpha, 0.8f, fadeInDuration);
        }
        if (e.Name == fadeOutEvent)
        {
            fade.Kill();
            // The image is hidden only once the fade is done; hiding it sooner would cut the fade
            // off.
            fade = Tween.To(image, Props.Alpha, 0f, fadeOutDuration).OnDone(() => image.Visible = false);
        }
    }
}
