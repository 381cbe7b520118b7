/*
 * Feeds hand-built replies to the slots service, without a server or a scene, and checks what it
 * then answers about the lobby list, bets, spins, bonuses and cells. The usual path is to enter a
 * machine, which sets its config, status and bet, then to let a spin be heard, and then to ask the
 * service. The service keeps state between replies, so the order of the calls is part of what is
 * tested. Disposing the server fails a test that leaves a logged warning or error in its list.
 */
using Beaconry.Slots.Contexts;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;
using LabelType = gen.msg.Theme.Types.LabelType;
using SentStage = gen.msg.ThemeStage.Types.Stage;
using SortOptions = Beaconry.Slots.Runtime.ThemesTable.ThemesSortOptions;

namespace Beaconry.Slots.Tests;

/// <summary>What the client makes of the server's replies about machines.</summary>
public sealed class SlotsServiceTests : IDisposable
{
    readonly SlotReplies server = new();

    SlotsService slots => server.Slots;

    public void Dispose() => server.Dispose();

    /// <summary>
    /// X counts the reels and Y the rows, which is how the line win test compares them with cells.
    /// </summary>
    static msg.CoordinateArray At(params (uint X, uint Y)[] cells) => new() { Array = { cells.Select(cell => new msg.Coordinate { X = cell.X, Y = cell.Y }) } };

    // ---- the lobby's list ----

    [Fact]
    public void Only_machines_are_listed_and_none_that_nobody_can_unlock()
    {
        // The ids 59999 and 70000 lie just outside the range of machines, 60000 and 69999 just
        // inside. 60005 is in range but drops out for its unlock level of 2001.
        server.Hear(Protocol.GateWay_ThemeList, new msg.ThemeListResponse { List = { Themes((59999, 0), (60000, 0), (69999, 0), (70000, 0), (60005, 2001)) } });

        // Sorted here because the list's own order is not the point of this test.
        Assert.Equal([60000, 69999], slots.ThemesTable.list.Select(theme => theme.ID).Order());
        Assert.Null(slots.ThemesTable.GetTable(60005));
    }

    static IEnumerable<msg.Theme> Themes(params (int ID, int Level)[] themes) =>
        themes.Select(theme => new msg.Theme { ID = theme.ID, UnlockLevel = theme.Level });

    /// <summary>
    /// Whatever the option does not decide falls back to level and then show order: 60002, 60001,
    /// 60003, 60004, 60005. 60002 leads although 60001 has level 0, which fits level 0 ranking like
    /// level 1, so that show order 1 goes before 3. Recent, for example, puts 60005 and 60004 in
    /// front by play time and leaves the other three in the fallback order.
    /// </summary>
    [Theory]
    [InlineData(SortOptions.Level, "60002 60001 60003 60004 60005")]
    [InlineData(SortOptions.Recent, "60005 60004 60002 60001 60003")]
    [InlineData(SortOptions.Favorite, "60003 60002 60001 60004 60005")]
    [InlineData(SortOptions.Hot, "60004 60002 60001 60003 60005")]
    [InlineData(SortOptions.New, "60001 60002 60003 60004 60005")]
    public void Machines_are_sorted_by_what_is_asked_for_then_by_level_and_order(SortOptions option, string expected)
    {
        // Set before the list is heard, so this covers a list that arrives under a chosen option,
        // not a change of option afterwards.
        slots.ThemesTable.SortOption = option;
        server.Hear(Protocol.GateWay_ThemeList, new msg.ThemeListResponse
        {
            List =
            {
                new msg.Theme { ID = 60005, UnlockLevel = 9, LastPlayTime = 1_700_000_002 },
                new msg.Theme { ID = 60001, UnlockLevel = 0, ShowOrder = 3, Label = LabelType.New },
                new msg.Theme { ID = 60002, UnlockLevel = 1, ShowOrder = 1 },
                new msg.Theme { ID = 60003, UnlockLevel = 5, Favourite = true },
                new msg.Theme { ID = 60004, UnlockLevel = 5, ShowOrder = 1, Label = LabelType.Hot, LastPlayTime = 1_700_000_001 },
            },
        });

        Assert.Equal(expected, string.Join(' ', slots.ThemesTable.list.Select(theme => theme.ID)));
    }

    // ---- the bet ----

    [Theory]
    [InlineData(1_000_000, new ulong[] { 1, 5, 10, 50, 100 }, 100)] // a hundredth pays the highest bet
    [InlineData(1_000_000, new ulong[] { 1, 5, 10, 500 }, 500)] // one step above what it pays
    [InlineData(9_999, new ulong[] { 1, 5, 10 }, 1)]
    public void A_new_player_begins_with_a_bet_that_fits_the_balance(ulong coins, ulong[] multipliers, ulong expected)
    {
        // The balance has to be there before entering, since the entry reply is what makes the
        // service choose a bet.
        Services.playerService.Coin = coins;

        // No last multiplier is given, so the reply carries 0, as for a player who has not bet
        // here yet.
        server.Enter(multipliers);

        // The smallest bet is 100, so a hundredth of 1,000,000 pays multiplier 100. In the second
        // list it pays no more than 10, and the choice is the next step, 500. A hundredth of 9,999
        // does not pay even the smallest bet, which leaves the first entry.
        Assert.Equal(expected, slots.BetMultiplier);
        Assert.Equal(100 * expected, slots.GetBetAmount());
    }

    [Fact]
    public void The_same_place_in_another_machines_list_is_another_bet()
    {
        server.Enter([1, 5, 10], lastMultiplier: 5);
        // Both 5 and 20 stand at index 1 of their lists, so a service that compared only the index
        // would miss the change.
        server.Enter([2, 20, 200], lastMultiplier: 20);

        Assert.Equal(20u, slots.BetMultiplier);
    }

    [Fact]
    public void Bets_go_round_and_stay_when_a_level_brings_more()
    {
        server.Enter([1, 5, 10, 50, 100], lastMultiplier: 1);

        // From index 0 one step down wraps to the last entry, index 4, and one step up from there
        // wraps back to 0.
        slots.BetMultiplierIndex--;
        Assert.Equal((4, 100u), (slots.BetMultiplierIndex, slots.BetMultiplier));
        slots.BetMultiplierIndex++;
        Assert.Equal((0, 1u), (slots.BetMultiplierIndex, slots.BetMultiplier));

        slots.BetMultiplierIndex = 3;
        // The new list puts 2 in between, which moves 50 from index 3 to 4. The bet must follow
        // the multiplier: keeping the index would drop it to 10. The next step up then reaches
        // 100.
        server.Hear(Protocol.GateWay_BetMultiplier, new msg.BetMultipliersResponse { BetMultipliers = { 1, 2, 5, 10, 50, 100, 200 } });
        Assert.Equal(50u, slots.BetMultiplier);
        slots.BetMultiplierIndex++;
        Assert.Equal(100u, slots.BetMultiplier);
    }

    // ---- spins ----

    [Fact]
    public void Until_the_first_spin_the_machine_answers_as_the_player_left_it()
    {
        // What the entry status says about the last window and the contexts stands in until a spin
        // record exists.
        server.Enter([1], more: reply =>
        {
            reply.Status.PrevWindow = new() { Multiplier = 3 };
            reply.Status.Contexts.Add(new msg.Context { FreeSpinContext = new() { RemainSpins = 4, TotalSpins = 10 } });
        });

        Assert.Null(slots.GetSpinRecord());
        Assert.Null(slots.GetOutcomeList());
        Assert.Equal(3u, slots.GetWindowMultiplier());
        Assert.Equal(4u, slots.GetFreeSpinContext()!.RemainSpins);

        // This record has a window but no contexts, so the free spins from the entry status must
        // not show through any longer.
        server.Spun(new msg.SpinRecord { Window = new() { Multiplier = 1 } });
        Assert.Equal(1u, slots.GetWindowMultiplier());
        Assert.Null(slots.GetFreeSpinContext());

        // Entering again drops the old record, and with no previous window in the status the
        // multiplier falls back to 1.
        server.Enter([1]);
        Assert.Null(slots.GetSpinRecord());
        Assert.Equal(1u, slots.GetWindowMultiplier());
    }

    [Fact]
    public void Records_are_shown_one_after_the_other_up_to_the_last()
    {
        server.Enter([1]);
        // A win already there shows that the spin's 60 is added to it, giving 67, and does not
        // replace it.
        slots.SingleBetWin = 7;
        server.Spun(new msg.SpinRecord { Win = 10 }, new msg.SpinRecord { Win = 20 }, new msg.SpinRecord { Win = 30 });

        Assert.Equal((60u, 67u), (slots.GetSpinResultWin(), slots.SingleBetWin));
        // The first record is current as soon as the reply is heard, before any step forward.
        Assert.Equal(10u, slots.GetSpinRecordWin());
        Assert.True(slots.NextSpinRecord());
        Assert.True(slots.HasMoreSpinRecord());
        Assert.True(slots.NextSpinRecord());
        Assert.False(slots.HasMoreSpinRecord());
        // A step past the last record returns false and stays put, so the win read next is still
        // 30.
        Assert.False(slots.NextSpinRecord());
        Assert.Equal(30u, slots.GetSpinRecordWin());
    }

    [Fact]
    public void A_refused_spin_changes_nothing()
    {
        server.Enter([1]);
        server.Spun(new msg.SpinRecord { Win = 10 });
        bool announced = false;
        // Added only after the good spin, so nothing but the refused one could set the flag.
        GlobalDispatcher.AddListener(EventName.SPIN_RESPONSE_SUCCEED, () => announced = true);

        GlobalDispatcher.DispatchNetEvent(new(Protocol.GateWay_Spin, new netutils.ErrorResponse()));

        Assert.False(announced);
        // The result of the last good spin is still the one that counts.
        Assert.Equal(10u, slots.GetSpinResultWin());
    }

    [Fact]
    public void A_line_win_knows_where_the_rest_of_its_line_runs()
    {
        // One line over five reels, given as a row for each reel: 1, 1, 0, 2, 1.
        server.Enter([1], more: reply => reply.Config.LineDatas.Add(new msg.LineMap { Lines = { new msg.Lines { Line = { 1, 1, 0, 2, 1 } } } }));
        server.Spun(new msg.SpinRecord
        {
            Outcome =
            {
                new msg.Outcome { LinesOutcomes = new() { LinesOutcome = { new msg.LinesOutcome { Win = 50, OfAKind = 3, Involved = At((0, 1), (1, 1), (2, 0)) } } } },
                new msg.Outcome { LinesOutcomes = new() { LinesOutcome = { new msg.LinesOutcome { Win = 5, LineID = 9, Involved = At((0, 0)) } } } },
            },
        });

        var lines = slots.GetOutcomeList()!.Cast<LinesOutcome>().ToList();
        Assert.Equal([new Cell(3, 2), new Cell(4, 1)], lines[0].UnInvolved);
        Assert.Empty(lines[1].UnInvolved);
        // Only cells that take part in a win count; the rest of the line, such as reel 3 row 2,
        // does not.
        Assert.True(slots.IsJoinWin(2, 0));
        Assert.False(slots.IsJoinWin(3, 2));
    }

    [Fact]
    public void Outcomes_are_chosen_by_kind()
    {
        server.Enter([1]);
        server.Spun(new msg.SpinRecord
        {
            Outcome =
            {
                new msg.Outcome { LinesOutcomes = new() { LinesOutcome = { new msg.LinesOutcome { Win = 50 } } } },
                new msg.Outcome { WaysOutcomes = new() { WaysOutcome = { new msg.WaysOutcome { Win = 20 } } } },
                new msg.Outcome { ScatterOutcomes = new() { ScatterOutcome = { new msg.ScatterOutcome { Win = 5 } } } },
                new msg.Outcome { FreeSpinOutcome = new() { NumOfSpins = 10 } },
                new msg.Outcome(),
            },
        });

        // The outcome without any kind is logged and left out, so four of the five remain.
        Assert.Equal(["Outcome type doesn't exist"], server.Errors);
        // The error was expected; left in the list, it would fail the test on disposal.
        server.Errors.Clear();
        Assert.Equal(4, slots.GetOutcomeList(OutcomeTypes.All)!.Count);
        Assert.Empty(slots.GetOutcomeList(OutcomeTypes.None)!);
        // Kinds combine as flags: 50 from lines and 5 from scatters, without the 20 from ways.
        Assert.Equal(55u, slots.GetOutcomeListWin(OutcomeTypes.LinesOutcome | OutcomeTypes.ScatterOutcome));
        Assert.True(Outcome.ContainsOutcome(OutcomeTypes.FreeSpinOutcome, slots.GetOutcomeList()!, out ulong win));
        // Free spins are found but bring no coins of their own, so the sum stays 0.
        Assert.Equal(0u, win);
        Assert.False(Outcome.ContainsOutcome(OutcomeTypes.JackpotOutcome, slots.GetOutcomeList()!, out _));
    }

    [Fact]
    public void What_a_machine_keeps_for_a_bet_comes_back_with_that_bet()
    {
        static msg.ContextList Kept(ulong bet, ulong multiplier) =>
            new() { Contexts = { new msg.Context { WindowContext = new() { BetMultiplier = bet, Window = new() { Multiplier = multiplier } } } } };

        server.Enter([1, 5, 10], lastMultiplier: 5);
        var record = new msg.SpinRecord { ContextMap = { [1] = Kept(1, 11), [5] = Kept(5, 55) } };
        // The entry for bet 10 has a context but no window in it.
        record.ContextMap[10] = new() { Contexts = { new msg.Context { WindowContext = new() { BetMultiplier = 10 } } } };
        // Sent by hand because Spun has no way to set the average bet.
        server.Hear(Protocol.GateWay_Spin, new msg.SpinResponse { SpinRecord = { record }, AverageBetMul = 1 });

        // False asks for the current bet, 5, and true for the average bet, 1, so the two read
        // different entries of the same map.
        Assert.Equal(55u, slots.GetWindowContext(false)!.ReelPictureInfo!.Multiplier);
        Assert.Equal(11u, slots.GetWindowContext(true)!.ReelPictureInfo!.Multiplier);
        slots.BetMultiplierIndex = 2;
        // Index 2 is bet 10, whose context came without a window, and the answer is null.
        Assert.Null(slots.GetWindowContext(false));

        // A spin replaces the whole map and does not merge into it, so a record without entries
        // leaves it empty.
        server.Spun(new msg.SpinRecord());
        Assert.Empty(slots.SlotsStatus.ContextMap);
    }

    [Fact]
    public void Jackpots_are_listed_from_the_smallest()
    {
        // The map keys run against the levels, key 2 with level 3 and key 7 with level 1, so the
        // expected order can only come from the level.
        server.Enter([1], more: reply => reply.Status.Contexts.Add(new msg.Context
        {
            JackpotContexts = new()
            {
                JackpotContext = { [2] = new() { Level = 3, ResetIntervals = { 3600, 1800 } }, [7] = new() { Level = 1 } },
            },
        }));

        // The reset total is the sum of the intervals, 3600 + 1800 = 5400, and 0 where there are
        // none.
        Assert.Equal([(1, 0L), (3, 5400L)], slots.GetJackpotContexts().Select(jackpot => (jackpot.Level, jackpot.ResetTotal)));
    }

    [Fact]
    public void A_strip_goes_round()
    {
        server.Enter([1], more: reply => reply.Config.ReelStripMap.Add(new msg.ReelStripMap { ReelId = 7, Reel = { Enumerable.Range(100, 30) } }));

        (int before, int after) = (-1, 31);
        // The strip has 30 places holding 100 to 129, so -1 wraps to 29 and 31 to 1. Tuple members
        // are evaluated from left to right, so the index is read after the call has written the
        // wrapped value back through ref.
        Assert.Equal((129, 29), (slots.GetSymbolPrefabIdx(7, ref before), before));
        Assert.Equal((101, 1), (slots.GetSymbolPrefabIdx(7, ref after), after));
    }

    // ---- pick bonus ----

    [Fact]
    public void Each_pick_opens_what_the_server_decided_and_adds_its_coins()
    {
        static msg.PickOptions Tier(params msg.RewardInfo[] rewards) => new() { PickOption = { rewards.Select(reward => new msg.PickOption { Reward = reward }) } };
        msg.RewardInfo coins = new() { Type = msg.RewardInfo.Types.RewardType.Win, Value = 100 };
        msg.RewardInfo jackpot = new() { Type = msg.RewardInfo.Types.RewardType.Jackpot, Value = 3, JackpotWins = 5_000 };
        // Its value of 9 is there to show that a reward which only leads onward is not counted as
        // coins.
        msg.RewardInfo onward = new() { Type = msg.RewardInfo.Types.RewardType.Next, Value = 9 };
        server.Enter([1]);
        server.Spun(new msg.SpinRecord
        {
            Context =
            {
                new msg.Context
                {
                    PickBonusContexts = new()
                    {
                        Origin = 1,
                        PickBonusContexts_ =
                        {
                            new msg.PickBonusContext
                            {
                                // The picks are decided in advance, one list for each tier:
                                // options 2 and then 0 of the first tier, then option 1 of the
                                // second.
                                OptionsList = { Tier(onward, coins, coins), Tier(coins, jackpot) },
                                PickedList = { new msg.PickedIndexes { Index = { 2, 0 } }, new msg.PickedIndexes { Index = { 1 } } },
                            },
                        },
                    },
                },
            },
        });
        // Fetched once and read again after every reply, so the service has to update this same
        // object. Before the first pick the last one is (-1, -1).
        PickBonusContext bonus = slots.GetPickBonusContext()!;
        Assert.Equal((ContextOrigin.FreeSpin, new Coordinate<int, int>(-1, -1), 0u), (bonus.Origin, bonus.LastPick, bonus.Win));

        List<(int, int, ulong)> opened = [];
        for (int i = 0; i < 3; i++)
        {
            // The reply names no option or reward; it only moves the bonus on to the next decided
            // pick.
            server.Hear(Protocol.GateWay_Pick, new msg.PickResponse { NextStage = SentStage.Picker });
            opened.Add((bonus.LastPick!.Key, bonus.LastPick.Value, bonus.Win));
        }

        // Option 2 pays 100, option 0 leads onward and pays nothing, and option 1 of the next tier
        // is the jackpot. That adds its 5,000 in jackpot wins, not its value of 3.
        Assert.Equal([(0, 2, 100u), (0, 0, 100u), (1, 1, 5_100u)], opened);
        Assert.Equal(5_100u, slots.SingleBetWin);
        Assert.Equal(Stage.Picker, slots.GetNextStage());
        Assert.Null(bonus.NextPick);
    }

    // ---- cells ----

    [Fact]
    public void Cells_keep_what_the_machine_sent()
    {
        server.Enter([1]);
        // The value is 2 to the power of 32 plus 1, and the cell keeps only its low 32 bits, which
        // is 1.
        server.Spun(new msg.SpinRecord { Window = new() { ReelsInfo = { new msg.ReelInfo { Symbols = { new msg.SymbolInfo { SymbolID = 4, Value = 4_294_967_297, Info = "{\"Type\":14,\"Value\":250}" } } } } } });

        SymbolInfo cell = slots.GetSymbolInfo(0, 0);
        Assert.Equal((4, 1), (cell.SymbolID, cell.Value));
        Assert.Equal((RewardInfoFromJson.RewardType.Jackpot, 250u), (new RewardInfoFromJson(cell.Info).Type, new RewardInfoFromJson(cell.Info).Value));
        Assert.Null(slots.GetSpinRecord()!.DisplayInfo);
        // A cleared cell goes back to symbol 0 but to a split number of 1, not 0.
        cell.Clear();
        Assert.Equal((0, 1), (cell.SymbolID, cell.SplitNum));
    }

    /// <summary>
    /// A number in quotes is not taken as a value, though the type beside it is still read. Missing
    /// fields, text that is no JSON and empty text give the defaults without an exception, and a
    /// warning in the game's log would fail the test on disposal.
    /// </summary>
    [Theory]
    [InlineData("{\"RewardVal\":250,\"RewardType\":17}", 250, RewardFromJson.RewardType.Multiplier)]
    [InlineData("{\"RewardVal\":\"250\",\"RewardType\":17}", 0, RewardFromJson.RewardType.Multiplier)]
    [InlineData("{}", 0, default(RewardFromJson.RewardType))]
    [InlineData("no JSON", 0, default(RewardFromJson.RewardType))]
    [InlineData("", 0, default(RewardFromJson.RewardType))]
    public void A_cells_prize_is_read_from_its_text(string text, ulong value, RewardFromJson.RewardType type)
    {
        var prize = new RewardFromJson(text);

        Assert.Equal((value, type), (prize.Value, prize.Type));
    }
}
