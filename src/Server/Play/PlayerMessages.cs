/*
 * Builds the messages that tell the client about its player, from the stored records. Partial has
 * the numbers that change in play and goes out with Pushes.Player; Full adds identity and the
 * level table to it, and Extend covers guides, payments, wheel, welcome bonus, chest and social
 * rewards.
 */
namespace Beaconry.Server.Play;

/// <summary>The player as the client is told of it.</summary>
static class PlayerMessages
{
    /// <summary>The client takes every number as it stands, zero included.</summary>
    public static msg.PlayerResponse Partial(dbstate.User user) => new()
    {
        Exp = user.Exp,
        Level = user.Level,
        Coin = user.Coin,
        VipExp = user.VipExp,
        VipLevel = user.VipLevel,
        Gem = user.Gem,
        SpinTimes = user.SpinTimes,
        Res = new() { Dice = user.Resource?.Dice ?? 0 },
    };

    public static msg.PlayerResponse Full(dbstate.User user)
    {
        msg.PlayerResponse player = Partial(user);
        player.ID = user.Uid;
        player.Name = user.NickName;
        player.LoginCount = user.LoginCount;
        player.LoginTime = user.LoginTime;
        player.Ltid = user.LtID;
        // Levels.Map goes one level past the highest, so even the last level has an end to show.
        player.LevelMap.Add(Levels.Map);
        return player;
    }

    public static msg.PlayerExtendResponse Extend(Visit visit)
    {
        dbstate.UserExtend extend = visit.Extend;
        // Pay, DailyWheel and ThreeDayWelcome are the stored objects, not copies, so later changes
        // in the same visit show in this message. Chest is built at this moment and is null before
        // the first one.
        msg.PlayerExtendResponse message = new()
        {
            ID = extend.Uid,
            FtueSteps = { extend.FtueSteps },
            Pay = extend.UserPay,
            DailyWheel = extend.DailyWheel,
            ThreeDayWelcome = extend.ThreeDayWelcome,
            Chest = HighRollerChest.Show(extend),
        };
        message.SocialInfo.Add(extend.Extra.SocialInfo);
        return message;
    }
}
