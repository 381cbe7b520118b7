/*
 * Tracks how many welcome gifts a player has claimed and whether another is due. Login and player
 * messages supply the count and last claim time through Take; the checks compare these with server
 * time.
 */
namespace Beaconry.Metagame;

/// <summary>The gifts of a player's first three days.</summary>
public sealed class ThreeDailyBonusService : BaseService
{
    const long Day = 86_400;

    Action? DailyInforResponseCBK;
    long last_sign_time;

    /// <summary>Days claimed so far.</summary>
    public int SignValue { get; private set; }

    /// <summary>
    /// With a day ending at 172,800, a claim at 100,000 lies 72,800 back and counts as today; one
    /// at 80,000 lies 92,800 back and doesn't.
    /// </summary>
    bool IsClaimedToday => Services.ServerEndOfDayTime - last_sign_time <= Day;

    public bool CheckBonusSignable() => Services.playerService.Level >= 2 && SignValue <= 2 && !IsClaimedToday;

    /// <summary>Seconds until the next gift.</summary>
    public long GetCD() => IsClaimedToday ? Services.ServerEndOfDayTime - Services.ServerTime : 0;

    public void DailyBonusShowRequest(Action? callback)
    {
        DailyInforResponseCBK = callback;
        NetworkManager.Instance.Send(Protocol.ThreeDailyShow, new msg.WelcomeShowRequest());
    }

    protected override void OnNetEvent(NetEventData data)
    {
        // This reply calls back whether it succeeded or not; the two below are read only on
        // success.
        if (data.Key == Protocol.ThreeDailyShow)
            DailyInforResponseCBK?.Invoke();
        else if (data.Key == Protocol.Login_Native && data.Suc)
            Take(((msg.LoginResponse)data.ResData!).Extend);
        else if (data.Key == Protocol.GateWay_PlayerExtend && data.Suc)
            Take((msg.PlayerExtendResponse)data.ResData!);
    }

    void Take(msg.PlayerExtendResponse? extend)
    {
        // A message without this block leaves the known values as they are.
        if (extend?.ThreeDayWelcome is { } welcome)
            (SignValue, last_sign_time) = ((int)welcome.ID, welcome.LastReceiveTime);
    }
}
