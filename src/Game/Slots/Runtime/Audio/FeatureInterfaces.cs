using Beaconry.Slots.Entities;
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

// What features ask of a machine's own settings. A machine whose settings don't answer plays the feature without.

/// <summary>Reels whose symbols fall.</summary>
public interface ICascadeAudioSettings : IFeatureAudioSettings
{
    /// <summary>A symbol lands in any row but the bottom one, or in that.</summary>
    Audio? TopTileInPosition { get; }
    Audio? BottomTileInPosition { get; }

    /// <summary>A whole new window begins to fall.</summary>
    Audio? FullCascading { get; }

    /// <summary>Wins begin to burst.</summary>
    Audio? Freeze { get; }
}

/// <summary>Mystery symbols that show what they are.</summary>
public interface IMysteryAudioSettings : IFeatureAudioSettings
{
    Audio? GetMysteryAudio();
}

/// <summary>Reels that are pushed on by a row.</summary>
public interface INudgeAudioSettings : IFeatureAudioSettings
{
    Audio? NudgeAudio { get; }
    Audio? NudgeHitAudio { get; }
    float BackgroundDucking { get; }
    float BackgroundDuckingDuration { get; }
}

/// <summary>Equal symbols above each other that become one.</summary>
public interface IStackTransformAudioSettings : IFeatureAudioSettings
{
    Audio? GetTransformAudio();
}

public interface IShakeAudioSettings : IFeatureAudioSettings
{
    ShakeSettings? ShakeSettings { get; }
}

/// <summary>Held coins and the jackpots among them.</summary>
public interface ICoinHitsAudioSettings : IFeatureAudioSettings
{
    Audio? GetCountUpClip();
    Audio? GetReelAnticipationClip();
    Audio? GetReelAnticipationTermClip();
    Audio? GetNewCoinLandsClip();
    Audio? GetFlyUpClip();
    Audio? GetCoinHitClip();

    /// <summary>Music, and for each piece its ending.</summary>
    List<Audio> GetBackgroundClips();
    List<Audio> GetBackgroundTermClips();
    float DelayAfterJackpotPopUpEnd { get; }
    float CoinFlyDuration { get; }

    /// <summary>Between two rings of prizes.</summary>
    float ScatterPrizeInterval { get; }
}

/// <summary>Wilds that walk over the reels, and characters that cheer them on.</summary>
public interface IBramblerooAudioSettings : IFeatureAudioSettings
{
    /// <summary>Reels that may begin the teaser, and its chance of a hundred, when respins follow.</summary>
    List<int> PrecogReelListWithReSpin { get; }
    float PrecogChangeWithReSpin { get; }
    float PrecogKeepRollingDuration { get; }

    /// <summary>The smallest ratio of win to bet for the teaser in the base game, and its chance.</summary>
    float PrecogBetRatio { get; }
    float PrecogChange { get; }
    float WildWalkingMoveLength { get; }
    Ease WildWalkingCurve { get; }
    float WildWalkingSpinDuration { get; }

    /// <summary>Other animations of the special symbol, by stage and symbol.</summary>
    Dictionary<Stage, Dictionary<int, Dictionary<AnimationType, AnimationRef>>> SymbolAnimationRefAssets { get; }
    List<float> CharacterDelayOnFreeEnterPopUp { get; }
    Audio? CharacterEnterAudio { get; }
    Audio? CharacterExitAudio { get; }
    float CharacterIdleDucking { get; }
    Audio? CharacterIdleAudio { get; }

    /// <summary>One for each reel that is all wild.</summary>
    List<Audio> StackWildHitAudioList { get; }
    Audio? StackWildHitAudio { get; }
    Audio? WalkingWildAudio { get; }
    Audio? WalkingWildOffScreenAudio { get; }
    Audio? SepecialSymbolTransfromAudio { get; }
}
