/*
 * Turns the server's protobuf messages into the tables, records, contexts and outcomes that the
 * service's queries read. The machine's config comes first, because bets and paylines are looked
 * up in the SlotsTable made from it. ProcessSpinRecord then fills one record, passing its lists to
 * helpers that write into whatever list they are given. Contexts and outcomes arrive as oneof
 * messages, and each becomes zero, one or several model objects. ProcessContextList ends with a
 * recount of the pick win that reads the service's own state, so the record or status being filled
 * must already be in place there.
 */
using Beaconry.Slots.Contexts;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Outcomes;
using Google.Protobuf.Collections;
using Kind = gen.msg.Context.OneOneofCase;

namespace Beaconry.Slots.Runtime;

// From the server's messages to the model. Nothing of a message is kept.
public sealed partial class SlotsService
{
    /// <summary>
    /// Builds a new table rather than clearing the old one, so nothing of the previous machine
    /// stays. It has to run before ProcessThemeStatus, which looks up the bet in BetMultipliers and
    /// uses MinBet to choose one for a new player.
    /// </summary>
    void ProcessThemeConfig(msg.ThemeEntryResponse.Types.ThemeConfig config)
    {
        SlotsTable = new() { MinBet = config.MinBet };
        SlotsTable.BetMultipliers.AddRange(config.BetMultipliers);
        SlotsTable.BaseStripIdList.AddRange(config.NormalStrips);
        SlotsTable.FreeStripIdList.AddRange(config.FreeStrips);
        SlotsTable.ReSpinStripIdList.AddRange(config.RespinStrips);
        foreach (msg.ReelStripMap sent in config.ReelStripMap)
        {
            var strip = new ReelStripData { InitialStop = sent.InitialStop };
            strip.ReelStrips.AddRange(sent.Reel);
            // Strips are found by their ID, not by their place in the message; if an ID came
            // twice, the later strip would win.
            SlotsTable.ReelStripMap[sent.ReelId] = strip;
        }
        // The nesting is set, line, then one row per reel. The inner ToList calls run the queries
        // at once, so the table holds copies instead of views of the message.
        SlotsTable.AllWinLines.AddRange(config.LineDatas.Select(set => set.Lines.Select(line => line.Line.ToList()).ToList()));
        SlotsTable.OtherStrips.AddRange(config.OtherStrips.Select(strip => strip.Strips.ToList()));
    }

    /// <summary>
    /// The caller adds the empty record to the reply before this runs, since the recount in
    /// ProcessContextList looks for the pick bonus in the record under the cursor.
    /// </summary>
    void ProcessSpinRecord(msg.SpinRecord sent, SpinRecord record)
    {
        (record.Win, record.Multiplier) = (sent.Win, sent.Multiplier);
        ProcessContextMap(record.ContextMap, sent.ContextMap);
        ProcessReelStripList(sent.ReelStripsInfo, record.ReelStripInfoList);
        // Without a window in the message the record keeps its own empty one. Queries then see an
        // empty reel list and don't fall back to the previous window, which is used only when
        // there is no record.
        if (sent.Window != null)
        {
            (record.Window.Value, record.Window.Multiplier, record.Window.ValueInt64) = (sent.Window.Value, sent.Window.Multiplier, sent.Window.ValueInt64);
            ProcessReelInfoList(sent.Window.ReelsInfo, record.Window.ReelInfoList);
        }
        ProcessOutcomeList(sent.Outcome, record.OutcomeList);
        ProcessContextList(sent.Context, record.ContextList);
        if (sent.TempReels != null)
        {
            ProcessReelStripList(sent.TempReels.ReelStripsInfo, record.TempReels.ReelStripsInfo);
            ProcessReelInfoList(sent.TempReels.ReelInfo, record.TempReels.ReelInfo);
        }
        if (sent.DisplayInfo != null)
            record.DisplayInfo = new(sent.DisplayInfo);
    }

    /// <summary>
    /// Fills the given list and returns the same one, so that a context can pass a new list and use
    /// the result within a single expression.
    /// </summary>
    static List<ReelStripInfo> ProcessReelStripList(RepeatedField<msg.ReelStripInfo> sent, List<ReelStripInfo> strips)
    {
        strips.Clear();
        strips.AddRange(sent.Select(strip => (ReelStripInfo)strip));
        return strips;
    }

    static void ProcessReelInfoList(RepeatedField<msg.ReelInfo> sent, List<ReelInfo> reels)
    {
        reels.Clear();
        foreach (msg.ReelInfo column in sent)
        {
            var reel = new ReelInfo { Value = column.Value };
            // The symbol's Value is cast unchecked, so a number too large for an int wraps round
            // instead of throwing.
            reel.SymbolInfoList.AddRange(column.Symbols.Select(symbol => new SymbolInfo
            {
                SymbolID = symbol.SymbolID,
                Value = unchecked((int)symbol.Value),
                Multiplier = symbol.Multiplier,
                Locked = symbol.Locked,
                SplitNum = (int)symbol.SplitNum,
                Info = symbol.Info,
            }));
            reels.Add(reel);
        }
    }

    /// <summary>
    /// Null stays null: a feature can lack a trigger window, and ContextsOf relies on it to drop a
    /// window context that has no window.
    /// </summary>
    static ReelPictureInfo? ProcessReelPictureInfo(msg.ReelPictureInfo? sent)
    {
        if (sent == null)
            return null;
        var window = new ReelPictureInfo { Multiplier = sent.Multiplier, Value = sent.Value, ValueInt64 = sent.ValueInt64 };
        ProcessReelInfoList(sent.ReelsInfo, window.ReelInfoList);
        return window;
    }

    /// <summary>
    /// X is the reel and Y the row. A missing array gives an empty list, so outcomes and contexts
    /// never get null here.
    /// </summary>
    static List<Cell> Cells(msg.CoordinateArray? sent) => [.. (sent?.Array ?? []).Select(cell => new Cell((int)cell.X, (int)cell.Y))];

    // ---- features in progress ----

    void ProcessContextMap(Dictionary<ulong, List<Context>> map, MapField<ulong, msg.ContextList> sent)
    {
        // Bets that the new message leaves out disappear from the map.
        map.Clear();
        foreach ((ulong betMultiplier, msg.ContextList list) in sent)
        {
            List<Context> contexts = [];
            // A pick bonus in this map keeps the Win that was sent, because the recount only looks
            // at the contexts of the shown record or of the status.
            ProcessContextList(list.Contexts, contexts);
            map[betMultiplier] = contexts;
        }
    }

    /// <summary>
    /// Appends without clearing, unlike the other list helpers, so the caller must pass an empty
    /// list.
    /// </summary>
    void ProcessContextList(RepeatedField<msg.Context> sent, List<Context> contexts)
    {
        foreach (msg.Context context in sent)
            contexts.AddRange(ContextsOf(context));
        // Replaces the sent Win of the present pick bonus by the sum of its opened options. With a
        // last pick of (1, 2) it adds all picks of tier 0, then those of tier 1 up to and
        // including option 2.
        UpdateCurPickWin();
    }

    /// <summary>One message can hold several states, or one that the client doesn't need.</summary>
    static IEnumerable<Context> ContextsOf(msg.Context sent) => sent.OneCase switch
    {
        Kind.FreeSpinContext => [FreeSpins(sent.FreeSpinContext)],
        Kind.ReSpinContext => [ReSpins(sent.ReSpinContext)],
        Kind.PickBonusContexts => sent.PickBonusContexts.PickBonusContexts_.Select(bonus => PickBonus(bonus, (ContextOrigin)sent.PickBonusContexts.Origin)),
        Kind.JackpotContexts => sent.JackpotContexts.JackpotContext.Values.Select(jackpot =>
            new JackpotContext(jackpot.Level, jackpot.GrowPerSec, jackpot.Startup, jackpot.Progressive, [.. jackpot.ResetIntervals], jackpot.StartTime)),
        Kind.WindowContext when ProcessReelPictureInfo(sent.WindowContext.Window) is { } window =>
            [new WindowContext(sent.WindowContext.BetMultiplier, window, ProcessReelStripList(sent.WindowContext.ReelStripsInfo, []))],
        Kind.BingoWindowContext => [new BingoWindowContext(sent.BingoWindowContext)],
        Kind.CollectionContext => [new CollectionContext(sent.CollectionContext)],
        _ => [],
    };

    static FreeSpinContext FreeSpins(msg.FreeSpinContext sent) => new(sent.TriggerBetMultiplier,
        ProcessReelPictureInfo(sent.TriggerWindow), ProcessReelStripList(sent.ReelStripsInfo, []),
        sent.RemainSpins, sent.TotalSpins, sent.TotalWinSoFar, Cells(sent.Involved), sent.Value);

    static ReSpinContext ReSpins(msg.ReSpinContext sent) => new(sent.TriggerBetMultiplier,
        ProcessReelPictureInfo(sent.TriggerWindow), ProcessReelStripList(sent.ReelStripsInfo, []),
        sent.RemainSpins, sent.TotalSpins, sent.TotalWinSoFar, Cells(sent.Involved), sent.Value, (ContextOrigin)sent.Origin);

    /// <summary>
    /// PickedList holds, for each tier, indexes into that tier's options. With no last pick the
    /// pair is (-1, -1), so the recount passes through no tier and leaves Win at 0.
    /// </summary>
    static PickBonusContext PickBonus(msg.PickBonusContext sent, ContextOrigin origin) => new(sent.TriggerBetMultiplier,
        ProcessReelPictureInfo(sent.TriggerWindow), ProcessReelStripList(sent.ReelStripsInfo, []), sent.Win,
        [.. sent.OptionsList.Select(Options)],
        [.. sent.PickedList.Select(picked => picked.Index.Select(index => (int)index).ToList())],
        sent.LastPick == null ? new(-1, -1) : new((int)sent.LastPick.X, (int)sent.LastPick.Y),
        Cells(sent.Involved), origin);

    static PickOptions Options(msg.PickOptions sent)
    {
        var options = new PickOptions();
        // An option without a reward still gets an entry, with value 0 and empty text, because
        // picks refer to options by place and a gap would shift those after it.
        options.list.AddRange(sent.PickOption.Select(option => new PickOption
        {
            Value = option.Reward?.Value ?? 0,
            Type = (RewardType)(option.Reward?.Type ?? 0),
            Info = option.Reward?.Info ?? "",
            JackpotWins = option.Reward?.JackpotWins ?? 0,
            ClientCoordinate = option.ClientCoordinate == null ? null : new(option.ClientCoordinate.X, option.ClientCoordinate.Y),
        }));
        return options;
    }

    // ---- outcomes ----

    void ProcessOutcomeList(RepeatedField<msg.Outcome> sent, List<Outcome> outcomes)
    {
        outcomes.Clear();
        foreach (msg.Outcome outcome in sent)
            outcomes.AddRange(OutcomesOf(outcome));
    }

    /// <summary>
    /// Most cases return a lazy query, which the caller's AddRange runs straight away. Kinds that
    /// come singly are wrapped in a list of one.
    /// </summary>
    IEnumerable<Outcome> OutcomesOf(msg.Outcome sent)
    {
        switch (sent.OneCase)
        {
            case msg.Outcome.OneOneofCase.LinesOutcomes:
                return sent.LinesOutcomes.LinesOutcome.Select(Line);
            case msg.Outcome.OneOneofCase.WaysOutcomes:
                return sent.WaysOutcomes.WaysOutcome.Select(way =>
                    new WaysOutcome(way.Win, way.SymbolID, Cells(way.Involved), way.OfAKind, way.IsRightToLeft, way.IsConnected, way.Multiplier));
            case msg.Outcome.OneOneofCase.ScatterOutcomes:
                return sent.ScatterOutcomes.ScatterOutcome.Select(scatter => new ScatterOutcome(scatter.Win, scatter.SymbolID, Cells(scatter.Involved), scatter.OfAKind));
            case msg.Outcome.OneOneofCase.PickBonusOutcomes:
                return sent.PickBonusOutcomes.PickBonusOutcome.Select(bonus => new PickBonusOutcome(bonus.Win, bonus.SymbolID, Cells(bonus.Involved)));
            case msg.Outcome.OneOneofCase.ReSpinOutcome:
                return [new ReSpinOutcome(sent.ReSpinOutcome.SymbolID, Cells(sent.ReSpinOutcome.Involved), sent.ReSpinOutcome.NumOfSpins)];
            case msg.Outcome.OneOneofCase.FreeSpinOutcome:
                return [new FreeSpinOutcome(sent.FreeSpinOutcome.SymbolID, Cells(sent.FreeSpinOutcome.Involved), sent.FreeSpinOutcome.NumOfSpins)];
            case msg.Outcome.OneOneofCase.JackpotOutcomes:
                return sent.JackpotOutcomes.JackpotOutcome.Select(jackpot => new JackpotOutcome(jackpot.Win, jackpot.SymbolID, Cells(jackpot.Involved), jackpot.Level));
            case msg.Outcome.OneOneofCase.BingoLinesOutcomes:
                return sent.BingoLinesOutcomes.BingoLinesOutcome.Select(line => new BingoLinesOutcome(line.Win, Cells(line.Involved), line.LineID, line.Multiplier));
            case msg.Outcome.OneOneofCase.BingoScatterOutcomes:
                return sent.BingoScatterOutcomes.BingoScatterOutcome.Select(scatter => new BingoScatterOutcome(scatter.Win, Cells(scatter.Involved)));
            case msg.Outcome.OneOneofCase.ClusterOutcomes:
                return sent.ClusterOutcomes.ClusterOutcome.Select(cluster => new ClusterOutcome(cluster.Win, cluster.SymbolID, Cells(cluster.Involved), cluster.OfAKind));
            default:
                // A message with no kind set also ends here. It is logged and skipped, and the
                // other outcomes are still read.
                Game.Current.Log.Error("Outcome type doesn't exist");
                return [];
        }
    }

    LinesOutcome Line(msg.LinesOutcome sent)
    {
        List<Cell> involved = Cells(sent.Involved);
        return new(sent.Win, sent.SymbolID, involved, sent.LineID, sent.OfAKind, sent.IsRightToLeft, sent.Multiplier, RestOfLine(sent.LineID, involved));
    }

    /// <summary>The payline's cells on the reels where the win has none.</summary>
    List<Cell> RestOfLine(int lineID, List<Cell> involved)
    {
        List<Cell> rest = [];
        // The ID indexes the paylines, so one outside the set gives an empty rest instead of an
        // exception, as does a win without cells.
        if (involved.Count == 0 || lineID < 0 || lineID >= SlotsTable.WinLines.Count)
            return rest;
        List<int> line = SlotsTable.WinLines[lineID];
        for (int reel = 0; reel < line.Count; reel++)
        {
            // Only the reel is compared, so wins from either side work. For a line with rows 1, 1,
            // 0, 2, 1 and a win on reels 0 to 2, the rest is (3, 2) and (4, 1).
            if (!involved.Exists(cell => cell.Reel == reel))
                rest.Add(new(reel, line[reel]));
        }
        return rest;
    }
}
