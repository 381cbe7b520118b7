using System.Numerics;
using Beaconry.Lobby;
using Beaconry.Ui;

namespace Beaconry.Metagame;

/// <summary>What the two popups for a new level share.</summary>
public abstract class LevelUpPopup : AppPopUpMeditorBase
{
    public Speaker audio_effect = null!;

    protected uint NewLevel { get; private set; }
    protected ulong Coins { get; private set; }

    /// <summary>What the level brings beside the coins.</summary>
    protected List<LevelUpReward> Rewards { get; private set; } = [];

    // Taken at once: the player may reach the next level before this one is shown, or while it is.
    public override void InitView(object? initParam)
    {
        base.InitView(initParam);
        LevelRewardService service = Services.levelRewardService;
        (NewLevel, Coins, Rewards) = (service.Level, service.RewardCount, service.GetRewardList());
    }

    public override void Show()
    {
        base.Show();
        if (audio_effect.Clip is { } clip)
            audio_effect.PlayOnce(clip);
    }

    public override void Close()
    {
        base.Close();
        GlobalDispatcher.Dispatch(EventName.LEVEL_UP_CLEAR);
    }

    /// <summary>Hides the views and fills those that suit the number of lines; without lines, or with too many, there are none.</summary>
    /// <param name="forOne">Places of the views for one, two and three lines.</param>
    /// <param name="forTwo">See <paramref name="forOne"/>.</param>
    protected List<LevelUpItemView> Fill(IReadOnlyList<LevelUpItemView> views, int[] forOne, int[] forTwo)
    {
        foreach (LevelUpItemView view in views)
            view.Node.Active = false;
        int[] places = Rewards.Count switch { 1 => forOne, 2 => forTwo, 3 => [0, 1, 2], _ => [] };
        List<LevelUpItemView> used = [.. places.Select(place => views[place])];
        for (int i = 0; i < used.Count; i++)
            used[i].InitWithRewardInfo(Rewards[i]);
        return used;
    }

    protected static void Introduce(List<LevelUpItemView> views)
    {
        foreach (LevelUpItemView view in views)
        {
            view.Node.Active = true;
            view.OnIntro();
        }
    }

    /// <summary>Coins fly to the balance of the machine, if there is one.</summary>
    protected static void FlyCoins(Node from, ulong amount)
    {
        if (CurrencyTarget.OfHud(RewardKind.Coins) is not { } balance)
            return;
        Vector3 start = from.WorldPosition, end = balance.positionObj!.WorldPosition;
        GlobalDispatcher.Dispatch(EventName.PUBLIC_CURRENCY_EFFECT, new SkeletonCoinFlyInfo
        {
            feature_name = "LevelUpLit",
            start_fly_ani = SkeletonCoinFlyInfo.AtOnce,
            start_pos = start,
            end_pos = end,
            contorll_pos = CurrencyTarget.Bend(start, end),
            incrementValue = amount,
        });
    }
}
