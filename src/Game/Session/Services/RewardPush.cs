/*
 * Sorts the rewards of one push by source and reports a single source to the rest of the game.
 * Announce fills rewardMap, walks the order array from its top and runs the Tell action of the
 * first source that has rewards. That action dispatches an event or calls the callback for social
 * binding. The map is only scratch space for one call and is emptied even when a listener throws.
 */
namespace Beaconry.Session;

/// <summary>
/// Tells the game what the server has paid. Of one push only the first of these sources is told; the lists that
/// listeners get are emptied afterwards, so they copy what they keep.
/// </summary>
sealed class RewardPush
{
    readonly Dictionary<SourceType, List<RewardData>> rewardMap = [];
    readonly (SourceType Source, Action<List<RewardData>> Tell)[] order;

    /// <summary>
    /// Position is priority. A push with DailyWheel and LevelUp rewards reports only LevelUp, which
    /// stands higher. The Shop entry does nothing yet still ends the search, so a Quest reward in
    /// the same push stays untold.
    /// </summary>
    public RewardPush() => order =
    [
        (SourceType.HourlyRewardMode1, Amount(EventName.FIFTEENMINUTES_HARVEST_REWARD)),
        (SourceType.ThreeDayWelcome, Amount(EventName.THREE_DAY_WELCOME_REWARD)),
        (SourceType.LevelUp, All(EventName.LEVELUP_REWARD)),
        (SourceType.DailyWheel, list => GlobalDispatcher.Dispatch(EventName.PUSHYOURLUCK_REWARD, list.Count)),
        (SourceType.HourlyRewardMode0, Amount(EventName.HOURLY_HARVEST_REWARD)),
        (SourceType.OpenChest, Amount(EventName.OPENCHEST_REWARD)),
        (SourceType.DailyTask, All(EventName.DAILYTASK_REWARD_SUCCEED)),
        (SourceType.DailyTaskSpecial, All(EventName.DAILYTASK_REWARD_SUCCEED)),
        (SourceType.RollAndCollectPos, All(EventName.DANCE_PARTY_TILEREWARD_RESPONSE)),
        (SourceType.RollAndCollectStage, All(EventName.DANCE_PARTY_STAGEREWARD_RESPONSE)),
        (SourceType.Shop, _ => { }), // the store shows what was bought by itself
        (SourceType.Quest, All(EventName.QUEST_REWARD_SUCCEED)),
        (SourceType.QuestGroupReward, All(EventName.QUEST_TOTALREWARD_SUCCEED)),
        (SourceType.BindFacebook, list => FaceBookBingRewardCallback?.Invoke(list)),
    ];

    public Action<List<RewardData>>? FaceBookBingRewardCallback { get; set; }

    public void Announce(msg.RewardResponse push)
    {
        foreach (msg.Reward reward in push.Rewards)
        {
            RewardData data = RewardData.From(reward);
            if (!rewardMap.TryGetValue(data.Source, out List<RewardData>? list))
                rewardMap[data.Source] = list = [];
            list.Add(data);
        }
        try
        {
            foreach ((SourceType source, Action<List<RewardData>> tell) in order)
            {
                // A list is made only together with its first reward, so a list found here has at
                // least one entry. Amount relies on that when it reads list[0].
                if (!rewardMap.TryGetValue(source, out List<RewardData>? list))
                    continue;
                tell(list);
                break;
            }
        }
        finally
        {
            foreach (List<RewardData> list in rewardMap.Values)
                list.Clear();
            rewardMap.Clear();
        }
    }

    /// <summary>
    /// Passes on the bare number of the first reward, whereas All passes the whole list.
    /// </summary>
    static Action<List<RewardData>> Amount(string eventName) => list => GlobalDispatcher.Dispatch(eventName, list[0].Value);
    static Action<List<RewardData>> All(string eventName) => list => GlobalDispatcher.Dispatch(eventName, list);
}
