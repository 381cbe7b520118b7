using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <summary>The last reply to a spin.</summary>
public sealed class SpinResult : IReusable
{
    /// <summary>Coins won by all records together.</summary>
    public ulong Win { get; set; }

    /// <summary>Where the machine goes once the reply was shown.</summary>
    public Stage NextStage { get; set; }
    public List<SpinRecord> SpinRecord { get; } = [];

    public void Clear()
    {
        Win = 0;
        SpinRecord.ClearAll();
    }
}
