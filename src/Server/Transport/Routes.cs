using Beaconry.Server.Play;
using Google.Protobuf;

namespace Beaconry.Server.Transport;

/// <summary>Which part of the game answers which message. Requests of logged-in players only.</summary>
sealed class Routes
{
    readonly Dictionary<string, Func<Visit, ByteString, IMessage>> answers = [];

    // The full name by hand: asking the descriptor for it would build those of the whole schema while the game waits.
    public void Add<TRequest>(Func<Visit, TRequest, IMessage> answer) where TRequest : IMessage<TRequest>, new() =>
        answers.Add($"msg.{typeof(TRequest).Name}", (visit, raw) => answer(visit, Parse<TRequest>(raw)));

    public IMessage Answer(Visit visit, netutils.RawAny request) =>
        answers.TryGetValue(request.Uri, out var answer)
            ? answer(visit, request.Raw)
            : throw new Refusal(Refusal.UnknownMessage, $"no route takes {request.Uri}");

    public static T Parse<T>(ByteString raw) where T : IMessage<T>, new()
    {
        try
        {
            T message = new();
            message.MergeFrom(raw);
            return message;
        }
        catch (InvalidProtocolBufferException e)
        {
            throw new Refusal(Refusal.Unreadable, e.Message);
        }
    }
}
