/*
 * Copies a bingo board from its message into objects of its own: the context holds columns, each
 * column its cells, each cell its rewards. The message is read only during construction. No bet,
 * window or strips are handed to the base Context, so those stay 0 and null.
 */
using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Contexts;

/// <summary>A bingo board, column by column.</summary>
public sealed class BingoWindowContext(msg.BingoWindowContext sent) : Context
{
    public ulong multiplier { get; } = sent.Multiplier;
    public int value { get; } = sent.Value;
    public bool needReset { get; } = sent.NeedReset;
    public List<BingoReelInfo> bingoReelInfo { get; } = [.. sent.BingoReelsInfo.Select(reel => new BingoReelInfo(reel))];
}

public sealed class BingoReelInfo(msg.BingoReelInfo sent)
{
    public ulong Multiplier { get; } = sent.Multiplier;
    public int Value { get; } = sent.Value;
    public List<BingoCellInfo> BingoCells { get; } = [.. sent.BingoCells.Select(cell => new BingoCellInfo(cell))];
}

public sealed class BingoCellInfo
{
    public string Info { get; set; } = "";
    public ulong Multiplier { get; set; }
    public List<RewardInfo> Rewards { get; } = [];
    public long Value { get; set; }

    /// <summary>What the cell held when the board was new.</summary>
    public List<RewardInfo> InitialRewards { get; } = [];
    public bool IsInitialCell { get; set; }

    /// <summary>
    /// Makes a blank cell: empty text, zeros and two empty lists.
    /// </summary>
    public BingoCellInfo() { }

    public BingoCellInfo(msg.BingoCellInfo sent)
    {
        (Info, Multiplier, Value, IsInitialCell) = (sent.Info, sent.Multiplier, sent.Value, sent.IsInitialCell);
        // Each reward is wrapped anew, so adding to or clearing this list doesn't touch the
        // message's list.
        Rewards.AddRange(sent.Rewards.Select(reward => new RewardInfo(reward)));
        InitialRewards.AddRange(sent.InitialRewards.Select(reward => new RewardInfo(reward)));
    }
}
