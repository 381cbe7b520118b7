namespace Beaconry.Core;

/// <summary>A plain cover that fades in while the real loading window is fetched.</summary>
public sealed class LoadingBaseWindow : UIWindow
{
    public Graphic anim = null!;
    public float delay;
    public float fadeTime;

    Tween fade;

    protected override void OnWindowOpen()
    {
        fade.Kill();
        anim.Alpha = 0;
        fade = Tween.To(anim, Props.Alpha, 1f, fadeTime).Delay(delay).Ease(Ease.Linear);
    }

    /// <summary>Calls once nothing of the old screen is seen any more.</summary>
    public void WhenCovered(Action then)
    {
        if (fade.IsActive)
            fade.OnDone(then);
        else
            then();
    }
}
