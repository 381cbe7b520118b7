/*
 * Plays one spin of a machine with lines and writes it down as the messages that the client shows.
 * Play lets Chance drop the reels, has Record turn the landing into wins and a window, then adds
 * the contexts of free spins, pick bonus and jackpots and chooses the next stage. Landings and
 * tables count coins at the smallest bet, so each amount is multiplied by the bet multiplier on
 * its way into a message.
 */
using RewardType = gen.msg.RewardInfo.Types.RewardType;
using Stage = gen.msg.ThemeStage.Types.Stage;
using Status = gen.msg.ThemeEntryResponse.Types.ThemeStatus;

namespace Beaconry.Server.Slots;

/// <summary>Reels with lines, free spins, a pick bonus and progressive jackpots.</summary>
public sealed class LineMachine(LineGame game) : Machine(game.Table.Theme)
{
    readonly LineTable table = game.Table;
    readonly Chance chance = new(game);

    /// <summary>
    /// A strip's Symbols repeats its first two at the end, so only the first Length of them are
    /// sent.
    /// </summary>
    protected override msg.ThemeEntryResponse.Types.ThemeConfig Config { get; } = new()
    {
        MinBet = BetLadder.MinBet,
        NormalStrips = { game.Reels.Select(strip => strip.Id) },
        FreeStrips = { game.FreeReels.Select(strip => strip.Id) },
        RespinStrips = { game.Reels.Select(strip => strip.Id) },
        ReelStripMap =
        {
            game.Reels.Concat(game.FreeReels).Select(strip => new msg.ReelStripMap { ReelId = strip.Id, Reel = { strip.Symbols.Take(strip.Length) } }),
        },
        LineDatas = { new msg.LineMap { Lines = { game.Table.Lines.Select(line => new msg.Lines { Line = { line } }) } } },
    };

    protected override IEnumerable<msg.Context> FirstContexts(long now) => [Jackpots.Start(table.Jackpots, now)];

    protected override Turn Play(Seat seat, Status status, Forced forced)
    {
        bool free = status.NextStage == Stage.Freespin;
        Landing landing = chance.Spin(seat, free, forced);
        msg.SpinRecord record = Record(landing, status.BetMultiplier);
        // At works on a clone, so the jackpots in the status stay as they were. First throws if no
        // context has jackpots; FirstContexts makes the one needed.
        msg.JackpotContexts jackpots = Jackpots.At(seat.Now, status.Contexts.First(context => context.JackpotContexts != null).JackpotContexts);

        // Cloned because the counts below change, while the context in the status must not.
        msg.FreeSpinContext? spins = status.Contexts.Select(context => context.FreeSpinContext).FirstOrDefault(spins => spins != null)?.Clone();
        if (free)
        {
            // The spin is used up before a retrigger adds more: with 1 left and a table that gives
            // 10, 1 - 1 + 10 = 10 remain. A free spin without a context would fail here.
            spins!.RemainSpins--;
            spins.TotalWinSoFar += record.Win;
        }
        if (landing.FreeSpins)
        {
            msg.CoordinateArray cells = Cells(landing, game.Scatter);
            record.Outcome.Add(new msg.Outcome { FreeSpinOutcome = new() { NumOfSpins = table.FreeSpins, SymbolID = game.Scatter, Involved = cells } });
            // A retrigger keeps the context, and with it the bet and window of the spin that began
            // the feature. A new one starts with no winnings, since the triggering spin's own win
            // is not added.
            spins ??= new()
            {
                TriggerBetMultiplier = status.BetMultiplier, TriggerWindow = record.Window, Involved = cells, ReelStripsInfo = { record.ReelStripsInfo },
            };
            spins.RemainSpins += table.FreeSpins;
            spins.TotalSpins += table.FreeSpins;
        }
        if (spins != null)
            record.Context.Add(new msg.Context { FreeSpinContext = spins });

        // Bonus symbols start no pick during free spins.
        bool picks = landing.Picks && !free;
        if (picks)
        {
            msg.CoordinateArray cells = Cells(landing, game.Bonus);
            record.Outcome.Add(new msg.Outcome
                { PickBonusOutcomes = new() { PickBonusOutcome = { new msg.PickBonusOutcome { SymbolID = game.Bonus, Involved = cells } } } });
            record.Context.Add(new msg.Context
                { PickBonusContexts = new() { PickBonusContexts_ = { Bonus(seat, forced, record, cells, jackpots, status.BetMultiplier) } } });
        }
        record.Context.Add(new msg.Context { JackpotContexts = jackpots });

        // If one spin lands both features, the pick comes first; the free spins wait in their
        // context, and the two count as one feature started.
        Stage next = picks ? Stage.Picker : spins is { RemainSpins: > 0 } ? Stage.Freespin : Stage.Base;
        return new(next, [record], landing.FreeSpins || picks ? 1 : 0);
    }

    msg.SpinRecord Record(Landing landing, ulong betMultiplier)
    {
        // 300 coins at the smallest bet pay 1,500 at multiplier 5.
        msg.SpinRecord record = new() { Win = (ulong)landing.Coins * betMultiplier, Multiplier = 1, Window = new() { Multiplier = 1 } };
        for (int reel = 0; reel < landing.Stops.Length; reel++)
        {
            record.ReelStripsInfo.Add(new msg.ReelStripInfo { ID = landing.Strips[reel].Id, Stop = landing.Stops[reel] });
            // Cells holds three rows for each reel in turn, so reel 2 takes cells 6 to 8.
            record.Window.ReelsInfo.Add(new msg.ReelInfo
                { Symbols = { landing.Cells.Skip(reel * LineGame.Rows).Take(LineGame.Rows).Select(symbol => new msg.SymbolInfo { SymbolID = symbol }) } });
        }
        // Wins has room for every line, but only its first WinCount entries belong to this
        // landing.
        if (landing.WinCount > 0)
            record.Outcome.Add(new msg.Outcome
                { LinesOutcomes = new() { LinesOutcome = { landing.Wins.Take(landing.WinCount).Select(win => Line(landing, win, betMultiplier)) } } });
        return record;
    }

    /// <summary>
    /// A line win runs from the leftmost reel, so its cells are those of the first Count reels,
    /// each at the row that the line has there.
    /// </summary>
    msg.LinesOutcome Line(Landing landing, LineWin win, ulong betMultiplier) => new()
    {
        Win = (ulong)win.Coins * betMultiplier, LineID = win.Line, SymbolID = win.Symbol, OfAKind = win.Count, Multiplier = 1,
        Involved = new() { Array = { Enumerable.Range(0, win.Count).Select(reel => Cell(landing, reel, table.Lines[win.Line][reel])) } },
    };

    /// <summary>
    /// Turns an index back into its place: cell 7 is reel 7 / 3 = 2, row 7 % 3 = 1.
    /// </summary>
    static msg.CoordinateArray Cells(Landing landing, int symbol) => new()
    {
        Array = { Enumerable.Range(0, landing.Cells.Length).Where(cell => landing.Cells[cell] == symbol)
            .Select(cell => Cell(landing, cell / LineGame.Rows, cell % LineGame.Rows)) },
    };

    static msg.Coordinate Cell(Landing landing, int reel, int row) =>
        new() { Symbol = landing.Cells[reel * LineGame.Rows + row], X = (uint)reel, Y = (uint)row };

    /// <summary>
    /// Fixes the whole bonus in the spin that lands it: what each box holds, the order in which
    /// boxes open, and jackpot amounts as they stand at that moment.
    /// </summary>
    msg.PickBonusContext Bonus(Seat seat, Forced forced, msg.SpinRecord record, msg.CoordinateArray cells, msg.JackpotContexts jackpots, ulong betMultiplier)
    {
        // A box that ends the bonus is told first, then plain coins. For a jackpot, Value is its
        // level, also the key into the contexts, and the coins are in JackpotWins.
        msg.PickOption Option(Box box) => new()
        {
            Reward = box.Ends ? new() { Type = RewardType.Stop }
                : box.Jackpot == 0 ? new() { Type = RewardType.Win, Value = (ulong)box.Coins * betMultiplier }
                : new()
                {
                    Type = RewardType.Jackpot, Value = (ulong)box.Jackpot,
                    JackpotWins = Jackpots.Worth(jackpots.JackpotContext[box.Jackpot], seat.Now) * betMultiplier,
                },
        };

        // The options stay in table order, because PickedList refers to them by index.
        return new()
        {
            OptionsList = { new msg.PickOptions { PickOption = { table.Picks.Boxes.Select(Option) } } },
            PickedList = { new msg.PickedIndexes { Index = { Order(seat, forced).Select(box => (uint)box) } } },
            TriggerBetMultiplier = betMultiplier, TriggerWindow = record.Window, ReelStripsInfo = { record.ReelStripsInfo }, Involved = cells,
        };
    }

    /// <summary>
    /// Asked picks count only if there are some, none twice and each below the number of boxes;
    /// otherwise the dice deal an order.
    /// </summary>
    List<int> Order(Seat seat, Forced forced)
    {
        Box[] boxes = table.Picks.Boxes;
        List<int> asked = forced.Picks;
        if (asked.Count > 0 && asked.Distinct().Count() == asked.Count && asked.All(box => box < boxes.Length))
            return asked;

        List<int> order = table.Picks.Deal(seat.Dice);
        // "minor" gives 1 + 1 = 2. Any other text gives 1 - 1 = 0, which marks boxes without a
        // jackpot, hence the test for jackpot > 0 below.
        int jackpot = 1 + Array.IndexOf(["mini", "minor", "major", "grand"], forced.Scenario);
        int wanted = Array.FindIndex(boxes, box => box.Jackpot == jackpot && jackpot > 0);
        // The wanted box goes in before the last one, which stays last: 4, 7, 2 with 5 wanted
        // becomes 4, 7, 5, 2.
        if (wanted >= 0 && !order.Contains(wanted))
            order.Insert(order.Count - 1, wanted);
        return order;
    }
}
