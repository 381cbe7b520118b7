namespace Engine.Tests;

public class CoverageTests
{
    /// <summary>64 x 64 pixels; what lies between the given columns and rows (from the top) is coloured.</summary>
    static Texture Drawn(params (int Left, int Top, int Right, int Bottom)[] filled)
    {
        byte[] rgba = new byte[64 * 64 * 4];
        foreach (var (left, top, right, bottom) in filled)
            for (int y = top; y < bottom; y++)
                rgba.AsSpan((y * 64 + left) * 4, (right - left) * 4).Fill(255);
        return new("drawn", new(64, 64, null, new(64, 64, rgba)));
    }

    [Fact]
    public void Clear_margins_are_not_drawn_and_the_rest_keeps_its_place()
    {
        using var game = new DrawnGame();
        Picture picture = game.Put<Picture>(0, 0, 64, 64);
        picture.Sprite = new(Drawn((16, 8, 32, 40)));

        // A cell of two pixels more on each side, for smoothing reaches that far.
        Rect box = game.Frame().Read(0).Box;
        Assert.Equal(new Rect(468 + 14, 218 + 6, 20, 36), box);

        picture.Sprite = new(Drawn());
        Assert.Equal(0, game.Frame().Batches.Length);
    }

    [Theory]
    [InlineData(1), InlineData(8), InlineData(33)]
    public void A_picture_without_margins_is_shown_whole_whatever_its_size(int side)
    {
        byte[] rgba = new byte[side * side * 4];
        rgba.AsSpan().Fill(255);
        Assert.Equal(new Rect(0, 0, 1, 1), new Coverage(side, side, rgba).Shown(new(0, 0, 1, 1)));
    }

    [Fact]
    public void A_frame_in_nine_parts_leaves_out_its_empty_middle()
    {
        using var game = new DrawnGame();
        Picture picture = game.Put<Picture>(0, 0, 400, 300);
        picture.Sprite = new(Drawn((0, 0, 64, 8), (0, 56, 64, 64), (0, 0, 8, 64), (56, 0, 64, 64)));
        picture.Corners = new(16);

        Assert.Equal(8 * 6, game.Frame().Batches[0].IndexCount);
    }

    [Fact]
    public void A_large_picture_is_drawn_around_its_empty_middle()
    {
        using var game = new DrawnGame();
        Picture picture = game.Put<Picture>(0, 0, 640, 640);
        picture.Sprite = new(Drawn((0, 0, 64, 8), (0, 56, 64, 64), (0, 0, 16, 64), (40, 0, 64, 64)));

        // Cells of 20 units; smoothing reaches one cell into the middle, which lies 180 from the left and 260 from the right.
        DrawList list = game.Frame();
        Rect[] sides = [.. Enumerable.Range(0, list.Batches[0].IndexCount / 6).Select(i => list.Read(0, i * 2, 2).Box)];
        Assert.Equal(640 * 640 - 200 * 440, sides.Sum(side => side.Width * side.Height), 1f);
        Assert.DoesNotContain(sides, side => side.Contains(new(500 - 320 + 300, 250)));
    }
}
