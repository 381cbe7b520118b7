/*
 * Holds the account in memory and changes it as the server answers. The request methods only send;
 * replies and pushes arrive in OnNetEvent, which sorts them by route and hands them to OnLogin,
 * UpdatePlayer, OnSystemSetting or the reward push. Each handler stores its values first and
 * dispatches its events last, so that listeners read the new state. Purchases and taken rewards
 * can also be noted locally, until a login brings the server's own record of them.
 */
using System.Globalization;
using LoginType = Beaconry.Session.Services.LoginType;

namespace Beaconry.Session;

/// <summary>The player as the server knows them, and the requests about the account.</summary>
public sealed class PlayerService : BaseService
{
    public Services.UserPay userPay = new();
    public Dictionary<LoginType, SocialInfo> extendSocialInfos = [];

    readonly RewardPush rewards = new();

    public ulong ID { get; private set; }
    public string Name { get; set; } = "";
    public uint Level { get; set; }

    /// <summary>All experience so far; it only grows.</summary>
    public ulong Exp { get; set; }
    public ulong Coin { get; set; }
    public uint VipLevel { get; set; }
    public ulong VipExp { get; set; }
    public ulong Gem { get; set; }
    public uint SpinTimes { get; set; }
    /// <summary>
    /// Keyed by level. UpdatePlayer is what fills it here, and a full record empties it first.
    /// </summary>
    public Dictionary<ulong, LevelConf> LevelMap { get; } = [];

    /// <summary>The system setting was asked for and has not come yet.</summary>
    public bool requestServerTime { get; private set; } = true;

    /// <summary>Who wants the rewards of the next connected account.</summary>
    public Action<List<RewardData>>? FaceBookBingRewardCallback
    {
        get => rewards.FaceBookBingRewardCallback;
        set => rewards.FaceBookBingRewardCallback = value;
    }

    protected override void AddListeners()
    {
        // The base subscribes to NetEvent, without which no reply would reach OnNetEvent.
        base.AddListeners();
        heard.App(EventName.NET_QUEST_FAILED, OnRequestFailed);
    }

    // No reply comes any more: the next end of the day may ask again.
    void OnRequestFailed(int code, string text) => requestServerTime = false;

    /// <summary>Logs in to the game server with a session of the platform.</summary>
    public void LoginSDKRequeset(string sessionKey, LoginType loginType, string ltid, Dictionary<string, string>? extInfo)
    {
        // The login type is cast by number, so both enums must keep the same values.
        var request = new msg.LoginLantrelRequest
        {
            LoginFrom = (msg.LoginLantrelRequest.Types.LoginType)loginType,
            SessionKey = sessionKey,
            LtID = ltid,
        };
        // A null extInfo adds nothing to the request.
        foreach ((string key, string value) in extInfo ?? [])
            request.ExtInfo[key] = value;
        NetworkManager.Instance.Send(Protocol.Login_Native, request);
    }

    public void LoginRequest(string name) =>
        NetworkManager.Instance.Send(Protocol.Login_Native, new msg.LoginNativeRequest { Name = name });

    /// <summary>Asks for the server's day, levels and switches. It answers before there is a login.</summary>
    public void RequestSystemSetting()
    {
        // Raised before sending, so that a failure reported while Send is still running would
        // lower it again.
        requestServerTime = true;
        // Sent on the login route, but the answer is recognised in OnNetEvent by
        // GateWay_SystemSetting.
        NetworkManager.Instance.Send(Protocol.Login_Native, new msg.SystemSettingRequest());
    }

    public void GetPlayerRequest() => NetworkManager.Instance.Send(Protocol.GateWay_Player, new msg.PlayerRequest());

    /// <summary>Asks for the reward of a connected account. It comes as a push, to the callback.</summary>
    public void RequestBindReward(LoginType loginType, Action<List<RewardData>>? callback)
    {
        // There is one place for a callback: a later request replaces the one before, and null
        // clears it. It is stored before sending, so the push finds it.
        FaceBookBingRewardCallback = callback;
        NetworkManager.Instance.Send(Protocol.Bind_Social_Reward,
            new msg.BindSocialAccountRequest { BindType = (msg.LoginLantrelRequest.Types.LoginType)loginType });
    }

    /// <summary>
    /// An account that isn't in the map yields the default record, which means not taken.
    /// </summary>
    public bool isBindReward(LoginType loginType) => extendSocialInfos.GetValueOrDefault(loginType).BindReward;
    /// <summary>
    /// Holds until a login with extended data rebuilds the map.
    /// </summary>
    public void SetBindReward(LoginType loginType) => extendSocialInfos[loginType] = new(true);

    /// <summary>
    /// Rests on the number of recharges, which UpdateUserPay takes from the server and AddBuyCount
    /// raises by one.
    /// </summary>
    public bool IsPaidUser() => userPay.RechargeTimes != 0;
    public uint GetBuyCount(ulong productId) => userPay.goods.GetValueOrDefault(productId);

    public void AddBuyCount(ulong productId)
    {
        // A product never bought counts as 0, so its first purchase stores 1 and the next one 2.
        uint count = userPay.goods[productId] = GetBuyCount(productId) + 1;
        userPay.RechargeTimes++;
        Game.Current.Log.Info($"AddBuyCount productId={productId},buyCount={count}");
    }

    public void UpdateUserPay(msg.UserPay pay)
    {
        // The server's record replaces the local one entirely: products it doesn't list go back to
        // 0, including those counted by AddBuyCount.
        userPay.Clear();
        foreach ((ulong product, uint count) in pay.Goods)
            userPay.goods[product] = count;
        userPay.FirstRechageGiftBuy = pay.FirstRechageGiftBuy;
        userPay.RechargeTimes = pay.RechargeTimes;
    }

    /// <summary>Buffs change nothing on the client.</summary>
    public void UpdateBuffList(msg.BuffListResponse buffs) { }

    protected override void OnNetEvent(NetEventData data)
    {
        // ResData is cast only after its route has matched, since each route carries its own
        // message type. Other routes are ignored.
        if (data.Key == Protocol.Login_Native && data.Suc)
            OnLogin((msg.LoginResponse)data.ResData!);
        else if (data.Key == Protocol.GateWay_SystemSetting)
            OnSystemSetting((msg.SystemSettingResponse)data.ResData!);
        else if (data.Key == Protocol.GateWay_Player && data.Suc)
            UpdatePlayer((msg.PlayerResponse)data.ResData!);
        else if (data.Key == Protocol.Push_Reward && data.Suc)
            rewards.Announce((msg.RewardResponse)data.ResData!);
    }

    void OnLogin(msg.LoginResponse login)
    {
        Services.ServerTime = login.Now;
        requestServerTime = false;
        Services.tokenService.OnRefresh(login.Token, login.ExpireTime, login.RefreshToken, login.RefreshTokenExpireTime);
        AmbientNetWork.Instance.SetPlayerID(login.PlayerID.ToString(CultureInfo.InvariantCulture));
        // Comes before UpdateUserInfo below, which passes on the level and VIP level set here.
        // Without a player in the reply the earlier values stay.
        if (login.Player != null)
            UpdatePlayer(login.Player);
        // Extended data is optional, and so is the payment record within it; whatever is missing
        // leaves the present state alone.
        if (login.Extend != null)
        {
            extendSocialInfos.Clear();
            foreach ((int platform, msg.SocialInfo info) in login.Extend.SocialInfo)
                extendSocialInfos[(LoginType)platform] = new(info.BindReward);
            if (login.Extend.Pay != null)
                UpdateUserPay(login.Extend.Pay);
        }
        Services.sdkService.UpdateUserInfo(Level, VipLevel, IsPaidUser());
        SdkService.TraceData("c_login_succeed", new()
        {
            ["fake_uid"] = login.PlayerID.ToString(CultureInfo.InvariantCulture),
            ["time_stamp"] = login.Now.ToString(CultureInfo.InvariantCulture),
        });
        // Last, when tokens, player and purchases are all in place for the listeners.
        GlobalDispatcher.Dispatch(EventName.LOGIN_SUCCEED);
    }

    /// <summary>A record without an id is a partial one: experience only grows with it, and the level map only gets longer.</summary>
    public void UpdatePlayer(msg.PlayerResponse player)
    {
        bool isFull = player.ID != 0;
        if (isFull)
        {
            (ID, Name, Exp) = (player.ID, player.Name, player.Exp);
            // A full record brings its own map. Without this, TryAdd below would keep the old
            // entries for levels already known.
            LevelMap.Clear();
        }
        // TryAdd leaves a known level as it is, so a partial record can add levels but not change
        // them. The level, coins and other balances that follow are overwritten by either kind of
        // record.
        foreach ((uint level, msg.LevelConf conf) in player.LevelMap)
            LevelMap.TryAdd(level, new(conf.MinExp, conf.SteppingExp));
        (Level, Coin, VipLevel, VipExp, Gem, SpinTimes) =
            (player.Level, player.Coin, player.VipLevel, player.VipExp, player.Gem, player.SpinTimes);
        // With Exp at 500, a partial record of 450 changes nothing and one of 620 sets 620 and
        // dispatches GET_EXP. A full record has set Exp above, even to a lower value, and leaves
        // here without the event.
        if (isFull || player.Exp <= Exp)
            return;
        Exp = player.Exp;
        GlobalDispatcher.Dispatch(EventName.GET_EXP);
    }

    void OnSystemSetting(msg.SystemSettingResponse setting)
    {
        Services.ServerEndOfDayTime = setting.EndOfDay;
        Services.ServerEndOfWeekTime = setting.EndOfWeek;
        Services.DailyTaskOpenLevel = setting.DailyTaskOpenLevel;
        Services.QuestOpenLevel = setting.QuestOpenLevel;
        Services.ExchangeMap = new(setting.ExchangeMap);
        Services.GaffeSwitch = setting.GaffeSwitch;
        Services.RideSwitch = setting.RideSwitch;
        Services.EmailLoginSwitch = setting.EMailLoginSwitch;
        Services.FPSSwitch = setting.FPSSwitch;
        Services.SRDebuggerSwitch = setting.SRDebuggerSwitch;
        // Replaces the whole list, each entry converted from its message form.
        Services.BindingRewards = [.. setting.BindRewards.Select(RewardData.From)];
        // Lowered before the events, so a listener that asks for the setting again raises it anew
        // and it isn't cleared afterwards.
        requestServerTime = false;
        GlobalDispatcher.Dispatch(EventName.SYNC_SERVER_TIME);
        GlobalDispatcher.Dispatch(EventName.SYNC_SYSTEM_SETTING);
    }
}
