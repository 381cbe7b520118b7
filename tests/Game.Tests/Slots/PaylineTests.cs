/*
 * Draws a payline over the stage's reels in the different ways and measures how long it takes.
 * Draw sets the way, builds the points and starts a routine that waits for the drawer and then
 * writes the elapsed time to finished. The tests run the clock and compare this time with what the
 * line, the attachment or the sprite showed meanwhile.
 */
using System.Numerics;
using Beaconry.Slots;

namespace Beaconry.Tests.Slots;

public sealed class PaylineTests : IDisposable
{
    readonly WinStage stage = new();
    readonly LineOutComeDrawer drawer;
    /// <summary>
    /// Stays at -1 until the drawing has ended, so that 0 can mean "at once".
    /// </summary>
    float finished = -1;

    public PaylineTests()
    {
        drawer = stage.Window.lineOutComeDrawer!;
        drawer.Node.Active = true;
        stage.Run(0.02f);
    }

    public void Dispose() => stage.Dispose();

    void Draw(PayLineDrawWay ways)
    {
        drawer.payLineDrawWay = ways;
        // One row for each of the five reels.
        drawer.GenerateNodes(stage.Reels.reelMatrix, [1, 0, 0, 0, 1]);
        double start = stage.Game.Clock.Time;
        stage.Window.StartRoutine(Steps());

        System.Collections.IEnumerator Steps()
        {
            yield return drawer.Do(0.5f);
            finished = (float)(stage.Game.Clock.Time - start);
        }
    }

    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(0.8f, 0.625f)]
    public void The_line_leaves_as_fast_as_it_came(float head, float seconds)
    {
        (drawer.lineHeadTouchBorderOffsetY, drawer.extraGraphic) = (head, drawer.graphic);
        // The head covers its share in 0.5 s and the rest goes at the same speed. For 0.8 that is
        // 1.6 a second, so the last 0.2 take 0.125 s and the total is 0.625 s.
        Draw(PayLineDrawWay.DrawLine);
        stage.Run(0.5f);
        Assert.Equal(head, drawer.graphic.UVOffset.Y, 0.04f);
        stage.Run(1);
        Assert.Equal(1, drawer.graphic.UVOffset.Y);
        Assert.Equal(seconds, finished, 0.05f);
    }

    [Fact]
    public void Something_travels_along_it_and_stays_for_a_moment()
    {
        drawer.attachment = new("Firefly", drawer.Node) { Active = false };
        drawer.delayHideTime = 0.7f;
        Draw(PayLineDrawWay.Attachment);
        stage.Run(0.1f);
        Assert.True(drawer.attachment.Active);
        Vector3 early = drawer.attachment.WorldPosition;
        stage.Run(0.5f);
        Assert.True(drawer.attachment.WorldPosition.X > early.X + 5, "it did not travel");
        stage.Run(1);
        Assert.False(drawer.attachment.Active);
        // The 0.5 s of travel and the 0.7 s of staying, plus about a frame.
        Assert.Equal(1.22f, finished, 0.05f);
    }

    [Fact]
    public void Nothing_to_draw_is_finished_at_once_and_a_line_for_other_reels_is_left_out()
    {
        Draw(PayLineDrawWay.None);
        // Checked without running the clock: the routine must get to its end within its start.
        Assert.Equal(0, finished);
        List<Vector2> before = drawer.graphic.Positions;
        // Three rows do not fit five reels, so the old list of points is kept, as the same object.
        drawer.GenerateNodes(stage.Reels.reelMatrix, [0, 0, 0]);
        Assert.Same(before, drawer.graphic.Positions);
    }

    [Fact]
    public void The_line_can_change_its_picture()
    {
        Sprite first = drawer.graphic.Sprite!, second = new(first.Texture);
        (drawer.sequenceImages, drawer.sequenceUpdateInterval) = ([first, second], 3);
        Draw(PayLineDrawWay.DrawLine | PayLineDrawWay.Sequence);
        var seen = new List<Sprite>();
        for (int frame = 0; frame < 12; frame++)
        {
            seen.Add(drawer.graphic.Sprite!);
            stage.Run(1 / 60f);
        }
        // The interval counts frames, 3 for each picture. Taking frames 1, 4, 7 and 10 looks at
        // the middle of each group, away from the moments of change.
        Assert.Equal([first, second, first, second], seen.Where((_, i) => i % 3 == 1));
    }
}
