using System.Globalization;
using Google.Protobuf;

namespace Beaconry.Net.Rpc;

/// <summary>What all clients of the game server share: message types by name, request headers, ids.</summary>
public sealed class ProtokitUtil
{
    static readonly IReadOnlyDictionary<string, MessageParser> schema = typeof(netutils.RawPacket).Assembly.GetTypes()
        .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IMessage)))
        .Select(type => ((IMessage)Activator.CreateInstance(type)!).Descriptor)
        .ToDictionary(message => message.FullName, message => message.Parser);

    readonly Dictionary<string, string> httpHeader = [];
    Dictionary<string, MessageParser> ProtoParserMap = [];
    int requestCount, sequenceCount;

    public static ProtokitUtil Instance => Game.Current.One<ProtokitUtil>();

    /// <summary>Reused for every envelope.</summary>
    public ResourcePool<RequestBatchRecord> ReqBatchPool { get; } = new(() => new(), RequestBatchRecord.Init);

    /// <summary>Custom headers and added parsers are gone afterwards; the ids count on.</summary>
    public void Init()
    {
        InitProtoParser();
        InitHttpCommonHeader();
    }

    void InitProtoParser() => ProtoParserMap = new(schema);

    void InitHttpCommonHeader()
    {
        httpHeader.Clear();
        httpHeader["Content-Type"] = "application/x-protobuf";
        httpHeader["Connection"] = "keep-alive";
    }

    /// <summary>A header of every later request; an empty value takes it away.</summary>
    public void SetCustomHeaderContent(string key, string? value)
    {
        if (string.IsNullOrEmpty(key))
            return;
        if (string.IsNullOrEmpty(value))
            httpHeader.Remove(key);
        else
            httpHeader[key] = value;
    }

    /// <summary>All headers for an attempt. The table is shared and changes with the next attempt.</summary>
    public IReadOnlyDictionary<string, string> GetHttpRequestHeader(HttpProtoRequest request, string? httpToken)
    {
        httpHeader["x-lantrel-user-token"] = httpToken ?? "";
        httpHeader["x-lantrel-request-id"] = request.SequenceId.ToString(CultureInfo.InvariantCulture);
        httpHeader["Content-Length"] = request.SendData.Length.ToString(CultureInfo.InvariantCulture);
        return httpHeader;
    }

    public MessageParser? GetParser(string uri) => ProtoParserMap.GetValueOrDefault(uri);

    /// <summary>A parser that is there already stays.</summary>
    public void AddParser(string uri, MessageParser parser) => ProtoParserMap.TryAdd(uri, parser);

    public RawProto GetRawPorto(IMessage msg)
    {
        string name = msg.Descriptor.FullName;
        return new(name, msg.ToByteString(), NextPassthrough(), $"name:{name}, body:{PlainText.Of(msg)}");
    }

    /// <summary>
    /// A text that never comes twice, whatever client or run makes it. That is why it holds the machine's
    /// time and not the game's: the server takes equal bytes for a repeated request.
    /// </summary>
    public string NextPassthrough() => $"{DateTime.UtcNow - DateTime.UnixEpoch:c}_{NextRequestId()}";

    public int NextRequestId() => Next(ref requestCount);
    public int GetSequenceId() => Next(ref sequenceCount);

    static int Next(ref int counter) => counter = counter == int.MaxValue ? 2 : counter + 1;
}
