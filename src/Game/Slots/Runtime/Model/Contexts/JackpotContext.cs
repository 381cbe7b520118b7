namespace Beaconry.Slots.Contexts;

/// <summary>A jackpot that grows with the server's time. The last three fields belong to the meter that shows it.</summary>
public sealed class JackpotContext(int level, ulong growPerSec, ulong startup, ulong progressive, long[] resetInterval, long startTime) : Context
{
    /// <summary>1 is the smallest.</summary>
    public int Level { get; private set; } = level;
    public ulong GrowPerSec { get; } = growPerSec;

    /// <summary>Seconds after which it falls back, in turn.</summary>
    public long[] ResetInterval { get; } = resetInterval;
    public long ResetTotal { get; } = resetInterval.Sum();
    public ulong Progressive { get; } = progressive;
    public ulong Startup { get; private set; } = startup;
    public long StartTime { get; private set; } = startTime;

    public ulong Coin { get; set; }
    public float timeCounter { get; set; }
    public float resetCounter { get; set; }

    public override void Clear()
    {
        base.Clear();
        (Level, Startup, StartTime) = (0, 0, 0);
    }
}
