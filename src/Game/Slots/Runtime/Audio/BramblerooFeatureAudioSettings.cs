/*
 * Holds the sounds, timings and animation tables of one family of machines as settable values and
 * computes nothing itself. Features read them through IBramblerooAudioSettings and
 * IShakeAudioSettings, or by class through the inherited As, which logs an error and gives null on
 * a mismatch. The collections start empty, the numbers at 0, and the sounds and ShakeSettings may
 * be null.
 */
using Beaconry.Slots.Entities;
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <inheritdoc cref="IBramblerooAudioSettings"/>
public sealed class BramblerooFeatureAudioSettings : FeatureAudioSettings, IBramblerooAudioSettings, IShakeAudioSettings
{
    public List<int> PrecogReelListWithReSpin { get; set; } = [];
    public float PrecogChangeWithReSpin { get; set; }
    public float PrecogKeepRollingDuration { get; set; }
    public float PrecogBetRatio { get; set; }
    public float PrecogChange { get; set; }
    public float WildWalkingMoveLength { get; set; }
    public Ease WildWalkingCurve { get; set; }
    public float WildWalkingSpinDuration { get; set; }
    /// <summary>
    /// Keyed by stage, then symbol, then animation type; a reader has to expect a missing key at
    /// each of the three levels.
    /// </summary>
    public Dictionary<Stage, Dictionary<int, Dictionary<AnimationType, AnimationRef>>> SymbolAnimationRefAssets { get; set; } = [];
    public List<float> CharacterDelayOnFreeEnterPopUp { get; set; } = [];
    public Audio? CharacterEnterAudio { get; set; }
    public Audio? CharacterExitAudio { get; set; }
    public float CharacterIdleDucking { get; set; }
    public Audio? CharacterIdleAudio { get; set; }
    public List<Audio> StackWildHitAudioList { get; set; } = [];
    public Audio? StackWildHitAudio { get; set; }
    public Audio? WalkingWildAudio { get; set; }
    public Audio? WalkingWildOffScreenAudio { get; set; }
    public Audio? SepecialSymbolTransfromAudio { get; set; }
    public ShakeSettings? ShakeSettings { get; set; }

    /// <summary>Animations of the background, by name.</summary>
    public Dictionary<string, AnimationRef> BgAniRefAssets { get; set; } = [];
}
