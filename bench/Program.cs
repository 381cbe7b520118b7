/*
 * Runs the measurements that the arguments name and prints their figures. The Measure methods
 * prepare what they measure, let it warm up where first runs would distort the figure, and hand
 * the result to Say together with whether its bound holds. Say counts the misses in missed, from
 * which Main makes the exit code; Tell prints figures that have no bound. The measurements run one
 * after another on the same thread, as several of them read that thread's allocations.
 */
using System.Diagnostics;
using Beaconry.Desktop;
using Beaconry.Server.Slots;
using Beaconry.Tests;

namespace Beaconry.Benchmark;

/// <summary>
/// dotnet run -c Release --project bench [frame] [play] [machine] [slots] [start] [drawing]: measures the game and
/// compares it with its own bounds, where there are some that hold on any machine.
/// "soak" plays 10,000 spins over a bad line, which takes minutes and is done only when named; a seed may follow it.
/// Ends with 1 when a figure misses its bound. The start and drawing figures need a screen.
/// </summary>
static class Program
{
    /// <summary>
    /// Grows by one for each figure out of bounds, so one measurement can add several.
    /// </summary>
    static int missed;

    static int Main(string[] args)
    {
        // Without arguments everything asked for in this way runs; the soak looks into args itself
        // and so stays out.
        bool Asked(string name) => args.Length == 0 || args.Contains(name);
        if (Asked("frame"))
            MeasureFrame();
        if (Asked("play"))
            MeasurePlay();
        if (Asked("machine"))
            MeasureMachine();
        if (Asked("slots"))
            MeasureSlots();
        if (Asked("start"))
            MeasureStart();
        if (Asked("drawing"))
            MeasureDrawing();
        // Only the last argument can be the seed: "soak 7" plays with 7, "soak" alone with 1.
        if (args.Contains("soak"))
            MeasureSoak(seed: int.TryParse(args.Last(), out int seed) ? seed : 1);
        return Math.Min(missed, 1);
    }

    /// <summary>
    /// Takes the upper of the two middle values when their number is even: 1, 2, 3, 4 gives 3.
    /// There must be at least one value.
    /// </summary>
    public static double Median(IEnumerable<double> values) => values.Order().ToList() is var sorted ? sorted[sorted.Count / 2] : 0;

    static void Say(string name, string result, bool holds, string bound)
    {
        if (!holds)
            missed++;
        Console.WriteLine($"{name,-11} {(holds ? "ok    " : "MISSED")} {result} ({bound})");
    }

    /// <summary>A figure that depends on the machine too much for a bound.</summary>
    static void Tell(string name, string result) => Console.WriteLine($"{name,-18} {result}");

    static void MeasureDrawing()
    {
        // A fresh folder keeps the player's own data out of the measurement; it is deleted at the
        // end.
        string data = Directory.CreateTempSubdirectory("beaconry-bench").FullName;
        using var window = new DrawingWindow(Options.Read(["--silent", "--size", "1218x562", "--data", data]));
        window.Run();
        // Run has returned by now, which means that the window has set Ratio and Result.
        Say("drawing", window.Result, window.Ratio >= 0.9, "at least 0.9 of the sprite batch's rate");
        Directory.Delete(data, true);
    }

    static void MeasureFrame()
    {
        using var game = new Game(new HeadlessHost { ShowsPicture = true }, Options.Read([]).ContentFolder, seed: 1);
        MachineScene scene = MachineScene.On(game, lettersEach: 5);
        game.RunUntil(() => scene.IsReady);
        // Twenty seconds of play let code be compiled and buffers grow, which would otherwise
        // count as time and allocations below.
        game.Run(20);

        // Given its full capacity before the allocation count starts, as a list that grows would
        // spoil the zero that is asked for.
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
        // The bound on memory is exact: a single object allocated in any of the 1000 frames is a
        // miss.
        Say("frame", FormattableString.Invariant($"{median:0.000} ms median, {allocated} bytes allocated in 1000 frames"),
            median < 2 && allocated == 0, "under 2 ms and nothing allocated");
    }

    /// <summary>
    /// Uses the same scene as MeasureFrame but leaves ShowsPicture unset, and times one long run in
    /// place of single frames. Ten minutes of play must pass within two seconds to reach 300.
    /// </summary>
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
            // Turns a sum counted in bets into percent of what was staked, one bet a spin:
            // 4,750,000 over 5,000,000 spins is 95.
            double Percent(double bets) => 100 * bets / Spins;

            // Judged for each machine by itself, so two machines out of range count as two misses.
            Say("slots", FormattableString.Invariant($"{machine.Table.Name} returns {Percent(played.Won):0.0} ± {100 * played.Uncertainty:0.0} %"),
                played.Return is >= 0.92 and <= 0.96, "92 to 96 %");
            // For the big wins, Math.Max keeps a size that never came up from dividing by zero; it
            // then shows as one in all 5,000,000 spins.
            Console.WriteLine(FormattableString.Invariant($"""
                         of it lines {Percent(played.FromLines):0.0}, free spins {Percent(played.FromFreeSpins):0.0}, picks {Percent(played.FromPicks):0.0}, jackpots {Percent(played.FromJackpots):0.0}
                         a win every {1 / played.HitRate:0.0} spins, free spins every {Spins / played.FreeSpinRounds}, a pick bonus every {Spins / played.PickRounds}
                         volatility {played.Volatility:0.0}; {string.Join(", ", played.BigWins.Select(win => $"{win.Key} bets every {Spins / Math.Max(1, win.Value)}"))}; largest {played.Largest:0}
                         {Spins / seconds / 1e6:0.0} million spins a second
                """));
        }
    }

    /// <summary>
    /// Plays in steps of a thousand spins and looks at whether memory in use keeps growing. The
    /// figure after the first step is the base, since by then what is loaded once is mostly there.
    /// </summary>
    static void MeasureSoak(int seed)
    {
        using Soak soak = new(seed);
        long start = Stopwatch.GetTimestamp(), first = 0, last = 0;
        for (int spins = 1000; spins <= 10_000; spins += 1000)
        {
            // PlayTo is given the running total, not the number of spins to add.
            soak.PlayTo(spins);
            // The forced collection leaves only what is still referenced; the shift turns bytes
            // into whole megabytes, rounded down.
            last = GC.GetTotalMemory(forceFullCollection: true) >> 20;
            // Zero stands for not yet measured, so only the first step sets the base.
            first = first == 0 ? last : first;
            Console.WriteLine(FormattableString.Invariant(
                $"         {soak.Spins} spins, {soak.Troubles} troubles, level {soak.Level}, {last} MB, {soak.Spins / Stopwatch.GetElapsedTime(start).TotalSeconds:0} spins a second"));
        }
        Say("soak", $"{last} MB after {soak.Spins} spins, {first} MB after the first thousand", last < first + 3, "at most 3 MB more");
    }

    /// <summary>
    /// Plays one machine without a window through all its measurements, so the order matters: warm
    /// up, cost of single frames, then the long run for memory.
    /// </summary>
    static void MeasureMachine()
    {
        using var machine = new PlayedMachine();
        // By then the code is compiled as well as it will be.
        long fresh = machine.Play(spins: 50);
        // The cost is thrown away; this only gets the code of a mega win compiled before it is
        // measured.
        machine.InMegaWin();
        void SayCost(string name, PlayedMachine.Cost cost, bool holds, string bound) =>
            Say(name, FormattableString.Invariant($"{cost.Milliseconds:0.000} ms median, {cost.Bytes} bytes a frame"), holds, bound);

        // Evaluated from left to right on the same game; both spins end with the guest at rest, so
        // the next begins from there.
        PlayedMachine.Cost rest = machine.AtRest(), spinning = machine.Spinning(), win = machine.InMegaWin();
        // Only the game at rest has a bound on allocations; a spin or a win is held to its time
        // alone.
        SayCost("at rest", rest, rest is { Milliseconds: < 2, Bytes: < 500 }, "under 2 ms and 500 bytes");
        SayCost("spinning", spinning, spinning.Milliseconds < 2, "under 2 ms");
        SayCost("mega win", win, win.Milliseconds < 2, "under 2 ms");

        long start = Stopwatch.GetTimestamp();
        // Play ends with a full collection, as it did for the fresh figure, so the two can be
        // compared.
        long old = machine.Play(spins: 1000);
        double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        Say("memory", FormattableString.Invariant($"{old} MB in use after 1,000 more spins, {fresh} MB before; {1000 / seconds:0} spins a second"),
            old < fresh + 10, "at most 10 MB more");
    }

    /// <summary>
    /// Starts the real game as a process again and again on one data folder. The first start is not
    /// counted, as it fills that folder with what later starts find there.
    /// </summary>
    static void MeasureStart()
    {
        string data = Directory.CreateTempSubdirectory("beaconry-bench").FullName;
        // The first start may have to build the game, and draws all art.
        using (StartedGame first = new(data))
            first.EnterMachine();

        List<double> frames = [], logins = [], lobbies = [], machines = [], open = [], small = [], large = [];
        // Each start is disposed before the next begins, so that two games never run side by side.
        // Of five values the median is the third, which one slow start cannot move.
        for (int i = 0; i < 5; i++)
        {
            using var game = new StartedGame(data);
            frames.Add(game.FirstFrame);
            logins.Add(game.Login);
            lobbies.Add(game.Lobby);
            // Has to be read before EnterMachine, as it stands for the lobby alone.
            small.Add(game.Megabytes);
            (double ready, double away) = game.EnterMachine();
            machines.Add(ready);
            open.Add(away);
            large.Add(game.Megabytes);
        }
        // Prints the median and judges the same median, so the line shown and the verdict agree.
        void SaySeconds(string name, List<double> seconds, string what, double most) =>
            Say(name, FormattableString.Invariant($"{Median(seconds):0.00} s {what}"), Median(seconds) < most, FormattableString.Invariant($"under {most} s"));

        SaySeconds("first frame", frames, "from ./play", most: 2);
        SaySeconds("enter", machines, "from the press on a machine until it is ready", most: 1);
        Tell("curtain", FormattableString.Invariant($"{Median(open):0.00} s until all of it is to be seen"));
        Tell("login", FormattableString.Invariant($"{Median(logins):0.00} s from ./play, behind the greeting"));
        Tell("lobby", FormattableString.Invariant($"{Median(lobbies):0.00} s from ./play, the greeting included"));
        Tell("process", $"{Median(small)} MB in the lobby, {Median(large)} MB in a machine");
        Directory.Delete(data, true);
    }
}
