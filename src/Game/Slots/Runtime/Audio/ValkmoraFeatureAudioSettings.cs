using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Reels that grow while wilds stay on them.</summary>
public sealed class ValkmoraFeatureAudioSettings : FeatureAudioSettings
{
    public Audio? StickWildBGLoop, StickWildBGEnd;

    /// <summary>The gems that count: all light up, each goes out.</summary>
    public Audio? CounterLit;
    public Audio[] CounterDim = [];
    public Audio? ReelExpand, ReelExpandTrigger, ReelRecede;
    public Audio? WildFall, WildExpand, ExpandSymbolClip;
}
