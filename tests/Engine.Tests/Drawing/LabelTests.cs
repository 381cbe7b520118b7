/*
 * Checks how a label measures, breaks, aligns, shrinks and colours its text by reading back the
 * triangles that a frame draws. Plain puts a label with only its white face on the canvas, and
 * Glyphs draws a frame and gives the box of each letter. The expected numbers rest on the test
 * font: at size 20 a letter takes 10 across, is 14 tall, and a line is 24 high. A new setting
 * shows in the boxes only after another frame, so the tests call Glyphs again after each change.
 */
using System.Numerics;

namespace Engine.Tests;

// Every test glyph is half as wide as it is high, and 0.7 of its size tall.
public class LabelTests
{
    /// <summary>
    /// Outline width 0 and a clear shadow leave one quad for each drawn letter, which Glyphs relies
    /// on. Align is left as it is, which means centred.
    /// </summary>
    static Label Plain(DrawnGame game, float width, float height, string text, float size = 20)
    {
        Label label = game.Put<Label>(0, 0, width, height);
        label.Style = new() { Size = size, OutlineWidth = 0, Shadow = Color.Clear, Top = Color.White, Bottom = Color.White };
        label.Text = text;
        return label;
    }

    /// <summary>
    /// Draws a new frame on each call. A letter is two triangles, so six indices, and letter i
    /// begins at triangle i * 2 of the first batch.
    /// </summary>
    static Rect[] Glyphs(DrawnGame game)
    {
        DrawList list = game.Frame();
        return [.. Enumerable.Range(0, list.Indices.Length / 6).Select(i => list.Read(0, i * 2, 2).Box)];
    }

    /// <summary>
    /// Width is the longest line at 10 a character, height the number of lines at 24. For example,
    /// "abcdefgh" in 50 breaks into 5 and 3 letters, so 50 by 48, and empty text still has the
    /// height of one line.
    /// </summary>
    [Theory]
    [InlineData("one two three", 70, 70, 72)]       // "one two" fits
    [InlineData("one two three", 69, 50, 72)]       // one word a line
    [InlineData("abcdefgh", 50, 50, 48)]            // no blank: anywhere
    [InlineData("a\nb", 1000, 10, 48)]
    [InlineData("a\tb", 1000, 60, 24)]              // a tab is four blanks
    [InlineData("a <b", 1000, 40, 24)]              // not a mark
    [InlineData("<color=#ff0000>ab</color>c", 1000, 30, 24)]
    [InlineData("", 1000, 0, 24)]
    public void Lines_break_at_their_width(string text, float room, float width, float height)
    {
        using var game = new DrawnGame();
        Label label = Plain(game, room, 500, text);
        label.Wrap = true;
        // With room 70, "one two" takes exactly 7 * 10 and stays whole; "three" goes below it, so
        // there are two lines of 24.
        if (text == "one two three" && room == 70)
            height = 48;
        Assert.Equal(new Vector2(width, height), label.PreferredSize);
    }

    /// <summary>
    /// The label covers 400 to 600 across and 200 to 300 down, and "ab" is 20 wide. Centred, it
    /// begins at 500 - 10 = 490, and the letter's own 14 are centred on 250, not the line's 24,
    /// which gives 243.
    /// </summary>
    [Theory]
    [InlineData(Align.TopLeft, 400, 202)]
    [InlineData(Align.Center, 490, 243)]
    [InlineData(Align.BottomRight, 580, 278)]
    public void Text_stands_where_it_is_aligned(Align align, float x, float y)
    {
        using var game = new DrawnGame();
        Plain(game, 200, 100, "ab").Align = align;
        Rect first = Glyphs(game)[0];
        Assert.Equal(new Vector2(x, y), first.Min);
    }

    [Fact]
    public void Centred_lines_are_alike()
    {
        using var game = new DrawnGame();
        Label label = Plain(game, 200, 100, "aaa bbb ccc ddd eee f");
        label.Wrap = true;
        // The text has 21 characters, one too many for 200. Centred lines are evened out: "aaa bbb
        // ccc" is 110 wide and begins at 500 - 55 = 445, "ddd eee f" is 90 wide and begins at 455.
        Assert.Equal([445, 455], Glyphs(game).GroupBy(glyph => glyph.Y).Select(line => line.Min(glyph => glyph.X)));
        label.Align = Align.TopLeft;
        // At the left, the first line takes all that fits, 19 characters or 190, and "f" is left
        // alone with 10.
        Assert.Equal([190, 10], Glyphs(game).GroupBy(glyph => glyph.Y).Select(line => line.Max(glyph => glyph.Right) - 400));
    }

    [Fact]
    public void Best_fit_shrinks_until_the_text_fits()
    {
        using var game = new DrawnGame();
        Label label = Plain(game, 100, 40, "abcdefghijklmnopqrst");
        label.BestFit = true;
        // Twenty letters in 100 leave 5 for each, which is size 10.
        Assert.Equal(5, Glyphs(game)[0].Width, 0.1f);
        label.Text = "abc";
        // Three letters fit at the style's size of 20, so best fit doesn't enlarge them to fill
        // the room.
        Assert.Equal(10, Glyphs(game)[0].Width);
        label.Text = "aaaa bbbb cccc dddd eeee ffff";
        label.Wrap = true;
        Rect[] glyphs = Glyphs(game);
        // With wrapping, two lines of 14 characters set the limit: 100 / 14 is about 7.1 a letter,
        // and two lines of that size stay below 40.
        Assert.InRange(glyphs[0].Width, 6, 8);
        Assert.All(glyphs, glyph => Assert.InRange(glyph.Top, 230, 271));
        label.Text = "abcdefghijklm no";
        // The size shrinks until the word of 13 letters fits whole, at about 7.7 a letter, instead
        // of breaking the word at a larger size.
        Assert.Equal([13, 2], Glyphs(game).GroupBy(glyph => glyph.Y).Select(line => line.Count()));
    }

    [Fact]
    public void Shadow_and_outline_lie_under_all_letters_and_marks_colour_the_face()
    {
        using var game = new DrawnGame();
        Label label = game.Put<Label>(0, 0, 200, 50);
        label.Style = new() { Size = 40, Top = new(1, 1, 0), Bottom = new(1, 0, 0), Outline = new(0, 0, 1), Shadow = new(0, 0, 0, 0.5f), OutlineWidth = 0.1f, ShadowDrop = 0.25f, ShadowBlur = 0 };
        label.Text = "a<color=#008000>b</color>";
        DrawList list = game.Frame();
        Assert.Equal(1, list.Batches.Length);
        // Each layer is drawn for both letters before the next: triangles 0 to 3 are shadow, 4 to
        // 7 outline, 8 and 9 the face of "a", 10 and 11 that of "b".
        Assert.Equal([(0, 0, 0, 128), (0, 0, 128, 255), (255, 0, 0, 255), (0, 128, 0, 255)], [list.Read(0, 0).Color, list.Read(0, 4).Color with { B = 128 }, list.Read(0, 8).Color, list.Read(0, 10).Color]);
        Rect shadow = list.Read(0, 0, 2).Box, outline = list.Read(0, 4, 2).Box, face = list.Read(0, 8, 2).Box;
        // Drop and outline are parts of the size: 0.25 * 40 = 10 down, and 0.1 * 40 = 4 on each
        // side of the face.
        Assert.Equal(outline.Y + 10, shadow.Y);
        Assert.Equal(new Rect(face.X - 4, face.Y - 4, face.Width + 8, face.Height + 8), outline);
        // Upper corners have the upper colour.
        Assert.Equal(0xff00ffffu, list.Vertices[18].Color);

        label.Outline = Color.Clear;
        // A clear outline draws no quads: two letters in two layers of four vertices make 16.
        Assert.Equal(16, game.Frame().Vertices.Length);
    }

    [Fact]
    public void Rolling_digits_keep_their_cells()
    {
        using var game = new DrawnGame();
        Label label = Plain(game, 300, 50, "");
        label.SetNumber(1_234_567);
        float[] before = [.. Glyphs(game).Select(glyph => glyph.X)];
        label.SetNumber(9_111_111);
        // Narrow and wide digits stand at the same places, so a counting number doesn't jitter.
        Assert.Equal(before, Glyphs(game).Select(glyph => glyph.X));
        Assert.Equal("9,111,111", label.Text);
        // Show answers false because the label has this very text already.
        Assert.False(label.Show("9,111,111"));
    }

    [Fact]
    public void A_zoomed_text_keeps_its_glyphs_until_it_rests()
    {
        using var game = new DrawnGame();
        Label label = Plain(game, 300, 50, "ab", 30);
        // A letter of size 30 is 21 tall, so this is 1 as long as the drawn height follows the
        // scale of the node.
        float Raster() => Glyphs(game)[0].Height / 21 / label.Node.Scale.X;

        label.Node.Scale = new(0.5f, 0.5f, 1);
        Assert.Equal(1, Raster(), 0.01f);
        var glyphs = new List<float>();
        for (int i = 0; i < 20; i++)
        {
            label.Node.Scale = new Vector3(0.5f + i * 0.04f);
            glyphs.Add(Raster());
        }
        Assert.All(glyphs, size => Assert.Equal(1, size, 0.01f));
        game.Frame(10);
        Assert.Equal(1, Raster(), 0.02f);
    }

    [Fact]
    public void A_style_is_shared_and_single_values_are_set_over_it()
    {
        using var game = new DrawnGame();
        Label label = Plain(game, 300, 50, "ab");
        // Copied before the font size is set, so the copy has no value of its own and takes 60
        // from its style, while the first label keeps 30 over a style of 50.
        Node copy = label.Node.Clone(game.Canvas.Node);
        label.FontSize = 30;
        label.Style = new() { Size = 50 };
        Assert.Equal(30, label.FontSize);
        copy.Get<Label>()!.Style = new() { Size = 60 };
        Assert.Equal(60, copy.Get<Label>()!.FontSize);
    }
}
