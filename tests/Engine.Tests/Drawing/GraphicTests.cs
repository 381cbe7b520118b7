/*
 * Puts graphics on a headless canvas, runs frames and reads the resulting draw list: boxes,
 * colours, batches and clips. DrawnGame gives one canvas unit per pixel, 1000 by 500 unless told
 * otherwise, so a node at (0, 0) has its middle at pixel (500, 250). Square is the simplest
 * graphic, one quad of four vertices and six indices, and it counts its fills to show when a mesh
 * is rebuilt. Expected numbers follow from these sizes, so changing a default moves many of them.
 */
using System.Numerics;

namespace Engine.Tests;

public class GraphicTests
{
    sealed class Square : Graphic
    {
        public int Fills;

        protected override void Fill(Mesh mesh)
        {
            Fills++;
            mesh.Quad(Node.Rect, new(0, 0, 1, 1));
        }
    }

    /// <summary>
    /// Match 0 follows the width, 2436 / 1218 = 2, and 1 the height, 1125 / 1000 = 1.125. Between
    /// them the two ratios blend by powers: 1.875^0.57 * 2.03^0.43 = 1.9401, which a straight mix,
    /// 1.9417, would miss by more than the tolerance.
    /// </summary>
    [Theory]
    [InlineData(2436, 1125, 0, 1218, 562.5f, 2, 2436, 1125)]
    [InlineData(1125, 2436, 0.43f, 600, 1200, 1.9401f, 1164.1f, 2328.2f)]
    [InlineData(2436, 1125, 1, 1000, 1000, 1.125f, 1125, 1125)]
    public void The_canvas_covers_the_screen_at_the_scale_that_match_asks_for(float refX, float refY, float match, float width, float height, float scale, float canvasWidth, float canvasHeight)
    {
        using var game = new DrawnGame();
        game.Host.Portrait = height > width;
        game.Host.Screen = new(width, height);
        (game.Canvas.Reference, game.Canvas.Match) = (new(refX, refY), match);

        Assert.Equal(scale, game.Canvas.UnitsPerPixel, 0.001f);
        Assert.Equal(canvasWidth, game.Canvas.Node.Size.X, 0.5f);
        Assert.Equal(canvasHeight, game.Canvas.Node.Size.Y, 0.5f);
        // The world's origin lies in the middle of the screen at any scale.
        Assert.Equal(new Vector2(width, height) / 2, game.Game.WorldToScreen(Vector2.Zero));

        // Half the pixels at the same proportions: the scale doubles and the canvas keeps its size
        // in units.
        game.Host.Screen = new(width / 2, height / 2);
        game.Frame();
        Assert.Equal(canvasWidth, game.Canvas.Node.Size.X, 0.5f);
    }

    [Fact]
    public void A_canvas_can_show_some_layers_only()
    {
        using var game = new DrawnGame();
        Square front = game.Put<Square>(0, 0, 20, 20), below = game.Put<Square>(0, 0, 10, 10, front.Node);
        front.Node.Layer = "front";
        game.Put<Square>(0, 0, 400, 400);
        // Three squares of six indices each.
        Assert.Equal(18, game.Frame().Batches[0].IndexCount);

        game.Canvas.ShownLayers = ["front"];
        // "below" has no layer of its own and is shown with its parent; the large square is left
        // out.
        Assert.Equal(12, game.Frame().Batches[0].IndexCount);
        // With a layer of its own it no longer follows the parent, and only the 20 x 20 square
        // remains.
        below.Node.Layer = "other";
        Assert.Equal(new Rect(490, 240, 20, 20), game.Frame().Read(0).Box);
        Assert.Equal(6, game.Frame().Batches[0].IndexCount);
    }

    [Fact]
    public void Colours_leave_premultiplied_and_never_rebuild_a_mesh()
    {
        using var game = new DrawnGame();
        var fader = game.Put<Fader>(0, 0, 0, 0);
        fader.Alpha = 0.5f;
        Square square = game.Put<Square>(0, 0, 100, 50, fader.Node);
        // Ends at an opacity of 0.8, which the fader halves to 0.4.
        for (int i = 0; i < 5; i++)
        {
            square.Color = new(1, 0.5f, 0, 0.2f * i);
            game.Frame();
        }
        // Each colour is multiplied by the opacity: 255 * 0.4 = 102 for red, half of that for
        // green, and 102 for the opacity itself.
        Assert.Equal((new Rect(450, 225, 100, 50), (102, 51, 0, 102)), game.Frame().Read(0));
        Assert.Equal(1, square.Fills);

        // Light is added in the same batch.
        Square glow = game.Put<Square>(0, 0, 10, 10, fader.Node);
        glow.Paint = new() { Blend = Blend.Additive };
        Assert.Equal(1, game.Frame().Batches.Length);
        // White at half opacity gives 128, but an opacity of 0 leaves what lies behind undimmed.
        // That makes it additive without a blend state of its own, so one batch is enough.
        // Triangle 2 begins the second quad.
        Assert.Equal((128, 128, 128, 0), game.Host.Drawn!.Read(0, 2).Color);

        square.Node.Size = new(80, 50);
        square.Redraw();
        game.Frame();
        // The resize and the Redraw together cost one fill, not two.
        Assert.Equal(2, square.Fills);
    }

    [Fact]
    public void Only_visible_and_active_graphics_are_drawn_in_tree_order()
    {
        using var game = new DrawnGame();
        Square back = game.Put<Square>(0, 0, 10, 10), front = game.Put<Square>(0, 0, 20, 20);
        // The widths of the squares in the order in which they are drawn. Two triangles make a
        // square, and all are taken to lie in batch 0.
        float[] Widths()
        {
            DrawList list = game.Frame();
            return [.. Enumerable.Range(0, list.Indices.Length / 6).Select(i => list.Read(0, i * 2, 2).Box.Width)];
        }

        Assert.Equal([10, 20], Widths());
        // In front means last among its siblings, and so drawn last.
        back.Node.ToFront();
        Assert.Equal([20, 10], Widths());
        front.Visible = false;
        Assert.Equal([10], Widths());
        (front.Visible, back.Node.Active) = (true, false);
        Assert.Equal([20], Widths());
        (front.Enabled, back.Node.Active) = (false, true);
        Assert.Equal([10], Widths());
    }

    [Fact]
    public void A_graphic_joins_an_earlier_batch_only_over_what_it_does_not_touch()
    {
        using var game = new DrawnGame();
        Texture art = new("art", new(10, 10)), glyphs = new("glyphs", new(10, 10));
        void Add(Texture texture, float x) => game.Put<Square>(x, 0, 90, 90).Paint = new() { Texture = texture };

        // Four stacks of art, glyphs, art. Squares 90 wide at steps of 100 leave gaps of 10, so
        // stacks do not touch each other and twelve squares fit into three batches.
        for (int i = 0; i < 4; i++)
        {
            Add(art, i * 100 - 200);
            Add(glyphs, i * 100 - 200);
            Add(art, i * 100 - 200);
        }
        DrawList list = game.Frame();
        Assert.Equal([art, glyphs, art], list.Batches.ToArray().Select(batch => batch.Texture));
        // The glyphs of all four stacks: from 500 - 200 - 45 = 255 to 500 + 100 + 45 = 645.
        Assert.Equal(new Rect(255, 205, 390, 90), list.Read(1).Box);

        // Reaches from 305 to 395 and so over the upper art of the first two stacks. Joining the
        // earlier glyphs would put it beneath them, so it needs a fourth batch.
        Add(glyphs, -150);
        Assert.Equal([art, glyphs, art, glyphs], game.Frame().Batches.ToArray().Select(batch => batch.Texture));
    }

    [Fact]
    public void Pictures_on_a_page_share_a_batch_and_take_their_part_of_it()
    {
        using var game = new DrawnGame();
        // White is the spot that a picture without a sprite takes its colour from, which lets the
        // third one stay in the page's batch.
        Texture page = new("page", new(100, 100)) { White = new(0.9f, 0.9f) };
        Texture first = new("a", new(10, 10)) { Page = page, OnPage = new(0, 0, 0.5f, 0.5f) };
        Texture second = new("b", new(10, 10)) { Page = page, OnPage = new(0.5f, 0.25f, 0.5f, 0.5f) };
        game.Put<Picture>(0, 0, 10, 10).Sprite = new(first);
        game.Put<Picture>(0, 0, 10, 10).Sprite = new(second);
        game.Put<Picture>(0, 0, 10, 10).Color = new(1, 0, 0);

        DrawList list = game.Frame();
        Assert.Equal(1, list.Batches.Length);
        // Lower left corners: texture coordinates of the host grow downwards.
        Assert.Equal([new(0, 0.5f), new(0.5f, 0.75f), new(0.9f, 0.9f)], [list.Vertices[0].Uv, list.Vertices[4].Uv, list.Vertices[8].Uv]);
    }

    [Fact]
    public void Clip_boxes_cut_what_lies_in_them_and_what_both_share()
    {
        using var game = new DrawnGame();
        ClipBox outer = game.Put<ClipBox>(0, 0, 200, 200);
        ClipBox inner = game.Put<ClipBox>(50, 0, 200, 100, outer.Node);
        Square square = game.Put<Square>(0, 0, 400, 400, inner.Node);
        // The inner box spans 450 to 650 across and the outer one 400 to 600; they share 450 to
        // 600.
        Assert.Equal(new Rect(450, 200, 150, 100), game.Frame().Batches[0].Clip);

        // The order is left, bottom, right, top. A negative inset moves the edge outwards: the
        // bottom goes from 300 to 310, the top from 200 to 210.
        inner.Insets = new(20, -10, 0, 10);
        Assert.Equal(new Rect(470, 210, 130, 100), game.Frame().Batches[0].Clip);

        // A disabled box cuts nothing, so only the outer one counts.
        inner.Enabled = false;
        Assert.Equal(new Rect(400, 150, 200, 200), game.Frame().Batches[0].Clip);

        // What lies wholly inside needs no clip; what lies wholly outside is not drawn.
        square.Node.Size = new(20, 20);
        // The clip is the whole screen, which lets such a graphic share a batch with others that
        // are not clipped.
        Assert.Equal(new Rect(0, 0, 1000, 500), game.Frame().Batches[0].Clip);
        square.Node.AnchoredPosition = new(300, 0);
        Assert.Equal(0, game.Frame().Batches.Length);
    }

    [Fact]
    public void Nine_parts_keep_their_corners_and_a_share_cuts_them()
    {
        using var game = new DrawnGame();
        Picture panel = game.Put<Picture>(0, 0, 300, 100);
        panel.Sprite = new(new("panel", new(100, 100)));
        panel.Corners = new(20, 20, 20, 20);
        DrawList list = game.Frame();
        // The nine parts run from the lower left, row by row upwards: quad 0 is the lower left
        // corner, quad 1 the lower edge and quad 8, from triangle 16, the upper right corner.
        Assert.Equal(new Rect(350, 280, 20, 20), list.Read(0, 0, 2).Box);
        Assert.Equal(new Rect(370, 280, 260, 20), list.Read(0, 2, 2).Box);
        Assert.Equal(new Rect(630, 200, 20, 20), list.Read(0, 16, 2).Box);

        (panel.FillKind, panel.Filled) = (FillKind.Right, 0.5f);
        // Half of 300 is left, counted from the left edge.
        Assert.Equal(new Rect(350, 200, 150, 100), game.Frame().Read(0).Box);

        // Margins at two sides only are ends, which grow with the picture.
        (panel.FillKind, panel.Corners, panel.Node.Size) = (FillKind.None, new(20, 0, 20, 0), new(300, 200));
        // The picture is 100 high and shown at 200, so the ends of 20 double to 40.
        Assert.Equal(new Rect(350, 150, 40, 200), game.Frame().Read(0, 0, 2).Box);

        panel.ToNativeSize();
        panel.FillKind = FillKind.Radial;
        // Filled is still 0.5 from above. Back at 100 x 100, the half that starts at the top and
        // turns clockwise is the right one.
        Assert.Equal(new Rect(500, 200, 50, 100), game.Frame().Read(0).Box);
    }

    [Fact]
    public void What_lies_behind_a_canvas_with_depth_looks_smaller_and_is_hit_there()
    {
        using var game = new DrawnGame();
        Square square = game.Put<Square>(100, 0, 40, 40);
        // Without a depth the canvas is flat, and moving the square back changes nothing.
        square.Node.LocalPosition += new Vector3(0, 0, -100);
        Assert.Equal(new Rect(580, 230, 40, 40), game.Frame().Read(0).Box);
        game.Canvas.Depth = 100;
        // Depth 100 and a square 100 behind give 100 / (100 + 100) = 0.5. Both its size and its
        // distance from the middle halve: 500 + 50 - 10 = 540.
        Assert.Equal(new Rect(540, 240, 20, 20), game.Frame().Read(0).Box);
        // The second point is where the square would be without depth, and must miss.
        Assert.Equal([square, null], [game.Game.Painter.Hit(new(545, 250)), game.Game.Painter.Hit(new(600, 250))]);
    }

    [Fact]
    public void A_shared_mesh_is_drawn_at_the_borrowers_place_in_its_colour()
    {
        using var game = new DrawnGame();
        Square lender = game.Put<Square>(0, 0, 40, 40), borrower = game.Put<Square>(100, 0, 10, 10);
        borrower.ShowMeshOf(lender);
        borrower.Color = new(1, 0, 0);
        // The lender's 40 x 40 mesh around the borrower's place at 600, tinted by the borrower's
        // own colour.
        Assert.Equal((new Rect(580, 230, 40, 40), (255, 0, 0, 255)), game.Frame().Read(0, 2));
        Assert.Equal(0, borrower.Fills);

        lender.Node.Destroy();
        // With the lender gone the borrower falls back to its own mesh of 10 x 10.
        Assert.Equal(new Rect(595, 245, 10, 10), game.Frame().Read(0).Box);
    }

    [Fact]
    public void A_mesh_that_cannot_be_made_is_reported_once_and_spoils_nothing_else()
    {
        using var game = new DrawnGame();
        game.Put<Broken>(0, 0, 10, 10);
        game.Put<Square>(0, 0, 10, 10);
        // Only the four vertices of the sound square are there, although Broken had added a quad
        // before it failed.
        Assert.Equal(4, game.Frame(3).Vertices.Length);
        // Three frames ran, but the text holds the error once.
        Assert.Equal("Canvas/Broken: InvalidOperationException: no region", game.TakeErrors());
    }

    sealed class Broken : Graphic
    {
        protected override void Fill(Mesh mesh)
        {
            // Added before the exception on purpose, so that a half-made mesh exists to be thrown
            // away.
            mesh.Quad(Node.Rect, default);
            throw new InvalidOperationException("no region");
        }
    }

    [Fact]
    public void A_steady_screen_allocates_nothing()
    {
        using var game = new DrawnGame();
        var label = game.Put<Label>(0, 0, 300, 40);
        var moving = game.Put<Square>(0, 0, 10, 10);
        for (int i = 0; i < 30; i++)
        {
            game.Put<Picture>(i * 20 - 300, 50, 15, 15);
            game.Put<Label>(i * 20 - 300, 50, 15, 15).Text = "Bet " + i;
        }
        // Lives outside Play and keeps growing, so every step shows a number not seen before. It
        // stays at seven digits over all three runs.
        ulong coins = 1_000_000;
        void Play()
        {
            for (int i = 0; i < 60; i++)
            {
                label.SetNumber(coins += 12_345);
                moving.Node.AnchoredPosition = new(i, i);
                moving.Color = moving.Color.WithAlpha(i / 60f);
                game.Game.Step(1 / 60f);
            }
        }

        // Two runs first, so that buffers have grown and code is compiled before the third is
        // measured.
        Play();
        Play();
        Assert.Equal(0, Allocation.Of(Play));
    }
}
