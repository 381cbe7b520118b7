/*
 * Fills the reels with symbols as a graph action. OnExecute calls SetWindowSymbolStop, which
 * chooses a source by CurrentStage: a context that has reel strips, a picture of the window, or
 * the default stops. Strip layouts go through SetStop and give consecutive places of a strip to a
 * reel's segments; picture layouts set one cell per reel and random symbols around it. Held cells
 * come last, because filling a segment through SetEachReelSegments unlocks it. OnInit must have
 * run first, as the layout methods use the fields it sets.
 */
using Beaconry.Slots.Contexts;
using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <summary>
/// Lays the symbols out before anything spins: where a feature in progress or the last window says, else at the strips'
/// first stops. Machines derive from it and change single steps.
/// </summary>
public class ReelInit : GraphAction<StageController>
{
    /// <summary>Whose strips and features count.</summary>
    public Stage CurrentStage = Stage.Base;

    /// <summary>Also takes over which cells are held.</summary>
    public bool updateFromReelInfo;
    public bool useSymbolLocked;

    protected SlotsService _slotService = null!;
    protected SlotsWindow _slotsWindow = null!;
    protected ReelsController _reelsController = null!;

    protected List<Reel> Reels => _reelsController.reelMatrix.reels;

    protected override string? OnInit()
    {
        _slotService = Services.slotService;
        _slotsWindow = Agent.slotsWindow;
        _reelsController = Agent.reelsController!;
        return _reelsController == null ? $"{Agent.Node.Name} has no reels" : null;
    }

    protected override void OnExecute()
    {
        SetWindowSymbolStop();
        EndAction();
    }

    // ---- where the window comes from ----

    protected virtual void SetWindowSymbolStop()
    {
        // A stage without a case here leaves the symbols as they are.
        switch (CurrentStage)
        {
            case Stage.Respin: SetForRespins(); break;
            case Stage.Freespin: SetFrom(ForFreeSpins()); break;
            case Stage.Base: SetFrom(ForBase()); break;
        }
    }

    void SetForRespins()
    {
        ReSpinContext? respins = _slotService.GetReSpinContext();
        if (_slotService.SlotsStatus.PrevWindow is { } before && respins?.ReelPictureInfo is { } picture)
        {
            // Equal counts mean that no respin has been played yet, so the picture that won them
            // is shown; with 2 of 3 left it is the previous window.
            if (respins.RemainSpins == respins.TotalSpins)
                SetSymbolFromReelPictureInfo(picture);
            else
                SetReelSegments(before.ReelInfoList);
        }
        else if (_slotService.GetPickBonusContext() != null)
            SetSymbolFromReelPictureInfo(_slotService.GetReelPictureInfoFromPickContextInfo()!);
        else
            SetFrom(WithStrips(respins) ?? WithStrips(_slotService.GetWindowContext(false)));
    }

    Context? ForFreeSpins()
    {
        // Inside free spins a pick bonus goes before respins, and those count only if free spins
        // won them. The free spins' own strips are not used here.
        if (_slotService.GetFreeSpinContext() != null)
        {
            if (WithStrips(_slotService.GetPickBonusContext()) is { } picks)
                return picks;
            if (WithStrips(RespinsFrom(ContextOrigin.FreeSpin)) is { } respins)
                return respins;
        }
        return WithStrips(_slotService.GetWindowContext(false));
    }

    Context? ForBase()
    {
        WindowContext? window = _slotService.GetWindowContext(false);
        // Free spins in progress go before respins and picks: the base stage then shows the strips
        // that won them, or else the window context.
        if (_slotService.GetFreeSpinContext() is { } freeSpins)
            return WithStrips(freeSpins) ?? WithStrips(window);
        return WithStrips(RespinsFrom(ContextOrigin.BaseSpin)) ?? WithStrips(_slotService.GetPickBonusContext()) ?? WithStrips(window);
    }

    ReSpinContext? RespinsFrom(ContextOrigin origin) => _slotService.GetReSpinContext() is { } respins && respins.Origin == origin ? respins : null;

    /// <summary>
    /// An empty strip list counts as none, so that the callers' ?? chains go on to the next source.
    /// </summary>
    static Context? WithStrips(Context? context) => context?.ReelStripsInfo is { Count: > 0 } ? context : null;

    void SetFrom(Context? context)
    {
        if (context != null)
            SetStopFromContext(context);
        else
            SetStopFromInitStop();
    }

    // ---- layouts by strips ----

    protected virtual void SetStopFromContext(Context context)
    {
        // Filling comes before UpdateFromReelInfo, because SetEachReelSegments sets Locked to
        // false. With updateFromReelInfo on, the context must have a picture.
        SetStopFromReelStripInfo(context.ReelStripsInfo!);
        if (updateFromReelInfo)
            UpdateFromReelInfo(context.ReelPictureInfo!.ReelInfoList);
    }

    protected virtual void SetStopFromReelStripInfo(List<ReelStripInfo> list)
    {
        for (int i = 0; i < Reels.Count; i++)
            SetStop(Reels[i], list[i].ID, list[i].Stop, list[i].Mystery);
    }

    protected virtual void SetStopFromInitStop()
    {
        foreach (Reel reel in Reels)
        {
            int strip = _slotService.GetDefaultReelStripId(CurrentStage, reel.reelIndex);
            SetStop(reel, strip, _slotService.GetDefaultReelStop(strip, reel.reelIndex), null);
        }
    }

    void SetStop(Reel reel, int strip, int stop, Dictionary<int, int>? mystery)
    {
        reel.currentStop = stop;
        // currentStop is the place of the first visible row, and filling starts above it: stop 10
        // with numAbove 1 starts at place 9 in the topmost segment.
        SetReelSegments(reel, strip, stop - reel.numAbove, mystery);
    }

    /// <param name="reel">The reel to fill.</param>
    /// <param name="reelStripId">Its strip.</param>
    /// <param name="stop">The strip's place in the topmost segment, out of sight.</param>
    /// <param name="mysteryDic">What mystery symbols turn into.</param>
    protected virtual void SetReelSegments(Reel reel, int reelStripId, int stop, Dictionary<int, int>? mysteryDic)
    {
        foreach (Segment segment in reel.segments)
        {
            // The place is passed by reference, so counting goes on from whatever
            // GetSymbolPrefabIdx leaves in it.
            int symbol = _slotService.GetSymbolPrefabIdx(reelStripId, ref stop);
            // A symbol that is missing from the dictionary stays itself, as does each symbol when
            // there is no dictionary.
            SetEachReelSegments(segment, mysteryDic?.GetValueOrDefault(symbol, symbol) ?? symbol, reel.reelIndex, reel.numVisible);
            stop++;
        }
    }

    protected virtual void SetEachReelSegments(Segment segment, int symbolIndex, int reelIndex, int numVisible)
    {
        segment.Locked = false;
        Symbol symbol = segment.ChangeSymbolTo(_slotsWindow, symbolIndex);
        if (segment.segIndex >= 0 && segment.segIndex < numVisible)
            _reelsController.SetSymbolDown(reelIndex, segment.segIndex);
        symbol.Rest();
    }

    // ---- layouts by pictures, for machines whose cells are reels of their own ----

    protected virtual void SetReelSegments(List<ReelInfo> reelInfoList)
    {
        foreach (Reel reel in Reels)
        {
            for (int i = 0; i < reel.segments.Count; i++)
                reel.segments[i].ChangeSymbolTo(_slotsWindow, i == reel.numAbove ? reelInfoList[reel.reelIndex].SymbolInfoList[^1].SymbolID : AnySymbol());
        }
        if (updateFromReelInfo)
            UpdateFromReelInfo(reelInfoList);
    }

    void SetSymbolFromReelPictureInfo(ReelPictureInfo picture)
    {
        // The picture's cells are put in one row, reel by reel, and each is shown by a reel of its
        // own: with 3 rows, row 1 of reel 2 is index 7.
        List<int> symbols = [.. picture.ReelInfoList.SelectMany(reel => reel.SymbolInfoList).Select(cell => cell.SymbolID)];
        foreach (Reel reel in Reels)
        {
            for (int i = 0; i < reel.segments.Count; i++)
                SetEachReelSegments(reel.segments[i], i == reel.numAbove ? symbols[reel.reelIndex] : AnySymbol(), reel.reelIndex, reel.numVisible);
        }
        if (updateFromReelInfo)
            UpdateFromReelInfo(picture.ReelInfoList);
    }

    int AnySymbol() => Runner.Game.Dice.Int(0, _slotsWindow.symbolAssetSet.symbols.Count - 1);

    // ---- cells that are held ----

    protected virtual void UpdateFromReelInfo(List<ReelInfo> reelsInfoList)
    {
        foreach (Reel reel in Reels)
        {
            List<SymbolInfo> cells = reelsInfoList[reel.reelIndex].SymbolInfoList;
            foreach (Segment segment in reel.segments)
                UpdateEachFromReelInfo(segment.segIndex >= 0 && segment.segIndex < cells.Count ? cells[segment.segIndex] : null, segment, reel.numVisible);
        }
    }

    /// <summary>
    /// The range check comes before symbolInfo is read, so null is fine for segments out of sight;
    /// visible ones need a cell when useSymbolLocked is on. When it is off, each segment is
    /// unlocked.
    /// </summary>
    protected virtual void UpdateEachFromReelInfo(SymbolInfo? symbolInfo, Segment segment, int numVisible) =>
        segment.Locked = useSymbolLocked && segment.segIndex >= 0 && segment.segIndex < numVisible && symbolInfo!.Locked;
}
