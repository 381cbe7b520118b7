namespace Engine.Tests;

/// <summary>
/// A fresh game without a window. A test fails at its end when an error was logged that it did not take
/// with <see cref="TakeErrors"/>.
/// </summary>
public sealed class TestGame : IDisposable
{
    readonly List<string> errors = [];

    public TestGame(string contentFolder = "")
    {
        Game = new(Host, contentFolder);
        Game.Log.Console = false;
        Game.Log.Written += (text, _, level) =>
        {
            if (level is LogLevel.Error or LogLevel.Exception or LogLevel.Assert)
                errors.Add(text);
        };
    }

    public HeadlessHost Host { get; } = new();
    public Game Game { get; }

    public static implicit operator Game(TestGame test) => test.Game;

    /// <summary>The errors so far, which count as expected from now on.</summary>
    public string TakeErrors()
    {
        string all = string.Join("\n", errors);
        errors.Clear();
        return all;
    }

    public void Dispose()
    {
        Game.Dispose();
        Assert.Equal("", TakeErrors());
    }
}

/// <summary>A component that does nothing but exist.</summary>
public sealed class Plain : Component;
