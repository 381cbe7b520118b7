using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <summary>All sounds of a machine.</summary>
public sealed class SlotAudioSettings
{
    public Dictionary<Stage, StageAudioSettings> StageSettings = [];
    public TransitionAudioSettings TransitionSettings = new();

    /// <summary>What only this machine has.</summary>
    public FeatureAudioSettings? FeatureSettings;
}
