/*
 * Builds a slot machine's screen as a steady load for the benchmarks. On creates the canvas and
 * the component, and OnCreated starts all loads, whose callbacks count down in Arrive. The last
 * one calls Build, which creates the nodes and sets IsReady. Until then OnFrame does nothing;
 * afterwards it moves the reel cells and changes three labels on each frame.
 */
using System.Numerics;

namespace Beaconry.Benchmark;

/// <summary>About what a machine's window holds while it spins: 5 x 3 reels, 30 labels, 200 particles.</summary>
sealed class MachineScene : Component
{
    const float CellWidth = 252, CellHeight = 230;
    /// <summary>
    /// One row more than the three that the clipped reel area is high, so that a cell can wrap
    /// round while others fill the view.
    /// </summary>
    const int Rows = 4;

    static readonly string[] symbols = ["fox", "owl", "moon", "crown", "lantern", "letter-a", "letter-k", "letter-q"];

    readonly List<Node> cells = [];
    readonly List<Label> meters = [];
    string text = "";
    float rolled;
    ulong coins = 1_000_000_000;

    /// <summary>Turned on when all art is there.</summary>
    public bool IsReady { get; private set; }

    public static MachineScene On(Game game, int lettersEach)
    {
        game.Classes.Add(typeof(MachineScene).Assembly);
        var scene = new Node("Canvas").Add<Canvas>().Node.Add<MachineScene>();
        // Repeats more than enough and cuts: 5 letters give "8,250", 22 give
        // "8,250,8,250,8,250,8,25". Build reads the text, so it has to be set before the loads are
        // done.
        scene.text = string.Concat(Enumerable.Repeat("8,250,", lettersEach))[..lettersEach];
        return scene;
    }

    protected override void OnCreated()
    {
        string[] art = ["backdrop", "reels", .. symbols];
        var loads = art.Select(name => Game.Assets.Load<Sprite>($"machines/lantern-wood/art/{name}.svg")).ToList();
        loads.Add(Game.Assets.Load<Sprite>("art/well.svg"));
        loads.Add(Game.Assets.Load<Sprite>("art/glow.svg"));
        Loading<TextStyle> style = Game.Assets.Load<TextStyle>("styles/gold");
        // One more than the pictures, for the style; it is counted before any callback is
        // attached, so that none can reach zero early.
        int missing = loads.Count + 1;
        style.Done += _ => Arrive();
        loads.ForEach(load => load.Done += _ => Arrive());

        void Arrive()
        {
            // A failed picture is noticed only here, when everything has arrived: its missing
            // result throws with the load's error.
            if (--missing == 0)
                Build([.. loads.Select(load => load.Result ?? throw new InvalidDataException(load.Error))], style.Result!);
        }
    }

    void Build(Sprite[] art, TextStyle gold)
    {
        Put(art[0], new(0, 0), new(2436, 1125), Node);
        Node reels = new("Reels", Node) { Size = new(5 * CellWidth, 3 * CellHeight) };
        reels.Add<ClipBox>();
        // Symbols start at art[2], behind backdrop and reels: reel 4, row 3 gives 15 % 8 = 7 and
        // so art[9]. Cells are added reel by reel, and OnFrame relies on that order when it takes
        // i % Rows as the row.
        for (int reel = 0; reel < 5; reel++)
            for (int row = 0; row < Rows; row++)
                cells.Add(Put(art[2 + (reel * 3 + row) % symbols.Length], new((reel - 2) * CellWidth, 0), new(248), reels));
        for (int i = 0; i < 30; i++)
        {
            Vector2 at = new(i % 10 * 240 - 1080, i / 10 * 90 - 540);
            Put(art[^2], at, new(230, 76), Node).Get<Picture>()!.Corners = new(44, 0, 44, 0);
            Label label = new Node("Meter", Node) { AnchoredPosition = at, Size = new(220, 70) }.Add<Label>();
            (label.Style, label.FontSize, label.Text) = (gold, 40, text);
            meters.Add(label);
        }
        // Rate times Life, 50 * 4, comes to just the 200 of Max, so the number of particles stays
        // near its limit.
        Particles fireflies = new Node("Fireflies", Node).Add<Particles>();
        (fireflies.Sprite, fireflies.Additive, fireflies.Area, fireflies.Ahead) = (art[^1], true, new(2400, 1100), 5);
        (fireflies.Rate, fireflies.Life, fireflies.Size, fireflies.Max) = (50, 4, 30, 200);
        IsReady = true;
    }

    static Node Put(Sprite sprite, Vector2 at, Vector2 size, Node parent)
    {
        Node node = new("Picture", parent) { AnchoredPosition = at, Size = size };
        node.Add<Picture>().Sprite = sprite;
        return node;
    }

    protected override void OnFrame()
    {
        if (!IsReady)
            return;
        rolled += Game.Clock.Delta * 3000;
        for (int i = 0; i < cells.Count; i++)
        {
            // Wraps after four cells, 920 units, and runs downwards from 345. With rolled at 800,
            // row 1 has (800 + 230) % 920 = 110 and stands at 235.
            float height = (rolled + i % Rows * CellHeight) % (Rows * CellHeight);
            cells[i].AnchoredPosition = new(cells[i].AnchoredPosition.X, 1.5f * CellHeight - height);
        }
        // Three numbers roll, as balance, win and jackpot do.
        coins += 12_345;
        // Labels 0, 10 and 20, the first of each line; the others keep their text.
        for (int i = 0; i < 3; i++)
            meters[i * 10].SetNumber(coins);
    }
}
