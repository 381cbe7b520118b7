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
}
