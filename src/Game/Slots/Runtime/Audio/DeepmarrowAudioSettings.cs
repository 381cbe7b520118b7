/*
 * Holds the sounds, curves and timings for reels of changing height: the way count's scaling, the
 * rise of symbols that didn't win, the fall after a win and the roll speeds. In AnimationRefAssets
 * the lists begin at a size of 2 rows, so a symbol 4 rows tall finds its animation at index 2.
 * Values without an initial one stay at their type's default until a machine sets them.
 */
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Reels of changing height whose wins break out and let symbols fall after them.</summary>
public sealed class DeepmarrowAudioSettings : FeatureAudioSettings
{
    /// <summary>Other animations by symbol, one for each size from 2 rows on.</summary>
    public Dictionary<int, Dictionary<AnimationType, List<AnimationRef>>> AnimationRefAssets { get; set; } = [];

    public Ease WayCountScaleUpCurve { get; set; }
    public Ease WayCountScaleDownCurve { get; set; }
    public float WayCountScaleUp { get; set; } = 1.2f;
    public float WayCountScaleTime { get; set; } = 0.2f;

    public float BreakWinDelay { get; set; } = 0.3f;
    public Ease NotWinningSymbolUpCurve { get; set; }
    public float NotWinningSymbolUpOffset { get; set; } = 50;
    public float NotWinningSymbolUpDelay { get; set; } = 1.5f;
    public float NotWinningSymbolUpDuration { get; set; } = 0.2f;

    /// <summary>
    /// Starts at 0, so unless it is set it adds no time between reels, while SymbolFallInterval
    /// already starts at 0.2.
    /// </summary>
    public float ReelFallInterval { get; set; }
    public float SymbolFallInterval { get; set; } = 0.2f;
    public Ease BreakWinFallCurve { get; set; }
    public float BreakFallDuration { get; set; } = 0.2f;
    /// <summary>
    /// Present from the start, but with every number at 0 until it is filled in.
    /// </summary>
    public BounceSettting BreakWinFallBounce { get; set; } = new();

    public float NormalRollSpeed { get; set; }
    public float SlamRollSpeed { get; set; }

    public List<Audio> CollectionAudioList { get; set; } = [];
    public Audio? SymbolExplodeAudio { get; set; }
    public Audio? SymbolLandAudio { get; set; }
    public Audio? TopSymbolsAudio { get; set; }
    public Audio? FreeSpinMusicTerm;
}

public sealed class BounceSettting
{
    public float bounceHeight;
    public int bounceVibrato;
    public float bounceDuration, bounceElasticity;
}
