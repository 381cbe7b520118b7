using System.Collections.Concurrent;
using Beaconry.Server;

namespace Server.Tests;

/// <summary>A server with a folder and a clock of its own; the clock stands unless a test moves it. Whatever fails inside fails the test.</summary>
sealed class TestServer : IAsyncDisposable
{
    public required GameServer Game { get; init; }
    public required ManualClock Clock { get; init; }
    public required string Folder { get; init; }

    /// <summary>What failed inside so far. Remove the expected ones.</summary>
    public required ConcurrentQueue<Exception> Failures { get; init; }

    public static async Task<TestServer> Start(NewPlayer players = NewPlayer.Fresh, bool developer = true, string? folder = null, ManualClock? clock = null)
    {
        folder ??= Directory.CreateTempSubdirectory("beaconry-server-").FullName;
        clock ??= new();
        ConcurrentQueue<Exception> failures = [];
        ServerOptions options = new() { DataFolder = folder, Clock = clock, Seed = 1, Developer = developer, Report = failures.Enqueue };
        options.Settings.NewPlayers = players;
        return new() { Game = await GameServer.Start(options), Clock = clock, Folder = folder, Failures = failures };
    }

    public async Task<TestClient> Login(string device = "device")
    {
        TestClient client = new(Game.Address);
        await client.LoginGuest(device);
        return client;
    }

    public async ValueTask DisposeAsync()
    {
        await Game.DisposeAsync();
        Directory.Delete(Folder, recursive: true);
        Assert.Empty(Failures);
    }
}

sealed class ManualClock : TimeProvider
{
    /// <summary>A Tuesday, eight in the morning.</summary>
    public DateTimeOffset Now { get; set; } = new(2026, 12, 22, 8, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => Now;

    public void Pass(long seconds) => Now = Now.AddSeconds(seconds);
}
