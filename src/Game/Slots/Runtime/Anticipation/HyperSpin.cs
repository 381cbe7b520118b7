using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <param name="ReelList">Reels that are anticipated, from the left.</param>
/// <param name="SymbolList">Cells whose symbols are hit when they land, reel by reel.</param>
public sealed record HyperSpinResult(List<int> ReelList, List<Cell> SymbolList);

/// <summary>
/// Decides, while the reels still spin, which of them keep the player waiting: those that may bring the last symbols of
/// a feature. Goes by the spin record that is shown.
/// </summary>
public static class HyperSpin
{
    /// <summary>By trigger symbol; only symbols that have something to show.</summary>
    public static Dictionary<int, HyperSpinResult> Calculate(HyperSpinSettings settings)
    {
        Dictionary<int, HyperSpinResult> results = [];
        foreach ((int symbol, HyperSpinSettings.Settings rule) in settings.SettingsBySymbol)
        {
            if (!rule.hyperSpinEnabled && !rule.hitEnabled)
                continue;
            HyperSpinResult result = Calculate(symbol, rule);
            if (result.ReelList.Count > 0 || result.SymbolList.Count > 0)
                results[symbol] = result;
        }
        return results;
    }

    public static HyperSpinResult Calculate(int symbolType, HyperSpinSettings.Settings settings)
    {
        HyperSpinResult result = new([], []);
        List<ReelInfo> reels = Services.slotService.GetReelPictureInfo().ReelInfoList;
        int last = Math.Min(settings.symbolByReel.Count, reels.Count) - 1;
        int stillToCome = settings.symbolByReel.Take(last + 1).Sum();
        int count = 0;
        bool isPossible = true;
        for (int reel = 0; reel <= last; reel++)
        {
            int wanted = settings.symbolByReel[reel];
            stillToCome -= wanted;
            List<int> rows = settings.calculateType == HyperSpinSettings.CalculateType.BaseOnReelPictureInfo
                ? GetSymbolListOnPictureInfo(reel, reels[reel], symbolType)
                : GetSymbolListOnReel(reel, reels[reel], symbolType);
            if (settings.type == HyperSpinSettings.HyperSpinType.Symbol)
                count += rows.Count;
            else if (rows.Count >= wanted)
                count++;

            // A gap ends it at once: what comes after can't complete the row any more.
            isPossible &= !settings.isReelConnect || rows.Count > 0;
            if (reel < last)
            {
                isPossible &= stillToCome >= settings.threshold + settings.thresholdOffset - count;
                if (isPossible && count >= settings.threshold && settings.hyperSpinEnabled && settings.symbolByReel[reel + 1] > 0)
                    result.ReelList.Add(reel + 1);
            }
            if (isPossible)
                result.SymbolList.AddRange(rows.Select(row => new Cell(reel, row)));
        }
        return result;
    }

    /// <summary>Rows in which the reel's strip shows the symbol at its stop.</summary>
    public static List<int> GetSymbolListOnReel(int reelIndex, ReelInfo reelInfo, int symbolIndex)
    {
        SlotsService slots = Services.slotService;
        ReelStripInfo strip = slots.GetReelStripInfoList()[reelIndex];
        return Rows(reelInfo, row =>
        {
            int place = strip.Stop + row;
            return slots.GetSymbolPrefabIdx(strip.ID, ref place) == symbolIndex;
        });
    }

    /// <summary>Rows in which the server's window shows the symbol.</summary>
    public static List<int> GetSymbolListOnPictureInfo(int reelIndex, ReelInfo reelInfo, int symbolIndex) =>
        Rows(reelInfo, row => reelInfo.SymbolInfoList[row].SymbolID == symbolIndex);

    static List<int> Rows(ReelInfo reel, Predicate<int> isShown)
    {
        List<int> rows = [];
        for (int row = 0; row < reel.SymbolInfoList.Count; row++)
        {
            if (isShown(row))
                rows.Add(row);
        }
        return rows;
    }
}
