/*
 * Checks where a layout puts its children and how large it makes itself. Group builds a layout
 * from a text of child sizes, and Places turns the resulting positions back into a text that can
 * be compared. Places and sizes are read straight after a change with no frame between, so a
 * layout has to be up to date whenever it is asked. Gaps are 10 both ways throughout.
 */
using System.Numerics;

namespace Engine.Tests;

public class LayoutTests
{
    /// <summary>Children named by their sizes, "100x50 30x20"; gives their places from the upper left corner of the group.</summary>
    static string Places(Layout layout) => string.Join(" ", layout.Node.Children.Where(child => child.Active).Select(child =>
    {
        // A position is that of the pivot and Y points up. Pivot times size is taken off to get
        // the lower left corner, then Y is turned over to count from the top of the group.
        Vector3 at = child.LocalPosition;
        Vector2 min = new Vector2(at.X, at.Y) - child.Pivot * child.Size - layout.Node.Rect.Min;
        return $"{min.X:0.#},{layout.Node.Size.Y - min.Y - child.Size.Y:0.#}";
    }));

    static Layout Group(DrawnGame game, LayoutKind kind, float width, float height, string children)
    {
        Layout layout = game.Put<Layout>(0, 0, width, height);
        layout.Kind = kind;
        layout.Gap = new(10, 10);
        foreach (string child in children.Split(' '))
        {
            int[] size = [.. child.Split('x').Select(int.Parse)];
            game.Put<Graphic>(0, 0, size[0], size[1], layout.Node).Node.Pivot = new(0, 1);
        }
        return layout;
    }

    /// <summary>
    /// In the centred row the children and gaps take 40 + 60 + 80 + 20 = 200 of 300, so it begins
    /// at 50, and each child is centred by its own height: (200 - 20) / 2 = 90 for the first. In
    /// the column, 110 of 200 are used, so it begins at 90.
    /// </summary>
    [Theory]
    [InlineData(LayoutKind.Row, Align.TopLeft, false, "0,0 50,0 120,0")]
    [InlineData(LayoutKind.Row, Align.Center, false, "50,90 100,85 170,80")]
    [InlineData(LayoutKind.Column, Align.BottomRight, false, "260,90 240,120 220,160")]
    [InlineData(LayoutKind.Grid, Align.TopLeft, false, "0,0 50,0 120,0")]
    public void Children_stand_in_rows_and_columns(LayoutKind kind, Align align, bool columnsFirst, string places)
    {
        using var game = new DrawnGame();
        Layout layout = Group(game, kind, 300, 200, "40x20 60x30 80x40");
        (layout.Align, layout.ColumnsFirst) = (align, columnsFirst);
        Assert.Equal(places, Places(layout));
    }

    [Fact]
    public void A_grid_breaks_its_lines_and_follows_changes_at_once()
    {
        using var game = new DrawnGame();
        // The cell of 100x50 takes the place of the children's own 1x1. Of 230, padding leaves
        // 220, room for 100 + 10 + 100 but not for a third cell. Two lines need 5 + 50 + 10 + 50 +
        // 5 = 120.
        Layout layout = Group(game, LayoutKind.Grid, 230, 0, "1x1 1x1 1x1 1x1");
        (layout.Cell, layout.Padding, layout.FitContent) = (new(100, 50), new(5, 5, 5, 5), true);
        Assert.Equal(120, layout.Node.Size.Y);
        Assert.Equal("5,5 115,5 5,65 115,65", Places(layout));

        // An inactive child gives up its cell, and the others move up.
        layout.Node.Children[0].Active = false;
        Assert.Equal("5,5 115,5 5,65", Places(layout));
        layout.Node.Children[3].ToBack();
        layout.Node.Children[2].Destroy();
        Assert.Equal("5,5 115,5", Places(layout));
        // Two active children are left and share one line: 5 + 50 + 5.
        Assert.Equal(60, layout.Node.Size.Y);
    }

    [Fact]
    public void A_list_that_grows_sideways_mixes_large_and_small()
    {
        using var game = new DrawnGame();
        Layout layout = Group(game, LayoutKind.Grid, 100, 210, "150x210 100x100 100x100 100x100");
        (layout.ColumnsFirst, layout.FitContent) = (true, true);
        // Columns are filled downwards first. The large child fills all 210, two small ones with
        // their gap fill the next column at 150 + 10, and the last begins a third at 270. The
        // width then grows to 270 + 100.
        Assert.Equal("0,0 160,0 160,110 270,0", Places(layout));
        Assert.Equal(new Vector2(370, 210), layout.Node.Size);
    }

    [Fact]
    public void Children_say_what_they_need()
    {
        using var game = new DrawnGame();
        Layout layout = Group(game, LayoutKind.Row, 300, 100, "40x20 40x20 40x20 40x20");
        LayoutItem Item(int child) => layout.Node.Children[child].Add<LayoutItem>();
        Item(0).Stretch = 1;
        Item(1).PreferredWidth = 70;
        Item(2).Ignore = true;
        Item(3).Stretch = 2;
        // Without the ignored third child, 40 + 70 + 40 and two gaps take 170. The remaining 130
        // are shared 1 to 2, so the first grows by 43.3 to 83.3, the second begins at 93.3 and the
        // last at 173.3.
        Assert.Equal("0,0 93.3,0 100,0 173.3,0", Places(layout));

        Node text = layout.Node.Children[1];
        // The fixed width is taken off first, so that the text decides. "ab" needs 40, which is
        // also what the child was put with; the 80 for "abcd" shows that the width follows the
        // text.
        text.Get<LayoutItem>()!.PreferredWidth = null;
        text.Get<LayoutItem>()!.FitsText = true;
        text.Add<Label>().Text = "ab";
        Assert.Equal(40, text.Size.X);
        text.Get<Label>()!.Text = "abcd";
        Assert.Equal(80, text.Size.X);
    }
}
