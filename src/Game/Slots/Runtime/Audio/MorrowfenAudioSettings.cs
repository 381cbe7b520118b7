using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Falling symbols that win in clusters, each with its frame and its number.</summary>
public sealed class MorrowfenAudioSettings : FeatureAudioSettings, ICascadeAudioSettings
{
    public Audio? TopTileInPosition { get; set; }
    public Audio? BottomTileInPosition { get; set; }
    public Audio? Freeze { get; set; }
    public Audio? FullCascading { get; set; }
    public Audio? TriggerBell;
    public float frameShowTime = 0.5f;
    public float winValueShowTime = 0.8f;

    /// <summary>Between two clusters.</summary>
    public float intervalOfShake = 0.5f;
}
