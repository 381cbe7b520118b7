using System.Diagnostics;

namespace Beaconry.Window.Tests;

/// <summary>A hidden screen with a mouse and a keyboard of its own.</summary>
sealed class Screen : IDisposable
{
    readonly Process server;

    public Screen(int width = 800, int height = 600)
    {
        server = Process.Start(new ProcessStartInfo("Xvfb", $"-displayfd 1 -nolisten tcp -screen 0 {width}x{height}x24")
            { RedirectStandardOutput = true, RedirectStandardError = true })!;
        Display = ":" + server.StandardOutput.ReadLine();
    }

    public string Display { get; }

    /// <summary>Moves the real mouse and presses real keys, as "xdotool" names them.</summary>
    public void Do(string actions)
    {
        using Process tool = Process.Start(new ProcessStartInfo("xdotool", actions) { Environment = { ["DISPLAY"] = Display } })!;
        Assert.True(tool.WaitForExit(10_000), $"xdotool {actions} hangs");
    }

    public void Dispose()
    {
        server.Kill();
        server.WaitForExit();
        server.Dispose();
    }
}
