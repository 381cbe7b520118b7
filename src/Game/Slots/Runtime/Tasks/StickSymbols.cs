/*
 * Holds chosen symbols in place above the reels and later gives them back. StickSymbols moves the
 * matching visible symbols to winOverLayer, fills the cells they leave and records them by reel
 * and row; RevertStickingSymbols reads the same record, returns each symbol to its segment and
 * empties it. StickSymbols starts by clearing the record, so a revert has to come before the next
 * sticking.
 */
using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <summary>Lifts symbols off the reels, which then spin beneath them.</summary>
public sealed class StickSymbols : GraphAction<StageController>
{
    public List<int> SymbolIds = [];

    /// <summary>The symbols that hang over the reels now. They end with their machine.</summary>
    public static Dictionary<Cell, Symbol> StickingSymbols
    {
        get
        {
            Dictionary<Cell, Symbol> sticking = Game.Current.One<Stuck>().Symbols;
            foreach ((Cell cell, Symbol symbol) in sticking)
            {
                // Symbols that have died are dropped on each read, so a revert gets only live
                // ones. Dictionary in current .NET allows removal while it is enumerated, but not
                // adding.
                if (!symbol.IsAlive)
                    sticking.Remove(cell);
            }
            return sticking;
        }
    }

    sealed class Stuck
    {
        public readonly Dictionary<Cell, Symbol> Symbols = [];
    }

    protected override void OnExecute()
    {
        ReelsController reels = Agent.reelsController!;
        Dictionary<Cell, Symbol> sticking = StickingSymbols;
        sticking.Clear();
        foreach (Reel reel in reels.reelMatrix.reels)
        {
            for (int row = 0; row < reel.numVisible; row++)
            {
                Segment segment = reel.segments[reel.numAbove + row];
                if (segment.symbol is not { } symbol || !SymbolIds.Contains(symbol.id))
                    continue;
                symbol.Node.SetParent(reels.winOverLayer.Node, keepPlace: true);
                symbol.Play(AnimationType.Idle, true, 0, true);
                // Both links are cut before ChangeSymbolTo, so the segment no longer holds the
                // lifted symbol when it gets another with the same id.
                symbol.segment = null;
                segment.symbol = null;
                sticking[new(reel.reelIndex, row)] = symbol;
                segment.ChangeSymbolTo(Agent.slotsWindow, symbol.id);
            }
        }
        EndAction();
    }
}

/// <summary>Puts the stuck symbols back into their reels.</summary>
public sealed class RevertStickingSymbols : GraphAction<StageController>
{
    protected override void OnExecute()
    {
        ReelsController reels = Agent.reelsController!;
        Dictionary<Cell, Symbol> sticking = StickSymbols.StickingSymbols;
        foreach ((Cell cell, Symbol symbol) in sticking)
        {
            reels.GetSegment(cell.Reel, cell.Row)!.ChangeSymbolTo(Agent.slotsWindow, symbol);
            reels.SetSymbolDown(cell.Reel, cell.Row);
        }
        sticking.Clear();
        EndAction();
    }
}
