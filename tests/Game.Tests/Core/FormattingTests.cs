/*
 * Fixes the exact output of the helpers for coins, countdowns, colours, reel cells and win lines.
 * The tests share no state: each hands values to a static helper and compares the result, mostly
 * at the borders where a format or a unit changes.
 */
using System.Numerics;

namespace Beaconry.Tests.Core;

public sealed class FormattingTests
{
    /// <summary>
    /// The unit is chosen before rounding to two decimals: 999,999 is 999.999 thousand and becomes
    /// 1000K, not 1M. T is the largest unit, so its number can pass 1000, and split then decides
    /// about the separators. Without unit the amount is written in full.
    /// </summary>
    [Theory]
    [InlineData(0, true, true, "0")]
    [InlineData(999, true, true, "999")]
    [InlineData(1000, true, true, "1K")]
    [InlineData(1005, true, true, "1.01K")]
    [InlineData(1234, true, true, "1.23K")]
    [InlineData(1500, true, true, "1.5K")]
    [InlineData(999_999, true, true, "1000K")]
    [InlineData(1_000_000, true, true, "1M")]
    [InlineData(12_345_678, true, true, "12.35M")]
    [InlineData(1_000_000_000_000_000, true, true, "1000T")]
    [InlineData(1_234_567_000_000_000, true, true, "1,234.57T")]
    [InlineData(1_234_567_000_000_000, false, true, "1234.57T")]
    [InlineData(ulong.MaxValue, true, true, "18,446,744.07T")]
    [InlineData(1_234_567, true, false, "1,234,567")]
    [InlineData(1_234_567, false, false, "1234567")]
    public void Coins(ulong value, bool split, bool unit, string text) =>
        Assert.Equal(text, Utilities.GetCoinStr(value, split, unit));

    /// <summary>
    /// The second value is the number of digits still written in full: 99,999 has five, 100,000 has
    /// six and gets a unit.
    /// </summary>
    [Theory]
    [InlineData(99_999, 5, "99,999")]
    [InlineData(100_000, 5, "100K")]
    [InlineData(99_999_900, 8, "99,999,900")]
    public void Coins_with_units_from_a_size_on(ulong value, int bit, string text) =>
        Assert.Equal(text, Utilities.GetCustomCoinStr(value, bit));

    /// <summary>
    /// The short text shows the two largest parts and counts a started lower part as whole: 3661 s
    /// is 1 h 1 min 1 s, so 01:02. From a day on the parts are days and hours, and nothing is
    /// carried: 1 day 23:59:59 gives 01:24.
    /// </summary>
    [Theory]
    [InlineData(59, "59s", "59s")]
    [InlineData(60, "01:00", "01:00")]
    [InlineData(3661, "01:02", "01:01:01")]
    [InlineData(90_061, "01:02", "1DAYS 01:01:01")]
    [InlineData(172_799, "01:24", "1DAYS 23:59:59")]
    public void Countdowns(long seconds, string shortText, string fullText)
    {
        Assert.Equal(shortText, TimeUtil.FormatAuto(seconds));
        Assert.Equal(fullText, TimeUtil.FormatAutoSencond(seconds));
    }

    [Fact]
    public void Colours_from_text()
    {
        Assert.Equal(new Color(0x8D / 255f, 0x8A / 255f, 0xA2 / 255f), ColorUtil.CreateColor(" #8D8AA2"));
        Assert.Equal(ColorConfig.IconDisable, ColorUtil.CreateColor("8d8aa2"));
        // Six characters that are not all hex digits give white, while a text that is too short
        // throws.
        Assert.Equal(Color.White, ColorUtil.CreateColor("xx8AA2"));
        Assert.Throws<ArgumentOutOfRangeException>(() => ColorUtil.CreateColor("#8D8"));
    }

    [Fact]
    public void Cells_of_reels_with_different_heights()
    {
        // These heights make 3 + 4 + 3 = 10 cells with the indexes 0 to 9, so 10 is the first
        // without a cell.
        int[] visible = [3, 4, 3];
        (int, int)[] cells = [(0, 0), (0, 2), (1, 0), (1, 3), (2, 2)];
        foreach ((int reel, int row) cell in cells)
            Assert.Equal(cell, Utilities.GetIndependentWindowCoordinate(Utilities.GetIndependentReelIndex(cell, visible), visible));
        Assert.Equal((-1, -1), Utilities.GetIndependentWindowCoordinate(10, visible));
        Assert.Equal(-1, Utilities.GetIndependentReelIndex((3, 0), visible));
    }

    [Fact]
    public void A_win_line_leaves_a_gap_around_each_cell()
    {
        // The point already in the list must vanish: the result starts with 10.
        List<Vector2> points = [new(9, 9)];
        Utilities.CalculateBezierLinePoints([new(0, 0), new(100, 0), new(200, 0)], 10, 1, 2, points);
        // With a gap of 10 around 0, 100 and 200 the line breaks at 10, 90, 110 and 190. Each
        // stretch also has a point 2 after its start and 1 before its end, as 12 and 89 between 10
        // and 90. Shared ends appear once.
        Assert.Equal([10, 12, 89, 90, 92, 109, 110, 112, 189, 190], points.Select(point => point.X));
    }
}
