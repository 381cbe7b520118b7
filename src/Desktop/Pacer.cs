using System.Diagnostics;

namespace Beaconry.Desktop;

/// <summary>Holds the game at 60 frames a second at most, on a display of any rate.</summary>
sealed class Pacer
{
    const double Frame = 1 / 60.0, Tolerance = 0.002;

    // Sleeping is only exact to about a millisecond.
    const double Awake = 0.0015;

    readonly Stopwatch watch = Stopwatch.StartNew();
    double due, last;

    public void Wait()
    {
        due += Frame;
        double now = watch.Elapsed.TotalSeconds;
        if (due < now)
            due = now;
        while (due - watch.Elapsed.TotalSeconds > Awake)
            Thread.Sleep(1);
        while (watch.Elapsed.TotalSeconds < due)
            Thread.SpinWait(20);
    }

    /// <summary>Seconds since the last call; exactly a frame when it was nearly one, so that motion doesn't shiver.</summary>
    public float Elapsed()
    {
        double now = watch.Elapsed.TotalSeconds, seconds = now - last;
        last = now;
        return (float)(Math.Abs(seconds - Frame) < Tolerance ? Frame : seconds);
    }
}
