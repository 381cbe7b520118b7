/*
 * Holds the sounds for falling symbols, which cascade features read through ICascadeAudioSettings,
 * and those of the grumblix, grouped in an object of their own.
 */
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Falling symbols, and the grumblix who beats multipliers out of them.</summary>
public sealed class FrostpipFeatureAudioSettings : FeatureAudioSettings, ICascadeAudioSettings
{
    public Audio? TopTileInPosition { get; set; }
    public Audio? BottomTileInPosition { get; set; }
    public Audio? Freeze { get; set; }
    public Audio? FullCascading { get; set; }
    /// <summary>
    /// Created along with the settings; its arrays start empty rather than null, so check their
    /// length before indexing.
    /// </summary>
    public GrumblixAudios grumblixAudios = new();
    public Audio? wildTransform, TriggerBell;

    public sealed class GrumblixAudios
    {
        public Audio[] multiplierPunchAudios = [];
        public Audio? MultiplierDecreaseAudio;
        public Audio[] grumblixPunchGoundAudios = [], grumblixStompAudios = [], dances = [];
        public Audio? roar;
    }
}
