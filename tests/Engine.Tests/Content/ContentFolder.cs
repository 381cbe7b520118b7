/*
 * Gives a test a temporary content folder and a headless engine that runs over it. The constructor
 * writes the files first and then starts the engine. Begin starts a load, Wait runs the game until
 * it is done, and Load and ErrorOf do both and return the result or the error text.
 */
namespace Engine.Tests.Content;

/// <summary>A game over a small content folder that the test writes itself.</summary>
sealed class ContentFolder : IDisposable
{
    /// <summary>
    /// The random parent keeps tests apart, while the last part stays "content", with which the
    /// paths in the expected errors begin.
    /// </summary>
    readonly string folder = Path.Combine(Path.GetTempPath(), "content-" + Guid.NewGuid().ToString("N")[..8], "content");
    readonly TestEngine engine;

    public ContentFolder(params (string File, string Text)[] files)
    {
        Directory.CreateDirectory(folder);
        foreach ((string file, string text) in files)
            Write(file, text);
        engine = new(folder);
        engine.Game.Classes.Add(typeof(ContentFolder).Assembly);
    }

    public Game Game => engine.Game;
    public HeadlessHost Host => engine.Host;
    public string Folder => folder;

    public void Write(string file, string text)
    {
        string path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    public Loading<T> Begin<T>(string address) where T : class => Game.Assets.Load<T>(address);

    public T Load<T>(string address) where T : class
    {
        Loading<T> loading = Wait(Begin<T>(address));
        return loading.Result ?? throw new InvalidOperationException(loading.Error);
    }

    public string ErrorOf<T>(string address) where T : class => Wait(Begin<T>(address)).Error ?? "no error";

    public Loading<T> Wait<T>(Loading<T> loading)
    {
        // A failed load is done too, so Wait does not throw; the caller looks at Result or Error.
        Game.RunUntil(() => loading.IsDone);
        return loading;
    }

    public void Dispose()
    {
        // The engine goes before the folder it works on. Deleting the parent takes the random
        // directory along.
        engine.Dispose();
        Directory.Delete(Path.GetDirectoryName(folder)!, true);
    }
}
