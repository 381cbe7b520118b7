/*
 * Keeps its sounds and timings in public members and serves them to mystery, stack, coin and shake
 * features through four interfaces. The getters only forward, so a changed field shows at the next
 * read. The background lists are handed out themselves, not as copies, and a caller that alters
 * one alters the settings.
 */
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Coins that are held, tall wilds and mystery symbols.</summary>
public class TundrelFeatureAudioSettings : FeatureAudioSettings,
    IMysteryAudioSettings, IStackTransformAudioSettings, ICoinHitsAudioSettings, IShakeAudioSettings
{
    /// <summary>
    /// Paired by position: the ending of backgroundClips[1] is backgroundTermClips[1], so keep both
    /// in the same order and length.
    /// </summary>
    public List<Audio> backgroundClips = [], backgroundTermClips = [];
    public Audio? coinHitClip, countUpClip, flyUpClip;
    public Audio? mysteryRevealClip, wildTallTransformClip;
    public Audio? reelAnticipationClip, reelAnticipationTermClip;
    public Audio? newCoinLandsClip;
    public float delayTimeAfterJackpotPopUpEnd;
    public float CoinFlyDuration { get; set; }
    public ShakeSettings? shakeSetting;
    public float ScatterPrizeInterval { get; set; }

    /// <summary>
    /// A field can't implement an interface member, hence this property over it.
    /// </summary>
    public float DelayAfterJackpotPopUpEnd => delayTimeAfterJackpotPopUpEnd;
    public ShakeSettings? ShakeSettings => shakeSetting;

    public Audio? GetMysteryAudio() => mysteryRevealClip;
    public Audio? GetTransformAudio() => wildTallTransformClip;
    public Audio? GetCountUpClip() => countUpClip;
    public Audio? GetReelAnticipationClip() => reelAnticipationClip;
    public Audio? GetReelAnticipationTermClip() => reelAnticipationTermClip;
    public Audio? GetNewCoinLandsClip() => newCoinLandsClip;
    public Audio? GetFlyUpClip() => flyUpClip;
    public Audio? GetCoinHitClip() => coinHitClip;
    public List<Audio> GetBackgroundClips() => backgroundClips;
    public List<Audio> GetBackgroundTermClips() => backgroundTermClips;
}
