using Beaconry.Server;

namespace Beaconry.Desktop;

/// <summary>The game's own server inside this program. Starts at once; one that could not start is tried again when it is asked for.</summary>
sealed class LocalServer(string folder, bool developer) : IAsyncDisposable
{
    readonly Lock gate = new();
    Task<GameServer> starting = Begin(folder, developer);

    public async Task<string> Address()
    {
        Task<GameServer> server;
        lock (gate)
            server = starting = starting.IsFaulted ? Begin(folder, developer) : starting;
        return (await server).Address;
    }

    // The player only sees a lost connection, so the reason goes to the terminal.
    static Task<GameServer> Begin(string folder, bool developer) =>
        Task.Run(() => GameServer.Start(new() { DataFolder = folder, Developer = developer, Report = Console.Error.WriteLine }));

    public async ValueTask DisposeAsync()
    {
        if (starting.IsCompletedSuccessfully)
            await starting.Result.DisposeAsync();
    }
}
