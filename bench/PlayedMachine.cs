using System.Diagnostics;
using Beaconry.Tests;

namespace Beaconry.Benchmark;

/// <summary>Lantern Wood, played without a window: what a frame of the real game costs before anything is drawn.</summary>
sealed class PlayedMachine : IDisposable
{
    readonly TestGame game = TestGame.AtMachine(coins: 50_000_000_000);
    readonly Guest guest;

    public PlayedMachine()
    {
        game.Host.ShowsPicture = true;
        guest = new(game, new Random(1));
        Spinning();
    }

    /// <summary>The median time of a frame and the mean of what it allocates.</summary>
    public readonly record struct Cost(double Milliseconds, long Bytes);

    public Cost AtRest()
    {
        game.Run(2);
        return Over(seconds: 5);
    }

    public Cost Spinning()
    {
        game.Force("none");
        game.Click("Spin");
        Cost cost = Over(seconds: 2);
        guest.Rest();
        return cost;
    }

    public Cost InMegaWin()
    {
        game.Force("mega");
        game.Click("Spin");
        game.RunUntil(() => game.Shows("View/Mega"), withinSeconds: 20);
        Cost cost = Over(seconds: 5);
        guest.Rest();
        return cost;
    }

    Cost Over(float seconds)
    {
        int frames = (int)(seconds / Stepping.Frame);
        var times = new List<double>(frames);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < frames; i++)
        {
            long start = Stopwatch.GetTimestamp();
            game.Game.Step(Stepping.Frame);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return new(Program.Median(times), (GC.GetAllocatedBytesForCurrentThread() - before) / frames);
    }

    /// <summary>Plays on, whatever the spins bring.</summary>
    /// <returns>Megabytes that are still in use afterwards.</returns>
    public long Play(int spins)
    {
        for (int i = 0; i < spins; i++)
        {
            guest.Spin();
            guest.Rest();
        }
        game.Lines.Clear();
        return GC.GetTotalMemory(forceFullCollection: true) >> 20;
    }

    public void Dispose() => game.Dispose();
}
