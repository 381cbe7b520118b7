/*
 * Runs the server as a separate process, so that a test can kill it at any moment and start it
 * again on the same folder. Start comes first, since the address and the process exist only after
 * it. Later starts reuse the port, so clients keep their address.
 */
using System.Diagnostics;
using System.Text;

namespace Beaconry.Session.Tests;

/// <summary>The game's server as a program of its own, which can be killed and started again on the same files.</summary>
sealed class ServerProcess(string folder) : IDisposable
{
    readonly HttpClient http = new();
    Process? process;
    int port;

    public string Address => $"http://127.0.0.1:{port}/";
    public bool HasExited => process!.HasExited;

    public void Start()
    {
        process?.Dispose();
        string program = Path.Combine(AppContext.BaseDirectory, "Beaconry.Server.dll");
        string dotnet = Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet";
        // The first start asks for port 0, which lets the system choose. The server's first line
        // ends with its address, and the port is read from there.
        process = Process.Start(new ProcessStartInfo(dotnet, [program, "--data", folder, "--port", $"{port}", "--seed", "1", "--dev", "--returning"])
        {
            RedirectStandardOutput = true,
        })!;
        string line = process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The server did not start.");
        port = new Uri(line.Split(' ')[^1]).Port;
    }

    public void Kill()
    {
        process!.Kill();
        // The old process must be gone before a new one takes its port and files.
        process.WaitForExit();
    }

    /// <summary>One of the developer's routes.</summary>
    public void Develop(string operation, string json)
    {
        using StringContent body = new(json, Encoding.UTF8, "application/json");
        Task.Run(() => http.PostAsync($"{Address}dev/{operation}", body)).Result.EnsureSuccessStatusCode();
    }

    public void Dispose()
    {
        if (!HasExited)
            Kill();
        process!.Dispose();
        http.Dispose();
    }
}
