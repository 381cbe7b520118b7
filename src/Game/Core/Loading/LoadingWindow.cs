namespace Beaconry.Core;

/// <summary>The loading screen that looks the same for every target.</summary>
public sealed class LoadingWindow : LoadingScreen
{
    public SkeletonView? anim;

    float percent;

    public override void SetProgress(float p) => percent = p;
}
