using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Contexts;

/// <summary>A pick bonus. All of it is decided when it begins; each pick only opens the next option.</summary>
public sealed class PickBonusContext(ulong triggerBetMultiplier, ReelPictureInfo? window, List<ReelStripInfo> strips,
    ulong win, List<PickOptions> optionsList, List<List<int>> pickedList, Coordinate<int, int> lastPick, List<Cell> involved, ContextOrigin origin)
    : Context(triggerBetMultiplier, window, strips)
{
    /// <summary>Coins won by what is open so far.</summary>
    public ulong Win { get; set; } = win;

    /// <summary>The options of each tier.</summary>
    public List<PickOptions> OptionsList { get; } = optionsList;

    /// <summary>For each tier the options that open, in this order.</summary>
    public List<List<int>> PickedList { get; } = pickedList;

    /// <summary>Tier and option that opened last; (-1, -1) before the first.</summary>
    public Coordinate<int, int>? LastPick { get; set; } = lastPick;
    public List<Cell> Involved { get; } = involved;
    public ContextOrigin Origin { get; private set; } = origin;

    /// <summary>Tier and option that the next pick opens; none when all is open.</summary>
    public Coordinate<int, int>? NextPick
    {
        get
        {
            (int tier, int option) = LastPick ?? new(-1, -1);
            if (tier >= 0 && PickedList[tier] is { } picked && picked[^1] != option)
                return new(tier, picked[picked.IndexOf(option) + 1]);
            return tier + 1 < PickedList.Count ? new(tier + 1, PickedList[tier + 1][0]) : null;
        }
    }

    public override void Clear()
    {
        base.Clear();
        Win = 0;
        OptionsList.Clear();
        PickedList.Clear();
        LastPick = null;
        Origin = ContextOrigin.BaseSpin;
    }
}

/// <summary>The options of one tier.</summary>
public sealed class PickOptions
{
    public List<PickOption> list { get; } = [];
}

public sealed class PickOption
{
    public ulong Value { get; init; }
    public RewardType Type { get; init; }
    public string Info { get; init; } = "";
    public ulong JackpotWins { get; init; }

    /// <summary>Tier and box in which the player found it; none while it is hidden.</summary>
    public Coordinate<uint, uint>? ClientCoordinate { get; set; }

    /// <summary>What it adds to the bonus's win.</summary>
    public ulong Coins => Type switch
    {
        RewardType.Win => Value,
        RewardType.Jackpot => JackpotWins,
        _ => 0,
    };
}

/// <summary>The numbers are those of the wire, which has more of them.</summary>
public enum RewardType
{
    UNSPECIFIED = 0,
    Win = 1,
    Multiplier = 2,
    FreespinTimes = 3,
    RespinTimes = 4,
    Next = 5,
    Stop = 6,
    MulForSymbol = 7,
    NumOfSymbol = 8,
    Super = 9,
    Grand = 10,
    Major = 11,
    Minnor = 12,
    Mini = 13,
    Jackpot = 14,
    CoinHits = 15,
}
