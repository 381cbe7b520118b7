using System.Collections;

namespace Engine;

/// <summary>Pauses a routine for scaled seconds, at least one frame. It holds no time of its own: share it freely.</summary>
public sealed class Wait(float seconds)
{
    public float Seconds => seconds;
}

/// <summary>
/// Steps that run once a frame on a component, and end with its activity. They may yield null (the next frame),
/// a <see cref="Wait"/>, another enumerator, or a running routine.
/// </summary>
public sealed class Routine
{
    // Room for rounding: a wait of half a second is over after thirty frames of a sixtieth.
    const double Tolerance = 1e-4;

    readonly Stack<IEnumerator> levels = new();
    readonly IEnumerator steps;
    Routine? awaited;
    double until;
    long lastFrame = -1;
    bool stepping;

    internal Routine(Component host, IEnumerator steps)
    {
        Host = host;
        this.steps = steps;
        levels.Push(steps);
    }

    internal Component Host { get; }

    public bool IsRunning { get; private set; } = true;

    /// <summary>Ends it where it stands; also from inside its own steps.</summary>
    public void Stop()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        if (!stepping)
            LeaveLevels();
    }

    internal bool Runs(IEnumerator steps) => this.steps == steps;

    internal void Step(Clock clock)
    {
        if (lastFrame == clock.Frame || clock.Time < until - Tolerance || awaited is { IsRunning: true })
            return;
        lastFrame = clock.Frame;
        awaited = null;
        stepping = true;
        try
        {
            Advance(clock);
        }
        catch (Exception e)
        {
            IsRunning = false;
            Host.Game.Log.Exception(e, Host.Node);
        }
        stepping = false;
        if (!IsRunning)
            LeaveLevels();
    }

    void Advance(Clock clock)
    {
        while (IsRunning)
        {
            IEnumerator level = levels.Peek();
            if (!level.MoveNext())
            {
                levels.Pop();
                if (levels.Count == 0)
                    IsRunning = false;
                continue;
            }
            switch (level.Current)
            {
                case IEnumerator inner:
                    levels.Push(inner);
                    continue;
                case null:
                    return;
                case Wait wait:
                    until = clock.Time + wait.Seconds;
                    return;
                case Routine other:
                    awaited = other;
                    return;
                case object unknown:
                    throw new InvalidOperationException($"A routine can't wait for {unknown.GetType().Name}");
            }
        }
    }

    // Lets the steps' own "finally" and "using" run.
    void LeaveLevels()
    {
        while (levels.TryPop(out IEnumerator? level))
        {
            try
            {
                (level as IDisposable)?.Dispose();
            }
            catch (Exception e)
            {
                Host.Game.Log.Exception(e, Host.Node);
            }
        }
    }
}
