using System.Runtime.CompilerServices;
using Beaconry.Server;

namespace Beaconry.Tests;

/// <summary>
/// The first scene over the project's own content, played without a window. Ends with a failure when something
/// was logged as an error that the test did not take from <see cref="Errors"/>.
/// </summary>
public sealed partial class TestGame : IDisposable
{
    // The device's account, which outlives a restart.
    readonly ISecrets secrets = new SecretsInMemory();

    public TestGame(HeadlessHost? host = null) : this(host, null)
    {
        bool loaded = false;
        Client.LoadScene(Game, () => loaded = true);
        Game.RunUntil(() => loaded || Errors.Count > 0);
        if (loaded)
            AssetManager.LoadAsset<Node>("settings/game", settings => settings.Clone(GameCenter.self.Node), Errors.Add);
        Game.RunUntil(() => Errors.Count > 0 || Game.Find<GameSettings>() != null);
        if (Errors.Count > 0)
            throw new InvalidOperationException(string.Join('\n', Errors));
    }

    TestGame(HeadlessHost? host, ServerSettings? players)
    {
        Host = host ?? new HeadlessHost();
        Game = NewGame();
        if (players != null)
            Server = NewServer(players);
    }

    Game NewGame()
    {
        Game game = new(Host, ContentFolder());
        game.Log.Console = false;
        game.Log.Written += (text, stack, level) =>
        {
            Lines.Add(text);
            if (level is LogLevel.Error or LogLevel.Exception or LogLevel.Assert)
                Errors.Add(level == LogLevel.Exception ? $"{text}\n{stack}" : text);
        };
        return game;
    }

    GameServer NewServer(ServerSettings settings)
    {
        Game game = Game;
        var options = new ServerOptions
        {
            DataFolder = ServerFolder, Clock = game.Clock, Seed = 1, Developer = true, Settings = settings,
            Report = failure => game.Log.Error($"The server: {failure}"),
        };
        return Task.Run(() => GameServer.Start(options)).Result;
    }

    /// <summary>
    /// The whole game as a player starts it, with a server of its own whose clock is the game's. It stands at its very
    /// first frame; <see cref="InLobby"/> plays on to the lobby.
    /// </summary>
    /// <param name="find">The way to the server, for tests that lay something between.</param>
    public static TestGame Started(NewPlayer player = NewPlayer.Returning, HeadlessHost? host = null, Func<GameServer, Task<string>>? find = null)
    {
        TestGame game = new(host, new ServerSettings { NewPlayers = player });
        game.Start(() => find == null ? Task.FromResult(game.Server!.Address) : find(game.Server!));
        return game;
    }

    /// <summary>The whole game, which looks for its server where the test says.</summary>
    public static TestGame StartedAt(Func<Task<string>> server)
    {
        TestGame game = new(null, players: null);
        game.Start(server);
        return game;
    }

    void Start(Func<Task<string>> server) => Client.Start(Game, new(server) { Secrets = secrets });

    /// <summary>
    /// The player closes the game, whatever it is doing, and starts it again on the same device. It stands at its very
    /// first frame, with a new server on the old one's files.
    /// </summary>
    public void Restart()
    {
        ServerSettings settings = Server!.Settings;
        End();
        Game = NewGame();
        Server = NewServer(settings);
        Start(() => Task.FromResult(Server.Address));
    }

    void End()
    {
        Game.Dispose();
        if (Server != null)
            Task.Run(() => Server.DisposeAsync().AsTask()).Wait();
    }

    /// <summary>The whole game, logged in to a server of its own and in front of the lobby.</summary>
    public static TestGame InLobby(NewPlayer player = NewPlayer.Returning)
    {
        TestGame game = Started(player);
        game.RunToLobby();
        return game;
    }

    public void RunToLobby() =>
        RunUntil(() => Errors.Count > 0 || Services.tokenService.Logged && !PreloadingWindow.isOpened && !PreloadingWindow.IsSeen, withinSeconds: 60);

    /// <summary>Plays until a message comes up, and gives its title.</summary>
    public string RunToMessage(float withinSeconds = 60)
    {
        RunUntil(() => GenericTipWindow.IsShown, withinSeconds);
        Run(0.5f);
        return GenericTipWindow.Instance.title.Text;
    }

    /// <summary>Presses the only button of the message, and waits for what it does.</summary>
    public void AnswerMessage()
    {
        Click("One/Ok");
        Run(GenericTipWindow.Instance.outro.Length + 0.05f);
    }

    /// <summary>Only in games that were started whole.</summary>
    public GameServer? Server { get; private set; }

    /// <summary>Where the server keeps the players' file.</summary>
    public string ServerFolder => Path.Combine(Host.DataFolder, "server");

    public Game Game { get; private set; }
    public HeadlessHost Host { get; }

    /// <summary>What was logged as an error so far. Remove the expected ones.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>Everything that was logged so far.</summary>
    public List<string> Lines { get; } = [];

    static IAssetManager AssetManager => GameCenter.AssetManager;

    static string ContentFolder([CallerFilePath] string file = "") =>
        Path.GetFullPath(Path.Combine(Path.GetDirectoryName(file)!, "../../content"));

    public void Run(float seconds, float frame = Stepping.Frame) => Game.Run(seconds, frame);

    public void RunUntil(Func<bool> reached, float withinSeconds = 10) =>
        Game.RunUntil(reached, withinSeconds, () => string.Join('\n', [.. WhereItStands(), .. Lines.TakeLast(8)]));

    /// <summary>Plays until an event is raised on the app bus or the slot bus.</summary>
    public void RunUntil(string eventName, float withinSeconds = 10)
    {
        bool heard = false;
        void Hear() => heard = true;
        GlobalDispatcher.AddListener(eventName, Hear);
        SlotsEventDispatcher.AddListener(eventName, Hear);
        try
        {
            RunUntil(() => heard, withinSeconds);
        }
        finally
        {
            GlobalDispatcher.RmvListener(eventName, Hear);
            SlotsEventDispatcher.RmvListener(eventName, Hear);
        }
    }

    /// <summary>Opens a window and plays until it is there.</summary>
    public UIWindow Open(string address, bool showMask = false, params object?[] args)
    {
        UIWindow? opened = null;
        GameCenter.UIManager.OpenWindow(address, showMask, window => opened = window, args: args);
        RunUntil(() => opened != null || Errors.Count > 0);
        return opened ?? throw new InvalidOperationException(string.Join('\n', Errors));
    }

    /// <summary>The active node of that name, or of a path such as "Panel/Close", that lies in front.</summary>
    public Node Node(string path) =>
        InFront(Game.Root, path) ?? throw new InvalidOperationException($"nothing active is called \"{path}\"");

    /// <summary>Whether something active has that name or path.</summary>
    public bool Shows(string path) => InFront(Game.Root, path) != null;

    static Node? InFront(Node node, string path)
    {
        for (int i = node.Children.Count - 1; i >= 0; i--)
        {
            Node child = node.Children[i];
            if (child.ActiveInTree && InFront(child, path) is { } found)
                return found;
        }
        string[] names = path.Split('/');
        Node? end = node.Name == names[0] ? node : null;
        for (int i = 1; i < names.Length && end != null; i++)
            end = end.Find(names[i]);
        return end is { ActiveInTree: true } ? end : null;
    }

    public void Click(string path) => Game.Click(Node(path));

    /// <summary>What a label says, or the first label below the node.</summary>
    public string TextOf(string path) =>
        (Node(path).GetBelow<Label>() ?? throw new InvalidOperationException($"\"{path}\" has no text")).Text;

    public void Dispose()
    {
        End();
        if (Server != null)
            Directory.Delete(Host.DataFolder, recursive: true);
        if (Errors.Count > 0)
            throw new InvalidOperationException($"Logged without being expected:\n{string.Join('\n', Errors)}");
    }
}
