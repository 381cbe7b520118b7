using Beaconry.Server;

namespace Beaconry.Desktop;

/// <summary>The game's own server inside this program. Starts at once; one that could not start is tried again when it is asked for.</summary>
sealed class LocalServer(string folder) : IAsyncDisposable
{
    readonly Lock gate = new();
    Task<GameServer> starting = Begin(folder);

    public async Task<string> Address()
    {
        Task<GameServer> server;
        lock (gate)
            server = starting = starting.IsFaulted ? Begin(folder) : starting;
        return (await server).Address;
    }

    // The player only sees a lost connection, so the reason goes to the terminal.
    static Task<GameServer> Begin(string folder) =>
        Task.Run(() => GameServer.Start(new() { DataFolder = folder, Report = Console.Error.WriteLine }));

    public async ValueTask DisposeAsync()
    {
        if (starting.IsCompletedSuccessfully)
            await starting.Result.DisposeAsync();
    }
}
