namespace Beaconry.Slots.Entities;

/// <summary>One run of the reels: a spin, a spin of a feature that the same reply holds, or one step of a cascade.</summary>
public sealed class SpinRecord : IReusable
{
    public ulong Win { get; set; }
    public ulong Multiplier { get; set; }

    /// <summary>Where each reel stopped.</summary>
    public List<ReelStripInfo> ReelStripInfoList { get; } = [];

    /// <summary>What the reels show afterwards.</summary>
    public ReelPictureInfo Window { get; } = new();

    /// <summary>Wins and triggers.</summary>
    public List<Outcomes.Outcome> OutcomeList { get; } = [];

    /// <summary>Features in progress after the run.</summary>
    public List<Contexts.Context> ContextList { get; } = [];
    public NewTemporaryReel TempReels { get; } = new();
    public DisplayInfo? DisplayInfo { get; set; }

    /// <summary>What a machine keeps for each bet, by bet multiplier.</summary>
    public Dictionary<ulong, List<Contexts.Context>> ContextMap { get; } = [];

    public void Clear()
    {
        Win = Multiplier = 0;
        ReelStripInfoList.ClearAll();
        Window.Clear();
        OutcomeList.ClearAll();
        ContextList.ClearAll();
        foreach (List<Contexts.Context> contexts in ContextMap.Values)
            contexts.ClearAll();
        ContextMap.Clear();
        TempReels.Clear();
    }
}
