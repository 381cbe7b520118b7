using Beaconry.Framework.Logging;

namespace Beaconry;

/// <param name="Server">Gives the address of the game's server, ending with a slash, as soon as it answers. Asked again after failures.</param>
public sealed record ClientOptions(Func<Task<string>> Server)
{
    /// <summary>A second store of content, newer than what is packaged.</summary>
    public string? Store { get; init; }

    /// <summary>Where the device's account is kept; forgotten with the game by default.</summary>
    public ISecrets? Secrets { get; init; }

    /// <summary>Windows to open in place of the start, for those who work on them.</summary>
    public IReadOnlyList<string> Open { get; init; } = [];
}

/// <summary>Where a host hands over to the game.</summary>
public static class Client
{
    public static void Start(Game game, ClientOptions options)
    {
        // Takes long the first time, and the scene needs it in a moment.
        _ = Task.Run(() => Protocol.All);
        game.Assets.Remote = options.Store;
        game.One<ServerAddress>().Find = options.Server;
        if (options.Secrets != null)
            game.One<PlatformStandIn>().Secrets = options.Secrets;
        game.One<PlatformLog>().Open(Path.Combine(game.Host.DataFolder, "events.log"));
        LoadScene(game, () =>
        {
            if (options.Open.Count == 0)
                GameCenter.self.Node.Add<GameGlobalLogic>();
            else
                LoadSettings(() => OpenWindows(options.Open));
        });
    }

    /// <summary>Configures logging and brings up the first scene, which takes some frames. Nothing is started yet.</summary>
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

    static void LoadSettings(Action loaded) => GameCenter.AssetManager.LoadAsset<Node>("settings/game", settings =>
    {
        settings.Clone(GameCenter.self.Node);
        loaded();
    }, SdkService.LogError);

    static void OpenWindows(IReadOnlyList<string> addresses)
    {
        foreach (string address in addresses)
            GameCenter.UIManager.OpenWindow(address, showMask: true);
    }
}
