namespace Beaconry.Metagame;

public sealed class LevelUpRewardConfig
{
    /// <summary>Levels that are celebrated in a window of their own.</summary>
    public List<int> FullRewardLV = [];
}

public sealed class LevelUpUnlockConfig
{
    /// <summary>Machines that are announced over the whole screen when they open.</summary>
    public List<int> FullUnlockSlots = [];
}
