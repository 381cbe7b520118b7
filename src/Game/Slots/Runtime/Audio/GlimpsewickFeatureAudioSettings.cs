using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>The player picks between free spins and respins.</summary>
public sealed class GlimpsewickFeatureAudioSettings : TundrelFeatureAudioSettings
{
    public Audio? PickClickAudio, rewardOfFreespin, rewardOfRespin;
}
