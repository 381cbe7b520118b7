namespace Beaconry.Slots.Runtime.Debug;

/// <summary>Where a reel is forced to stop.</summary>
public sealed class ReelStripInfo
{
    public int reelStripId;
    public int stop;
    public Dictionary<int, int> mystery = [];
}
