namespace Engine;

/// <summary>Where the engine and the game say what happened. Lines from other threads are delivered on the game's.</summary>
public sealed class Log
{
    readonly Game game;
    readonly Queue<(string Text, string Stack, LogLevel Level)> waiting = new();
    bool delivering;

    internal Log(Game game) => this.game = game;

    /// <summary>Whether lines also go to the console. Listeners hear them in any case.</summary>
    public bool Console { get; set; } = true;

    /// <summary>Whether the console also gets what is no warning and no error.</summary>
    public bool Details { get; set; } = true;

    /// <summary>Text, stack trace and level of each line. A listener may log; that line follows after this one.</summary>
    public event Action<string, string, LogLevel>? Written;

    public void Info(string text) => Write(text, "", LogLevel.Log);
    public void Warning(string text) => Write(text, "", LogLevel.Warning);
    public void Error(string text) => Write(text, Environment.StackTrace, LogLevel.Error);

    public void Exception(Exception exception, Node? where = null)
    {
        string place = where == null ? "" : $"{where.Path}: ";
        Write($"{place}{exception.GetType().Name}: {exception.Message}", exception.StackTrace ?? "", LogLevel.Exception);
    }

    public void Write(string text, string stack, LogLevel level)
    {
        if (!game.IsOwnThread)
        {
            game.Post(() => Write(text, stack, level));
            return;
        }
        waiting.Enqueue((text, stack, level));
        if (delivering)
            return;
        delivering = true;
        try
        {
            while (waiting.TryDequeue(out var line))
                Deliver(line.Text, line.Stack, line.Level);
        }
        finally
        {
            delivering = false;
        }
    }

    void Deliver(string text, string stack, LogLevel level)
    {
        if (Console && (Details || level != LogLevel.Log))
        {
            // The standard output belongs to whoever drives the program from outside.
            System.Console.Error.WriteLine(level == LogLevel.Log ? text : $"{level}: {text}{(level is LogLevel.Exception ? "\n" + stack : "")}");
        }
        Written?.Invoke(text, stack, level);
    }
}
