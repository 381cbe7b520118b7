using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Wilds that are collected, reels that grow, and a wheel.</summary>
public sealed class ValdruneAudioSettings : FeatureAudioSettings
{
    public Audio? SuperFreeBGM;
    public Audio[] ReelGrowing = [];
    public Audio? TransformWild, Transition;
    public Audio? CollectionTrigger, SuperCollectionTrigger, SuperSpinTrigger;
    public Audio? WildCollected, WildFlyUp;
    public Audio? WheelIntro, WheelSpin, WheelExit;
    public Audio? WildReelTransfer;
}
