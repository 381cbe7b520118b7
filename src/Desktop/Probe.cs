/*
 * Reads questions from standard input on a thread of its own and answers them on the game's
 * thread, where the nodes and the graphics device are used. Listen only fills the queue; Answer
 * takes one question at a time, and Ask turns it into a function that gives null until the answer
 * is known. That function is kept in pending and asked again in each frame, so answers come in the
 * order of the questions. What Ask throws becomes an answer that begins with "error:".
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using Engine;
using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;

namespace Beaconry.Desktop;

/// <summary>
/// Answers questions about the screen on the standard streams, one line each, so that a test or a developer can play
/// the real window by the names of its nodes. Says "ready" when the first frame is drawn.
/// </summary>
sealed class Probe
{
    const string Help = "where NODE | text NODE | shows NODE | click NODE | press X Y | release X Y | move X Y | scroll X Y | key NAME | type TEXT | "
        + "wait NODE [SECONDS] | gone NODE [SECONDS] | pause SECONDS | step SECONDS | tree FILE | shot FILE.png | series COUNT FRAMES FILE | frames | quit";

    readonly Engine.Game game;
    readonly Window window;
    readonly DesktopHost host;
    readonly ConcurrentQueue<string> asked = new();
    /// <summary>
    /// The question being answered: it returns null for "not yet", and no other question is taken
    /// until it returns text.
    /// </summary>
    Func<string?>? pending;
    long slowFrames;
    bool hasQuit;

    public Probe(Engine.Game game, Window window, DesktopHost host)
    {
        (this.game, this.window, this.host) = (game, window, host);
        // As a background thread it doesn't keep the process alive while ReadLine waits for input.
        new Thread(Listen) { IsBackground = true, Name = "probe" }.Start();
    }

    void Listen()
    {
        while (Console.In.ReadLine() is { } line)
            asked.Enqueue(line);
        // The end of the input counts as quit, so the game closes when whoever drove it goes away.
        asked.Enqueue("quit");
    }

    static void Say(string answer)
    {
        Console.Out.WriteLine(answer);
        Console.Out.Flush();
    }

    /// <summary>How long each frame lasts for the game, however long it takes to draw; null for the real time.</summary>
    public float? Step { get; private set; }

    /// <summary>Once a frame, after it was drawn.</summary>
    public void Answer()
    {
        if (game.Clock.Frame == 1)
            Say("ready");
        if (game.Clock.UnscaledDelta > 0.025f)
            slowFrames++;
        // Questions that can be answered at once are handled in the same frame. The test of
        // pending comes first, so that the next line stays queued while one is open; after quit
        // nothing more is taken.
        while (pending != null || !hasQuit && asked.TryDequeue(out string? line) && Begin(line))
        {
            if (pending!() is not { } answer)
                return;
            pending = null;
            Say(answer);
        }
    }

    // Always true: what was asked is pending now.
    bool Begin(string line)
    {
        // Only the first space splits, so "type two words" gives "type" and "two words". An empty
        // line gives an empty command, which Ask refuses as unknown.
        string[] words = line.Split(' ', 2, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        (string command, string rest) = (words.ElementAtOrDefault(0) ?? "", words.ElementAtOrDefault(1) ?? "");
        try
        {
            pending = Ask(command, rest);
        }
        catch (Exception e)
        {
            pending = () => "error: " + e.Message.ReplaceLineEndings(" ");
        }
        return true;
    }

    Func<string?> Ask(string command, string rest)
    {
        switch (command)
        {
            case "help":
                return () => Help;
            case "where":
                return Now(Where(Node(rest)) is var at ? FormattableString.Invariant($"{at.X:0} {at.Y:0} {at.Width:0} {at.Height:0}") : "");
            case "text":
                return Now(Node(rest).GetBelow<Label>()?.Text.ReplaceLineEndings(" ") ?? throw new ArgumentException($"{rest} has no text"));
            case "shows":
                return Now(Find(rest) != null ? "yes" : "no");
            case "click":
                Rect target = Where(Node(rest));
                return Click(target.Center);
            case "press" or "release":
                WindowInput.Press(Pair(rest), command == "press");
                return Frames(2);
            case "move":
                WindowInput.Move(Pair(rest));
                return Frames(2);
            case "scroll":
                WindowInput.Scroll(Pair(rest));
                return Frames(2);
            case "key":
                // An unknown key name throws in the first call, before anything is held.
                WindowInput.Hold(Enum.Parse<Key>(rest, ignoreCase: true), true);
                WindowInput.Hold(Enum.Parse<Key>(rest, ignoreCase: true), false);
                return Frames(2);
            case "type":
                WindowInput.Type(rest);
                return Frames(2);
            case "wait" or "gone":
                return Wait(rest, shown: command == "wait");
            case "pause":
                double end = game.Clock.Time + Number(rest);
                return () => game.Clock.Time >= end ? "done" : null;
            case "step":
                // Zero or less goes back to the real time: "step 0.02" makes frames of 20 ms,
                // "step 0" ends that.
                Step = Number(rest) is > 0 and var step ? step : null;
                return Now("done");
            case "tree":
                using (var file = new StreamWriter(rest))
                    Write(game.Root, file, 0);
                return Now("done");
            case "shot":
                Task<string> shot = Shot(rest);
                return () => shot.IsCompleted ? shot.IsFaulted ? "error: " + shot.Exception!.InnerException!.Message : shot.Result : null;
            case "series":
                string[] series = rest.Split(' ', 3);
                return Series((int)Number(series[0]), (int)Number(series[1]), series[2]);
            case "frames":
                return Now($"{game.Clock.Frame} frames, {slowFrames} over 25 ms, {host.Renderer.Last.Batches.Length} draw calls");
            case "quit":
                // hasQuit only stops further questions; "bye" becomes pending and still goes out
                // in this frame's loop.
                window.Exit();
                hasQuit = true;
                return Now("bye");
            default:
                throw new ArgumentException($"unknown command \"{command}\"; there are {Help}");
        }
    }

    static Func<string?> Now(string answer) => () => answer;

    Func<string?> Frames(int count)
    {
        long end = game.Clock.Frame + count;
        return () => game.Clock.Frame >= end ? "done" : null;
    }

    Func<string?> Click(Vector2 at)
    {
        WindowInput.Press(at, true);
        // The button stays down for four frames: pressed in frame 100, it is released in 104 and
        // answered in 106. The release hangs on an exact frame number, so this function must be
        // asked in each frame.
        long up = game.Clock.Frame + 4, end = up + 2;
        return () =>
        {
            if (game.Clock.Frame == up)
                WindowInput.Press(at, false);
            return game.Clock.Frame >= end ? "done" : null;
        };
    }

    Func<string?> Wait(string rest, bool shown)
    {
        // A last word that reads as a number is the time limit: "menu/play 5" waits 5 seconds for
        // menu/play, and "menu/play" alone waits 10. With only a number there is no space, and
        // Math.Max keeps the range from ending below zero.
        int space = rest.LastIndexOf(' ');
        bool isTimed = float.TryParse(rest[(space + 1)..], CultureInfo.InvariantCulture, out float seconds);
        string node = isTimed ? rest[..Math.Max(0, space)] : rest;
        seconds = isTimed ? seconds : 10;
        double end = game.Clock.Time + seconds;
        return () => Find(node) != null == shown ? "done"
            : game.Clock.Time >= end ? $"error: after {seconds} s {node} is {(shown ? "not there" : "still there")}"
            : null;
    }

    /// <summary>A movement, picture by picture: so many of them, some frames apart.</summary>
    Func<string?> Series(int count, int apart, string file)
    {
        List<Task<string>> shots = [];
        long first = game.Clock.Frame;
        return () =>
        {
            // The screen is copied in the very frame, while the files are written side by side: "3
            // 10 walk" takes frames 0, 10 and 20 after the question as walk00.png to walk02.png.
            if (shots.Count < count && (game.Clock.Frame - first) % apart == 0)
                shots.Add(Shot($"{file}{shots.Count:00}.png"));
            return shots.Count == count && Task.WhenAll(shots).IsCompleted ? "done" : null;
        };
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    static Vector2 Pair(string text) => text.Split(' ') is [var x, var y] ? new(Number(x), Number(y)) : throw new ArgumentException("two numbers needed");

    Node Node(string path) => Find(path) ?? throw new ArgumentException($"no active node {path}");

    /// <summary>An active node by its name, by the last names of its path, or by its text in quotes.</summary>
    Node? Find(string path)
    {
        // A text in quotes stays whole, since it may contain a slash.
        string[] names = path.StartsWith('"') ? [path] : path.Split('/');
        return Find(game.Root);

        Node? Find(Node node)
        {
            if (!node.ActiveInTree)
                return null;
            if (path.StartsWith('"') && node.Get<Label>()?.Text == path.Trim('"'))
                return node;
            // The first name may lie at any depth; the rest is looked up from there. When that
            // finds nothing active, the search goes on among the children, since another node may
            // have the same name.
            if (node.Name == names[0] && (names.Length == 1 ? node : node.Find(string.Join('/', names[1..]))) is { ActiveInTree: true } found)
                return found;
            // What was opened last lies in front.
            for (int i = node.Children.Count - 1; i >= 0; i--)
                if (Find(node.Children[i]) is { } below)
                    return below;
            return null;
        }
    }

    /// <summary>In pixels from the window's upper left corner.</summary>
    Rect Where(Node node)
    {
        Rect rect = node.Rect;
        Vector3 first = node.ToWorld(new(rect.Min, 0)), second = node.ToWorld(new(rect.Max, 0));
        Vector2 a = game.WorldToScreen(new(first.X, first.Y)), b = game.WorldToScreen(new(second.X, second.Y));
        // A mirrored node swaps its corners, so they are sorted again. The game's screen counts
        // upwards and the answer downwards: on a screen 720 high, a node from 600 to 650 gets Y
        // 70.
        Vector2 min = Vector2.Min(a, b), max = Vector2.Max(a, b);
        return new(min.X, host.Screen.Y - max.Y, max.X - min.X, max.Y - min.Y);
    }

    void Write(Node node, StreamWriter file, int depth)
    {
        Rect at = Where(node);
        string text = node.Get<Label>() is { } label ? $" \"{label.Text}\"" : "";
        file.WriteLine(FormattableString.Invariant($"{new string(' ', depth * 2)}{(node.Active ? "" : "- ")}{node.Name} {at.X:0},{at.Y:0} {at.Width:0}x{at.Height:0}{text}"));
        foreach (Node child in node.Children)
            Write(child, file, depth + 1);
    }

    Task<string> Shot(string path)
    {
        GraphicsDevice device = window.GraphicsDevice;
        (int width, int height) = (device.Viewport.Width, device.Viewport.Height);
        byte[] rgba = new byte[width * height * 4];
        device.GetBackBufferData(rgba);
        // The pixels were read above on the game's thread, which the graphics device belongs to;
        // only encoding and writing, which are slow, go to a worker. Nothing else touches the
        // array afterwards.
        return Task.Run(() =>
        {
            using SKImage image = SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), rgba);
            using SKData png = image.Encode(SKEncodedImageFormat.Png, 100);
            using FileStream file = File.Create(path);
            png.SaveTo(file);
            return "done";
        });
    }
}
