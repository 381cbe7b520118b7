/*
 * Outcomes that begin or extend a feature. The two spin kinds give the base class a win of 0 and
 * carry a spin count instead; the pick bonus can carry a win. Involved is the caller's own list,
 * so Clear empties that too.
 */
using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Outcomes;

/// <summary>Free spins were won, or more of them.</summary>
public sealed class FreeSpinOutcome(int symbolID, List<Cell> involved, uint numOfSpins) : Outcome(0, symbolID, involved)
{
    public uint NumOfSpins { get; private set; } = numOfSpins;

    public override void Clear()
    {
        base.Clear();
        NumOfSpins = 0;
    }
}

/// <summary>Respins were won.</summary>
public sealed class ReSpinOutcome(int symbolID, List<Cell> involved, uint numOfSpins) : Outcome(0, symbolID, involved)
{
    public uint NumOfSpins { get; private set; } = numOfSpins;

    public override void Clear()
    {
        base.Clear();
        NumOfSpins = 0;
    }
}

/// <summary>A pick bonus begins.</summary>
public sealed class PickBonusOutcome(ulong win, int symbolID, List<Cell> involved) : Outcome(win, symbolID, involved);
