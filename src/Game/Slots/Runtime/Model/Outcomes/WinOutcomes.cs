using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Outcomes;

/// <summary>Equal symbols along a payline.</summary>
public sealed class LinesOutcome(ulong win, int symbolID, List<Cell> involved, int lineID, int ofAKind, bool isRightToLeft, ulong multiplier, List<Cell> unInvolved)
    : Outcome(win, symbolID, involved)
{
    /// <summary>The payline's place in the set in use.</summary>
    public int LineID { get; private set; } = lineID;
    public int OfAKind { get; private set; } = ofAKind;
    public bool IsRightToLeft { get; private set; } = isRightToLeft;
    public ulong Multiplier { get; private set; } = multiplier;

    /// <summary>The payline's cells on the reels that take no part in the win.</summary>
    public List<Cell> UnInvolved { get; } = unInvolved;

    public override void Clear()
    {
        base.Clear();
        (Multiplier, IsRightToLeft, LineID, OfAKind) = (0, false, 0, 0);
        UnInvolved.Clear();
    }
}

/// <summary>Equal symbols on neighbouring reels, in any rows.</summary>
public sealed class WaysOutcome(ulong win, int symbolID, List<Cell> involved, int ofAKind, bool isRightToLeft, bool isConnected, ulong multiplier)
    : Outcome(win, symbolID, involved)
{
    public int OfAKind { get; private set; } = ofAKind;
    public bool IsRightToLeft { get; private set; } = isRightToLeft;
    public bool IsConnected { get; } = isConnected;
    public ulong Multiplier { get; private set; } = multiplier;

    public override void Clear()
    {
        base.Clear();
        (OfAKind, IsRightToLeft, Multiplier) = (0, false, 0);
    }
}

/// <summary>Enough of a symbol that pays anywhere.</summary>
public sealed class ScatterOutcome(ulong win, int symbolID, List<Cell> involved, int ofAKind) : Outcome(win, symbolID, involved)
{
    public int OfAKind { get; private set; } = ofAKind;

    public override void Clear()
    {
        base.Clear();
        OfAKind = 0;
    }
}

/// <summary>Enough equal symbols that touch each other.</summary>
public sealed class ClusterOutcome(ulong win, int symbolID, List<Cell> involved, int ofAKind) : Outcome(win, symbolID, involved)
{
    public int OfAKind { get; private set; } = ofAKind;

    public override void Clear()
    {
        base.Clear();
        OfAKind = 0;
    }
}

public sealed class JackpotOutcome(ulong win, int symbolID, List<Cell> involved, int level) : Outcome(win, symbolID, involved)
{
    /// <summary>1 is the smallest.</summary>
    public int Level { get; private set; } = level;

    public override void Clear()
    {
        base.Clear();
        Level = 0;
    }
}

/// <summary>A full line of a bingo board.</summary>
public sealed class BingoLinesOutcome(ulong win, List<Cell> involved, int lineID, ulong multiplier) : Outcome(win, 0, involved)
{
    public int LineID { get; private set; } = lineID;
    public ulong Multiplier { get; private set; } = multiplier;

    public override void Clear()
    {
        base.Clear();
        (LineID, Multiplier) = (0, 0);
    }
}

public sealed class BingoScatterOutcome(ulong win, List<Cell> involved) : Outcome(win, 0, involved);
