using System.Net;
using Beaconry.Server.Platform;
using Beaconry.Server.Transport;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Beaconry.Server;

/// <summary>
/// The game's own server on a loopback port of this machine. A process can hold several, each with its data folder.
/// Kestrel runs without a web host around it: that starts in a third of the time and leaves Ctrl+C to the game.
/// </summary>
public sealed class GameServer : IAsyncDisposable
{
    readonly KestrelServer kestrel;
    readonly ServiceProvider services;
    readonly House house;

    GameServer(KestrelServer kestrel, ServiceProvider services, House house)
    {
        this.kestrel = kestrel;
        this.services = services;
        this.house = house;
    }

    /// <summary>Ends with a slash, such as "http://127.0.0.1:40123/".</summary>
    public string Address { get; private set; } = "";

    public Faults Faults => house.Faults;
    public ServerSettings Settings => house.Settings;
    public PlatformSettings Platform => house.Platform;

    /// <summary>Moves the clock on, fills purses and so on, as the developer routes do.</summary>
    public void Change(StateChange change) => change.Apply(house);

    /// <exception cref="IOException">The port is taken.</exception>
    public static async Task<GameServer> Start(ServerOptions options)
    {
        // The file is opened while Kestrel starts: each takes about half of the time.
        Task<House> opening = Task.Run(() => new House(options));

        ServiceProvider services = new ServiceCollection().AddLogging().BuildServiceProvider();
        KestrelServerOptions kestrelOptions = new() { ApplicationServices = services, AddServerHeader = false };
        kestrelOptions.Limits.MaxRequestBodySize = 1 << 20;
        kestrelOptions.Listen(IPAddress.Loopback, options.Port);
        KestrelServer kestrel = new(Options.Create(kestrelOptions),
            new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance),
            NullLoggerFactory.Instance);

        GameServer server;
        try
        {
            await kestrel.StartAsync(new Visits(opening), CancellationToken.None);
            server = new(kestrel, services, await opening);
        }
        catch
        {
            kestrel.Dispose();
            await services.DisposeAsync();
            if (await opening.ContinueWith(o => o.IsCompletedSuccessfully ? o.Result : null) is { } house)
                house.Dispose();
            throw;
        }
        server.Address = kestrel.Features.Get<IServerAddressesFeature>()!.Addresses.First() + "/";
        server.house.Address = server.Address;
        return server;
    }

    public async ValueTask DisposeAsync()
    {
        // A request that is delayed or stalled on purpose must not hold up the end.
        using CancellationTokenSource patience = new(TimeSpan.FromSeconds(1));
        await kestrel.StopAsync(patience.Token);
        kestrel.Dispose();
        await services.DisposeAsync();
        house.Dispose();
    }

    sealed class Visits(Task<House> opening) : IHttpApplication<HttpContext>
    {
        public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);
        public async Task ProcessRequestAsync(HttpContext http) => await HttpRoutes.Answer(http, await opening);
        public void DisposeContext(HttpContext http, Exception? exception) { }
    }
}
