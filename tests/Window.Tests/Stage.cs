/*
 * Runs a small program that shows a fixed scene for the window tests. Main reads the options and
 * hands Build to the window, which fills the game with the scene, and Run holds until the window
 * is done. The tests find, click and read things by their node names, so names, places and colours
 * here must agree with the numbers there.
 */
using Beaconry.Desktop;
using Engine;

namespace Beaconry.Window.Tests;

/// <summary>What the tests look at: a real window with a few things of known colours, a button and a field.</summary>
static class Stage
{
    static int Main(string[] args)
    {
        Options options = Options.Read(args);
        using var window = new Desktop.Window(options, new(options.ContentFolder), Build);
        window.Run();
        return 0;
    }

    static void Build(Game game)
    {
        // Looked up again after the program is terminated, to prove that it was kept.
        game.Prefs.Set("stage", "was here");
        Canvas canvas = new Node("Stage").Add<Canvas>();
        // In an 800 by 600 window one unit is one pixel, counted from the middle with y upwards:
        // Red at -300, 200 stands at pixel 100, 100.
        canvas.Reference = new(800, 600);

        Put("Red", -300, 200).Color = new(1, 0, 0);
        Put("Half", -200, 200).Color = new(1, 1, 1, 0.5f);
        Put("Grey", -100, 200, new() { Shader = "grey" }).Color = new(1, 0, 0);
        Put("Under", 0, 200).Color = new(0, 0, 1);
        // Lies right over Under, so the sum is full blue and half green, 0080ff.
        Put("Light", 0, 200, new() { Blend = Blend.Additive }).Color = new(0, 0.5f, 0);
        Put("Yellow", 100, 200).Color = new(1, 1, 0);
        Put("Multiplied", 100, 200, new() { Blend = Blend.Multiply }).Color = new(0, 1, 1);

        var box = new Node("Box", canvas.Node) { AnchoredPosition = new(200, 200), Size = new(40, 40) };
        box.Add<ClipBox>();
        // Twice the size of the box: 30 pixels from the middle is inside this picture but outside
        // the box, which reaches only 20.
        new Node("Clipped", box) { Size = new(80, 80) }.Add<Picture>().Color = new(0, 1, 0);

        var tilt = new Paint { Shader = "perspective", Values = { ["_Perspactive_Skew"] = new(0, -75, 1, 1) } };
        Picture tilted = Put("Tilted", 300, 0, tilt);
        tilted.Node.Size = new(100, 300);

        // Around its red middle the drawing is clear. A round filling draws all of it, a plain picture only the middle.
        Picture plain = Put("Dot", 0, 100), round = Put("RoundDot", 100, 100);
        (round.FillKind, round.Filled) = (FillKind.Radial, 0.99f);
        game.Assets.Load<Sprite>("samples/dot.svg").Done += dot =>
        {
            plain.Sprite = round.Sprite = dot.Result;
            // Added only after both sprites are set, so a test that waits for this node sees the
            // dots drawn.
            _ = new Node("DotsLoaded", canvas.Node);
        };

        int clicks = 0;
        Label count = Put("Press", -200, 0).Node.Add<Label>();
        Button button = count.Node.Add<Button>();
        button.Clicked = () => count.Text = $"{++clicks}";
        count.Text = "0";

        Node field = Put("Field", 100, 0).Node;
        field.Size = new(300, 50);
        new Node("Text", field) { Size = new(280, 40) }.Add<Label>().Color = Color.Black;
        field.Add<TextField>();

        Picture photo = Put("Photo", 100, -200);
        photo.Node.Size = new(160, 120);
        Put("Shoot", -100, -200).Node.Add<Button>().Clicked = () => photo.Sprite = new(game.Host.Capture(160, 120));

        Button turn = Put("Turn", -300, -200).Node.Add<Button>();
        turn.Clicked = () => game.Host.Portrait = !game.Host.Portrait;

        Picture Put(string name, float x, float y, Paint? paint = null)
        {
            Picture picture = new Node(name, canvas.Node) { AnchoredPosition = new(x, y), Size = new(80, 80) }.Add<Picture>();
            picture.Paint = paint;
            return picture;
        }
    }
}
