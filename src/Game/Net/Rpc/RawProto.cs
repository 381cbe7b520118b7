using Google.Protobuf;

namespace Beaconry.Net.Rpc;

/// <summary>One message, ready to be packed.</summary>
/// <param name="MsgUri">Full name of its type.</param>
/// <param name="Passthrough">Ties the answer to it.</param>
/// <param name="ProtoLog">What the log says of it.</param>
public sealed record RawProto(string MsgUri, ByteString MsgRaw, string Passthrough, string ProtoLog);

/// <summary>A message that waits for its envelope.</summary>
sealed record HttpRawProto(string Url, RawProto RawProto, HttpMethod Method)
{
    public bool GoesWith(HttpRawProto other) => Url == other.Url && Method == other.Method;
}
