/*
 * Holds one prize, either blank or copied field by field from a server message, with the type cast
 * unchecked, so an unnamed number is kept.
 */
namespace Beaconry.Slots.Entities;

/// <summary>What a cell, an option or a collection gives.</summary>
public sealed class RewardInfo
{
    public string Info { get; set; } = "";
    public Contexts.RewardType Type { get; set; }
    public ulong Value { get; set; }
    public ulong JackpotWins { get; set; }

    public RewardInfo() { }

    public RewardInfo(msg.RewardInfo sent) =>
        (Info, Type, Value, JackpotWins) = (sent.Info, (Contexts.RewardType)sent.Type, sent.Value, sent.JackpotWins);
}
