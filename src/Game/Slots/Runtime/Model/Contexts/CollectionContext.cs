/*
 * Turns the message's tasks into items under the same keys, with nothing passed to the base
 * Context.
 */
using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Contexts;

/// <summary>What the player has collected in a machine.</summary>
public sealed class CollectionContext(msg.CollectionContext sent) : Context
{
    public Dictionary<int, CollectionItem> Tasks { get; } = sent.Tasks.ToDictionary(task => task.Key, task => new CollectionItem(task.Value));
}

public sealed class CollectionItem(msg.CollectionItem sent)
{
    public int CollectionId { get; } = sent.CollectionId;
    /// <summary>
    /// Null when the message carries no reward, so check before use.
    /// </summary>
    public RewardInfo? RewardInfo { get; } = sent.Reward == null ? null : new(sent.Reward);
}
