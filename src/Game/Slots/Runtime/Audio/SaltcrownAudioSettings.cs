/*
 * Holds the sounds of the sea battle; both lists start empty and each single clip may be null.
 */
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>A sea battle for walking wilds.</summary>
public sealed class SaltcrownAudioSettings : FeatureAudioSettings
{
    public List<Audio> IdleMusic = [];
    public Audio? SkullAudio;
    public List<Audio> CannonAudio = [];
    public Audio? SinkAudio, MovingAudio, TriggerWalkingWildAudio;
}
