/*
 * Checks which reels are spun in suspense because a third scatter may still come, and which cells
 * count as hits on the way there. Land turns a written window into a spin record and sends it
 * through the fake server; HyperSpin.Calculate then works on that spin, so landing has to come
 * first. Rule gives the settings, which a test may alter before calculating. The last test takes
 * the symbols from reel strips instead of the window.
 */
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using CalculateType = Beaconry.Slots.Runtime.HyperSpinSettings.CalculateType;
using HyperSpinType = Beaconry.Slots.Runtime.HyperSpinSettings.HyperSpinType;

namespace Beaconry.Slots.Tests;

public sealed class AnticipationTests : IDisposable
{
    /// <summary>
    /// Only needs to differ from 0, the id that Land gives to the other cells.
    /// </summary>
    const int Scatter = 9;

    readonly SlotReplies server = new();

    public void Dispose() => server.Dispose();

    /// <summary>Lands on a window written reel by reel, where S is the scatter.</summary>
    void Land(string window)
    {
        var record = new msg.SpinRecord { Window = new() };
        // One word is one reel and its letters are the rows from 0, so \"S.. .S.\" puts scatters
        // at reel 0 row 0 and reel 1 row 1.
        foreach (string reel in window.Split(' '))
            record.Window.ReelsInfo.Add(new msg.ReelInfo { Symbols = { reel.Select(symbol => new msg.SymbolInfo { SymbolID = symbol == 'S' ? Scatter : 0 }) } });
        server.Enter([1]);
        server.Spun(record);
    }

    /// <summary>
    /// Each digit belongs to one reel: 0 means that no scatter counts there, and 2 that the reel
    /// needs two of them.
    /// </summary>
    static HyperSpinSettings.Settings Rule(string symbolByReel = "11111") => new()
    {
        hitEnabled = true,
        hyperSpinEnabled = true,
        calculateType = CalculateType.BaseOnReelPictureInfo,
        symbolByReel = [.. symbolByReel.Select(digit => digit - '0')],
    };

    /// <summary>
    /// Writes reel then row, so \"31\" is reel 3, row 1; this is readable only while both are
    /// single digits.
    /// </summary>
    static string Cells(HyperSpinResult result) => string.Join(' ', result.SymbolList.Select(cell => $"{cell.Reel}{cell.Row}"));

    /// <summary>
    /// Suspense begins after the reel that brings the second scatter. With scatters on reels 0 and
    /// 3 only reel 4 is left; with the second on reel 4 none is, and that scatter is no hit either.
    /// </summary>
    [Theory]
    [InlineData("S.. .S. ... ... ...", "11111", "2 3 4", "00 11")] // the third may come on any of the last three
    [InlineData("S.. .S. ..S ... ...", "11111", "2 3 4", "00 11 22")]
    [InlineData("S.. ... ... .S. ...", "11111", "4", "00 31")]
    [InlineData("S.. ... ... ... .S.", "11111", "", "00")] // too late for a third
    [InlineData("... ... S.. ... S..", "11111", "", "20")]
    [InlineData("S.. .S. ... ... ...", "11100", "2", "00 11")] // no scatters on the last two reels
    [InlineData("... S.. ... S.. ...", "01010", "", "")] // two can never make three
    public void Reels_are_anticipated_while_the_feature_may_still_come(string window, string symbolByReel, string reels, string hits)
    {
        Land(window);

        HyperSpinResult result = HyperSpin.Calculate(Scatter, Rule(symbolByReel));

        Assert.Equal(reels, string.Join(' ', result.ReelList));
        Assert.Equal(hits, Cells(result));
    }

    [Fact]
    public void Where_scatters_must_stand_side_by_side_a_gap_ends_it()
    {
        HyperSpinSettings.Settings rule = Rule();
        rule.isReelConnect = true;

        // Reel 1 is empty, so the chain ends with the scatter on reel 0, and those on reels 2 and
        // 3 count for nothing.
        Land("S.. ... S.. S.. ...");
        HyperSpinResult broken = HyperSpin.Calculate(Scatter, rule);
        // Reels 0 and 1 connect, so reel 2 is awaited. It lands empty, which rules out reel 3 as a
        // hit and reel 4 as a hope.
        Land("S.. S.. ... S.. ...");
        HyperSpinResult late = HyperSpin.Calculate(Scatter, rule);

        Assert.Equal(("", "00"), (string.Join(' ', broken.ReelList), Cells(broken)));
        Assert.Equal(("2", "00 10"), (string.Join(' ', late.ReelList), Cells(late)));
    }

    [Fact]
    public void A_reel_can_need_more_than_one_to_count()
    {
        // The 2 stands for reel 1: a single scatter there does not count and leaves only reel 0,
        // while two make it count and the last three reels are awaited.
        HyperSpinSettings.Settings rule = Rule("12111");
        rule.type = HyperSpinType.Reel;

        Land("S.. S.. ... ... ...");
        Assert.Empty(HyperSpin.Calculate(Scatter, rule).ReelList);
        Land("S.. SS. ... ... ...");
        Assert.Equal([2, 3, 4], HyperSpin.Calculate(Scatter, rule).ReelList);
    }

    [Fact]
    public void Symbols_are_found_on_the_strips_where_these_stop()
    {
        // Scatters stand at both ends of a strip of five, so a window that runs over the end shows
        // them side by side.
        server.Enter([1], more: reply => reply.Config.ReelStripMap.Add(new msg.ReelStripMap { ReelId = 1, Reel = { Scatter, 0, 0, 0, Scatter } }));
        var record = new msg.SpinRecord { Window = new() };
        foreach (int stop in new[] { 4, 1, 3 })
        {
            record.ReelStripsInfo.Add(new msg.ReelStripInfo { ID = 1, Stop = stop });
            // The window holds only default symbols, so hits can come from nowhere but the strips.
            record.Window.ReelsInfo.Add(new msg.ReelInfo { Symbols = { new msg.SymbolInfo(), new msg.SymbolInfo(), new msg.SymbolInfo() } });
        }
        server.Spun(record);
        HyperSpinSettings.Settings rule = Rule("111");
        rule.calculateType = CalculateType.BaseOnReelStripInfo;

        // Symbol 0 has settings left at their defaults, in which hyper spin is not enabled, and
        // gets no entry in the result.
        Dictionary<int, HyperSpinResult> results = HyperSpin.Calculate(new HyperSpinSettings { SettingsBySymbol = { [Scatter] = rule, [0] = new() } });

        Assert.Equal([Scatter], results.Keys);
        Assert.Equal([1, 2], results[Scatter].ReelList);
        // Stop 4 shows places 4, 0 and 1, with scatters in rows 0 and 1. Stop 1 shows 1 to 3 and
        // none. Stop 3 shows 3, 4 and 0, with scatters in rows 1 and 2.
        Assert.Equal([new Cell(0, 0), new Cell(0, 1), new Cell(2, 1), new Cell(2, 2)], results[Scatter].SymbolList);
    }
}
