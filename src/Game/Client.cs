using Beaconry.Core;
using Beaconry.Framework.Logging;

namespace Beaconry;

/// <param name="Server">The address of the game server, ending with a slash, as soon as it answers.</param>
public sealed record ClientOptions(Task<string> Server)
{
    /// <summary>A second store of content, newer than what is packaged.</summary>
    public string? Store { get; init; }

    /// <summary>Windows to open over the first screen, for those who work on them.</summary>
    public IReadOnlyList<string> Open { get; init; } = [];
}

/// <summary>Where a host hands over to the game.</summary>
public static class Client
{
    public static void Start(Game game, ClientOptions options)
    {
        game.Assets.Remote = options.Store;
        LoadScene(game, () =>
        {
            foreach (string address in options.Open)
                GameCenter.UIManager.OpenWindow(address, showMask: true);
        });
    }

    /// <summary>Configures logging and brings up the first scene, which takes some frames.</summary>
    public static void LoadScene(Game game, Action? loaded = null)
    {
        game.Classes.Add(typeof(Client).Assembly);
        try
        {
            RuntimeInitializer.InitQuillfern();
        }
        catch (Exception e)
        {
            game.Log.Exception(e);
        }
        LumbraConsoleLogHooker.Init();

        game.Assets.Load<Node>("scene").Done += scene =>
        {
            if (scene.Result == null)
            {
                game.Log.Error(scene.Error!);
                return;
            }
            scene.Result.Clone();
            loaded?.Invoke();
        };
    }
}
