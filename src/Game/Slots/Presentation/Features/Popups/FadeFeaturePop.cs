/*
 * Plays one transition animation while the followers on both sides are switched on, and completes
 * when it ends. Execute and the end handler frame that time: the handler switches the followers
 * off and hides the dialog before it reports completion.
 */
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>Leads over from one picture to another; an animation says how much of each is seen.</summary>
public sealed class FadeFeaturePop : FeaturePopup
{
    [Needed] public SkeletonGraphicController skeletonGraphicCtrl = null!;
    public string transitionAnimName = "";
    [Needed] public Node fadeIn = null!, fadeOut = null!;
    public Speaker? audioSource;

    public override void Execute()
    {
        TakeParameters();
        dialog.Active = true;
        PlayOn(audioSource, Sounds?.IntroAudio);
        skeletonGraphicCtrl.EndAction = _ =>
        {
            // Cleared before Complete, whose listener may show this popup again and set a new
            // handler.
            skeletonGraphicCtrl.EndAction = null;
            Follow(false);
            dialog.Active = false;
            Complete();
        };
        skeletonGraphicCtrl.Play(transitionAnimName);
        Follow(true);
    }

    void Follow(bool on)
    {
        foreach (Node side in (ReadOnlySpan<Node>)[fadeOut, fadeIn])
        {
            // A side without a follower is skipped, and the transition runs all the same.
            if (side.Get<UpdateGraphicsFromSpineSlot>() is not { } follower)
                continue;
            follower.skeletonGraphic = skeletonGraphicCtrl.skeletonGraphic;
            follower.Enabled = on;
        }
    }
}
