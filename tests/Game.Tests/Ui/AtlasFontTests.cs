/*
 * Checks how text is built from atlas pictures, how a rolling number is written with them, and how
 * a paint is told its sprite's place in the texture. The constructor opens a sample window and
 * gives its font a small region map with known widths. Tests change the font's fields, then read
 * Pictures, which builds the mesh anew at each call.
 */
using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Tests.Ui;

public sealed class AtlasFontTests : IDisposable
{
    readonly TestGame game = new();
    readonly Node window;
    readonly SpineAtlasFont font;

    public AtlasFontTests()
    {
        window = game.Open("samples/shapes").Node;
        font = window.Find("Multiplier")!.Get<SpineAtlasFont>()!;
        (font.bestFit, font.fontScale, font.space) = (false, 1, new(4, 0));
        // The character '2' is entered twice on purpose. The expected positions hold only when the
        // first entry is used, since the second would bring a different width and no offset.
        font.regionMap = [new('1', "1", default, 30), new('2', "2", new(0, 10), 30), new('2', "9", default, 500)];
    }

    public void Dispose() => game.Dispose();

    /// <summary>The middle of each picture, with its height.</summary>
    Vector3[] Pictures
    {
        get
        {
            Mesh mesh = font.MeshAt(1);
            // A picture has four points, of which 0 and 2 are opposite corners: half their sum is
            // the middle, and their difference in Y the height.
            return [.. Enumerable.Range(0, mesh.VertexCount / 4).Select(i => new Vector3((mesh.Points[4 * i].At + mesh.Points[4 * i + 2].At) / 2, mesh.Points[4 * i + 2].At.Y - mesh.Points[4 * i].At.Y))];
        }
    }

    [Theory]
    [InlineData(Align.Center, -32, 32)]
    [InlineData(Align.TopLeft, 30, 94)]
    [InlineData(Align.BottomRight, -94, -30)]
    public void Characters_stand_side_by_side_from_where_the_text_is_aligned(Align align, float first, float second)
    {
        (font.alignment, font.content) = (align, "12");
        // A character reaches 30 to either side of its middle and the gap is 4, so the middles are
        // 64 apart and the text is 124 wide. Centred, it starts at -62 and has its first middle at
        // -32.
        Assert.Equal([new(first, 0, 256), new(second, 10, 256)], Pictures);
    }

    [Fact]
    public void What_has_no_picture_is_left_out_and_what_is_too_wide_shrinks()
    {
        (font.alignment, font.content) = (Align.TopLeft, "1?1 1");
        // The question mark takes no room at all, whereas the space moves what follows by
        // charSpaceWidth.
        Assert.Equal([30, 94, 30 + 2 * 64 + font.charSpaceWidth], Pictures.Select(picture => picture.X));

        (font.bestFit, font.bestFitMax, font.Node.Size) = (true, 0.5f, new(31, 50));
        font.content = "12";
        // The text is 124 wide and the box 31, which gives a scale of 0.25, below the maximum of
        // 0.5. The middles 30 and 94 become 7.5 and 23.5.
        Assert.Equal([7.5f, 23.5f], Pictures.Select(picture => picture.X));
        font.content = null;
        Assert.Empty(Pictures);
    }

    [Fact]
    public void A_number_rolls_in_pictures()
    {
        TextRollingForSpineAtlasFont count = window.Find("Count")!.Get<TextRollingForSpineAtlasFont>()!;
        (count.prefix, count.suffix) = ("+", "x");
        count.RollTo(2000ul, 1);
        game.Run(0.5f);
        Assert.StartsWith("1,0", count.Text.content);
        game.Run(1);
        Assert.Equal("2,000x", count.Text.content);
        count.Clear();
        Assert.Equal("", count.Text.content);
    }

    [Fact]
    public void A_paint_learns_where_its_picture_lies()
    {
        Picture picture = new Node("Picture", window).Add<Picture>();
        Texture texture = font.atlasAsset.Region("1")!.Texture;
        picture.Sprite = new(texture, new(0, 32, 48, 96), default);
        Paint paint = new();
        SetAtlasUV place = picture.Node.Add<SetAtlasUV>();
        (place.image, place.mat) = (picture, paint);
        game.Run(0.1f);
        // The values are the left, lower, right and upper edges as shares of the texture: 32 + 96
        // reaches 128, the full height, and 48 is half the width.
        Assert.Equal(new Vector4(0, 0.25f, 0.5f, 1), paint.Values["_AtlasUV"]);
    }
}
