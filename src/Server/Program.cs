/*
 * Turns the command line into options, starts the server and keeps it running until Ctrl+C, after
 * which leaving the program disposes of it.
 */
using Beaconry.Server;

// The server alone: dotnet run --project src/Server -- [--data folder] [--port 8090] [--seed 1] [--dev] [--returning]
string? Value(string name) => args.SkipWhile(arg => arg != name).Skip(1).FirstOrDefault();

ServerOptions options = new()
{
    DataFolder = Value("--data") ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "beaconry-server"),
    Port = int.Parse(Value("--port") ?? "8090"),
    Seed = Value("--seed") is { } seed ? int.Parse(seed) : null,
    Developer = args.Contains("--dev"),
    Report = failure => Console.Error.WriteLine(failure),
};
if (args.Contains("--returning"))
    options.Settings.NewPlayers = NewPlayer.Returning;

using CancellationTokenSource end = new();
Console.CancelKeyPress += (_, press) =>
{
    // Without this the process would end at once and the server would not be disposed of.
    press.Cancel = true;
    end.Cancel();
};
await using GameServer server = await GameServer.Start(options);
Console.WriteLine($"Listening on {server.Address}");
// The empty continuation absorbs the cancellation, which would otherwise be thrown here.
await Task.Delay(Timeout.Infinite, end.Token).ContinueWith(_ => { });
