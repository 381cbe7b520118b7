using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Mystery symbols, nudged reels and a pick bonus.</summary>
public sealed class JadebellAudioSettings : FeatureAudioSettings, IMysteryAudioSettings, INudgeAudioSettings
{
    public Audio? mysteryAudio;
    public Audio? NudgeAudio { get; set; }
    public Audio? NudgeHitAudio { get; set; }
    public float BackgroundDucking { get; set; } = 0.5f;
    public float BackgroundDuckingDuration { get; set; }
    public Audio? FlyAudio { get; set; }
    public float FlyDelay { get; set; }
    public Audio? PickTransitionAudio { get; set; }

    /// <summary>Before the music of the pick bonus.</summary>
    public float PickDelayBgMusic { get; set; }

    public Audio? GetMysteryAudio() => mysteryAudio;
}
