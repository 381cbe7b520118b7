using Beaconry.Server;

namespace Server.Tests;

/// <summary>A server with a folder and a clock of its own; the clock stands unless a test moves it.</summary>
sealed class TestServer : IAsyncDisposable
{
    public required GameServer Game { get; init; }
    public required ManualClock Clock { get; init; }
    public required string Folder { get; init; }

    public static async Task<TestServer> Start(NewPlayer players = NewPlayer.Fresh, bool developer = true, string? folder = null, ManualClock? clock = null)
    {
        folder ??= Directory.CreateTempSubdirectory("beaconry-server-").FullName;
        clock ??= new();
        ServerOptions options = new() { DataFolder = folder, Clock = clock, Seed = 1, Developer = developer };
        options.Settings.NewPlayers = players;
        return new() { Game = await GameServer.Start(options), Clock = clock, Folder = folder };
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
    }
}

sealed class ManualClock : TimeProvider
{
    /// <summary>A Tuesday, eight in the morning.</summary>
    public DateTimeOffset Now { get; set; } = new(2026, 12, 22, 8, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => Now;

    public void Pass(long seconds) => Now = Now.AddSeconds(seconds);
}
