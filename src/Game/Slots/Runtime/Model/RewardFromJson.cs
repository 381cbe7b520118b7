using System.Text.Json;

namespace Beaconry.Slots.Runtime;

/// <summary>The prize that a cell's own text describes: {"RewardVal":250,"RewardType":17}.</summary>
public sealed class RewardFromJson
{
    public enum RewardType { Jackpot = 14, Multiplier = 17 }

    public RewardType Type { get; }
    public ulong Value { get; }

    public RewardFromJson(string? json)
    {
        if (CellText.Read(json) is not { } info || !info.TryGetProperty("RewardVal", out JsonElement value))
            return;
        Value = CellText.Number<ulong>(value);
        Type = (RewardType)CellText.Number<int>(info, "RewardType");
    }
}

/// <summary>The prize that a cell's own text describes in other machines: {"Type":1,"Value":250}.</summary>
public sealed class RewardInfoFromJson
{
    public enum RewardType { Unspecified = 0, Win = 1, Jackpot = 14 }

    public RewardType Type { get; }
    public ulong Value { get; }

    public RewardInfoFromJson(string? json)
    {
        if (CellText.Read(json) is not { } info)
            return;
        Value = CellText.Number<ulong>(info, "Value");
        Type = (RewardType)CellText.Number<int>(info, "Type");
    }
}
