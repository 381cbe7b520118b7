/*
 * Measures drawing in Draw, which first lets the base window draw until the scene is ready and 120
 * further frames have passed. Record then turns the renderer's last draw list into a fixed list of
 * sprites. From there, blocks of 60 frames alternate between the engine and the sprite batch, and
 * Note adds the rate of each finished block to rates. When the last block is over, Note sets Ratio
 * and Result and calls Exit, so both are to be read only after the window has run.
 */
using System.Diagnostics;
using Beaconry.Desktop;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Rectangle = Microsoft.Xna.Framework.Rectangle;
using Vector2 = System.Numerics.Vector2;
using XnaColor = Microsoft.Xna.Framework.Color;

namespace Beaconry.Benchmark;

/// <summary>
/// Draws the same quads in turn by the engine, from its living scene, and by the window library's own sprite batch,
/// from a list made beforehand, and compares the frame rates.
/// </summary>
sealed class DrawingWindow : Window
{
    /// <summary>
    /// Blocks is even, so that each side gets the same number of rates, seven of 14.
    /// </summary>
    const int FramesPerBlock = 60, Blocks = 14;

    readonly record struct Quad(Texture2D Texture, Vector2 At, Vector2 Scale, Rectangle From, XnaColor Color);

    /// <summary>
    /// Index 0 holds the engine's frames per second for each block, index 1 those of the sprite
    /// batch.
    /// </summary>
    readonly List<double>[] rates = [[], []];
    readonly List<Quad> quads = [];
    readonly Stopwatch watch = new();
    SpriteBatch sprites = null!;
    long allocated;
    /// <summary>
    /// Below zero while warming up; at 0 the sprites are recorded and the next frame is the first
    /// that counts.
    /// </summary>
    int frame = -2 * FramesPerBlock;

    public DrawingWindow(Options options)
        : base(options, new(options.ContentFolder), game => MachineScene.On(game, lettersEach: 22)) => IsPaced = false;

    public double Ratio { get; private set; }
    public string Result { get; private set; } = "";

    protected override void Draw(GameTime time)
    {
        // Everything is drawn, compiled and uploaded before it counts.
        if (!game.Find<MachineScene>()!.IsReady || frame < 0)
        {
            base.Draw(time);
            if (game.Find<MachineScene>()!.IsReady && ++frame == 0)
                Record(host.Renderer.Last);
            return;
        }
        // Runs before the first frame of a block is drawn: frame 0 only starts the watch, frame 60
        // closes block 0.
        if (frame % FramesPerBlock == 0)
            Note(frame / FramesPerBlock);
        // Frames 0 to 59 go to the engine, 60 to 119 to the sprite batch, and so on.
        if (frame++ / FramesPerBlock % 2 == 0)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            base.Draw(time);
            allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        else
            DrawSprites();
    }

    void Note(int block)
    {
        // The block that has just ended is block - 1: at frame 60 that is block 0, whose rate goes
        // to the engine's list.
        if (block > 0)
            rates[(block - 1) % 2].Add(FramesPerBlock / watch.Elapsed.TotalSeconds);
        watch.Restart();
        if (block < Blocks)
            return;
        double engine = Program.Median(rates[0]), spriteBatch = Program.Median(rates[1]);
        Ratio = engine / spriteBatch;
        Result = FormattableString.Invariant(
            $"{quads.Count} quads in {host.Renderer.Last.Batches.Length} draw calls: engine {engine:0} frames/s, sprite batch {spriteBatch:0} frames/s; {allocated} bytes allocated in the last frame");
        Exit();
    }

    void Record(DrawList list)
    {
        sprites = new(GraphicsDevice);
        foreach (Batch batch in list.Batches)
            for (int i = 0; i < batch.IndexCount; i += 6)
            {
                // Six indices make one quad; its first and third are taken as opposite corners,
                // which is enough for an upright rectangle.
                Vertex a = list.Vertices[batch.FirstVertex + list.Indices[batch.FirstIndex + i]];
                Vertex b = list.Vertices[batch.FirstVertex + list.Indices[batch.FirstIndex + i + 2]];
                Add(batch, (Texture2D)batch.Texture!.Handle!, a, b);
            }
    }

    /// <summary>
    /// Cuts the quad to its clip here, as DrawSprites sets none. A quad 100 wide that shows 50
    /// texels has scale 2; if the clip hides its first 20 units, the source starts 10 texels later
    /// and is 40 wide.
    /// </summary>
    void Add(Batch batch, Texture2D texture, Vertex a, Vertex b)
    {
        Vector2 size = new(texture.Width, texture.Height);
        Rect at = Between(new(a.At.X, a.At.Y), new(b.At.X, b.At.Y)), from = Between(a.Uv * size, b.Uv * size);
        Rect seen = at.Intersect(batch.Clip);
        if (seen.IsEmpty)
            return;
        Vector2 scale = at.Size / from.Size, cut = (seen.Min - at.Min) / scale, left = seen.Size / scale;
        Rectangle source = new((int)(from.X + cut.X), (int)(from.Y + cut.Y), Math.Max(1, (int)left.X), Math.Max(1, (int)left.Y));
        // The scale is taken anew from the whole-numbered source, so that the sprite still fills
        // the seen area after the rounding.
        quads.Add(new(texture, seen.Min, seen.Size / new Vector2(source.Width, source.Height), source, new XnaColor(a.Color)));
    }

    static Rect Between(Vector2 a, Vector2 b) => Rect.Between(Vector2.Min(a, b), Vector2.Max(a, b));

    void DrawSprites()
    {
        GraphicsDevice.Clear(XnaColor.Black);
        sprites.Begin(SpriteSortMode.Deferred, BlendState.AlphaBlend, SamplerState.LinearClamp);
        foreach (Quad quad in quads)
            sprites.Draw(quad.Texture, quad.At, quad.From, quad.Color, 0, default, quad.Scale, SpriteEffects.None, 0);
        sprites.End();
    }
}
