/*
 * Connects the HTTP client to the app bus. The constructor registers a handler for each route,
 * which passes answers to the NetworkManager. Init stores that manager, then configures and
 * enables the client and subscribes to its events; until then the client sends nothing. Update has
 * to run each frame, because queued messages and retries advance only there. The player id and
 * token are kept here so that Restart can put them back.
 */
using Beaconry.Framework.Logging;
using Beaconry.Net.Rpc;

namespace Beaconry.Net;

/// <summary>Sets the client of the game server up, starts it anew after failures and turns its events into those of the app bus.</summary>
public sealed class AmbientNetWork
{
    /// <summary>
    /// Retries counts repeats, not attempts: with 2, a request is tried up to three times, each for
    /// at most 5000 ms. An envelope holds up to 10 messages.
    /// </summary>
    const int TimeOut = 5000, Retries = 2, BatchLimit = 10;
    const float SlowAfter = 2;

    readonly Lazy<ILogger?> log = LoggerManager.Later("Network");
    readonly TraceUpdateCallback writeLog;
    string tokenStr = "", playerId = "";
    /// <summary>
    /// Kept from the last failed attempt, because the event that reports the final failure carries
    /// no arguments.
    /// </summary>
    int lastRspFailedCode;
    string lastRspFailedMsg = "";

    public AmbientNetWork()
    {
        writeLog = WriteLog;
        // Routes that share an answer type each get a handler under the same name, and these run
        // in the order of Protocol.All.
        foreach (Proto route in Protocol.All)
            Client.RegisterMessageHandler(route.resName, answer => NetworkManager.Instance.DispatchResponse(route, answer));
    }

    public static AmbientNetWork Instance => Game.Current.One<AmbientNetWork>();

    static ProtokitHttpClient Client => ProtokitHttpClient.Instance;

    internal NetworkManager? netWork { get; set; }

    /// <summary>A request is about to be sent: the player is at work.</summary>
    public event Action? Sending;

    internal void OnSending() => Sending?.Invoke();

    public void Init(NetworkManager net)
    {
        netWork = net;
        InitProtokit();
        // Event subscriptions add up, so a further Init needs RmvListener first, or each event
        // would be handled twice.
        AddListener();
    }

    void InitProtokit()
    {
        ProtokitUtil.Instance.Init();
        Client.Init(queueMode: true, autoRetry: true, BatchLimit);
        Client.timeOutms = TimeOut;
        Client.timeExpect = SlowAfter;
        Client.MaxRetry = Retries;
        Client.SwitchSchemeHttpClient();
    }

    void AddListener()
    {
        Client.Evt_ReqBegin += HttpRequestBegin;
        Client.Evt_ReqEnd += HttpRequestEnd;
        Client.Evt_ReqTimeOutExpect += OnReqTimeOutExpect;
        Client.Evt_RspFailed += OnRspFailed;
        Client.Evt_ReqFailed += OnReqFailed;
        Client.Evt_RecvCommonError += OnProtoCommonError;
    }

    public void RmvListener()
    {
        Client.Evt_ReqBegin -= HttpRequestBegin;
        Client.Evt_ReqEnd -= HttpRequestEnd;
        Client.Evt_ReqTimeOutExpect -= OnReqTimeOutExpect;
        Client.Evt_RspFailed -= OnRspFailed;
        Client.Evt_ReqFailed -= OnReqFailed;
        Client.Evt_RecvCommonError -= OnProtoCommonError;
    }

    public void SetPlayerID(string id)
    {
        playerId = id;
        ProtokitUtil.Instance.SetCustomHeaderContent("playerid", id);
    }

    public void SetToken(string token)
    {
        tokenStr = token;
        ProtokitUtil.Instance.SetCustomHeaderContent("gametoken", token);
    }

    /// <summary>Drops all requests and starts afresh for the same player. Of the custom headers only the player's remain.</summary>
    public void Restart()
    {
        // Stopping comes first, since it also disables sending, which InitProtokit enables again.
        // The headers are set last because the set-up clears them. The event subscriptions stay as
        // they are, so AddListener is not called here.
        Client.Stop();
        netWork?.ForgetRequests();
        InitProtokit();
        SetPlayerID(playerId);
        SetToken(tokenStr);
    }

    public void Update()
    {
        Client.Update();
        Trace.Instance.update(writeLog);
    }

    void WriteLog(DateTime time, ETracerLevel level, string text, string file, int line)
    {
        // Levels from ERROR upwards are logged as errors, and whatever is neither that nor WARN as
        // debug. Without a logger the line is dropped.
        if (level >= ETracerLevel.ERROR)
            log.Value?.Error(text);
        else if (level == ETracerLevel.WARN)
            log.Value?.Warn(text);
        else
            log.Value?.Debug(text);
    }

    static void HttpRequestBegin() => GlobalDispatcher.Dispatch(EventName.NET_QUEST_BEGIN);
    static void HttpRequestEnd() => GlobalDispatcher.Dispatch(EventName.NET_QUEST_END);

    static void OnReqTimeOutExpect() => SdkService.LogError("Request time out   Time : " + TimeUtil.SinceStart());

    /// <summary>
    /// Runs for each failed attempt, including those that are repeated, so it only logs and
    /// remembers; the app hears of it in OnReqFailed.
    /// </summary>
    void OnRspFailed(int code, string name)
    {
        (lastRspFailedCode, lastRspFailedMsg) = (code, name);
        SdkService.LogError($"OnRspFailed : {name}   Code : {code}   Time : {TimeUtil.SinceStart()}");
    }

    void OnReqFailed()
    {
        SdkService.LogError("All Request time out   Time : " + TimeUtil.SinceStart());
        GlobalDispatcher.Dispatch(EventName.NET_QUEST_FAILED, lastRspFailedCode, lastRspFailedMsg);
    }

    /// <summary>
    /// The refusal came inside a complete reply, so its own code and message go out, not the
    /// remembered ones.
    /// </summary>
    static void OnProtoCommonError(int code, string message)
    {
        SdkService.LogError($"OnProtoCommonError : {message}   Code : {code}   Time : {TimeUtil.SinceStart()}");
        GlobalDispatcher.Dispatch(EventName.NET_QUEST_FAILED, code, message);
    }
}
