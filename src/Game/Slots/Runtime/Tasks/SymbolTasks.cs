/*
 * Single steps for a stage's graph: they advance the reply, fetch values, compare the reels with
 * it, bring symbols back to rest and ask whether a nudge is due. The actions do their work and
 * call EndAction within OnExecute, so the graph does not wait on them for later frames.
 * CheckTriggerNudge is a condition instead and moves nothing, it only answers. The steps share no
 * fields of their own; what links them is the slot service and the reels.
 */
namespace Beaconry.Slots.Runtime;

/// <summary>Goes on to the next run of the reels that the reply holds.</summary>
public sealed class MoveToNextSpinRecord : GraphAction<StageController>
{
    protected override void OnExecute()
    {
        Services.slotService.NextSpinRecord();
        EndAction();
    }
}

public sealed class GetWindowValue : GraphAction
{
    public Var<int> WindowValue;

    protected override void OnExecute()
    {
        WindowValue.Value = Services.slotService.GetReelPictureInfo().Value;
        EndAction();
    }
}

/// <summary>Numbers in an order of chance.</summary>
public sealed class RandomIdxlist : GraphAction
{
    public Var<List<int>> list;
    public int count;

    protected override void OnExecute()
    {
        // A list that the variable already holds is passed on as the same object; only null gets a
        // new one.
        list.Value ??= [];
        Utilities.GetRandomIdxs(list.Value, count);
        EndAction();
    }
}

/// <summary>Reports cells that show something else than the server said.</summary>
public sealed class CheckSymbolsWindow : GraphAction<StageController>
{
    protected override void OnExecute()
    {
        foreach (Reel reel in Agent.reelsController!.reelMatrix.reels)
        {
            for (int row = 0; row < reel.numVisible; row++)
            {
                // Row 0 is the first segment after the hidden ones: with numAbove 1 it is
                // segments[1]. Each visible cell must hold a symbol here, since an empty one
                // throws. A mismatch is logged and left on the reels.
                int shown = reel.segments[reel.numAbove + row].symbol!.id;
                int expected = Services.slotService.GetSymbolInfo(reel.reelIndex, row).SymbolID;
                if (shown != expected)
                    Runner.Game.Log.Error($"Symbol error: REEL:{reel.reelIndex}  INDEX:{row}  CurSymbol:{shown}  EXPECT:{expected}");
            }
        }
        EndAction();
    }
}

/// <summary>Ends all that wins did to the symbols: they lie in their reels again, idle and lit.</summary>
public sealed class RestoreAllSymbols : GraphAction<StageController>
{
    public bool isResetSymbolLight = true;

    /// <summary>Also ends the groups that move as one.</summary>
    public bool shared;

    protected override void OnExecute()
    {
        ReelsController reels = Agent.reelsController!;
        if (shared)
        {
            // The groups are despawned before the list is emptied, and emptying it keeps a later
            // run from despawning them twice.
            reels.sharingGroups.ForEach(SpineAnimSharedGroup.Despawn);
            reels.sharingGroups.Clear();
        }
        foreach (Reel reel in reels.reelMatrix.reels)
        {
            foreach (Segment segment in reel.segments)
            {
                if (!segment.IsVisible)
                    continue;
                reels.SetToBaselayer(reel.reelIndex, segment.segIndex);
                segment.symbol?.Play(AnimationType.Idle, true);
            }
        }
        if (isResetSymbolLight)
            reels.SetAllSymbolsLight();
        EndAction();
    }
}

/// <summary>Brings symbols that are larger than their cell back to where they rest.</summary>
public sealed class SetOverSizeSymbolDown : GraphAction<ReelsController>
{
    protected override void OnExecute()
    {
        foreach (Reel reel in Agent.reelMatrix.reels)
        {
            for (int row = 0; row < reel.numVisible; row++)
            {
                // An empty cell gives null, which fails the pattern and is skipped.
                if (Agent.GetSymbol(reel.reelIndex, row) is { isOversize: true })
                    Agent.SetSymbolDown(reel.reelIndex, row);
            }
        }
        EndAction();
    }
}

/// <summary>Whether a stack of symbols that shows only in part can be pushed to fill its reel.</summary>
public sealed class CheckTriggerNudge : GraphCondition<StageController>
{
    public int nudgeSymbolId;
    public List<int> reelList = [];

    protected override bool Check() => Check(nudgeSymbolId, reelList, Agent.reelsController!.reelMatrix.reels);

    /// <summary>
    /// The search stops at the first reel that is due, so later ones are neither examined nor
    /// logged. An empty reelList gives false.
    /// </summary>
    public static bool Check(int nudgeSymbolId, List<int> reelList, IEnumerable<Reel> reels) =>
        reels.Any(reel => reelList.Contains(reel.reelIndex) && IsDue(nudgeSymbolId, reel));

    static bool IsDue(int symbol, Reel reel)
    {
        // A reel filled with the symbol counts as due at once, although nothing is left to push.
        List<int> rows = [.. reel.segments.Where(segment => segment.IsVisible && segment.symbol?.id == symbol).Select(segment => segment.segIndex)];
        if (rows.Count == reel.numVisible)
            return true;
        Log log = reel.Game.Log;
        int last = reel.numVisible - 1;
        // The count is tested first because Min throws on an empty list. A symbol on both edge
        // rows with a gap between them has no side to be pushed to.
        if (rows.Count == 0 || rows.Min() == 0 && rows.Max() == last)
        {
            log.Info($"not trigger nudge,reelIndex={reel.reelIndex}");
            return false;
        }
        (int start, int end) = (rows.Min(), rows.Max());
        // A lone symbol between the edges, such as row 1 of 3, does not show on which side its
        // stack goes on.
        if (start == end && start > 0 && start < last)
        {
            log.Error($"reelIndex={reel.reelIndex},stop={reel.currentStop} can't nudge");
            return false;
        }
        // With 3 visible rows, rows 0 and 1 give 1, rows 1 and 2 give -1, row 0 alone gives 2 and
        // row 2 alone gives -2. The number itself goes only to the log.
        int move = start == end ? (start == 0 ? last : -last) : start > 0 ? -start : last - end;
        log.Info($"reelIdx={reel.reelIndex},moveCnt={move},startIndex={start},endIndex={end}");
        return move != 0;
    }
}
