namespace Beaconry.Slots.Entities;

/// <summary>A window of symbols. What its values mean is up to the machine.</summary>
public sealed class ReelPictureInfo : IReusable
{
    public ulong Multiplier { get; set; }
    public int Value { get; set; }
    public List<ReelInfo> ReelInfoList { get; } = [];
    public long ValueInt64 { get; set; }

    public void Clear()
    {
        (Multiplier, Value, ValueInt64) = (0, 0, 0);
        ReelInfoList.ClearAll();
    }
}

/// <summary>One reel of a window, from the first row that shows.</summary>
public sealed class ReelInfo : IReusable
{
    public int Value { get; set; }
    public List<SymbolInfo> SymbolInfoList { get; } = [];

    public void Clear()
    {
        Value = 0;
        SymbolInfoList.ClearAll();
    }
}

/// <summary>One cell of a window.</summary>
public sealed class SymbolInfo : IReusable
{
    /// <summary>The symbol's place in the machine's symbol set.</summary>
    public int SymbolID { get; set; }
    public int Value { get; set; }
    public ulong Multiplier { get; set; }

    /// <summary>The cell is held.</summary>
    public bool Locked { get; set; }

    /// <summary>Into how many parts a split symbol falls.</summary>
    public int SplitNum { get; set; }

    /// <summary>JSON of the machine's own; see <see cref="RewardFromJson"/>.</summary>
    public string? Info { get; set; }

    public void Clear()
    {
        (SymbolID, Value, Multiplier, Locked, Info) = (0, 0, 0, false, null);
        SplitNum = 1;
    }
}
