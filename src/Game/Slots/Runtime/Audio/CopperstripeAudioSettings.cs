using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Multipliers on scatters.</summary>
public sealed class CopperstripeAudioSettings : FeatureAudioSettings
{
    public Audio? MultiplierCollection, FsRevealHigh, FsRevealLow;

    /// <summary>What is left of the music while a multiplier shows.</summary>
    public float bgmVolume = 0.5f;
}
