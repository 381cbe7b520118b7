namespace Beaconry.Ui;

/// <summary>Coins or gems on their way to a balance.</summary>
public sealed class SkeletonCoinFly : Component
{
    public SkeletonCoinFlyInfo? coin_fly_info { get; private set; }

    public void UpdateFlyInfo(SkeletonCoinFlyInfo info) => coin_fly_info = info;
    public void Play() { }
}
