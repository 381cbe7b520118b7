using Beaconry.Slots.Entities;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Finds the cells that a record's wins speak of, and the segments that show them.</summary>
static class WinningCells
{
    /// <summary>Adds each cell once, in the order of the wins. Kinds of wins that the stage passes over are left out.</summary>
    public static void AddTo(List<Cell> cells, IEnumerable<Outcome> outcomes, StageController stage)
    {
        List<Type> skipped = stage.slotsSettings?.animateAllSettings.skipOutcomes ?? [];
        foreach (Outcome outcome in outcomes)
        {
            if (outcome.Involved.Count == 0)
                continue;
            if (skipped.Contains(outcome.GetType()))
            {
                Game.Current.Log.Info($"animateAll skip :{outcome.GetType().FullName}");
                continue;
            }
            foreach (Cell cell in outcome.Involved)
            {
                if (!cells.Contains(cell))
                    cells.Add(cell);
            }
        }
    }

    /// <summary>The segment at the cell, or the one whose tall symbol covers it.</summary>
    public static Segment SegmentOf(this ReelsController reels, Cell cell)
    {
        Segment segment = reels.reelMatrix.SegmentAt(cell.Reel, cell.Row);
        return segment is { isFake: true, symbol.segment: { } holder } ? holder : segment;
    }
}
