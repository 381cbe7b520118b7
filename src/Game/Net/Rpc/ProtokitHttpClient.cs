using System.Collections;
using System.Net;
using Google.Protobuf;

namespace Beaconry.Net.Rpc;

/// <summary>Who looks after an attempt: the runtime, or a routine of a scene object that looks once a frame.</summary>
public enum HttpScheme { HttpClient = 1, LumbraWebRequest }

/// <summary>
/// Carries messages to the game server and brings the answers back. Messages that wait for the same address
/// share an envelope; one envelope is under way at a time, so answers come in the order of the questions.
/// A failed attempt is repeated with the same bytes. After the last one nothing is sent until <see cref="Init"/>
/// or <see cref="Retry"/>. All callbacks run on the game's thread.
/// </summary>
public sealed partial class ProtokitHttpClient : IDisposable
{
    readonly Queue<HttpRawProto> SequentialRawProtos = new();
    readonly Queue<HttpProtoRequest> SequentialRequests = new();
    HttpProtoRequest? CurRequest, LastFailedRequest;
    bool EnableSendRequest;
    Component? host;
    Routine? routine;

    public static ProtokitHttpClient Instance => Game.Current.One<ProtokitHttpClient>();

    public HttpClient HttpAgent { get; } = Http.Client(Timeout.InfiniteTimeSpan);

    /// <summary>Milliseconds until an attempt without a complete reply has failed.</summary>
    public int timeOutms { get; set; } = 15000;

    /// <summary>Seconds after which an attempt counts as slow.</summary>
    public float timeExpect { get; set; } = 0.5f;

    /// <summary>Failed attempts that are followed by another one.</summary>
    public int MaxRetry { get; set; } = 3;
    public int MaxBatchCount { get; set; } = 1;
    public bool EnableBatchRequest { get; set; }
    public bool EnableAutoRetry { get; set; }
    public string? HttpToken { get; set; }
    public HttpScheme Scheme { get; private set; } = HttpScheme.HttpClient;

    /// <summary>A message was handled.</summary>
    public event DelegateRecvProto? Evt_RecvMsg;

    /// <summary>All messages of an envelope were handled.</summary>
    public event DelegateRecvPacketFinish? Evt_RecvPackFinish;

    /// <summary>The server refused a request.</summary>
    public event DelegateRecvCommonError? Evt_RecvCommonError;

    /// <summary>An attempt failed.</summary>
    public event DelegateHttpResponseFailed? Evt_RspFailed;
    public event Action? Evt_Update;

    /// <summary>An attempt starts; <see cref="Evt_ReqEnd"/> follows whatever becomes of it.</summary>
    public event Action? Evt_ReqBegin;
    public event Action? Evt_ReqEnd;

    /// <summary>The last allowed attempt failed.</summary>
    public event Action? Evt_ReqFailed;

    /// <summary>An attempt takes longer than expected and goes on.</summary>
    public event Action? Evt_ReqTimeOutExpect;

    public void Init(bool queueMode, bool autoRetry, int batchLimit)
    {
        EnableSendRequest = true;
        EnableBatchRequest = queueMode;
        EnableAutoRetry = autoRetry;
        MaxBatchCount = batchLimit;
    }

    public void SwitchSchemeHttpClient() => Scheme = HttpScheme.HttpClient;

    public void SwitchSchemeLumbraWebRequest(Component routineHost)
    {
        Scheme = HttpScheme.LumbraWebRequest;
        host = routineHost;
    }

    /// <summary>The callback gets the answer, once.</summary>
    public void PostRequestMsg(string url, IMessage msg, Action<IMessage>? callback = null)
    {
        RawProto raw = Enqueue(url, msg);
        if (callback != null)
            ReqeustMsgHandlerMap[raw.Passthrough] = callback;
    }

    /// <summary>The callback gets the answer, once, with the headers and metadata that came with it.</summary>
    public void PostRequestHandleResponse(string url, IMessage msg, DelegateResponseHandler? callback = null)
    {
        RawProto raw = Enqueue(url, msg);
        if (callback != null)
            RequestResponseHandlerMap[raw.Passthrough] = callback;
    }

    /// <summary>Sends a body that is ready as it stands.</summary>
    public void PostRequestBytes(string url, byte[] sendData) => SequentialRequests.Enqueue(new(url, sendData, HttpMethod.Post));

    RawProto Enqueue(string url, IMessage msg)
    {
        RawProto raw = ProtokitUtil.Instance.GetRawPorto(msg);
        SequentialRawProtos.Enqueue(new(url, raw, HttpMethod.Post));
        return raw;
    }

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        Evt_Update?.Invoke();
        if (EnableSendRequest)
            UpdateSequentialRequest();
    }

    void UpdateSequentialRequest()
    {
        if (CurRequest is not { } request)
        {
            UpdateSequentialRawProto();
            if (SequentialRequests.TryDequeue(out CurRequest))
                Attempt(CurRequest);
            return;
        }
        switch (request.State)
        {
            case ProtoHttpRequestState.Reqeusting when !request.RequestOutExpectTimeInvoked && IsRequestOutExpectTime(request):
                request.RequestOutExpectTimeInvoked = true;
                Evt_ReqTimeOutExpect?.Invoke();
                break;
            case ProtoHttpRequestState.Reqeusting when routine is { IsRunning: false }:
                OnResponseFailed(request, 0, "UnknownError");
                break;
            case ProtoHttpRequestState.Responsed:
                CurRequest = null;
                Evt_ReqEnd?.Invoke();
                break;
            case ProtoHttpRequestState.Reqeusted when EnableAutoRetry && request.RequestCount <= MaxRetry:
                Evt_ReqEnd?.Invoke();
                if (CurRequest == request)
                    Attempt(request);
                break;
            case ProtoHttpRequestState.Reqeusted:
                // Listeners may start the client anew.
                CurRequest = null;
                LastFailedRequest = request;
                EnableSendRequest = false;
                Evt_ReqEnd?.Invoke();
                Evt_ReqFailed?.Invoke();
                break;
        }
    }

    bool IsRequestOutExpectTime(HttpProtoRequest request) => Game.Current.Clock.SinceStart - request.StartTime > timeExpect;

    void UpdateSequentialRawProto()
    {
        while (SequentialRawProtos.Count > 0)
        {
            SequentialRequests.Enqueue(Pack(EnableBatchRequest ? MaxBatchCount : 1));
            if (EnableBatchRequest)
                return;
        }
    }

    HttpProtoRequest Pack(int limit)
    {
        HttpRawProto first = SequentialRawProtos.Peek();
        var packet = new netutils.RawPacket { Version = 1, SequenceID = ProtokitUtil.Instance.GetSequenceId() };
        RequestBatchRecord batch = ProtokitUtil.Instance.ReqBatchPool.Obtain();
        batch.SequenceID = packet.SequenceID;
        do
        {
            RawProto raw = SequentialRawProtos.Dequeue().RawProto;
            packet.RawAny.Add(new netutils.RawAny { Uri = raw.MsgUri, Raw = raw.MsgRaw, PassThrough = raw.Passthrough });
            batch.Requests[raw.Passthrough] = raw.MsgUri;
            batch.SendLog.Enqueue("[HTTP][Send] " + raw.ProtoLog);
        }
        while (packet.RawAny.Count < limit && SequentialRawProtos.TryPeek(out HttpRawProto? next) && next.GoesWith(first));
        return new(first.Url, packet.ToByteArray(), first.Method) { SequenceId = packet.SequenceID, Batch = batch };
    }

    void Attempt(HttpProtoRequest request)
    {
        Evt_ReqBegin?.Invoke();
        request.BeginAttempt(Game.Current.Clock.SinceStart);
        routine = null;
        if (Scheme == HttpScheme.HttpClient)
            SendRequestAsync(request);
        else
            routine = host!.StartRoutine(SendLumbraWebRequest(request));
    }

    // Nobody awaits an attempt, so whatever its listeners throw has to reach the game's log by itself.
    async void SendRequestAsync(HttpProtoRequest request)
    {
        Task<Reply> exchange = Exchange(request);
        await ((Task)exchange).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        Finish(request, exchange);
    }

    IEnumerator SendLumbraWebRequest(HttpProtoRequest request)
    {
        Task<Reply> exchange = Exchange(request);
        while (!exchange.IsCompleted)
            yield return null;
        Finish(request, exchange);
    }

    async Task<Reply> Exchange(HttpProtoRequest request)
    {
        using IDisposable busy = Game.Current.Busy();
        using var timeOut = new CancellationTokenSource(TimeSpan.FromMilliseconds(timeOutms), Game.Current.Clock);
        using var message = new HttpRequestMessage(request.Method, request.Url) { Content = new ByteArrayContent(request.SendData) };
        foreach ((string name, string value) in ProtokitUtil.Instance.GetHttpRequestHeader(request, HttpToken))
            message.Content.Headers.TryAddWithoutValidation(name, value);
        request.Batch?.TraceLog();

        using HttpResponseMessage response = await HttpAgent.SendAsync(message, timeOut.Token);
        request.ResultCode = (int)response.StatusCode;
        response.EnsureSuccessStatusCode();
        return Reply.Open(await response.Content.ReadAsByteArrayAsync(), response, request.Batch);
    }

    void Finish(HttpProtoRequest request, Task<Reply> exchange)
    {
        Reply reply;
        try
        {
            // A reply that was at the door when the client stopped belongs to a session that is over.
            if (request != CurRequest)
                throw new OperationCanceledException("The client has stopped");
            reply = exchange.GetAwaiter().GetResult();
        }
        catch (HttpRequestException e) when (e.StatusCode is { } status)
        {
            Trace.Instance.warn($"ProtokitHttpClient request failed. request url:{request.Url}, statusCode:{(int)status}, requestCount:{request.RequestCount}");
            OnResponseFailed(request, (int)status, status.ToString());
            return;
        }
        catch (Exception e)
        {
            (int code, string name) = Explain(e, request.ResultCode);
            Trace.Instance.warn($"ProtokitHttpClient request throw exception:{e.Message}, url:{request.Url}, ExceptionType:{name}, statuCode:{code}, requestCount:{request.RequestCount} , StackTrace:{e.StackTrace}");
            OnResponseFailed(request, code, name);
            return;
        }
        request.State = ProtoHttpRequestState.Responsed;
        OnResponseSuccess(request, reply);
    }

    static (int Code, string Name) Explain(Exception e, int code) => e switch
    {
        ArgumentNullException => (code, "ArgumentNull"),
        InvalidOperationException => (code, "InvalidOperation"),
        HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError } => Known(WebExceptionStatus.NameResolutionFailure),
        HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError } => Known(WebExceptionStatus.ConnectFailure),
        HttpRequestException { HttpRequestError: HttpRequestError.SecureConnectionError } => Known(WebExceptionStatus.SecureChannelFailure),
        HttpRequestException => (e.HResult, "UnknownError"),
        OperationCanceledException => ((int)HttpStatusCode.RequestTimeout, nameof(HttpStatusCode.RequestTimeout)),
        _ => (code, "UnknownError"),
    };

    static (int, string) Known(WebExceptionStatus status) => ((int)status, status.ToString());

    void OnResponseFailed(HttpProtoRequest request, int code, string name)
    {
        request.ResultCode = code;
        request.State = ProtoHttpRequestState.Reqeusted;
        Evt_RspFailed?.Invoke(code, name);
    }

    /// <summary>
    /// Forgets everything that was asked, sent or not, and sends nothing more until <see cref="Init"/>. An attempt
    /// under way still reports that it was cancelled.
    /// </summary>
    public void Stop()
    {
        HttpAgent.CancelPendingRequests();
        SequentialRawProtos.Clear();
        SequentialRequests.Clear();
        ReqeustMsgHandlerMap.Clear();
        RequestResponseHandlerMap.Clear();
        EnableSendRequest = false;
        LastFailedRequest = null;
        if (CurRequest == null)
            return;
        CurRequest = null;
        Evt_ReqEnd?.Invoke();
    }

    /// <summary>Sends the request whose attempts were used up once more; false when there is none or another is under way.</summary>
    public bool Retry()
    {
        if (CurRequest != null)
        {
            Trace.Instance.warn("手动重发请求失败，当前已有新的请求被发送过");
            return false;
        }
        if (LastFailedRequest == null)
        {
            Trace.Instance.warn("手动重发请求失败，找不到上次发送失败的请求");
            return false;
        }
        (CurRequest, LastFailedRequest) = (LastFailedRequest, null);
        EnableSendRequest = true;
        Attempt(CurRequest);
        return true;
    }

    public void Dispose() => HttpAgent.Dispose();
}
