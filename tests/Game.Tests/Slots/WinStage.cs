/*
 * Drives a real slots window without its machine scene, so that tests can hand it server replies
 * and watch wins being shown. The constructor wires the window, a stage, the reels and a fake hud
 * by hand, initialises the window and feeds it a theme entry through the global dispatcher. A test
 * then calls Spun to set the symbols and deliver the outcome, and Start to run one task on the
 * stage's graph. Run moves the game's time on, while State, Light and Winning read back what is to
 * be seen. Spun comes first when the task depends on the outcome.
 */
using Beaconry.Slots;
using Beaconry.Slots.Runtime;
using Beaconry.Slots.Tests;
using Beaconry.Ui;
using StageName = Beaconry.Slots.Entities.Stage;

namespace Beaconry.Tests.Slots;

/// <summary>Five reels at rest on which wins are presented, task by task, as if a server had sent them.</summary>
public sealed class WinStage : IDisposable
{
    readonly TestGame game = new();

    public WinStage()
    {
        Game = game.Game;
        SymbolAssetSet symbols = Load<SymbolAssetSet>("machines/lantern-wood/symbols");
        // The root stays inactive while components are added and their fields filled, and is
        // activated only when the whole tree is wired. Activated earlier, components would start
        // with their references still missing.
        Node root = new("Machine", GameCenter.UIManager.GetLayer(UILayer.Scene)) { Active = false };
        Window = root.Add<SlotsWindow>();
        Speaker speaker = root.Add<Speaker>();
        Window.symbolAssetSet = symbols;
        Window.pool = new Node("Pool", root).Add<GameObjectPool>();
        Window.popUpController = new Node("Popups", root).Add<PopUpController>();
        (Window.rollupController = root.Add<RollupController>()).AudioSource = speaker;
        (Window.oneShot = root.Add<OneShot>()).audioSource = new Node("OneShot", root).Add<Speaker>();

        Node stage = new("Base", root);
        Node reels = Load<Node>("machines/reels").Clone(stage);
        Stage = stage.Add<StageController>();
        (Stage.fsmOwner, Stage.view, Stage.reelsController) = (stage.Add<GraphRunner>(), reels, reels.Get<ReelsController>());
        Stage.slotsSettings = new() { reelsSettings = new() { reelSymbolFadeCol = Dark } };
        (Stage.music = stage.Add<Music>()).audioSource = new Node("Music", stage).Add<Speaker>();
        Window.stageCtrls[StageName.Base] = Stage;
        Window.lineOutComeDrawer = Load<Node>("machines/payline").Clone(reels.Find("Line")).Get<LineOutComeDrawer>();
        Window.audioSettings = new() { StageSettings = { [StageName.Base] = Sounds } };

        (ISlotsToApp app, Hud) = FakeHud.Make();
        // The graph runner is off before the root becomes active, so no graph runs until Start has
        // given it one.
        Stage.fsmOwner.Enabled = false;
        root.Active = true;
        Window.Init(app);
        Enter();
    }

    public static Color Dark { get; } = new(0.4f, 0.4f, 0.4f);

    public Game Game { get; }
    public SlotsWindow Window { get; }
    public StageController Stage { get; }
    public ReelsController Reels => Stage.reelsController!;
    public StageAudioSettings Sounds { get; } = new();
    public FakeHud Hud { get; }
    /// <summary>
    /// The same list that the game fills. A test that provokes an error has to remove it from here,
    /// or Dispose throws.
    /// </summary>
    public List<string> Errors => game.Errors;

    /// <summary>A dialog with a number and a button, among the machine's own.</summary>
    public SimpleFeaturePopup Dialog() =>
        Load<Node>("machines/lantern-wood/popups").Clone(Window.popUpController.Node).Find("Enter")!.Get<SimpleFeaturePopup>()!;

    /// <summary>
    /// Loading needs frames to pass, so the game is played until the load is done. A load that ends
    /// without a result throws with its own error.
    /// </summary>
    public T Load<T>(string address) where T : class
    {
        Loading<T> load = game.Game.Assets.Load<T>(address);
        game.RunUntil(() => load.IsDone);
        return load.Result ?? throw new InvalidOperationException(load.Error);
    }

    /// <summary>
    /// Sends the theme entry that a spin relies on. Each line gives one row per reel: [1, 0, 0, 0,
    /// 1] passes through row 1 on the outer reels and row 0 between them. These three lines must
    /// agree with the cells spelled out in Line, which names them by index.
    /// </summary>
    void Enter()
    {
        Services.slotService.CurThemeTable = new() { ID = 60001 };
        var lines = new msg.LineMap();
        foreach (int[] rows in new int[][] { [1, 1, 1, 1, 1], [1, 0, 0, 0, 1], [2, 1, 0, 1, 2] })
            lines.Lines.Add(new msg.Lines { Line = { rows } });
        Hear(Protocol.GateWay_ThemeEntry, new msg.ThemeEntryResponse { Status = new() { BetMultiplier = 1 }, Config = new() { MinBet = 100, BetMultipliers = { 1 }, LineDatas = { lines } } });
    }

    static void Hear(Net.Proto route, Google.Protobuf.IMessage reply) => GlobalDispatcher.DispatchNetEvent(new(route, reply));

    /// <summary>Lays out the symbols, row by row, and has the server send these records.</summary>
    public void Spun(string symbols, params ReadOnlySpan<msg.SpinRecord> records)
    {
        string[] ids = symbols.Split(' ');
        foreach (Reel reel in Reels.reelMatrix.reels)
        {
            // The text runs row by row with five symbols to a row, so segment 1 of reel 3 takes
            // entry 1 * 5 + 3 = 8. At least fifteen ids are needed for three rows. Segments out of
            // sight get symbol 5, whatever the text says.
            foreach (Segment segment in reel.segments)
                segment.ChangeSymbolTo(Window, segment.IsVisible ? int.Parse(ids[segment.segIndex * 5 + reel.reelIndex]) : 5);
        }
        var reply = new msg.SpinResponse { NextStage = msg.ThemeStage.Types.Stage.Base, ServerTime = Services.ServerTime };
        foreach (msg.SpinRecord record in records)
        {
            reply.SpinRecord.Add(record);
            // The total is the sum of the records' wins, so a test can't send a total that
            // disagrees with them.
            reply.Win += record.Win;
        }
        Hear(Protocol.GateWay_Spin, reply);
    }

    public static msg.Outcome Line(int line, int ofAKind, ulong win = 100) => new()
    {
        LinesOutcomes = new() { LinesOutcome = { new msg.LinesOutcome { LineID = line, OfAKind = ofAKind, Win = win, SymbolID = 1, Involved = Cells(line switch { 0 => "01 11 21 31 41", 1 => "01 10 20 30 41", _ => "02 11 20 31 42" }, ofAKind) } } },
    };

    /// <summary>"30" is reel 3, row 0.</summary>
    public static msg.CoordinateArray Cells(string cells, int count = int.MaxValue) =>
        new() { Array = { cells.Split(' ').Take(count).Select(cell => new msg.Coordinate { X = (uint)(cell[0] - '0'), Y = (uint)(cell[1] - '0') }) } };

    /// <summary>Starts a task as the only one of the stage's graph.</summary>
    public T Start<T>(T task) where T : GraphAction
    {
        var graph = new Graph();
        // The conditional way out stands before the unconditional one, so that a failed task ends
        // in "Failed" and any other finish in "Done". State tells the two apart.
        graph.State("Task").Do(() => task).Go("Failed", When.Failed).Go("Done");
        graph.State("Done");
        graph.State("Failed");
        // The runner is switched off while its graph is replaced, and switching it on again starts
        // the new one.
        Stage.fsmOwner.Enabled = false;
        Stage.fsmOwner.Graph = graph;
        Stage.fsmOwner.Enabled = true;
        // A moment of play lets the graph enter the task, so the caller gets one that is already
        // under way.
        Run(0.02f);
        return task;
    }

    public string? State => Stage.fsmOwner.State;
    public void Run(float seconds) => game.Run(seconds);

    /// <summary>The window, row by row: a symbol that is dimmed is a dot, one that is not shows its id.</summary>
    public string Light => string.Join(" | ", Enumerable.Range(0, 3).Select(row => string.Join(' ', Reels.reelMatrix.reels.Select(reel =>
        Reels.GetSymbol(reel.reelIndex, row) is { } symbol && symbol.skeletonGraphic.Color == Color.White ? $"{symbol.id}" : "."))));

    /// <summary>What plays its win animation, as reel and row.</summary>
    public string Winning => string.Join(' ', from reel in Reels.reelMatrix.reels
                                              from row in Enumerable.Range(0, 3)
                                              where Reels.GetSymbol(reel.reelIndex, row)!.skeletonGraphic.Current()?.Animation.Name == "Win"
                                              select $"{reel.reelIndex}{row}");

    public void Dispose() => game.Dispose();
}
