/*
 * Starts the win animations of the winning cells and ends at once, so the loops play on after the
 * task. OnExecute raises each winning symbol and either plays it alone or, with shared set, sorts
 * it into a group that PlayAsOne starts together. Both collections are fields used again by the
 * next run, so they are emptied before the task ends.
 */
using Beaconry.Slots.Entities;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>All symbols that won stand out and play their animation over and over, while the others are dimmed.</summary>
public sealed class AnimateAllWinningSymbols : GraphAction<StageController>
{
    public OutcomeTypes outcomeTypes = OutcomeTypes.All;

    /// <summary>Equal symbols move as one. The task that lays them back must know of it.</summary>
    public bool shared;

    readonly List<Cell> _winningSymbols = [];
    readonly Dictionary<int, List<Symbol>> groups = [];

    protected override void OnExecute()
    {
        ReelsController reels = Agent.reelsController!;
        WinningCells.AddTo(_winningSymbols, Services.slotService.GetOutcomeList(outcomeTypes) ?? [], Agent);
        foreach (Cell cell in _winningSymbols)
        {
            Segment segment = reels.SegmentOf(cell);
            reels.SetSymbolUp(cell.Reel, segment.segIndex);
            // A segment without a symbol has been raised but has nothing to play.
            if (segment.symbol is not { } symbol)
                continue;
            if (shared)
                GroupOf(symbol).Add(symbol);
            else
                symbol.Play(AnimationType.Win, loop: true);
        }
        foreach (List<Symbol> alike in groups.Values)
            PlayAsOne(alike, reels);
        groups.Clear();
        // Without a winning cell the light is left as it is.
        if (_winningSymbols.Count > 0)
            reels.SetWinSymbolsLight(true);
        _winningSymbols.Clear();
        EndAction();
    }

    List<Symbol> GroupOf(Symbol symbol)
    {
        // Id and skin packed into one number: id 7 in skin 2 gives 20007. Keys stay distinct only
        // while ids lie between 0 and 9999.
        int key = symbol.id + 10_000 * symbol.skeletonGraphic.SkinIndex;
        if (!groups.TryGetValue(key, out List<Symbol>? group))
            groups[key] = group = [];
        return group;
    }

    static void PlayAsOne(List<Symbol> alike, ReelsController reels)
    {
        // The first symbol can speak for the group, as all have the same id and skin. Without a
        // win animation none of them plays.
        if (alike[0].GetAnimNameByType(AnimationType.Win) is not { } win)
            return;
        SpineAnimSharedGroup group = SpineAnimSharedGroup.Spawn();
        foreach (Symbol symbol in alike)
            group.Add(symbol.skeletonGraphic);
        group.Play(win, loop: true, track: 0);
        reels.sharingGroups.Add(group);
    }
}
