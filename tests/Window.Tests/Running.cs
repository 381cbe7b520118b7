/*
 * Starts a program with a window and talks to it line by line: a question goes to its input, and
 * one line comes back. Ask is the base on which Shows, Where, Press and Picture stand, and Until
 * repeats them until a condition holds. Questions and answers are matched by order alone, so each
 * line must be read before the next question. Each instance has its own process and data folder,
 * and Dispose ends both.
 */
using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Beaconry.Window.Tests;

/// <summary>A running program with a window, asked and played through its standard streams.</summary>
sealed class Running : IDisposable
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(60);

    readonly Process process;
    /// <summary>
    /// Read from the start, so that a full pipe can't stall the program. The result comes only when
    /// the stream closes, so waiting for it while the program runs would block.
    /// </summary>
    readonly Task<string> errors;
    readonly string folder = Directory.CreateTempSubdirectory("beaconry-window").FullName;

    Running(Screen? screen, string program, string switches, params (string Name, string Value)[] environment)
    {
        var start = new ProcessStartInfo("dotnet", $"{Path.Combine(AppContext.BaseDirectory, program)} --probe --data {folder} {switches}")
            { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["DISPLAY"] = screen?.Display ?? "";
        start.Environment["SDL_AUDIODRIVER"] = "dummy";
        // Set last, so a caller can override the two values above.
        foreach (var (name, value) in environment)
            start.Environment[name] = value;
        process = Process.Start(start)!;
        errors = process.StandardError.ReadToEndAsync();
    }

    /// <summary>The scene made for these tests.</summary>
    public static Running Stage(Screen screen, string switches = "--size 800x600", params (string, string)[] environment)
    {
        var stage = new Running(screen, "Window.Tests.dll", switches, environment);
        Assert.Equal("ready", stage.Read());
        Assert.Equal("done", stage.Ask("wait Stage 30"));
        return stage;
    }

    /// <summary>
    /// Doesn't read the first line, unlike Stage. The caller must take "ready" with Read before
    /// asking anything.
    /// </summary>
    public static Running Game(Screen? screen, string switches = "") => new(screen, "beaconry.dll", switches);

    public string Ask(string question)
    {
        process.StandardInput.WriteLine(question);
        process.StandardInput.Flush();
        return Read();
    }

    public string Read()
    {
        Task<string?> line = process.StandardOutput.ReadLineAsync();
        Assert.True(line.Wait(patience), "the program doesn't answer");
        // No line means that the output has closed. The error text then stands in for the answer,
        // so the failing comparison shows why the program ended.
        return line.Result ?? "(ended) " + errors.Result;
    }

    public bool Shows(string node) => Ask($"shows {node}") == "yes";

    /// <summary>
    /// Does something again and again until it has worked, as players do: a window that slides in takes no press yet.
    /// Seconds count for nothing here, so that a busy machine may take its time.
    /// </summary>
    public void Until(Func<bool> reached, Action? attempt = null, [CallerArgumentExpression(nameof(reached))] string what = "")
    {
        // The condition is tested before the first attempt, so nothing is done if it already
        // holds. After each attempt the program pauses briefly and the condition is tested again.
        for (var watch = Stopwatch.StartNew(); !reached(); Ask("pause 0.1"))
        {
            if (watch.Elapsed > patience)
            {
                // The program must die first, because its error text is complete only when the
                // stream closes.
                process.Kill(entireProcessTree: true);
                Assert.Fail($"Never came true: {what}. The game's last lines are\n{string.Join('\n', errors.Result.Split('\n').TakeLast(20))}");
            }
            attempt?.Invoke();
        }
    }

    /// <summary>Presses a button, when it is there, until something holds.</summary>
    public void Press(string button, Func<bool> reached, [CallerArgumentExpression(nameof(reached))] string what = "") => Until(reached, () =>
    {
        // A button that isn't there costs one round, not the test; Until comes back to it.
        if (Shows(button))
            Ask($"click {button}");
    }, what);

    public (int X, int Y, int Width, int Height) Where(string node)
    {
        int[] at = [.. Ask($"where {node}").Split(' ').Select(number => int.Parse(number, CultureInfo.InvariantCulture))];
        return (at[0], at[1], at[2], at[3]);
    }

    /// <summary>
    /// Halves are rounded down: a node at 100, 40 with size 51x30 gives 125, 55.
    /// </summary>
    public (int X, int Y) MiddleOf(string node) => Where(node) is var at ? (at.X + at.Width / 2, at.Y + at.Height / 2) : default;

    public SKBitmap Picture()
    {
        // Each picture overwrites the last one. The answer "done" has to come before the file is
        // read.
        string file = Path.Combine(folder, "shot.png");
        Assert.Equal("done", Ask($"shot {file}"));
        return SKBitmap.Decode(file);
    }

    /// <summary>
    /// Asks the program to end, so it can still finish its work, while Dispose kills it outright.
    /// </summary>
    public void Terminate() => Assert.Equal(0, Kill(process.Id, signal: 15));

    [DllImport("libc", EntryPoint = "kill")]
    static extern int Kill(int process, int signal);

    /// <summary>Exit code and what was written to the error stream.</summary>
    public (int Code, string Errors) End()
    {
        // After the exit the error stream closes too, so the result below can be waited for.
        Assert.True(process.WaitForExit(patience), "the program doesn't end");
        return (process.ExitCode, errors.Result);
    }

    /// <summary>
    /// False as long as the program hasn't written its preferences.
    /// </summary>
    public bool Remembers(string text) =>
        File.Exists(Path.Combine(folder, "preferences.json")) && File.ReadAllText(Path.Combine(folder, "preferences.json")).Contains(text);

    public void Dispose()
    {
        if (!process.HasExited)
            process.Kill(entireProcessTree: true);
        // The folder can be deleted only when the process is truly gone and writes no more.
        process.WaitForExit();
        process.Dispose();
        Directory.Delete(folder, true);
    }
}
