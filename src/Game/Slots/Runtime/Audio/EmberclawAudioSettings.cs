using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Stacks of one symbol that become one tall picture.</summary>
public sealed class EmberclawAudioSettings : FeatureAudioSettings, IStackTransformAudioSettings
{
    public Audio? stackTransformClip;

    public Audio? GetTransformAudio() => stackTransformClip;
}
