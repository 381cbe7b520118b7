namespace Beaconry.Metagame;

/// <summary>The wheel that can be spun once a day.</summary>
public sealed class PushYourLuckService : BaseService
{
    long nextWheelTime;
    Action? shown;

    /// <summary>Seconds until the wheel may be spun again.</summary>
    public long RespinCD => Math.Max(0, nextWheelTime - Services.ServerTime);

    /// <summary>The end of the day for which the wheel is known.</summary>
    public long LastEndofDay { get; set; }

    public void WheelInfoRequest(int wheelMode, Action? callback)
    {
        shown = callback;
        NetworkManager.Instance.Send(Protocol.PushYourLuck_show, new msg.ShowWheelRequest { WheelMode = (uint)wheelMode });
    }

    protected override void OnNetEvent(NetEventData data)
    {
        if (!data.Suc)
            return;
        if (data.Key == Protocol.Login_Native)
            Take(((msg.LoginResponse)data.ResData!).Extend);
        else if (data.Key == Protocol.GateWay_PlayerExtend)
            Take((msg.PlayerExtendResponse)data.ResData!);
        else if (data.Key == Protocol.PushYourLuck_show)
        {
            LastEndofDay = Services.ServerEndOfDayTime;
            Action? call = shown;
            shown = null;
            call?.Invoke();
        }
    }

    void Take(msg.PlayerExtendResponse? extend) => nextWheelTime = extend?.DailyWheel?.NextWheelTime ?? nextWheelTime;
}
