using System.Collections;

namespace Beaconry.Session;

public enum TokenStatus
{
    ACTIVE = 0,
    TOKEN_INVALID = 1,
    REFRESHTOKEN_INVALID = 2,
    TOO_LONG_UNACTIVE = 3,
}

/// <summary>
/// Keeps the session with the game server alive: renews its token shortly before it ends, and ends the session when
/// the player has done nothing for a quarter of an hour.
/// </summary>
public sealed class TokenService
{
    const int NoOpsForceOffline = 900;

    /// <summary>A token counts as expired this many seconds early.</summary>
    const int UpdateTokenLeadTime = 10;

    readonly Wait wait = new(1);
    long lastOperationTime;
    Routine? e;
    bool _logged, _requesting;

    public TokenService()
    {
        GlobalDispatcher.AddListener<NetEventData>(EventName.NetEvent, OnNetEvent);

        // A refresh that failed for good has no reply that could clear the flag.
        GlobalDispatcher.AddListener<int, string>(EventName.NET_QUEST_FAILED, (_, _) => _requesting = false);
        AmbientNetWork.Instance.Sending += UpdateLastOperationTime;
    }

    public string Token { get; private set; } = "";
    public long ExpireTime { get; private set; }
    public string RefreshToken { get; private set; } = "";
    public long RefreshTokenExpireTime { get; private set; }

    /// <summary>Whether a session is running. While it is, the tokens are looked at once a second.</summary>
    public bool Logged
    {
        get => _logged;
        set
        {
            _logged = value;
            if (value)
            {
                UpdateLastOperationTime();
                if (e is not { IsRunning: true })
                    e = GameCenter.self.StartRoutine(Check());
            }
            else
            {
                e?.Stop();
                e = null;
            }
        }
    }

    /// <summary>The player has done something.</summary>
    public void UpdateLastOperationTime()
    {
        if (_logged)
            lastOperationTime = Services.ServerTime;
    }

    /// <summary>Takes over the tokens of a login or a refresh.</summary>
    public void OnRefresh(string token, long exp, string refresh, long rexp)
    {
        (Token, ExpireTime, RefreshToken, RefreshTokenExpireTime) = (token, exp, refresh, rexp);
        _requesting = false;
        AmbientNetWork.Instance.SetToken(Token);
        Logged = true;
    }

    public TokenStatus RefreshTokenState()
    {
        long now = Services.ServerTime;
        if (now - lastOperationTime > NoOpsForceOffline)
            return TokenStatus.TOO_LONG_UNACTIVE;
        if (ExpireTime - UpdateTokenLeadTime >= now)
            return TokenStatus.ACTIVE;
        return RefreshTokenExpireTime - UpdateTokenLeadTime < now ? TokenStatus.REFRESHTOKEN_INVALID : TokenStatus.TOKEN_INVALID;
    }

    IEnumerator Check()
    {
        while (_logged)
        {
            yield return wait;
            TokenStatus state = RefreshTokenState();
            if (state == TokenStatus.TOKEN_INVALID)
                OnRefreshToken();
            else if (state != TokenStatus.ACTIVE)
            {
                Game.Current.Log.Info($"Token status : {state}");
                Logged = false;
                GlobalDispatcher.Dispatch(EventName.RESTART_GAME, false);
                yield break;
            }
        }
    }

    public void OnRefreshToken()
    {
        if (_requesting)
            return;
        _requesting = true;
        NetworkManager.Instance.Send(Protocol.Login_Refresh,
            new msg.RefreshRequest { PlayerID = Services.playerService.ID, RefreshToken = RefreshToken });
        SdkService.TraceData("c_token_refresh");
    }

    void OnNetEvent(NetEventData data)
    {
        if (data.Key != Protocol.Login_Refresh)
            return;
        UpdateLastOperationTime();
        _requesting = false;

        // The player may have logged out meanwhile, and new tokens would open the session again.
        if (!_logged)
            return;
        if (data.Suc)
        {
            var reply = (msg.RefreshResponse)data.ResData!;
            Services.ServerTime = reply.Now;
            OnRefresh(reply.Token, reply.ExpireTime, reply.RefreshToken, reply.RefreshTokenExpireTime);
            SdkService.TraceData("c_token_refresh_suc");
        }
        else
        {
            Logged = false;
            GlobalDispatcher.Dispatch(EventName.NET_RELOGIN, "Refresh Token Failed");
            SdkService.TraceData("c_token_failed");
        }
    }
}
