using System.Net;
using System.Net.Sockets;
using Beaconry.Server;

namespace Beaconry.Session.Tests;

/// <summary>A line to the server on which some requests go wrong, for as long as it is told.</summary>
sealed class BadLine : IDisposable
{
    readonly HttpListener listener = new();
    readonly HttpClient onwards = new();
    readonly string address = $"http://127.0.0.1:{FreePort()}/";
    string? server;

    /// <summary>Part of the addresses that go wrong; null lets everything through.</summary>
    public volatile string? Spoils;

    /// <summary>What comes in place of the answer; null closes the line.</summary>
    public string? Answer { get; init; }

    public Task<string> To(GameServer game)
    {
        if (server == null)
        {
            server = game.Address;
            listener.Prefixes.Add(address);
            listener.Start();
            _ = Serve();
        }
        return Task.FromResult(address);
    }

    async Task Serve()
    {
        while (listener.IsListening)
        {
            HttpListenerContext visit = await listener.GetContextAsync();
            _ = Pass(visit);
        }
    }

    async Task Pass(HttpListenerContext visit)
    {
        // The client must not send its next request over a connection that is just being closed.
        visit.Response.KeepAlive = false;
        string path = visit.Request.RawUrl![1..];
        byte[] answer;
        if (Spoils is { } part && path.Contains(part))
        {
            if (Answer == null)
            {
                visit.Response.Abort();
                return;
            }
            answer = System.Text.Encoding.UTF8.GetBytes(Answer);
        }
        else
        {
            using HttpRequestMessage request = new(new(visit.Request.HttpMethod), server + path);
            if (visit.Request.HasEntityBody)
            {
                request.Content = new StreamContent(visit.Request.InputStream);
                request.Content.Headers.TryAddWithoutValidation("Content-Type", visit.Request.ContentType);
            }
            foreach (string name in new[] { "playerid", "gametoken" })
                if (visit.Request.Headers[name] is { } value)
                    request.Headers.Add(name, value);
            using HttpResponseMessage reply = await onwards.SendAsync(request);
            answer = await reply.Content.ReadAsByteArrayAsync();

            // The list of servers leads back to this line.
            if (path.EndsWith(".json"))
                answer = System.Text.Encoding.UTF8.GetBytes(System.Text.Encoding.UTF8.GetString(answer).Replace(server!, address));
        }
        visit.Response.ContentLength64 = answer.Length;
        await visit.Response.OutputStream.WriteAsync(answer);
        visit.Response.Close();
    }

    static int FreePort()
    {
        using TcpListener probe = new(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    public void Dispose()
    {
        listener.Close();
        onwards.Dispose();
    }
}
