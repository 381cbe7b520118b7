/*
 * Speaks just enough HTTP on a loopback socket for a client to be tested against it. Accept starts
 * a Serve for each connection, which reads one request, takes the next fault, builds the reply,
 * records the question and writes the bytes, whole or damaged. Tests steer it through Faults,
 * Answers and Pushes, and look at Asked after WaitForRequests. Dispose cancels the token on which
 * the waiting steps depend.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Google.Protobuf;

namespace Beaconry.Net.Tests;

/// <summary>What goes wrong with one reply.</summary>
/// <param name="Status">HTTP status.</param>
/// <param name="Share">How much of the body leaves.</param>
/// <param name="Hangs">Whether the line stays open after that, silent, or closes.</param>
/// <param name="Body">Changes the reply.</param>
record LineFault(int Status = 200, double Share = 1, bool Hangs = false, bool HasHead = true, Func<netutils.RawPacket, byte[]>? Body = null);

record Asked(string Path, Dictionary<string, string> Headers, byte[] Body)
{
    /// <summary>
    /// Parsed as the record is created, so a body that is no RawPacket throws in Read and is never
    /// recorded.
    /// </summary>
    public netutils.RawPacket Packet { get; } = netutils.RawPacket.Parser.ParseFrom(Body);
}

/// <summary>A game server on this machine that answers every question with an empty answer of the right type, unless told otherwise.</summary>
sealed class WireServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free one, so Url has the real port only after Start.
    /// </summary>
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly CancellationTokenSource end = new();
    readonly ConcurrentQueue<Asked> asked = new();

    public WireServer()
    {
        listener.Start();
        _ = Accept();
    }

    public string Url => $"http://{listener.LocalEndpoint}/";
    public Asked[] Asked => [.. asked];
    public ConcurrentQueue<LineFault> Faults { get; } = new();

    /// <summary>Answers in place of the empty ones.</summary>
    public List<IMessage> Answers { get; } = [];

    /// <summary>Unasked, at the end of the next reply.</summary>
    public ConcurrentQueue<IMessage> Pushes { get; } = new();

    /// <summary>
    /// A question counts once its reply is built, before any byte of it leaves, so the client may
    /// still be waiting when this returns.
    /// </summary>
    public void WaitForRequests(int count) =>
        Assert.True(SpinWait.SpinUntil(() => asked.Count >= count, TimeSpan.FromSeconds(10)), $"{asked.Count} of {count} requests came");

    async Task Accept()
    {
        // Not awaited, so a connection that hangs doesn't keep the next from being served.
        while (!end.IsCancellationRequested)
            _ = Serve(await listener.AcceptTcpClientAsync(end.Token));
    }

    async Task Serve(TcpClient client)
    {
        using (client)
        {
            NetworkStream line = client.GetStream();
            Asked question = await Read(line);
            // One fault is used up per request, in the order requests are read; with none queued
            // the defaults give a whole, healthy reply.
            Faults.TryDequeue(out LineFault? fault);
            fault ??= new();
            netutils.RawPacket reply = Reply(question.Packet);
            asked.Enqueue(question);

            byte[] body = fault.Body?.Invoke(reply) ?? reply.ToByteArray();
            if (fault.HasHead)
                await line.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {fault.Status} x\r\nContent-Length: {body.Length}\r\nElapsed-Detail: 7\r\nConnection: close\r\n\r\n"), end.Token);
            // The head has announced the full length, so a Share of 0.5 sends 50 of 100 promised
            // bytes and the client sees a body cut short.
            await line.WriteAsync(body.AsMemory(0, (int)(body.Length * fault.Share)), end.Token);
            if (fault.Hangs)
                await Task.Delay(Timeout.Infinite, end.Token);
        }
    }

    async Task<Asked> Read(Stream line)
    {
        var head = new StringBuilder();
        byte[] one = new byte[1];
        // Read byte by byte up to the blank line, so that nothing of the body is swallowed with
        // the head.
        while (!head.ToString().EndsWith("\r\n\r\n", StringComparison.Ordinal))
        {
            await line.ReadExactlyAsync(one, end.Token);
            head.Append((char)one[0]);
        }
        string[] lines = head.ToString().Split("\r\n", StringSplitOptions.RemoveEmptyEntries);
        var headers = lines.Skip(1).Select(text => text.Split(": ", 2)).ToDictionary(pair => pair[0], pair => pair[^1], StringComparer.OrdinalIgnoreCase);
        byte[] body = new byte[int.Parse(headers["Content-Length"])];
        await line.ReadExactlyAsync(body, end.Token);
        return new(lines[0].Split(' ')[1], headers, body);
    }

    netutils.RawPacket Reply(netutils.RawPacket question)
    {
        var reply = new netutils.RawPacket { Version = 1, SequenceID = question.SequenceID };
        // The pass-through goes back unchanged beside its answer; pushes get an empty one, as they
        // belong to no question.
        foreach (netutils.RawAny one in question.RawAny)
            reply.RawAny.Add(Pack(Answer(one.Uri), one.PassThrough));
        while (Pushes.TryDequeue(out IMessage? push))
            reply.RawAny.Add(Pack(push, ""));
        return reply;
    }

    IMessage Answer(string question)
    {
        // "msg.SpinRequest" is looked up as "SpinRequest"; a name without a route throws, and then
        // no reply is sent.
        Proto route = Protocol.All.First(route => route.type.Name == question["msg.".Length..]);
        // The first match wins and stays in the list for later questions. An ErrorResponse matches
        // whatever was asked.
        return Answers.Find(one => one is netutils.ErrorResponse || one.GetType() == route.resType)
            ?? (IMessage)Activator.CreateInstance(route.resType)!;
    }

    public static netutils.RawAny Pack(IMessage message, string passthrough) =>
        new() { Uri = message.Descriptor.FullName, Raw = message.ToByteString(), PassThrough = passthrough };

    public void Dispose()
    {
        end.Cancel();
        listener.Dispose();
    }
}
