using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Outcomes;

/// <summary>A win or a trigger of one run of the reels.</summary>
public abstract class Outcome : IReusable
{
    protected Outcome(ulong win, int symbolID, List<Cell> involved)
    {
        (Win, SymbolID, Involved) = (win, symbolID, involved);
        Kind = Enum.TryParse(GetType().Name, out OutcomeTypes kind) ? kind : OutcomeTypes.None;
    }

    /// <summary>In coins, for the whole bet.</summary>
    public ulong Win { get; private set; }
    public int SymbolID { get; private set; }

    /// <summary>The cells that take part.</summary>
    public List<Cell> Involved { get; }

    /// <summary>The flag with the name of this class; none for a class that has no flag.</summary>
    public OutcomeTypes Kind { get; }

    public virtual void Clear()
    {
        (Win, SymbolID) = (0, 0);
        Involved.Clear();
    }

    /// <summary>Whether one of the outcomes is of the wanted kinds, and what those won together.</summary>
    public static bool ContainsOutcome(OutcomeTypes outcomeTypes, IEnumerable<Outcome> outcomes, out ulong win)
    {
        bool found = false;
        win = 0;
        foreach (Outcome outcome in outcomes)
        {
            if ((outcome.Kind & outcomeTypes) == 0)
                continue;
            found = true;
            win += outcome.Win;
        }
        return found;
    }
}
