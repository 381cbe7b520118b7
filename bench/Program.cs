using System.Diagnostics;
using Beaconry.Desktop;
using Beaconry.Server.Slots;
using Beaconry.Tests;

namespace Beaconry.Benchmark;

/// <summary>
/// dotnet run -c Release --project bench [drawing] [frame] [play] [slots] [start]: compares the game with its own bounds in one run.
/// "soak" plays 10,000 spins over a bad line, which takes minutes and is done only when named; a seed may follow it.
/// Ends with 1 when a figure misses its bound. The drawing and start figures need a screen.
/// </summary>
static class Program
{
    static int missed;

    static int Main(string[] args)
    {
        bool Asked(string name) => args.Length == 0 || args.Contains(name);
        if (Asked("frame"))
            MeasureFrame();
        if (Asked("play"))
            MeasurePlay();
        if (Asked("slots"))
            MeasureSlots();
        if (Asked("start"))
            MeasureStart();
        if (Asked("drawing"))
            MeasureDrawing();
        if (args.Contains("soak"))
            MeasureSoak(seed: int.TryParse(args.Last(), out int seed) ? seed : 1);
        return Math.Min(missed, 1);
    }

    public static double Median(IEnumerable<double> values) => values.Order().ToList() is var sorted ? sorted[sorted.Count / 2] : 0;

    static void Say(string name, string result, bool holds, string bound)
    {
        if (!holds)
            missed++;
        Console.WriteLine($"{name,-8} {(holds ? "ok    " : "MISSED")} {result} ({bound})");
    }

    static void MeasureDrawing()
    {
        string data = Directory.CreateTempSubdirectory("beaconry-bench").FullName;
        using var window = new DrawingWindow(Options.Read(["--silent", "--size", "1218x562", "--data", data]));
        window.Run();
        Say("drawing", window.Result, window.Ratio >= 0.9, "at least 0.9 of the sprite batch's rate");
        Directory.Delete(data, true);
    }

    static void MeasureFrame()
    {
        using var game = new Game(new HeadlessHost { ShowsPicture = true }, Options.Read([]).ContentFolder, seed: 1);
        MachineScene scene = MachineScene.On(game, lettersEach: 5);
        game.RunUntil(() => scene.IsReady);
        game.Run(20);

        var times = new List<double>(1000);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++)
        {
            long start = Stopwatch.GetTimestamp();
            game.Step(Stepping.Frame);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        long allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        double median = Median(times);
        Say("frame", FormattableString.Invariant($"{median:0.000} ms median, {allocated} bytes allocated in 1000 frames"),
            median < 2 && allocated == 0, "under 2 ms and nothing allocated");
    }

    static void MeasurePlay()
    {
        using var game = new Game(new HeadlessHost(), Options.Read([]).ContentFolder, seed: 1);
        MachineScene scene = MachineScene.On(game, lettersEach: 5);
        game.RunUntil(() => scene.IsReady);
        game.Run(20);

        const float Seconds = 600;
        long start = Stopwatch.GetTimestamp();
        game.Run(Seconds);
        double speed = Seconds / Stopwatch.GetElapsedTime(start).TotalSeconds;
        Say("play", FormattableString.Invariant($"{speed:0} times real time"), speed >= 300, "at least 300");
    }

    static void MeasureSlots()
    {
        const int Spins = 5_000_000;
        foreach (LineGame machine in SlotHouse.LineGames)
        {
            long start = Stopwatch.GetTimestamp();
            Simulation played = new Simulation(machine).Play(Spins, seed: 1);
            double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
            double Percent(double bets) => 100 * bets / Spins;

            Say("slots", FormattableString.Invariant($"{machine.Table.Name} returns {Percent(played.Won):0.0} ± {100 * played.Uncertainty:0.0} %"),
                played.Return is >= 0.92 and <= 0.96, "92 to 96 %");
            Console.WriteLine(FormattableString.Invariant($"""
                         of it lines {Percent(played.FromLines):0.0}, free spins {Percent(played.FromFreeSpins):0.0}, picks {Percent(played.FromPicks):0.0}, jackpots {Percent(played.FromJackpots):0.0}
                         a win every {1 / played.HitRate:0.0} spins, free spins every {Spins / played.FreeSpinRounds}, a pick bonus every {Spins / played.PickRounds}
                         volatility {played.Volatility:0.0}; {string.Join(", ", played.BigWins.Select(win => $"{win.Key} bets every {Spins / Math.Max(1, win.Value)}"))}; largest {played.Largest:0}
                         {Spins / seconds / 1e6:0.0} million spins a second
                """));
        }
    }

    static void MeasureSoak(int seed)
    {
        using Soak soak = new(seed);
        long start = Stopwatch.GetTimestamp(), first = 0, last = 0;
        for (int spins = 1000; spins <= 10_000; spins += 1000)
        {
            soak.PlayTo(spins);
            last = GC.GetTotalMemory(forceFullCollection: true) >> 20;
            first = first == 0 ? last : first;
            Console.WriteLine(FormattableString.Invariant(
                $"         {soak.Spins} spins, {soak.Troubles} troubles, level {soak.Level}, {last} MB, {soak.Spins / Stopwatch.GetElapsedTime(start).TotalSeconds:0} spins a second"));
        }
        Say("soak", $"{last} MB after {soak.Spins} spins, {first} MB after the first thousand", last < first + 10, "at most 10 MB more");
    }

    static void MeasureStart()
    {
        string data = Directory.CreateTempSubdirectory("beaconry-bench").FullName;
        string play = Path.Combine(Options.Read([]).ContentFolder, "..", "play");
        List<double> pictures = [], lobbies = [];
        for (int i = 0; i < 5; i++)
        {
            long start = Stopwatch.GetTimestamp();
            using Process process = Process.Start(new ProcessStartInfo(play, ["--probe", "--silent", "--data", data])
                { RedirectStandardInput = true, RedirectStandardOutput = true })!;
            double SecondsUntil(string answer)
            {
                while (process.StandardOutput.ReadLine() is { } line && line != answer)
                {
                }
                return Stopwatch.GetElapsedTime(start).TotalSeconds;
            }

            double picture = SecondsUntil("ready");
            process.StandardInput.WriteLine("wait Preloading 20");
            SecondsUntil("done");
            process.StandardInput.WriteLine("gone Preloading 20");
            double lobby = SecondsUntil("done");
            process.StandardInput.WriteLine("quit");
            process.WaitForExit(10_000);

            // The first start may have to build the game.
            if (i > 0)
            {
                pictures.Add(picture);
                lobbies.Add(lobby);
            }
        }
        Say("start", FormattableString.Invariant($"{Median(pictures):0.00} s from ./play to the first drawn frame"), Median(pictures) < 2, "under 2 s");
        Say("login", FormattableString.Invariant($"{Median(lobbies):0.00} s from ./play to the lobby, logged in"), Median(lobbies) < 4, "under 4 s");
        Directory.Delete(data, true);
    }
}
