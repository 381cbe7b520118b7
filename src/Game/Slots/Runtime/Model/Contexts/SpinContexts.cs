/*
 * Holds the progress of won spins, free spins or respins, with the window and strips that won them
 * in the base Context. The counts are set at construction and afterwards change only to 0 in
 * Clear. ReelInit compares them to see whether a respin has been played, and uses a respin's
 * Origin to tell which stage it belongs to.
 */
using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Contexts;

/// <summary>Spins that are won and played one after the other.</summary>
public abstract class FeatureSpins(ulong triggerBetMultiplier, ReelPictureInfo? window, List<ReelStripInfo> strips,
    uint remainSpins, uint totalSpins, ulong totalWinSoFar, List<Cell> involved, int value) : Context(triggerBetMultiplier, window, strips)
{
    public uint RemainSpins { get; private set; } = remainSpins;
    public uint TotalSpins { get; private set; } = totalSpins;
    public ulong TotalWinSoFar { get; private set; } = totalWinSoFar;

    /// <summary>The cells that won them.</summary>
    public List<Cell> Involved { get; } = involved;

    /// <summary>Up to the machine.</summary>
    public int Value { get; protected set; } = value;

    public override void Clear()
    {
        base.Clear();
        (RemainSpins, TotalSpins, TotalWinSoFar) = (0, 0, 0);
        // This is the list handed to the constructor, so whoever else holds it sees it emptied
        // too.
        Involved.Clear();
    }
}

public sealed class FreeSpinContext(ulong triggerBetMultiplier, ReelPictureInfo? window, List<ReelStripInfo> strips,
    uint remainSpins, uint totalSpins, ulong totalWinSoFar, List<Cell> involved, int value)
    : FeatureSpins(triggerBetMultiplier, window, strips, remainSpins, totalSpins, totalWinSoFar, involved, value);

public sealed class ReSpinContext(ulong triggerBetMultiplier, ReelPictureInfo? window, List<ReelStripInfo> strips,
    uint remainSpins, uint totalSpins, ulong totalWinSoFar, List<Cell> involved, int value, ContextOrigin origin)
    : FeatureSpins(triggerBetMultiplier, window, strips, remainSpins, totalSpins, totalWinSoFar, involved, value)
{
    public ContextOrigin Origin { get; private set; } = origin;

    /// <summary>
    /// Also resets what the base leaves alone: Value keeps its number in a cleared FreeSpinContext,
    /// but goes to 0 here.
    /// </summary>
    public override void Clear()
    {
        base.Clear();
        (Value, Origin) = (0, ContextOrigin.BaseSpin);
    }
}
