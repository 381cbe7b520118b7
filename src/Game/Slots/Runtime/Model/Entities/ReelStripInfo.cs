namespace Beaconry.Slots.Entities;

/// <summary>Where one reel stopped: <see cref="Stop"/> is the place on the strip that shows in the top row.</summary>
public sealed class ReelStripInfo : IReusable
{
    public int ID { get; set; }
    public int Stop { get; set; }
    public int Value { get; set; }

    /// <summary>What each mystery symbol turns into on this reel.</summary>
    public Dictionary<int, int> Mystery { get; } = [];

    public void Clear()
    {
        ID = Stop = Value = 0;
        Mystery.Clear();
    }

    public static explicit operator ReelStripInfo(msg.ReelStripInfo sent)
    {
        var strip = new ReelStripInfo { ID = sent.ID, Stop = sent.Stop, Value = unchecked((int)sent.Value) };
        foreach ((int mystery, int symbol) in sent.Mystery)
            strip.Mystery[mystery] = symbol;
        return strip;
    }
}
