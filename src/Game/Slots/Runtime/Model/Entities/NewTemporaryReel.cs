namespace Beaconry.Slots.Entities;

/// <summary>Reels that some machines show for one run only.</summary>
public sealed class NewTemporaryReel : IReusable
{
    public List<ReelStripInfo> ReelStripsInfo { get; } = [];
    public List<ReelInfo> ReelInfo { get; } = [];

    public void Clear()
    {
        ReelStripsInfo.ClearAll();
        ReelInfo.ClearAll();
    }
}
