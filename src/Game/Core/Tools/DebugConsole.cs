namespace Beaconry.Core;

/// <summary>What the game has logged lately, over the game itself. F12 opens and closes it where the server allows that.</summary>
public sealed class DebugConsole : DebugWindow
{
    const int Lines = 60;

    readonly Queue<string> lines = new();

    /// <summary>Whether the key does anything.</summary>
    public bool mayOpen = true;

    protected override void OnCreated()
    {
        (Title, Shown) = ("Log", false);
        Game.Log.Written += Note;
    }

    protected override void OnFrame()
    {
        if (mayOpen && Game.Keys.WentDown(Key.F12))
            Shown = !Shown;
    }

    void Note(string text, string stack, LogLevel level)
    {
        lines.Enqueue(level == LogLevel.Log ? text : $"{level}: {text}");
        if (lines.Count > Lines)
            lines.Dequeue();
    }

    protected override void Write(DebugPage page)
    {
        foreach (string line in lines.Reverse())
            page.Text(line);
    }

    protected override void OnDestroyed()
    {
        Game.Log.Written -= Note;
        base.OnDestroyed();
    }
}
