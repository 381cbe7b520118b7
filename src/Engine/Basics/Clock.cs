namespace Engine;

/// <summary>
/// The game's time. It only moves while the game steps, so time-outs and timers made from it
/// (it is a <see cref="TimeProvider"/>) hold in a headless test that plays an hour in a second.
/// </summary>
public sealed class Clock : TimeProvider
{
    readonly Func<DateTime> utcNow;
    readonly Lock gate = new();
    readonly List<GameTimer> timers = [];

    internal Clock(Func<DateTime> utcNow) => this.utcNow = utcNow;

    /// <summary>Number of the current frame; the first is 1.</summary>
    public long Frame { get; private set; }

    /// <summary>Seconds since the last frame, scaled and not.</summary>
    public float Delta { get; private set; }
    public float UnscaledDelta { get; private set; }

    /// <summary>How fast the game runs: 1 is real speed, 0 stands still.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Scaled seconds of play so far.</summary>
    public double Time { get; private set; }

    /// <summary>Unscaled seconds since the start.</summary>
    public double SinceStart { get; private set; }

    public DateTime Now => utcNow().ToLocalTime();
    public DateTime UtcNow => utcNow();

    internal void Advance(float seconds)
    {
        Frame++;
        UnscaledDelta = Math.Clamp(seconds, 0, 0.1f);
        Delta = UnscaledDelta * Scale;
        Time += Delta;
        SinceStart += seconds;
        FireTimers();
    }

    public override DateTimeOffset GetUtcNow() => new(DateTime.SpecifyKind(utcNow(), DateTimeKind.Utc));

    public override long GetTimestamp() => (long)(SinceStart * TimeSpan.TicksPerSecond);

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new GameTimer(this, () => callback(state));
        timer.Change(dueTime, period);
        return timer;
    }

    void FireTimers()
    {
        List<GameTimer>? due = null;
        lock (gate)
        {
            foreach (GameTimer timer in timers)
            {
                if (timer.Due <= SinceStart)
                    (due ??= []).Add(timer);
            }
            if (due == null)
                return;
            foreach (GameTimer timer in due)
            {
                if (timer.Period > 0)
                    timer.Due = SinceStart + timer.Period;
                else
                    timers.Remove(timer);
            }
        }
        foreach (GameTimer timer in due)
            timer.Call();
    }

    sealed class GameTimer(Clock clock, Action call) : ITimer
    {
        public Action Call => call;
        public double Due, Period;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (clock.gate)
            {
                clock.timers.Remove(this);
                if (dueTime == Timeout.InfiniteTimeSpan)
                    return true;
                Due = clock.SinceStart + dueTime.TotalSeconds;
                Period = period == Timeout.InfiniteTimeSpan ? 0 : period.TotalSeconds;
                clock.timers.Add(this);
                return true;
            }
        }

        public void Dispose()
        {
            lock (clock.gate)
                clock.timers.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
