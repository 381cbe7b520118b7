/*
 * Checks the UI's paging, swiping and layout components by running them in a game and reading the
 * state they leave behind. The constructor opens the sample window and keeps its canvas, under
 * which the tests hang their own nodes. Scroll positions are set directly, while swipes go through
 * the host as pointer input, so frames have to run between the steps. xUnit builds a new instance
 * for each case, so no case sees another's nodes.
 */
using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Tests.Ui;

public sealed class ListTests : IDisposable
{
    readonly TestGame game = new();
    readonly Node canvas;

    public ListTests()
    {
        game.Open("samples/window");
        canvas = game.Node("Sample");
    }

    public void Dispose() => game.Dispose();

    // ---- pages ----

    PageView Pages(int count)
    {
        // The view stays inactive until its content and both components are in place, so
        // activation finds them complete.
        var view = new Node("Pages", canvas) { Size = new(400, 300), Active = false };
        var content = new Node("Content", view) { Size = new(400, 300 * count) };
        for (int i = 0; i < count; i++)
            _ = new Node($"Page{i}", content);
        view.Add<ScrollView>().Content = content;
        PageView pages = view.Add<PageView>();
        view.Active = true;
        pages.pageTo(count - 1);
        return pages;
    }

    [Theory]
    [InlineData(0.34f, 3)] // three pages down: one at a time
    [InlineData(0.9f, 4)] // a little: back to where it was
    public void A_drag_turns_at_most_one_page(float letGoAt, int expected)
    {
        PageView pages = Pages(5);
        ScrollView scroll = pages.Node.Get<ScrollView>()!;
        List<bool> rests = [];
        pages.OnPageMotionChange = rests.Add;
        pages.OnBeginDrag();
        // With five pages the share runs from 0 to 1 in steps of 1/4. Letting go at 0.34 is
        // nearest to page 1, yet the drag began on page 4 and ends on 3; 0.9 is nearest to page 4.
        scroll.Share = new(0, letGoAt);
        pages.OnEndDrag();
        game.Run(0.5f);

        Assert.Equal(expected, pages.PageIndex);
        Assert.Equal(expected / 4f, scroll.Share.Y, 3);
        Assert.Equal([false, true], rests);
        // An index past the last page leaves the current page as it is.
        pages.PageToMotion(9);
        Assert.Equal(expected, pages.PageIndex);
    }

    // ---- swipes ----

    [Theory]
    [InlineData(40, 5, 1, 0)]
    [InlineData(-3, 30, 0, 1)]
    [InlineData(0, -30, 0, -1)]
    [InlineData(30, 30, 0, 0)]
    public void A_swipe_has_a_direction_when_it_is_straight(float x, float y, float wayX, float wayY)
    {
        var area = new Node("Area", canvas) { Size = new(2000, 1000) };
        area.Add<UIRaycastArea>();
        Vector2? told = null;
        area.Add<SliceArea>().callback = way => told = way;
        game.Run(0.05f);

        Vector2 at = game.Host.Screen / 2;
        game.Host.Press(at);
        game.Game.RunFrames(2);
        game.Host.Move(at + new Vector2(x, y) * 2);
        game.Game.RunFrames(1);
        game.Host.Move(at + new Vector2(x, y) * 4);
        game.Game.RunFrames(1);
        game.Host.Release(at + new Vector2(x, y) * 4);
        game.Game.RunFrames(1);
        // The diagonal case expects a zero vector, not null: the callback has to come even when no
        // direction is found.
        Assert.Equal(new Vector2(wayX, wayY), told);
    }

    // ---- layout ----

    [Fact]
    public void Gaps_follow_running_positions()
    {
        HorizontalGapGroup group = new Node("Gaps", canvas).Add<HorizontalGapGroup>();
        group.maxWidth = 120;
        for (int i = 0; i < 3; i++)
            group.gaps.Add(new Node($"Gap{i}", group.Node).Add<LayoutItem>());
        group.SetGapTotals([10, 30, 60]);
        // The totals are running sums, so the gaps are 10, 20 and 30 of 60; stretched to a width
        // of 120 they double.
        Assert.Equal([20f, 40f, 60f], group.gaps.Select(gap => gap.PreferredWidth!.Value));
    }

    [Fact]
    public void A_bar_is_never_more_than_full()
    {
        ProgressBar bar = canvas.Add<ProgressBar>();
        (bar.progressBar, bar.barWidth) = (new Node("Bar", canvas) { Size = new(10, 30) }, new(20, 220));
        bar.SetProgress(0.5f);
        // Halfway between the widths 20 and 220 is 20 + 0.5 * 200 = 120; the height is kept.
        Assert.Equal(new Vector2(120, 30), bar.progressBar.Size);
        bar.SetProgress(1.5f);
        Assert.Equal((220, 1), (bar.progressBar.Size.X, bar.Progress));
    }
}
