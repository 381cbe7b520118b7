using System.Numerics;

namespace Engine;

/// <summary>Plays a game without a window, as fast as the machine can.</summary>
public static class Stepping
{
    public const float Frame = 1 / 60f;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(30);

    /// <summary>Plays for some seconds of game time.</summary>
    public static void Run(this Game game, float seconds, float frame = Frame)
    {
        for (double left = seconds; left > 1e-5; left -= frame)
            StepOnce(game, frame);
    }

    public static void RunFrames(this Game game, int count)
    {
        for (int i = 0; i < count; i++)
            StepOnce(game, Frame);
    }

    /// <summary>Plays until something holds. Throws when the limit, in seconds of game time, is over.</summary>
    public static void RunUntil(this Game game, Func<bool> reached, float limit = 30, Func<string>? state = null)
    {
        for (double left = limit; !reached(); left -= Frame)
        {
            if (left <= 0)
                throw new TimeoutException($"Not reached within {limit} s of the game{(state == null ? "" : ": " + state())}");
            StepOnce(game, Frame);
        }
    }

    /// <summary>Presses the middle of a node and releases it a few frames later.</summary>
    public static void Click(this Game game, Node node)
    {
        var host = (HeadlessHost)game.Host;
        Rect rect = node.Rect;
        Vector3 middle = node.ToWorld(new(rect.Center, 0));
        Vector2 pixel = game.WorldToScreen(new(middle.X, middle.Y));
        host.Press(pixel);
        game.RunFrames(3);
        host.Release(pixel);
        game.RunFrames(1);
    }

    static void StepOnce(Game game, float seconds)
    {
        var host = game.Host as HeadlessHost;
        if (host is { WaitsForWorld: true } && game.IsBusy && !game.WaitForWorld(patience))
            throw new TimeoutException($"Something outside the game has not ended for {patience.TotalSeconds} s");
        host?.UtcNow = host.UtcNow.AddSeconds(seconds);
        game.Step(seconds);
    }
}
