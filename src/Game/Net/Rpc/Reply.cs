using Google.Protobuf;

namespace Beaconry.Net.Rpc;

/// <summary>An envelope from the server that answers what was asked.</summary>
sealed class Reply
{
    public required int SequenceID { get; init; }
    public required IReadOnlyList<string> Metadata { get; init; }
    public required List<Received> Messages { get; init; }

    /// <summary>First value of each header; null when the envelope belongs to another request.</summary>
    public IReadOnlyDictionary<string, string>? Headers { get; init; }

    /// <summary>
    /// Throws when the body is no envelope or leaves a question open: whoever asked would wait for ever.
    /// A refusal answers all that was asked with it.
    /// </summary>
    public static Reply Open(byte[] body, HttpResponseMessage response, RequestBatchRecord? asked)
    {
        netutils.RawPacket packet;
        try
        {
            packet = netutils.RawPacket.Parser.ParseFrom(body);
        }
        catch (InvalidProtocolBufferException e)
        {
            Trace.Instance.error($"Exception throw :{e.Message} on parsing data");
            throw;
        }

        // The same answer twice is one answer. Pushes have no passthrough, and two equal ones are two.
        var answers = new HashSet<netutils.RawAny>();
        List<Received> messages = [.. packet.RawAny
            .Where(any => any.PassThrough == "" || answers.Add(any))
            .Select(any => new Received(any))];
        if (asked != null && !messages.Any(one => one.Any.Uri == netutils.ErrorResponse.Descriptor.FullName && one.Message != null))
        {
            foreach ((string passthrough, string name) in asked.Requests)
            {
                if (!messages.Any(one => one.Any.PassThrough == passthrough && one.Message != null))
                    throw new InvalidDataException($"The reply has no answer to {name}");
            }
        }
        return new()
        {
            SequenceID = packet.SequenceID,
            Metadata = packet.Metadata,
            Messages = messages,
            Headers = asked?.SequenceID == packet.SequenceID ? FirstValues(response) : null,
        };
    }

    static Dictionary<string, string> FirstValues(HttpResponseMessage response) =>
        response.Headers.Concat(response.Content.Headers)
            .Select(header => (header.Key, Value: header.Value.FirstOrDefault()))
            .Where(header => !string.IsNullOrEmpty(header.Value))
            .ToDictionary(header => header.Key, header => header.Value!, StringComparer.OrdinalIgnoreCase);
}

sealed class Received(netutils.RawAny any)
{
    IMessage? message;

    public netutils.RawAny Any => any;

    /// <summary>Null when nobody knows its type; throws when its bytes are not of that type.</summary>
    public IMessage? Message => message ??= ProtokitUtil.Instance.GetParser(any.Uri)?.ParseFrom(any.Raw);
}
