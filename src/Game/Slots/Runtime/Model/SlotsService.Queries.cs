using System.Text;
using Beaconry.Slots.Contexts;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Outcomes;

namespace Beaconry.Slots.Runtime;

// What machine, HUD and lobby ask. A reply may hold several records; a cursor says which of them is shown.
public sealed partial class SlotsService
{
    SpinRecord Current => GetSpinRecord() ?? throw new InvalidOperationException("There was no spin yet");

    // ---- the reply and its records ----

    public SpinResult GetSpinResult() => _spinResult;

    /// <summary>Coins won by all records of the reply.</summary>
    public ulong GetSpinResultWin() => _spinResult.Win;
    public ulong GetAllSpinRecordWin() => _spinResult.Win;
    public Stage GetNextStage() => _spinResult.NextStage;

    /// <summary>The record that is shown; none between entering a machine and its first spin.</summary>
    public SpinRecord? GetSpinRecord() => _spinRecordIndex < _spinResult.SpinRecord.Count ? _spinResult.SpinRecord[_spinRecordIndex] : null;
    public int GetSpinRecordIndex() => _spinRecordIndex;
    public bool HasMoreSpinRecord() => _spinRecordIndex < _spinResult.SpinRecord.Count - 1;
    public SpinRecord GetNextSpinRecord() => _spinResult.SpinRecord[_spinRecordIndex + 1];
    public ulong GetSpinRecordWin() => Current.Win;

    /// <summary>Goes on to the next record. Stays at the last one and says so.</summary>
    public bool NextSpinRecord()
    {
        if (!HasMoreSpinRecord())
            return false;
        _spinRecordIndex++;
        return true;
    }

    // ---- the window ----

    public ReelPictureInfo GetReelPictureInfo() => Current.Window;
    public ulong GetWindowMultiplier() => (GetSpinRecord()?.Window ?? SlotsStatus.PrevWindow)?.Multiplier ?? 1;
    public List<ReelInfo>? GetReelInfoList() => (GetSpinRecord()?.Window ?? SlotsStatus.PrevWindow)?.ReelInfoList;
    public SymbolInfo GetSymbolInfo(int reel, int segment) => Current.Window.ReelInfoList[reel].SymbolInfoList[segment];

    // ---- strips and stops ----

    public List<ReelStripInfo> GetReelStripInfoList() => Current.ReelStripInfoList;
    public int GetSpinResponseReelStripId(int reelIdx) => Current.ReelStripInfoList[reelIdx].ID;

    /// <summary>The strip that a reel runs with before there is a spin.</summary>
    public int GetDefaultReelStripId(Stage stage, int reelIdx) => stage switch
    {
        Stage.Respin => SlotsTable.ReSpinStripIdList[reelIdx],
        Stage.Freespin => SlotsTable.FreeStripIdList[reelIdx],
        _ => SlotsTable.BaseStripIdList[reelIdx],
    };

    public int GetDefaultReelStop(int reelStripId, int reelIdx) => SlotsTable.ReelStripMap[reelStripId].InitialStop;

    /// <summary>The symbol at a place of a strip. Places beyond either end wrap around, also for the caller.</summary>
    public int GetSymbolPrefabIdx(int reelStripId, ref int stop)
    {
        List<int> strip = SlotsTable.ReelStripMap[reelStripId].ReelStrips;
        stop = stop < 0 ? stop + strip.Count : stop % strip.Count;
        return strip[stop];
    }

    // ---- outcomes ----

    /// <summary>Wins and triggers of the record; none before the first spin.</summary>
    public List<Outcome>? GetOutcomeList() => GetSpinRecord()?.OutcomeList;

    public List<Outcome>? GetOutcomeList(OutcomeTypes type)
    {
        if (type == OutcomeTypes.None)
            return [];
        if (type == OutcomeTypes.All || GetOutcomeList() is not { } all)
            return GetOutcomeList();
        foreach (Outcome outcome in all)
        {
            if (outcome.Kind == OutcomeTypes.None)
                Game.Current.Log.Error($"unregistered outcome type!  {outcome.GetType().Name}  Need Add this type to OutcomeTypes");
        }
        return all.FindAll(outcome => (outcome.Kind & type) != 0);
    }

    public ulong GetOutcomeListWin(OutcomeTypes type)
    {
        ulong win = 0;
        foreach (Outcome outcome in GetOutcomeList(type) ?? [])
            win += outcome.Win;
        return win;
    }

    /// <summary>Whether the cell takes part in any outcome.</summary>
    public bool IsJoinWin(int reelIdx, int segIdx) =>
        GetOutcomeList()?.Exists(outcome => outcome.Involved.Contains(new(reelIdx, segIdx))) ?? false;

    // ---- features in progress ----

    public List<Context> GetContextList() => GetSpinRecord()?.ContextList ?? SlotsStatus.Contexts;

    public FreeSpinContext? GetFreeSpinContext() => First<FreeSpinContext>(GetContextList());
    public ReSpinContext? GetReSpinContext() => First<ReSpinContext>(GetContextList());
    public PickBonusContext? GetPickBonusContext() => First<PickBonusContext>(GetContextList());
    public CollectionContext? GetCollectionContext() => First<CollectionContext>(GetContextList());

    /// <summary>From the smallest to the largest.</summary>
    public List<JackpotContext> GetJackpotContexts() => [.. GetContextList().OfType<JackpotContext>().OrderBy(jackpot => jackpot.Level)];

    /// <summary>What the machine keeps for the present bet.</summary>
    public T? GetContextInContextMap<T>() where T : Context => First<T>(SlotsStatus.ContextMap.GetValueOrDefault(BetMultiplier));

    /// <summary>The window to go back to at the present bet, or at the average one of a feature that has one.</summary>
    public WindowContext? GetWindowContext(bool judgeAverageBet)
    {
        WindowContext? average = judgeAverageBet && AverageBetMul != 0 ? First<WindowContext>(SlotsStatus.ContextMap.GetValueOrDefault(AverageBetMul)) : null;
        return average ?? GetContextInContextMap<WindowContext>();
    }

    /// <summary>Some machines put a whole window into the first option of a pick bonus.</summary>
    public ReelPictureInfo? GetReelPictureInfoFromPickContextInfo() => GetPickBonusContext() is { } context
        ? ProcessReelPictureInfo(msg.ReelPictureInfo.Parser.ParseFrom(Encoding.UTF8.GetBytes(context.OptionsList[0].list[0].Info)))
        : null;

    static T? First<T>(List<Context>? contexts) where T : Context => (T?)contexts?.Find(context => context is T);

    // ---- the bet ----

    public ulong GetMinBet() => SlotsTable.MinBet;
    public ulong GetBetAmount() => SlotsTable.MinBet * BetMultiplier;
    public List<ulong> GetBetMultipliers() => SlotsTable.BetMultipliers;
}
