namespace Beaconry.Metagame;

/// <summary>One line of what a new level brings.</summary>
public sealed class LevelUpReward
{
    public const int VipPoints = 1, HigherBet = 3;

    public int RewardType { get; set; }
    public ulong RewardCount { get; set; }

    /// <summary>How many of the texts there are.</summary>
    public int DescribeLine { get; set; }
    public string RewardDes1 { get; set; } = "";
    public string RewardDes2 { get; set; } = "";
    public string RewardDes3 { get; set; } = "";
}
