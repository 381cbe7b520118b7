namespace Beaconry.Net.Rpc;

enum ProtoHttpRequestState
{
    None,

    /// <summary>An attempt is under way.</summary>
    Reqeusting,

    /// <summary>The last attempt failed.</summary>
    Reqeusted,
    Responsed,
}

/// <summary>One body for the server, with all attempts to bring it there.</summary>
public sealed class HttpProtoRequest(string url, byte[] sendData, HttpMethod method)
{
    public string Url => url;
    public HttpMethod Method => method;
    public byte[] SendData => sendData;

    /// <summary>The envelope's id; 0 for a body that the caller made.</summary>
    public int SequenceId { get; init; }

    /// <summary>What the envelope asks; null for a body that the caller made.</summary>
    internal RequestBatchRecord? Batch { get; init; }
    internal ProtoHttpRequestState State { get; set; }

    /// <summary>Attempts so far, the running one included.</summary>
    public int RequestCount { get; private set; }

    /// <summary>The last attempt's HTTP status, or what stands for it when there was none.</summary>
    public int ResultCode { get; internal set; }

    /// <summary>Seconds since the start of the game.</summary>
    public double StartTime { get; private set; }
    internal bool RequestOutExpectTimeInvoked { get; set; }

    internal void BeginAttempt(double now)
    {
        State = ProtoHttpRequestState.Reqeusting;
        RequestOutExpectTimeInvoked = false;
        StartTime = now;
        ResultCode = 0;
        RequestCount++;
    }
}
