/*
 * Acts out one Fault on a live HTTP request. Write tries the fault's properties in a fixed order:
 * exit, delay, drop, status, error, body. The first that ends the request decides, while a delay
 * only holds it up and lets the later ones follow. A returned status tells the caller that the
 * request is finished; null lets it go on with its usual work.
 */
using System.Diagnostics;
using Google.Protobuf;
using Microsoft.AspNetCore.Http;

namespace Beaconry.Server.Transport;

static class FaultyReply
{
    /// <param name="reply">Null before the work is done.</param>
    /// <returns>The status that ends the request, or null when it goes on as usual.</returns>
    public static async Task<int?> Write(HttpContext http, Fault fault, netutils.RawPacket request, byte[]? reply)
    {
        if (fault.Exit)
        {
            using Process self = Process.GetCurrentProcess();
            self.Kill();
            // Kill can return before the process is gone, so the thread is held here and no reply
            // slips out meanwhile.
            Thread.Sleep(Timeout.Infinite);
        }
        if (fault.DelayMs > 0)
            await Task.Delay(fault.DelayMs, http.RequestAborted);
        if (fault.Drop)
        {
            http.Abort();
            return StatusCodes.Status200OK;
        }
        if (fault.Status != 0)
            return fault.Status;
        if (fault.Error is { } error)
            return await Packet(http, Packets.Error(request, error.Code, error.Message, error.Logic));
        if (fault.Body == null)
            return null;

        // Before the work there is no reply to spoil, so the packet has the request's sequence
        // number but no messages, and "twice" or "unknownUri" then find nothing to change.
        netutils.RawPacket packet = reply == null ? Packets.Empty(request) : netutils.RawPacket.Parser.ParseFrom(reply);
        switch (fault.Body)
        {
            case "garbage":
                return await HttpRoutes.Write(http, "application/x-protobuf", [0xFF, 0xFE, 0x07, 0x00, 0xFF]);
            case "empty":
                return await HttpRoutes.Write(http, "application/x-protobuf", []);
            case "stall":
                // Promises 1000 bytes, sends only the headers and waits until the request is
                // aborted, which leaves as a cancellation exception.
                http.Response.ContentLength = 1000;
                await http.Response.StartAsync(http.RequestAborted);
                await Task.Delay(Timeout.Infinite, http.RequestAborted);
                return StatusCodes.Status200OK;
            case "noReply":
                // Pushes are wrapped with an empty PassThrough, so a mark that is not empty tells
                // an answer. The list is copied because the loop removes from it.
                foreach (netutils.RawAny answer in packet.RawAny.Where(any => any.PassThrough != "").ToList())
                    packet.RawAny.Remove(answer);
                return await Packet(http, packet);
            case "twice":
                packet.RawAny.Add(packet.RawAny.Clone());
                return await Packet(http, packet);
            case "otherSequence":
                packet.SequenceID++;
                return await Packet(http, packet);
            case "unknownUri":
                foreach (netutils.RawAny any in packet.RawAny)
                    any.Uri = "msg.Unheard";
                return await Packet(http, packet);
            default:
                throw new InvalidOperationException($"no fault has the body \"{fault.Body}\"");
        }
    }

    static Task<int> Packet(HttpContext http, netutils.RawPacket packet) =>
        HttpRoutes.Write(http, "application/x-protobuf", packet.ToByteArray());
}
