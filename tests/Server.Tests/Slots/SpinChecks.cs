/*
 * Holds the assertions that SlotPlayer runs on each spin, and works out the next pick as a client
 * would. Check looks at one spin record by itself: the window against the reel strips, and the
 * wins against the lines. CheckFeatures compares a whole reply with the status before it, so the
 * caller must fetch that status before spinning. NextPick and Coins read an open pick bonus from
 * the status and need one to be there.
 */
using Stage = gen.msg.ThemeStage.Types.Stage;
using Status = gen.msg.ThemeEntryResponse.Types.ThemeStatus;

namespace Server.Tests.Slots;

/// <summary>What the client takes for granted in a spin's reply.</summary>
static class SpinChecks
{
    public static void Check(msg.SpinRecord record, msg.ThemeEntryResponse.Types.ThemeConfig config)
    {
        int reels = config.NormalStrips.Count;
        Assert.Equal(reels, record.Window.ReelsInfo.Count);
        // A record may carry more strip entries than there are reels; the first ones belong to the
        // reels, in order.
        Assert.True(record.ReelStripsInfo.Count >= reels);
        Assert.True(record.Window.Multiplier >= 1);
        for (int reel = 0; reel < reels; reel++)
        {
            msg.ReelStripInfo stop = record.ReelStripsInfo[reel];
            var strip = config.ReelStripMap.Single(strip => strip.ReelId == stop.ID).Reel;
            Assert.InRange(stop.Stop, 0, strip.Count - 1);
            // Strips are closed loops, so a window near the end goes on at the beginning: stop 29
            // on a strip of 30 shows cells 29, 0 and 1.
            Assert.Equal(Enumerable.Range(0, 3).Select(row => strip[(stop.Stop + row) % strip.Count]),
                record.Window.ReelsInfo[reel].Symbols.Select(symbol => symbol.SymbolID));
        }

        ulong paid = 0;
        foreach (msg.Outcome outcome in record.Outcome)
        {
            Assert.NotEqual(msg.Outcome.OneOneofCase.None, outcome.OneCase);
            foreach (msg.LinesOutcome win in outcome.LinesOutcomes?.LinesOutcome ?? [])
            {
                paid += win.Win;
                Assert.True(win.Win > 0);
                // A line win runs from the leftmost reel without a gap. Three of a kind on a line
                // through the middle row involve exactly (0, 1), (1, 1) and (2, 1).
                Assert.Equal(Enumerable.Range(0, win.OfAKind).Select(reel => ((uint)reel, (uint)config.LineDatas[0].Lines[win.LineID].Line[reel])),
                    win.Involved.Array.Select(cell => (cell.X, cell.Y)));
                CheckCells(record, win.Involved);
            }
            CheckCells(record, outcome.FreeSpinOutcome?.Involved, outcome.FreeSpinOutcome?.SymbolID);
            foreach (msg.PickBonusOutcome bonus in outcome.PickBonusOutcomes?.PickBonusOutcome ?? [])
            {
                // The bonus outcome itself pays nothing, as its coins come with the picks.
                Assert.Equal(0ul, bonus.Win);
                CheckCells(record, bonus.Involved, bonus.SymbolID);
            }
        }
        // Line wins alone make up the record's win.
        Assert.Equal(paid, record.Win);
        Assert.Equal([1, 2, 3, 4], record.Context.Single(context => context.JackpotContexts != null).JackpotContexts.JackpotContext.Keys.Order());
    }

    /// <summary>
    /// Each cell must name the symbol that the window shows there. With a symbol given, the cells
    /// must all show that one and be at least three; without one, the comparison falls back to the
    /// shown symbol and holds by itself. No cells and no symbol pass.
    /// </summary>
    static void CheckCells(msg.SpinRecord record, msg.CoordinateArray? cells, int? symbol = null)
    {
        foreach (msg.Coordinate cell in cells?.Array ?? [])
        {
            int shown = record.Window.ReelsInfo[(int)cell.X].Symbols[(int)cell.Y].SymbolID;
            Assert.Equal(cell.Symbol, shown);
            Assert.Equal(symbol ?? shown, shown);
        }
        Assert.True(symbol == null || cells!.Array.Count >= 3);
    }

    /// <summary>Outcomes, contexts and the next stage tell the same story.</summary>
    public static void CheckFeatures(msg.SpinResponse reply, Status before)
    {
        msg.SpinRecord last = reply.SpinRecord[^1];
        // The free spin context from before the spin exists exactly when this spin is a free one.
        msg.FreeSpinContext? earlier = before.Contexts.Select(context => context.FreeSpinContext).FirstOrDefault(spins => spins != null);
        msg.FreeSpinContext? spins = last.Context.Select(context => context.FreeSpinContext).FirstOrDefault(spins => spins != null);
        uint won = (uint)last.Outcome.Sum(outcome => outcome.FreeSpinOutcome?.NumOfSpins ?? 0);
        bool free = reply.PrevStage == Stage.Freespin;
        Assert.Equal(free, earlier != null);
        Assert.Equal(free || won > 0, spins != null);
        if (spins != null)
        {
            // A free spin uses one up and may win more. With 1 left of 10 and 10 more won, 1 + 10
            // - 1 = 10 remain and the total is 20. A paid spin that wins 10 starts with 10 of 10.
            Assert.Equal((earlier?.RemainSpins ?? 0) + won - (free ? 1u : 0), spins.RemainSpins);
            Assert.Equal((earlier?.TotalSpins ?? 0) + won, spins.TotalSpins);
            // The sum covers the free spins alone; the win of the paid spin that started them is
            // not in it.
            Assert.Equal((earlier?.TotalWinSoFar ?? 0) + (free ? reply.Win : 0), spins.TotalWinSoFar);
            // The window and reel stops of the triggering spin are kept through the whole feature,
            // so the client can return to them.
            Assert.Equal(earlier?.TriggerWindow ?? last.Window, spins.TriggerWindow);
            Assert.Equal(earlier?.ReelStripsInfo ?? last.ReelStripsInfo, spins.ReelStripsInfo);
        }

        msg.PickBonusContext? bonus = Bonus(last.Context);
        Assert.Equal(last.Outcome.Any(outcome => outcome.PickBonusOutcomes != null), bonus != null);
        if (bonus != null)
        {
            // A bonus that has just been won has no pick yet, but its boxes are already settled:
            // for each tier at least one, none twice, and all among the options.
            Assert.Null(bonus.LastPick);
            Assert.Equal(bonus.OptionsList.Count, bonus.PickedList.Count);
            foreach (var (options, picks) in bonus.OptionsList.Zip(bonus.PickedList))
            {
                Assert.NotEmpty(picks.Index);
                Assert.Distinct(picks.Index);
                Assert.All(picks.Index, pick => Assert.InRange((int)pick, 0, options.PickOption.Count - 1));
            }
        }
        // An open bonus comes before free spins. The last free spin, with none remaining, leads
        // back to the base game.
        Assert.Equal(bonus != null ? Stage.Picker : spins is { RemainSpins: > 0 } ? Stage.Freespin : Stage.Base, reply.NextStage);
    }

    /// <summary>
    /// Returns the first pick bonus, or null if no context holds one.
    /// </summary>
    static msg.PickBonusContext? Bonus(IEnumerable<msg.Context> contexts) =>
        contexts.FirstOrDefault(context => context.PickBonusContexts != null)?.PickBonusContexts.PickBonusContexts_[0];

    /// <summary>The pick that the client would send.</summary>
    public static msg.SimpleCoordinate? NextPick(Status status)
    {
        msg.PickBonusContext bonus = Bonus(status.Contexts)!;
        // Before the first pick, the first box of tier 0 is due; X is left at its default of 0.
        if (bonus.LastPick == null)
            return new() { Y = bonus.PickedList[0].Index[0] };
        (int tier, int at) = ((int)bonus.LastPick.X, bonus.PickedList[(int)bonus.LastPick.X].Index.IndexOf(bonus.LastPick.Y) + 1);
        // Past the end of a tier, the first box of the next one is due. After the last tier the
        // result is null, as there is nothing left to pick.
        if (at == bonus.PickedList[tier].Index.Count)
            (tier, at) = (tier + 1, 0);
        return tier == bonus.PickedList.Count ? null : new() { X = (uint)tier, Y = bonus.PickedList[tier].Index[at] };
    }

    /// <summary>What the client adds for a box.</summary>
    public static ulong Coins(Status status, msg.SimpleCoordinate pick)
    {
        msg.RewardInfo reward = Bonus(status.Contexts)!.OptionsList[(int)pick.X].PickOption[(int)pick.Y].Reward;
        // For a jackpot, Value holds the jackpot's level, so its coins must be taken from
        // JackpotWins. Other kinds of reward add no coins.
        return reward.Type switch
        {
            msg.RewardInfo.Types.RewardType.Win => reward.Value,
            msg.RewardInfo.Types.RewardType.Jackpot => reward.JackpotWins,
            _ => 0,
        };
    }
}
