/*
 * Checks the two ways a label counts up to a number: TextRolling, which sits on the label's node,
 * and RollTextCurveAnimator, which is handed the label and follows a curve. Each test starts a
 * roll, lets game time pass and reads the label's text, with some tolerance in the middle and
 * exactly at the end. The constructor turns on thousands separators for the rolling text, so its
 * readings drop the commas before they are parsed. Completion callbacks are counted or listed,
 * because how often and when they come matters as much as the number shown.
 */
using Beaconry.Ui;

namespace Beaconry.Tests.Ui;

public sealed class NumberTests : IDisposable
{
    readonly Game game = new(new HeadlessHost(), "");
    readonly Label label;
    readonly TextRolling number;
    int completed;

    public NumberTests()
    {
        Node node = new("Balance");
        label = node.Add<Label>();
        number = node.Add<TextRolling>();
        number.split = true;
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_number_rolls_evenly_and_ends_exactly()
    {
        number.SetTo(1000UL);
        number.CompleteCallBack = () => completed++;
        number.RollTo(3001UL, 2);
        game.Run(1);
        // Half of the way from 1000 to 3001 is about 2000; the range leaves room for the length of
        // a frame.
        Assert.InRange(int.Parse(label.Text.Replace(",", "")), 1950, 2050);
        game.Run(1.1f);
        Assert.Equal("3,001", label.Text);
        number.RollTo(0UL, 1);
        game.Run(0.5f);
        Assert.InRange(int.Parse(label.Text.Replace(",", "")), 1400, 1600);
        number.ZeroClear = true;
        game.Run(1);
        Assert.Equal("", label.Text);
        // Two rolls have ended but the callback ran once: it is used up by the first completion
        // and must be set again for another roll.
        Assert.Equal(1, completed);
    }

    /// <summary>
    /// The longer of the time left and the time given counts. After 0.5 of 2 seconds 1.5 are left,
    /// more than the new 0.5; after 1.8 just 0.2 are left, so the new 0.5 holds. The test looks 0.1
    /// seconds before and after that moment.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 1.5f)]
    [InlineData(1.8f, 0.5f)]
    public void More_coins_never_shorten_a_roll(float playedBefore, float needed)
    {
        number.RollTo(1000UL, 2);
        game.Run(playedBefore);
        number.CompleteCallBack = () => completed++;
        number.RollAdd(500UL, 0.5f);
        game.Run(needed - 0.1f);
        Assert.Equal(0, completed);
        game.Run(0.2f);
        Assert.Equal((1, "1,500"), (completed, label.Text));
    }

    [Fact]
    public void What_follows_a_roll_without_time_can_be_stopped()
    {
        // A roll of zero seconds completes at once, so this callback starts a second roll from
        // inside the first call. Stop has to reach that second roll, or the label would go on to
        // 200.
        number.CompleteCallBack = () => number.RollTo(200UL, 1);
        number.RollTo(100UL, 0);
        game.Run(0.5f);
        number.SetTo(7UL);
        number.Stop();
        game.Run(1);
        Assert.Equal("7", label.Text);
    }

    [Fact]
    public void A_roll_can_be_held_hurried_and_stopped()
    {
        number.CompleteCallBack = () => completed++;
        number.RollTo(100, 1);
        game.Run(0.5f);
        number.Pause = true;
        string held = label.Text;
        game.Run(2);
        Assert.Equal(held, label.Text);
        number.Pause = false;
        number.Slam();
        // The second slam finds nothing rolling and must not complete again.
        number.Slam();
        Assert.Equal(("100", 1), (label.Text, completed));

        number.RollTo(200, 1);
        game.Run(0.5f);
        number.Stop();
        held = label.Text;
        game.Run(1);
        Assert.Equal(held, label.Text);
        Assert.NotEqual("200", held);
    }

    [Fact]
    public void What_is_hidden_in_the_middle_of_a_roll_shows_the_right_number_later()
    {
        number.RollTo(900UL, 1);
        game.Run(0.5f);
        number.Node.Active = false;
        // Hiding the node jumps to the target at once, and a roll started while it is hidden shows
        // its target without waiting for frames.
        Assert.Equal("900", label.Text);
        number.RollTo(1000UL, 1);
        Assert.Equal("1,000", label.Text);
    }

    [Fact]
    public void A_curve_rolls_a_win_and_a_slam_hurries_it()
    {
        Curve curve = Curve.Through((0, 0), (1, 1), (2, 2));
        RollTextCurveAnimator win = new(label);
        List<bool> ends = [];
        win.Set(curve, 1000, 3000, coins => $"{coins}");
        win.RollUp(2, (slammed, _) => ends.Add(slammed));
        game.Run(1);
        // The curve ends at 2, so its value 1 after one second is half of the way: 1000 + 0.5 *
        // 2000 = 2000.
        Assert.InRange(int.Parse(label.Text), 1950, 2050);
        win.Slam();
        game.RunFrames(2);
        // The callback comes soon after the slam, while the number is still hurrying to its end.
        Assert.Equal([true], ends);
        Assert.NotEqual("3000", label.Text);
        game.Run(0.25f);
        Assert.Equal("3000", label.Text);

        win.RollUp(0, (slammed, _) => ends.Add(slammed));
        // A roll without time calls back at once and reports itself as slammed; one that runs its
        // full time reports false.
        Assert.Equal([true, true], ends);
        win.Set(curve, 0, 10, coins => $"{coins}");
        win.RollUp(2, (slammed, _) => ends.Add(slammed));
        game.Run(2.1f);
        Assert.Equal(("10", false), (label.Text, ends[^1]));
    }

    [Fact]
    public void A_new_win_is_not_disturbed_by_the_end_of_a_hurried_one()
    {
        RollTextCurveAnimator win = new(label);
        win.Set(Curve.Through((0, 0), (2, 1)), 0, 1000, coins => $"{coins}");
        win.RollUp(2);
        game.Run(0.5f);
        win.Slam();
        // Two frames leave the hurried roll unfinished. What remains of it must not write over the
        // next win, which stands near 50 after half of its time.
        game.RunFrames(2);
        win.Set(Curve.Through((0, 0), (2, 1)), 0, 100, coins => $"{coins}");
        win.RollUp(2);
        game.Run(1);
        Assert.InRange(int.Parse(label.Text), 40, 60);
    }
}
