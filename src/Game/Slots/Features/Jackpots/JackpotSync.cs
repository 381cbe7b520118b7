using Beaconry.Slots.Contexts;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>
/// The clock of a machine's jackpots. They grow by the server's time and fall back in turns; the server alone decides
/// when one is won.
/// </summary>
public sealed class JackpotSync : Component
{
    SlotsWindow _slotsWindow = null!;

    /// <summary>That of the running machine; none between two.</summary>
    public static JackpotSync? self => Live<JackpotSync>.One;

    /// <summary>From the smallest jackpot to the largest, as taken from the server last.</summary>
    public List<JackpotContext> jackpotContexts { get; } = [];

    static SlotsService Slots => Services.slotService;

    protected override void OnCreated()
    {
        _slotsWindow = Node.Get<SlotsWindow>()!;
        Live<JackpotSync>.One = this;
    }

    protected override void OnEnabled() => Live<JackpotSync>.One = this;

    protected override void OnDisabled()
    {
        if (self == this)
            Live<JackpotSync>.One = null;
    }

    protected override void OnFrame()
    {
        foreach (JackpotContext jackpot in jackpotContexts)
        {
            float time = jackpot.timeCounter;
            if (time < jackpot.resetCounter)
            {
                jackpot.timeCounter = time + Game.Clock.Delta;
                GetJackpotTotalCoin(jackpot, time);
            }
            else
                GetJackpotCalculate(jackpot);
        }
    }

    /// <summary>Takes over what the last reply says.</summary>
    public void SyncServerData()
    {
        JackpotContext[] before = [.. jackpotContexts];
        jackpotContexts.Clear();
        foreach (JackpotContext sent in Slots.GetJackpotContexts())
        {
            JackpotContext own = new(sent.Level, sent.GrowPerSec, sent.Startup, sent.Progressive, sent.ResetInterval, sent.StartTime);
            GetJackpotCalculate(own);
            // The server counts whole seconds: a number that is about right must not jump.
            if (Array.Find(before, held => held.Level == own.Level && held.StartTime == own.StartTime) is { } running
                && MathF.Abs(running.timeCounter - own.timeCounter) < 2)
                own.timeCounter = running.timeCounter;
            (sent.timeCounter, sent.resetCounter) = (own.timeCounter, own.resetCounter);
            jackpotContexts.Add(own);
        }
    }

    /// <summary>Where the jackpot stands in its turns at this moment.</summary>
    public void GetJackpotCalculate(JackpotContext context)
    {
        double elapsed = (double)Services.ServerTime - context.StartTime - Delay;
        if (elapsed > context.ResetTotal && context.ResetTotal > 0)
            elapsed -= context.ResetTotal * (double)(int)((float)elapsed / context.ResetTotal);
        context.resetCounter = long.MaxValue;
        foreach (long interval in context.ResetInterval)
        {
            context.resetCounter = interval;
            if (elapsed < interval)
                break;
            elapsed -= interval;
        }
        context.timeCounter = (float)elapsed;
    }

    float Delay
    {
        get
        {
            StageController? stage = _slotsWindow.stageCtrls.GetValueOrDefault(_slotsWindow.CurStage);
            SlotsSettings? settings = stage?.slotsSettings ?? _slotsWindow.stageCtrls.GetValueOrDefault(Stage.Base)?.slotsSettings;
            return (settings?.jackpotSettings ?? new()).delayTime;
        }
    }

    /// <summary>What the jackpot is worth at the present bet.</summary>
    /// <param name="context">Keeps the result.</param>
    /// <param name="time">Seconds into its turn.</param>
    public static void GetJackpotTotalCoin(JackpotContext context, float time)
    {
        double units = (double)context.Startup + context.Progressive + time * (double)context.GrowPerSec;
        context.Coin = (ulong)Math.Max(0, Math.Floor(units * Slots.BetMultiplier));
    }
}
