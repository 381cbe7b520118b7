using Google.Protobuf;

namespace Beaconry.Server.Play;

/// <summary>What a reply packet carries unasked. The client handles it strictly in the order of the packet.</summary>
public sealed class Pushes
{
    readonly SortedDictionary<msg.Reward.Types.SourceType, msg.RewardResponse> rewards = [];

    /// <summary>Sends the balance, level and experience as they stand at the end of the packet.</summary>
    public bool Player { get; set; }

    /// <summary>Sends the state of wheel, welcome bonus, chest and guides as it stands at the end of the packet.</summary>
    public bool Extend { get; set; }

    /// <summary>Stand before the answers.</summary>
    public List<IMessage> Ahead { get; } = [];

    public List<IMessage> Tasks { get; } = [];
    public List<IMessage> Quest { get; } = [];
    public msg.BetMultipliersResponse? BetMultipliers { get; set; }

    /// <summary>Stand right behind the answers, before all others.</summary>
    public List<IMessage> First { get; } = [];

    /// <summary>Only tells the player about it; the balance moves by itself.</summary>
    public void Announce(msg.Reward reward)
    {
        // The client reads one source of each message and drops the rest.
        if (!rewards.TryGetValue(reward.Source, out var response))
            rewards.Add(reward.Source, response = new());
        response.Rewards.Add(reward);
    }

    public IEnumerable<IMessage> After(Visit visit)
    {
        foreach (IMessage message in First)
            yield return message;
        if (Player)
            yield return PlayerMessages.Partial(visit.User);
        foreach (IMessage message in Tasks.Concat(Quest))
            yield return message;
        if (Extend)
            yield return PlayerMessages.Extend(visit);
        foreach (msg.RewardResponse response in rewards.Values)
            yield return response;
        if (BetMultipliers != null)
            yield return BetMultipliers;
    }
}
