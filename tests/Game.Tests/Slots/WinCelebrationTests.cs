/*
 * Plays the win celebration window in a running game and checks what is shown, heard and called
 * back at given seconds. The window is opened once per test, and Celebrate starts a win through
 * the window's first ValueInput. Time passes only through game.Run, so the moments in each test
 * add up from the last Celebrate.
 */
using Beaconry.Slots;

namespace Beaconry.Tests.Slots;

public sealed class WinCelebrationTests : IDisposable
{
    readonly TestGame game = new();
    readonly WinCelebrationWindow window;
    /// <summary>
    /// Counts the callbacks instead of noting that one came, so that a second call for the same win
    /// is noticed.
    /// </summary>
    int completed;

    public WinCelebrationTests() => window = (WinCelebrationWindow)game.Open("windows/win-celebration");

    public void Dispose() => game.Dispose();

    void Celebrate(ulong win, double ratio)
    {
        completed = 0;
        ((Action<ulong, double, Action?>)window.ValueInput[0]!)(win, ratio, () => completed++);
    }

    string Shown => string.Join(' ', window.view.Children.Where(show => show.Active).Select(show => show.Name));
    /// <summary>
    /// A label that is not visible counts as empty, whatever text it still holds.
    /// </summary>
    string Number(string kind) => window.Node.Find($"{kind}Number/Face")!.Get<Label>() is { Visible: true } label ? label.Text : "";

    /// <summary>
    /// The kinds begin exactly at their ratio: 19.9 is still Big, 20 is Huge.
    /// </summary>
    [Theory]
    [InlineData(10, "Big")]
    [InlineData(19.9, "Big")]
    [InlineData(20, "Huge")]
    [InlineData(40, "Mega")]
    public void The_number_rolls_up_and_stands_with_the_last_chord(double ratio, string kind)
    {
        Celebrate(1_250_000, ratio);
        Assert.Equal(kind, Shown);
        game.Run(1);
        Assert.Equal("", Number(kind));

        // Four seconds in, the sound stands at 2.5, so it started about 1.5 seconds after the
        // celebration.
        game.Run(3);
        ulong halfway = ulong.Parse(Number(kind).Replace(",", ""));
        Assert.InRange(halfway, 500_000u, 750_000u);
        Assert.Equal(2.5f, window.audioSource.Time, 0.05f);

        // This reaches 6.45 seconds, just before the end of the roll; the next step reaches 6.55,
        // just after it.
        game.Run(2.45f);
        Assert.Equal(0, completed);
        game.Run(0.1f);
        Assert.Equal(("1,250,000", 1), (Number(kind), completed));

        game.Run(3);
        Assert.Equal(("", "", 1), (Shown, Number(kind), completed));
        Assert.False(window.area.Enabled);
    }

    [Fact]
    public void A_tap_collects_at_once_but_not_the_one_that_was_meant_for_the_spin()
    {
        Celebrate(900, 50);
        game.Run(1.5f);
        game.Click("Area");
        Assert.Equal(0, completed);

        game.Run(1.5f);
        game.Click("Area");
        Assert.Equal(("900", 1), (Number("Mega"), completed));
        // The tap moves the sound to second 5, about where it stands when an untouched roll
        // completes.
        Assert.Equal(5, window.audioSource.Time, 0.05f);
        game.Click("Area");
        game.Run(6);
        Assert.Equal(("", 1), (Shown, completed));
    }

    [Fact]
    public void Turning_the_screen_ends_the_picture_and_the_roll_completes_unseen()
    {
        Celebrate(900, 50);
        game.Run(1);
        GlobalDispatcher.Dispatch(EventName.SCREEN_CHANGE, true);
        Assert.Equal("", Shown);
        game.Run(2);
        Assert.Equal(("", 0), (Number("Mega"), completed));
        game.Run(4);
        Assert.Equal(1, completed);
    }

    [Fact]
    public void The_next_win_takes_over_from_one_that_is_still_shown()
    {
        Celebrate(900, 50);
        // Seven seconds are enough for the first roll to complete but not for its picture to go.
        // Celebrate then sets the count back to 0, so the 1 at the end belongs to the second win.
        game.Run(7);
        Celebrate(300, 12);
        Assert.Equal("Big", Shown);
        game.Run(3);
        Assert.Equal(("Big", 0), (Shown, completed));
        game.Run(4);
        Assert.Equal(("300", 1), (Number("Big"), completed));
    }

    [Fact]
    public void Over_a_still_picture_only_the_celebration_is_drawn()
    {
        Canvas canvas = GameCenter.UIManager.canvas;
        (window.useCapture, window.capture) = (true, new Node("Capture", window.Node).Add<Picture>());
        Celebrate(900, 50);
        Assert.True(window.capture.Visible);
        Assert.NotNull(canvas.ShownLayers);
        game.Run(10);
        Assert.False(window.capture.Visible);
        Assert.Null(canvas.ShownLayers);
    }
}
