namespace Beaconry.Server.Slots;

/// <summary>Amounts are coins at the smallest bet. It grows second by second and begins anew after each interval.</summary>
public sealed record Jackpot(ulong Startup, ulong GrowPerSecond, long Interval)
{
    public double Average => Startup + GrowPerSecond * (double)Interval / 2;
}

/// <summary>A player's jackpots at one machine, kept in the form in which the client's meters read them.</summary>
static class Jackpots
{
    // The meters run so many seconds behind the server.
    const long Delay = 3;

    public static msg.Context Start(Jackpot[] jackpots, long now)
    {
        msg.JackpotContexts contexts = new() { Now = now };
        for (int level = 1; level <= jackpots.Length; level++)
        {
            Jackpot jackpot = jackpots[level - 1];
            contexts.JackpotContext[level] = new()
            {
                Level = level, Startup = jackpot.Startup, GrowPerSec = jackpot.GrowPerSecond,
                StartTime = now - Delay, ResetIntervals = { jackpot.Interval },
            };
        }
        return new() { JackpotContexts = contexts };
    }

    /// <summary>The same jackpots with the start of their present interval: the meters are exact only over short times.</summary>
    public static msg.JackpotContexts At(long now, msg.JackpotContexts jackpots)
    {
        jackpots = jackpots.Clone();
        jackpots.Now = now;
        foreach (msg.JackpotContext jackpot in jackpots.JackpotContext.Values)
            jackpot.StartTime = now - Delay - Elapsed(jackpot, now);
        return jackpots;
    }

    /// <summary>Coins at the smallest bet, as the meters show them now.</summary>
    public static ulong Worth(msg.JackpotContext jackpot, long now) =>
        jackpot.Startup + jackpot.Progressive + (ulong)Elapsed(jackpot, now) * jackpot.GrowPerSec;

    public static void Won(msg.JackpotContext jackpot, long now) => jackpot.StartTime = now - Delay;

    static long Elapsed(msg.JackpotContext jackpot, long now) => Math.Max(0, now - jackpot.StartTime - Delay) % jackpot.ResetIntervals.Sum();
}
