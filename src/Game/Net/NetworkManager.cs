using System.Globalization;
using Beaconry.Net.Rpc;
using Google.Protobuf;

namespace Beaconry.Net;

/// <summary>
/// The game's only door to its server. Answers and pushes come back as "NetEvent" on the app bus, in the
/// server's order; what fails comes as "NET_QUEST_FAILED".
/// </summary>
public sealed class NetworkManager : Component, INetwork
{
    const int TidLimit = 9999999;

    readonly List<RequestNode> reqList = [];

    /// <summary>The one of the scene.</summary>
    public static NetworkManager Instance =>
        AmbientNetWork.Instance.netWork ?? throw new InvalidOperationException("The scene has no NetworkManager");

    /// <summary>Address of the server, with a slash at its end.</summary>
    public string Url { get; private set; } = "";

    /// <summary>A server on this machine can be reached without any network.</summary>
    public bool NetEnable => Game.Host.NetworkReachable || (Uri.TryCreate(Url, UriKind.Absolute, out Uri? server) && server.IsLoopback);

    /// <summary>The questions that have no answer yet.</summary>
    internal IEnumerable<string> Awaited => reqList.Select(request => request.req.Descriptor.FullName);

    protected override void OnCreated() => AmbientNetWork.Instance.netWork = this;
    protected override void OnStarted() => AmbientNetWork.Instance.Init(this);
    protected override void OnFrame() => AmbientNetWork.Instance.Update();
    protected override void OnLateFrame() => FrameworkEntry.LateUpdate();
    protected override void OnDestroyed() => AmbientNetWork.Instance.RmvListener();

    public void SetUrl(string url) => Url = url;

    /// <summary>
    /// Sends a message, or an empty one of the route's own type. The route gives the part of the server, the
    /// message its own name: the answer comes on the route that has its type.
    /// </summary>
    public void Send(Proto key, IMessage? req = null)
    {
        ProtokitUtil headers = ProtokitUtil.Instance;
        headers.SetCustomHeaderContent("tid", Game.Dice.Int(0, TidLimit).ToString(CultureInfo.InvariantCulture));
        headers.SetCustomHeaderContent("ltid", QVAccount.Instance.Session?.Ltid);
        AmbientNetWork.Instance.OnSending();

        req ??= (IMessage)Activator.CreateInstance(key.type)!;
        reqList.Add(new(req, Game.Clock.Now));
        if (CheckNet())
            ProtokitHttpClient.Instance.PostRequestHandleResponse($"{Url}{key.group}/auto/{req.Descriptor.FullName}", req, OnRecvMsg);
    }

    /// <summary>Whether there is a network; says so on the app bus when there is none.</summary>
    public bool CheckNet()
    {
        if (NetEnable)
            return true;
        SdkService.LogError("NotReachable!");
        GlobalDispatcher.Dispatch(EventName.NET_QUEST_FAILED, 0, "NotReachable!");
        return false;
    }

    /// <summary>Tells the app of an answer or a push.</summary>
    public void DispatchResponse(Proto key, IMessage res)
    {
        RequestNode? answered = RemoveRequest(key);
        GlobalDispatcher.DispatchNetEvent(new(key, res));
        if (answered is { } request)
            Trace.Instance.debug($"client response Time : {(Game.Clock.Now - request.sendTime).TotalMilliseconds}");
    }

    /// <summary>They were dropped, and get no answer any more.</summary>
    internal void ForgetRequests() => reqList.Clear();

    RequestNode? RemoveRequest(Proto key)
    {
        int oldest = reqList.FindIndex(request => Protocol.GetProto(request.req.GetType()) == key);
        if (oldest < 0)
            return null;
        RequestNode found = reqList[oldest];
        reqList.RemoveAt(oldest);
        return found;
    }

    static void OnRecvMsg(IMessage message, IReadOnlyDictionary<string, string>? headers, IReadOnlyList<string> metadata)
    {
        if (headers != null && headers.TryGetValue("Elapsed-Detail", out string? elapsed))
            Trace.Instance.debug("server response Time : " + elapsed);
    }

    readonly record struct RequestNode(IMessage req, DateTime sendTime);
}
