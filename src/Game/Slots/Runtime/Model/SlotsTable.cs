namespace Beaconry.Slots.Runtime;

/// <summary>How the machine at hand is made: bets, strips and paylines.</summary>
public sealed class SlotsTable
{
    /// <summary>Coins of one unit of the bet.</summary>
    public ulong MinBet { get; set; }

    /// <summary>What the player can choose from; the bet is <see cref="MinBet"/> times one of these.</summary>
    public List<ulong> BetMultipliers { get; } = [];

    /// <summary>The strip of each reel, by stage.</summary>
    public List<int> BaseStripIdList { get; } = [];
    public List<int> FreeStripIdList { get; } = [];
    public List<int> ReSpinStripIdList { get; } = [];

    /// <summary>Every strip, by its id.</summary>
    public Dictionary<int, ReelStripData> ReelStripMap { get; } = [];

    /// <summary>Which set of paylines is in use.</summary>
    public int CurrentWinLineConfigIndex { get; set; }

    /// <summary>Sets of paylines; a payline says the row on each reel.</summary>
    public List<List<List<int>>> AllWinLines { get; } = [];

    /// <summary>The paylines in use; none in machines that pay another way.</summary>
    public List<List<int>> WinLines => CurrentWinLineConfigIndex < AllWinLines.Count ? AllWinLines[CurrentWinLineConfigIndex] : [];

    public List<List<int>> OtherStrips { get; } = [];

    public void Clear()
    {
        (CurrentWinLineConfigIndex, MinBet) = (0, 0);
        BaseStripIdList.Clear();
        FreeStripIdList.Clear();
        ReSpinStripIdList.Clear();
        foreach (ReelStripData strip in ReelStripMap.Values)
            strip.Clear();
        ReelStripMap.Clear();
        AllWinLines.Clear();
        OtherStrips.Clear();
    }
}

/// <summary>The symbols along one strip, which wraps around.</summary>
public sealed class ReelStripData
{
    public int ID { get; set; }

    /// <summary>Where it stands before any spin.</summary>
    public int InitialStop { get; set; }
    public List<int> ReelStrips { get; } = [];

    public void Clear()
    {
        (ID, InitialStop) = (0, 0);
        ReelStrips.Clear();
    }
}
