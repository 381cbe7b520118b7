namespace Beaconry.Session;

/// <summary>One reward as the server gives it.</summary>
public record struct RewardData(uint MainType, uint SubType, SourceType Source, ulong Value)
{
    public void CopyFromProto(msg.Reward reward) =>
        this = new(reward.MainType, reward.SubType, (SourceType)(int)reward.Source, reward.Value);

    public void CopyFrom(RewardData reward) => this = reward;

    public static RewardData From(msg.Reward reward)
    {
        RewardData data = default;
        data.CopyFromProto(reward);
        return data;
    }
}

/// <summary>What a reward is for. The numbers are those of the wire.</summary>
public enum SourceType
{
    Unspecified = 0,
    LevelUp = 1,
    DailyWheel = 2,
    HourlyReward = 3,
    DailyTask = 4,
    Collection = 5,
    VipLevelUp = 6,
    Quest = 7,
    Pay = 8,
    PiggyBank = 9,
    FtueTask = 10,
    ItemUse = 11,
    Inbox = 12,
    DailyLoginReward = 13,
    QuestLbreward = 14,
    RollAndCollectPos = 15,
    DailyLoginFinal = 16,
    RollAndCollectStage = 17,
    RollAndCollectInSpin = 18,
    ThreeDayWelcome = 19,
    OpenChest = 20,
    HourlyRewardMode0 = 21,
    HourlyRewardMode1 = 22,
    DailyTaskSpecial = 23,
    Shop = 24,
    Spin = 25,
    Pick = 26,
    GMT = 27,
    BindFacebook = 28,
    ActivityExchange = 29,
    QuestGroupReward = 30,
}

/// <summary>What <see cref="RewardData.MainType"/> says. The numbers are those of the wire.</summary>
public static class RewardKind
{
    public const uint Coins = 1, Gems = 3, MissionPoints = 4, VipPoints = 8;
}
