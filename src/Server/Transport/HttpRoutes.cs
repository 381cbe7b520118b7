/*
 * Takes an HTTP request from Answer through Route to its handler and turns the outcome into a
 * status code. Route checks host, method, path and content type, then passes the body to the
 * game's packets, PlatformRoutes or DeveloperRoutes. What has a body to send goes out through
 * Write, which returns 200; other outcomes are a bare status that Answer sets. Around the work on
 * a game packet, faults get two chances to strike.
 */
using System.Diagnostics;
using Beaconry.Server.Platform;
using Google.Protobuf;
using Microsoft.AspNetCore.Http;

namespace Beaconry.Server.Transport;

/// <summary>
/// All addresses of the server. Every web page on this machine can reach a loopback port, so the host name must be ours
/// and the content type one that a page cannot send without asking first.
/// </summary>
static class HttpRoutes
{
    const string PacketType = "application/x-protobuf", JsonType = "application/json";

    public static async Task Answer(HttpContext http, House house)
    {
        try
        {
            int status = await Route(http, house);
            // Once the headers have left, setting the status would throw, so the status of a
            // handler that has already written is dropped here.
            if (!http.Response.HasStarted)
                http.Response.StatusCode = status;
        }
        catch (BadHttpRequestException e)
        {
            if (!http.Response.HasStarted)
                http.Response.StatusCode = e.StatusCode;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // Cancellation is left out by the filter above: a client that hangs up is no failure
            // of the server, so it is not reported and passes on to the caller.
            house.Report(e);
            if (!http.Response.HasStarted)
                http.Response.StatusCode = StatusCodes.Status500InternalServerError;
        }
    }

    static async Task<int> Route(HttpContext http, House house)
    {
        HttpRequest request = http.Request;
        if (request.Host.Host is not ("127.0.0.1" or "[::1]" or "localhost"))
            return StatusCodes.Status400BadRequest;

        // Empty parts are dropped, so "/gateway//auto/x/" gives the same three parts as
        // "/gateway/auto/x".
        string[] path = request.Path.Value!.Split('/', StringSplitOptions.RemoveEmptyEntries);
        if (HttpMethods.IsGet(request.Method))
            return path.Length == 1 && VersionFiles.Find(path[0], house) is { } file
                ? await Write(http, JsonType, file)
                : StatusCodes.Status404NotFound;
        if (!HttpMethods.IsPost(request.Method))
            return StatusCodes.Status405MethodNotAllowed;

        // Parameters are cut off, so "application/json; charset=utf-8" counts as
        // "application/json". A missing header gives an empty type, which ends in 415 on a known
        // path.
        string type = request.ContentType?.Split(';')[0].Trim() ?? "";
        switch (path)
        {
            case ["gateway" or "login" or "debug", "auto", _]:
                return type == PacketType ? await Packet(http, house) : StatusCodes.Status415UnsupportedMediaType;
            case ["platform", var operation]:
                return type == JsonType
                    ? await Json(http, body => PlatformRoutes.Answer(house, operation, body))
                    : StatusCodes.Status415UnsupportedMediaType;
            // Without the developer option this case does not match, and the address answers 404
            // like an unknown one.
            case ["dev", var operation] when house.Options.Developer:
                return type == JsonType
                    ? await Json(http, body => DeveloperRoutes.Answer(house, operation, body))
                    : StatusCodes.Status415UnsupportedMediaType;
            default:
                return StatusCodes.Status404NotFound;
        }
    }

    static async Task<int> Packet(HttpContext http, House house)
    {
        long start = Stopwatch.GetTimestamp();
        byte[] body = await Read(http.Request);
        netutils.RawPacket packet;
        try
        {
            packet = netutils.RawPacket.Parser.ParseFrom(body);
        }
        catch (InvalidProtocolBufferException)
        {
            return StatusCodes.Status400BadRequest;
        }
        if (packet.RawAny.Count == 0)
            return StatusCodes.Status400BadRequest;

        // Faults are matched by the first message alone, before Packets.Answer checks that the
        // others are of the same type.
        string name = packet.RawAny[0].Uri;
        // Strike counts the request even if Write then returns null, as for a fault that only
        // delays; the packet is then answered as usual.
        if (house.Faults.Strike(name, Fault.Before) is { } early && await FaultyReply.Write(http, early, packet, null) is { } status)
            return status;
        byte[] reply = house.Packets.Answer(packet, body, http.Request.Headers["gametoken"], http.Request.Headers["playerid"]);
        // The transaction is over by now, so a reply lost here can be asked for again: a game
        // packet repeated byte for byte gets the stored one.
        if (house.Faults.Strike(name, Fault.Committed) is { } late && await FaultyReply.Write(http, late, packet, reply) is { } lateStatus)
            return lateStatus;

        http.Response.Headers["Elapsed-Detail"] = ((long)Stopwatch.GetElapsedTime(start).TotalMilliseconds).ToString();
        return await Write(http, PacketType, reply);
    }

    /// <summary>
    /// A handler says with null that it has no such operation or answer, which becomes a 404.
    /// </summary>
    static async Task<int> Json(HttpContext http, Func<byte[], Task<byte[]?>> answer) =>
        await answer(await Read(http.Request)) is { } reply ? await Write(http, JsonType, reply) : StatusCodes.Status404NotFound;

    static async Task<byte[]> Read(HttpRequest request)
    {
        using MemoryStream body = new();
        await request.Body.CopyToAsync(body, request.HttpContext.RequestAborted);
        return body.ToArray();
    }

    public static async Task<int> Write(HttpContext http, string type, byte[] body)
    {
        http.Response.ContentType = type;
        http.Response.ContentLength = body.Length;
        await http.Response.Body.WriteAsync(body, http.RequestAborted);
        return StatusCodes.Status200OK;
    }
}
