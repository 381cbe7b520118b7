using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Contexts;

/// <summary>Where a feature stands that is in progress.</summary>
public abstract class Context(ulong triggerBetMultiplier = 0, ReelPictureInfo? reelPictureInfo = null, List<ReelStripInfo>? reelStripsInfo = null) : IReusable
{
    /// <summary>The bet at which it was won.</summary>
    public ulong TriggerBetMultiplier { get; private set; } = triggerBetMultiplier;

    /// <summary>The window that won it.</summary>
    public ReelPictureInfo? ReelPictureInfo { get; } = reelPictureInfo;

    /// <summary>Where the reels stood when it was won.</summary>
    public List<ReelStripInfo>? ReelStripsInfo { get; } = reelStripsInfo;

    public virtual void Clear()
    {
        TriggerBetMultiplier = 0;
        ReelPictureInfo?.Clear();
    }
}

/// <summary>Where a respin or a pick bonus was won.</summary>
public enum ContextOrigin
{
    BaseSpin = 0,
    FreeSpin = 1,
    ReSpin = 2,
    Pick = 3,
}
