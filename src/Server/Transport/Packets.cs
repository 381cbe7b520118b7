/*
 * Turns a request packet into the bytes of its reply. Answer opens the transaction and offers the
 * packet to Logins first; what that does not take goes to Play, which checks the token, looks for
 * a stored reply, has Routes answer each message and stores the result. Refusals and failures
 * become error packets, which HttpRoutes sends with status 200 like any other reply. Reply, Error
 * and Empty build the packets, for Logins and FaultyReply too.
 */
using System.Security.Cryptography;
using Beaconry.Server.Play;
using Google.Protobuf;

namespace Beaconry.Server.Transport;

/// <summary>
/// Answers request packets. One packet is one transaction: state and reply are stored together before anything leaves,
/// so a process that dies has done the whole packet or nothing, and a repeated one gets the stored bytes.
/// </summary>
sealed class Packets(House house)
{
    const int MostMessages = 10;
    const long KeepSeconds = 600;
    const int KeepPackets = 64;

    readonly Logins logins = new(house);

    /// <param name="body">The packet's bytes, by which a repeated request is known.</param>
    public byte[] Answer(netutils.RawPacket packet, byte[] body, string? token, string? player)
    {
        try
        {
            netutils.RawAny first = packet.RawAny[0];
            if (packet.RawAny.Count > MostMessages || packet.RawAny.Any(any => any.Uri != first.Uri))
                throw Refusal.NotAllowed("a packet holds up to ten messages of one type");
            return house.Database.Transact(() =>
                logins.Answer(packet) is { } reply ? reply.ToByteArray() : Play(packet, body, token, player));
        }
        catch (Refusal refusal)
        {
            return Error(packet, refusal.Code, refusal.Message, refusal.Quiet).ToByteArray();
        }
        catch (Exception e)
        {
            // The client gets only a general text, while the exception itself goes to
            // house.Report. A Refusal, caught above, shows its own message.
            house.Report(e);
            return Error(packet, Refusal.Internal, "the server failed").ToByteArray();
        }
    }

    byte[] Play(netutils.RawPacket packet, byte[] body, string? token, string? playerHeader)
    {
        long now = house.Now;
        long player = house.Tokens.Player(token, now)
            ?? throw new Refusal(Refusal.TokenExpired, "this game token is unknown or has expired");
        // A missing header is refused as well, since null equals no number.
        if (playerHeader != player.ToString())
            throw new Refusal(Refusal.TokenExpired, "this game token belongs to another player");

        // The hash covers the whole body, sequence number included. The same bytes sent again get
        // the stored reply and change nothing, while the same messages under a new number are
        // carried out anew.
        byte[] hash = SHA256.HashData(body);
        if (house.Database.Value<byte[]>("SELECT packet FROM reply WHERE player = @0 AND request_hash = @1", player, hash) is { } stored)
            return stored;

        Visit visit = house.Visit(player);
        // The list is filled at once, so all requests have run, in order, before Reply reads the
        // pushes. A lazy sequence would be read only after Pushes.Ahead.
        List<IMessage> replies = [.. packet.RawAny.Select(request => house.Routes.Answer(visit, request))];
        byte[] reply = Reply(packet, replies, visit).ToByteArray();
        visit.Save();

        house.Database.Run("INSERT INTO reply (player, request_hash, made, packet) VALUES (@0, @1, @2, @3)", player, hash, now, reply);
        // A reply goes only if it is older than KeepSeconds and also not among the player's newest
        // KeepPackets. Offset 64 finds the 65th newest, so of 70 old replies 6 go. With 64 or
        // fewer the inner query gives NULL and nothing is deleted.
        house.Database.Run("""
            DELETE FROM reply WHERE player = @0 AND made < @1
                AND id <= (SELECT id FROM reply WHERE player = @0 ORDER BY id DESC LIMIT 1 OFFSET @2)
            """, player, now - KeepSeconds, KeepPackets);
        return reply;
    }

    /// <summary>The answers in the order of the requests, each with its request's mark, then what nobody asked for.</summary>
    public static netutils.RawPacket Reply(netutils.RawPacket request, IReadOnlyList<IMessage> answers, Visit? visit)
    {
        // Answer i takes the mark of request i, so there may be fewer answers than requests but
        // not more. Without a visit there are no pushes.
        netutils.RawPacket reply = Empty(request);
        reply.RawAny.Add(visit?.Pushes.Ahead.Select(message => Wrap(message)) ?? []);
        reply.RawAny.Add(answers.Select((message, i) => Wrap(message, request.RawAny[i].PassThrough)));
        reply.RawAny.Add(visit?.Pushes.After(visit).Select(message => Wrap(message)) ?? []);
        return reply;
    }

    public static netutils.RawPacket Error(netutils.RawPacket request, int code, string message, bool quiet = false)
    {
        // One error stands for the whole packet and carries the mark of its first message only.
        netutils.RawPacket reply = Empty(request);
        reply.RawAny.Add(Wrap(new netutils.ErrorResponse { Code = code, Message = message, LogicException = quiet },
            request.RawAny[0].PassThrough));
        return reply;
    }

    public static netutils.RawPacket Empty(netutils.RawPacket request) => new() { Version = 1, SequenceID = request.SequenceID };

    static netutils.RawAny Wrap(IMessage message, string passThrough = "") =>
        new() { Uri = message.Descriptor.FullName, Raw = message.ToByteString(), PassThrough = passThrough };
}
