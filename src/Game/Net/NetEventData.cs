using Google.Protobuf;

namespace Beaconry.Net;

/// <summary>An answer or a push of the server, as "NetEvent" brings it.</summary>
public readonly struct NetEventData
{
    public NetEventData(Proto key, IMessage resData)
    {
        Key = key;
        ResData = resData;
        Suc = true;
        if (resData is netutils.ErrorResponse error)
            (Suc, Code, ErrMsg) = (false, error.Code, error.Message);
    }

    public NetEventData(Proto key, netutils.ErrorResponse error) : this(key, error.Code, error.Message) { }

    public NetEventData(Proto key, int code, string errMsg) => (Key, Code, ErrMsg) = (key, code, errMsg);

    /// <summary>The route that it belongs to.</summary>
    public Proto Key { get; }
    public IMessage? ResData { get; }
    public bool Suc { get; }
    public int Code { get; }
    public string? ErrMsg { get; }
}
