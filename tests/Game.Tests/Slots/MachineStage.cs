using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using Beaconry.Tests;

namespace Beaconry.Slots.Tests;

/// <summary>Lantern Wood with strips and replies of the test's own, and nobody around it but a stand-in.</summary>
sealed class MachineStage : IDisposable
{
    public const int FirstStrip = 100, StripLength = 41;

    /// <param name="entered">Adds to what the server says when the machine is entered.</param>
    public MachineStage(Action<msg.ThemeEntryResponse>? entered = null)
    {
        // What is asked stays unsent: the test answers.
        NetworkManager.Instance.Enabled = false;
        var entry = new msg.ThemeEntryResponse { Status = new() { BetMultiplier = 1 }, Config = new() { MinBet = 100, BetMultipliers = { 1 } } };
        for (int reel = 0; reel < 5; reel++)
        {
            entry.Config.NormalStrips.Add(FirstStrip + reel);
            entry.Config.FreeStrips.Add(FirstStrip + reel);
            entry.Config.ReelStripMap.Add(new msg.ReelStripMap
            {
                ReelId = FirstStrip + reel, InitialStop = reel, Reel = { Enumerable.Range(0, StripLength).Select(place => place * (reel + 3) * 5 % 11) },
            });
        }
        entered?.Invoke(entry);
        Services.slotService.CurThemeTable = new() { ID = 60001 };
        Hear(Protocol.GateWay_ThemeEntry, entry);

        Machine = (SlotsWindow)Game.Open("machines/lantern-wood/machine");
        (ISlotsToApp app, Hud) = FakeHud.Make();
        Machine.Init(app);
        RunToIdle();
    }

    public TestGame Game { get; } = new();
    public SlotsWindow Machine { get; }
    public FakeHud Hud { get; }
    public StageController Base => Machine.stageCtrls[Stage.Base];
    public GraphRunner Graph => Base.fsmOwner;
    public ReelsController Controller => Base.reelsController!;
    public List<Reel> Reels => Controller.reelMatrix.reels;

    public void Dispose() => Game.Dispose();

    static void Hear(Proto route, Google.Protobuf.IMessage reply) => GlobalDispatcher.DispatchNetEvent(new(route, reply));

    public List<int> StripOf(int reel) => Services.slotService.SlotsTable.ReelStripMap[FirstStrip + reel].ReelStrips;
    public int At(int reel, int place) => StripOf(reel)[(place + StripLength) % StripLength];

    /// <summary>Presses spin and plays on to the frame in which the reels start.</summary>
    public void Press()
    {
        Hud.Press();
        Game.RunUntil(() => Graph.State == "Spin");
    }

    /// <summary>The server's answer, as it would show the strips at these stops.</summary>
    public void Answer(params int[] stops)
    {
        var record = new msg.SpinRecord { Window = new(), ReelStripsInfo = { Stops(stops) } };
        for (int reel = 0; reel < stops.Length; reel++)
            record.Window.ReelsInfo.Add(new msg.ReelInfo { Symbols = { Enumerable.Range(0, 3).Select(row => new msg.SymbolInfo { SymbolID = At(reel, stops[reel] + row) }) } });
        Hear(Protocol.GateWay_Spin, new msg.SpinResponse { SpinRecord = { record }, NextStage = msg.ThemeStage.Types.Stage.Base });
    }

    public static IEnumerable<msg.ReelStripInfo> Stops(params int[] stops) =>
        stops.Select((stop, reel) => new msg.ReelStripInfo { ID = FirstStrip + reel, Stop = stop });

    public void RunToIdle() => Game.RunUntil(() => Graph.State == "Idle", withinSeconds: 60);

    /// <summary>Lets a task of the base game run to its end, in place of the machine's graph.</summary>
    public void Run(GraphAction task, GraphRunner? on = null)
    {
        Start(task, on);
        Game.RunUntil(() => (on ?? Graph).State == "Done");
    }

    public void Start(GraphAction task, GraphRunner? on = null)
    {
        GraphRunner runner = on ?? Graph;
        var graph = new Graph { Name = task.GetType().Name };
        graph.State("Run").Do(() => task).Go("Done");
        graph.State("Done").Do(() => new FSMPause());
        runner.Enabled = false;
        (runner.Graph, runner.Enabled) = (graph, true);
    }
}
