using System.Diagnostics;
using Beaconry.Desktop;

namespace Beaconry.Benchmark;

/// <summary>The game as a player starts it, in a window of its own, and how many seconds it takes to each place.</summary>
sealed class StartedGame : IDisposable
{
    readonly long start = Stopwatch.GetTimestamp();
    readonly Process process;
    double login;

    public StartedGame(string dataFolder)
    {
        string play = Path.Combine(Options.Read([]).ContentFolder, "..", "play");
        process = Process.Start(new ProcessStartInfo(play, ["--probe", "--silent", "--data", dataFolder])
            { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true })!;
        process.ErrorDataReceived += (_, line) =>
        {
            if (line.Data?.StartsWith("c_login_succeed", StringComparison.Ordinal) == true)
                login = Seconds;
        };
        process.BeginErrorReadLine();
        Hear("ready");
        FirstFrame = Seconds;
        Ask("wait Preloading 30");
        Ask("gone Preloading 30");
        (Lobby, Login) = (Seconds, login);
    }

    public double FirstFrame { get; }
    public double Login { get; }
    public double Lobby { get; }

    double Seconds => Stopwatch.GetElapsedTime(start).TotalSeconds;

    /// <summary>Of the whole process, its pictures included where the graphics card has no memory of its own.</summary>
    public long Megabytes
    {
        get
        {
            process.Refresh();
            return process.WorkingSet64 >> 20;
        }
    }

    /// <returns>Seconds from the press until the machine stands ready, and until its curtain is away.</returns>
    public (double Ready, double Open) EnterMachine()
    {
        Ask("pause 2");
        double pressed = Seconds;
        Ask("click \"LANTERN WOOD\"");
        Ask("wait ReelArea 30");
        double ready = Seconds;
        Ask("gone loading 30");
        return (ready - pressed, Seconds - pressed);
    }

    void Ask(string question)
    {
        process.StandardInput.WriteLine(question);
        Hear("done");
    }

    void Hear(string answer)
    {
        string? line = process.StandardOutput.ReadLine();
        if (line != answer)
            throw new InvalidOperationException($"The game says \"{line}\" in place of \"{answer}\"");
    }

    public void Dispose()
    {
        if (!process.HasExited)
            process.StandardInput.WriteLine("quit");
        if (!process.WaitForExit(10_000))
            process.Kill();
        process.Dispose();
    }
}
