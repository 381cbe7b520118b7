using Beaconry.Lobby;
using Beaconry.Slots.Runtime;

namespace Beaconry.Metagame;

/// <summary>
/// A new level reaches the game in three messages: the bar that fills, the reward, and the list of bets that it opens.
/// When all three are there, this queues what the player is to see.
/// </summary>
public sealed class LevelRewardService : BaseService
{
    // What the level that is shown brings, and what has come for the next one.
    List<LevelUpReward> rewards = [], coming = [];

    // The last of the three may come late, and a message of the next level early: one flag each, not a count.
    bool hasLevel, hasReward, hasBets;
    ulong maxBetRecord;

    public uint Level { get; set; }

    /// <summary>The coins that the level brings.</summary>
    public ulong RewardCount { get; set; }

    public List<LevelUpReward> GetRewardList() => rewards;

    protected override void AddListeners()
    {
        base.AddListeners();
        heard.Slots(SlotsEvents.SPIN_CLICK, OnSpinClick);
        heard.App(EventName.LEVEL_UP_CLEAR, OnClear);
        heard.App(EventName.LEVELUP_REWARD, OnReward);
        heard.App(EventName.LEVEL_UP, OnLevelUp);
    }

    void OnSpinClick()
    {
        if (maxBetRecord == 0)
            maxBetRecord = Services.slotService.GetBetMultipliers().LastOrDefault();
    }

    void OnClear() => rewards = [];

    void OnLevelUp()
    {
        PlayerService player = Services.playerService;
        Level = player.Level;
        hasLevel = true;
        LevelUpTrigger();
        SdkService.TraceData("c_lvl_up", new() { ["lvl"] = $"{Level}" });
        Services.sdkService.UpdateUserInfo(Level, player.VipLevel, player.IsPaidUser());
    }

    void OnReward(List<RewardData> given)
    {
        // The level before was never shown: the player had left the machine by the time its bar was full.
        if (hasReward)
            coming.Clear();
        foreach (RewardData reward in given)
        {
            if (reward.MainType == RewardKind.Coins)
                RewardCount = reward.Value;
            else if (reward.MainType == RewardKind.VipPoints)
                Add(LevelUpReward.VipPoints, reward.Value, Utilities.GetCoinStr(reward.Value, true, true) + " VIP", "POINTS");
        }
        hasReward = true;
        LevelUpTrigger();
    }

    protected override void OnNetEvent(NetEventData data)
    {
        if (data.Key != Protocol.GateWay_BetMultiplier || !data.Suc)
            return;
        ulong highest = ((msg.BetMultipliersResponse)data.ResData!).BetMultipliers.LastOrDefault();
        if (highest > maxBetRecord)
        {
            maxBetRecord = highest;
            Add(LevelUpReward.HigherBet, highest, "MAX BET", "UP");
        }
        hasBets = true;
        LevelUpTrigger();
    }

    void Add(int type, ulong count, string first, string second) => coming.Add(new()
    {
        RewardType = type,
        RewardCount = count,
        DescribeLine = 2,
        RewardDes1 = first,
        RewardDes2 = second,
    });

    void LevelUpTrigger()
    {
        if (!hasLevel || !hasReward || !hasBets)
            return;
        hasLevel = hasReward = hasBets = false;
        (rewards, coming) = (coming, []);
        if (AppPopupsMgr.Self is not { } popups)
        {
            Game.Current.Log.Warning($"Level {Level} passes unseen: no popups can come up");
            return;
        }

        popups.AddPopUp(popups.levelUpRewardConfig.FullRewardLV.Contains((int)Level) ? PathName.LevelUpRewardPopup : PathName.LevelUpLitPopup);
        foreach (ThemeTable theme in Services.slotService.ThemesTable.list.ToArray())
        {
            if (theme.UnlockLevel == Level && theme.ID > 0)
                popups.AddPopUp(popups.levelUpUnlockConfig.FullUnlockSlots.Contains(theme.ID)
                    ? PathName.GameUnlockFullScreenPopup : PathName.GameUnlockLitPopup, theme.ID);
        }
        OfferChest(popups);
    }

    void OfferChest(AppPopupsMgr popups)
    {
        HighRollerService chest = Services.highRollerService;
        if (Level == chest.UnlockLevel && GameSettings.GameModuleConfig.HighRollingOpen)
        {
            chest.FirstUnlock = true;
            SdkService.TraceData("c_high_roller_unlock");
            popups.AddPopUp(AppPopupsMgr.IsCurrentSlotPortrait() ? PathName.HighRollerPortraitWindow : PathName.HighRollerWindow,
                new List<object?> { CurrencyTarget.OfHud(RewardKind.Coins), (int)PopupType.SlotsIdleState });
        }
        else if (Level > chest.UnlockLevel)
            GlobalDispatcher.Dispatch(EventName.OPENCHEST_LITPOP);
    }
}
