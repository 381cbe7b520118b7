namespace Beaconry.Slots.Runtime;

/// <summary>Shows on which reels a feature may still come.</summary>
public sealed class HyperEffectController : Component
{
    /// <summary>One for each reel.</summary>
    public List<Node> hyperObjs = [];
    public Speaker? audioSource;
    public AnimationRef? introAnim, loopAnim, outroAnim;

    public void Play(int reelIndex) => Show(reelIndex);
    public void Stop(int reelIndex) => Hide(reelIndex);
    public void StopAll() => HideAll();
    public void Show(int reelIndex) => hyperObjs[reelIndex].Active = true;
    public void Hide(int reelIndex) => hyperObjs[reelIndex].Active = false;

    public void HideAll()
    {
        foreach (Node effect in hyperObjs)
            effect.Active = false;
    }
}
