/*
 * Scans the visible rows of each reel in the agent's main matrix and stops at the first symbol
 * with the wanted id.
 */
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Whether the symbol shows anywhere in the window.</summary>
public sealed class CheckCurrentReelMatrixContainsSymbol : GraphCondition<ReelsController>
{
    public int SymbolID;

    protected override bool Check()
    {
        foreach (Reel reel in Agent.reelMatrix.reels)
        {
            for (int row = 0; row < reel.numVisible; row++)
            {
                // The window starts after numAbove segments: with numAbove 1, row 0 reads
                // segments[1].
                if (reel.segments[reel.numAbove + row].symbol?.id == SymbolID)
                    return true;
            }
        }
        return false;
    }
}
