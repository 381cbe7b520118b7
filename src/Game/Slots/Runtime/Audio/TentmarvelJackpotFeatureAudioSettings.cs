using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Jackpots with a teaser, a popup and a tune for each level.</summary>
public sealed class TentmarvelJackpotFeatureAudioSettings : FeatureAudioSettings
{
    public Audio? jackpotEvent;
    public List<Audio> popupClips = [], levelWinClips = [];
    public Audio? popupBgClip, popupBgEndClip;
    public Audio? mysteryReveal, precog, jackpotMeterHighLight;
    public float BGDucking;
}
