namespace Beaconry.Metagame;

/// <summary>The quest that runs for some weeks, and how far the player is in it.</summary>
public sealed class QuestGroup
{
    /// <summary>The quest at hand; -1 when there is none.</summary>
    public int QuestID { get; set; } = -1;
    public uint Phase { get; set; }
    public uint MaxPhase { get; set; }

    /// <summary>When it runs, in the server's Unix seconds.</summary>
    public long StartTime { get; set; }
    public long EndTime { get; set; }

    /// <summary>For all of its quests together.</summary>
    public List<RewardData> Rewards { get; set; } = [];
}

public sealed class QuestItem
{
    public int QuestID { get; set; }
    public List<RewardData> Rewards { get; set; } = [];
}

public sealed class QuestService : BaseService
{
    public QuestGroup group { get; } = new();

    /// <summary>The quests of each phase.</summary>
    public Dictionary<uint, List<QuestItem>> questMap { get; } = [];

    public QuestItem? GetQuestItem(uint phase, int questId) => questMap.GetValueOrDefault(phase)?.Find(quest => quest.QuestID == questId);

    protected override void OnNetEvent(NetEventData data)
    {
        if (!data.Suc)
            return;
        if (data.Key == Protocol.GetUserQuest)
        {
            var own = (msg.OpeningQuestResponse)data.ResData!;
            (group.QuestID, group.Phase, group.MaxPhase, group.StartTime, group.EndTime) = (own.QuestID, own.Phase, own.MaxPhase, own.StartTime, own.EndTime);
            group.Rewards = [.. own.Rewards.Select(RewardData.From)];
        }
        else if (data.Key == Protocol.GetQuestList)
        {
            questMap.Clear();
            foreach ((uint phase, msg.QuestItems quests) in ((msg.QuestConfigResponse)data.ResData!).Quests)
                questMap[phase] = [.. quests.Quests.Select(quest => new QuestItem { QuestID = quest.QuestID, Rewards = [.. quest.Rewards.Select(RewardData.From)] })];
        }
    }
}
