using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <summary>How the player left the machine at hand. It answers until there is a spin.</summary>
public sealed class SlotsStatus
{
    public Stage PrevStage { get; set; }

    /// <summary>The stage that the machine goes on in.</summary>
    public Stage NextStage { get; set; }
    public ReelPictureInfo? PrevWindow { get; set; }
    public List<Contexts.Context> Contexts { get; } = [];

    /// <summary>What the machine keeps for each bet, by bet multiplier; that of the last spin once there was one.</summary>
    public Dictionary<ulong, List<Contexts.Context>> ContextMap { get; } = [];

    public void Clear()
    {
        Contexts.ClearAll();
        foreach (List<Contexts.Context> contexts in ContextMap.Values)
            contexts.ClearAll();
        ContextMap.Clear();
    }
}
