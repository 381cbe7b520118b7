/*
 * Turns one effect node per reel on and off, and runs its skeleton through intro, loop and outro.
 * OnCreated fills _skeletons in the order of hyperObjs, so one reel index serves both lists and
 * Play and Stop depend on it having run. A reel without a skeleton is merely shown and hidden.
 */
namespace Beaconry.Slots.Runtime;

/// <summary>
/// Shows on which reels a feature may still come. With animations call <see cref="Play"/> and <see cref="Stop"/>,
/// without them <see cref="Show"/> and <see cref="Hide"/>.
/// </summary>
public sealed class HyperEffectController : Component
{
    /// <summary>One for each reel.</summary>
    public List<Node> hyperObjs = [];
    public Speaker? audioSource;
    public AnimationRef? introAnim, loopAnim, outroAnim;

    /// <summary>
    /// Holds null where a node has no skeleton, which keeps the later reels at their own index.
    /// </summary>
    readonly List<SkeletonView?> _skeletons = [];

    protected override void OnCreated()
    {
        foreach (Node effect in hyperObjs)
            _skeletons.Add(effect.GetBelow<SkeletonView>(inactiveToo: true));
        HideAll();
    }

    public void Play(int reelIndex)
    {
        Show(reelIndex);
        if (_skeletons[reelIndex] is not { } skeleton)
            return;
        if (introAnim is { } intro)
            skeleton.Play(intro.Name);
        // Queued, so that it follows the intro instead of replacing it.
        if (loopAnim is { } loop)
            skeleton.Queue(loop.Name, loop: true);
    }

    public void Stop(int reelIndex)
    {
        // With an outro the node stays active until that run completes, since hiding it at once
        // would cut the animation off.
        if (outroAnim is { } outro && _skeletons[reelIndex] is { } skeleton)
            skeleton.Play(outro.Name).Completed += run => Hide(reelIndex);
        else
            Hide(reelIndex);
    }

    public void StopAll()
    {
        for (int reel = 0; reel < hyperObjs.Count; reel++)
        {
            // Skips hidden reels, whose outro would otherwise be started for nothing.
            if (hyperObjs[reel].Active)
                Stop(reel);
        }
    }

    public void Show(int reelIndex) => hyperObjs[reelIndex].Active = true;
    public void Hide(int reelIndex) => hyperObjs[reelIndex].Active = false;

    public void HideAll()
    {
        foreach (Node effect in hyperObjs)
            effect.Active = false;
    }
}
