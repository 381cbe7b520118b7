/*
 * Holds the tuning of a wheel's motion: a few values of its own, and three nested groups for the
 * swing back, the turn and the stop. The groups exist from the start, so they can be read without
 * a null check unless one is set to null. Their numbers begin at 0, however, and a duration left
 * unset gives its step no time.
 */
namespace Beaconry.Slots.Runtime;

/// <summary>How the wheel on the reels gathers speed, stops and lets its prize shine.</summary>
public sealed class WhirlprizeAudioSettings : FeatureAudioSettings
{
    public int Radius { get; set; } = 30;
    public float PerSlowWheelDuration { get; set; } = 4;
    public float DelayPlayActiveLoopClip { get; set; } = 0.022f;
    public WheelBuckUpSettins BuckUpSettings { get; set; } = new();
    public WheelActiveSettings ActiveSettings { get; set; } = new();
    public WheelBounceSettings BounceSettings { get; set; } = new();

    /// <summary>It swings back before it turns.</summary>
    public sealed class WheelBuckUpSettins
    {
        public Ease scaleCurve;
        public float scale, scaleDuration;
        public Ease rotateCurve;
        public float rotateDegree, rotateDuration;
    }

    public sealed class WheelActiveSettings
    {
        public Ease scaleCurve;
        public float scale, scaleDuration;
        public Ease rotateCurve;
        public float rotateDuration;
        /// <summary>
        /// Its counterpart, maskFadeOutDuration, sits in WheelBounceSettings, so the mask's fades
        /// are tuned in two groups.
        /// </summary>
        public float maskFadeInDuration;
        public int maskRotateCount;
        public float maskRotatePerSegmentTime;
    }

    public sealed class WheelBounceSettings
    {
        public Ease scaleCurve;
        public float scaleDuration;
        public Ease rotateCurve;
        public float rotateDuration, rotateDegree;
        public float maskFadeOutDuration;
    }
}
