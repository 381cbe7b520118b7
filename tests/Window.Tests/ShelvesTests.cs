/*
 * Runs Shelves, which hands out places in a fixed area, through thousands of mixed takings and
 * returns. The test keeps its own list of places still taken and checks each new one against it.
 * Finally everything goes back and the whole area must be free.
 */
using Beaconry.Desktop;
using SkiaSharp;

namespace Beaconry.Window.Tests;

public class ShelvesTests
{
    [Fact]
    public void Places_never_overlap_and_what_comes_back_is_used_again()
    {
        var shelves = new Shelves(512, 512, columns: 2);
        var random = new Random(1);
        var taken = new List<SKRectI>();
        int refused = 0;
        for (int i = 0; i < 5000; i++)
        {
            // Returns come a little less often than takings, so the area fills up and some
            // requests are refused, as the range check below demands.
            if (taken.Count > 0 && random.Next(100) < 48)
            {
                int gone = random.Next(taken.Count);
                shelves.GiveBack(taken[gone].Left, taken[gone].Top, taken[gone].Width);
                taken.RemoveAt(gone);
                continue;
            }
            (int width, int height) = (random.Next(1, 120), random.Next(1, 120));
            if (!shelves.TryTake(width, height, out int x, out int y))
            {
                refused++;
                continue;
            }
            SKRectI place = SKRectI.Create(x, y, width, height);
            Assert.True(x >= 0 && y >= 0 && place.Right <= 512 && place.Bottom <= 512, $"{place} lies outside");
            Assert.DoesNotContain(taken, other => other.IntersectsWith(place));
            taken.Add(place);
        }
        Assert.InRange(refused, 1, 4000);

        foreach (SKRectI place in taken)
            shelves.GiveBack(place.Left, place.Top, place.Width);
        // Two pieces of 512 / 2 = 256 by 512 fit only when nothing is left taken.
        Assert.True(shelves.TryTake(256, 512, out _, out _) && shelves.TryTake(256, 512, out _, out _));
    }
}
