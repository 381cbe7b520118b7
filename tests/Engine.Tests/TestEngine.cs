namespace Engine.Tests;

/// <summary>A game without window and content that fails its test at the end when an unexpected error was logged.</summary>
sealed class TestEngine : IDisposable
{
    readonly List<string> errors = [];

    public TestEngine(string? contentFolder = null, string? dataFolder = null)
    {
        Host = new(dataFolder);
        Game = new(Host, contentFolder ?? Host.DataFolder, seed: 1);
        Game.Log.Console = false;
        Game.Log.Written += (text, _, level) =>
        {
            if (level is LogLevel.Error or LogLevel.Exception)
                errors.Add(text);
        };
    }

    public HeadlessHost Host { get; }
    public Game Game { get; }

    /// <summary>Takes the errors logged so far: the test expected them.</summary>
    public IReadOnlyList<string> TakeErrors()
    {
        string[] taken = [.. errors];
        errors.Clear();
        return taken;
    }

    public void Dispose()
    {
        Game.Dispose();
        if (Directory.Exists(Host.DataFolder))
            Directory.Delete(Host.DataFolder, true);
        Assert.Empty(errors);
    }
}
