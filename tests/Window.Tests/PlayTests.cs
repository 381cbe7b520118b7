/*
 * Plays the game through its window against a server in the same process, and compares what the
 * screen shows with what the server has stored. The constructor starts server, book and game in
 * that order, and each needs the one before. The tests then act through game or screen and read
 * the truth from book. The screen lags behind the server, so numbers are awaited with Until rather
 * than compared at once.
 */
using System.Globalization;
using Beaconry.Server;
using Beaconry.Tests;

namespace Beaconry.Window.Tests;

/// <summary>The game as a player meets it: the real window, mouse, keyboard and server.</summary>
public sealed class PlayTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("beaconry-play").FullName;
    readonly Screen screen = new(800, 600);
    readonly GameServer server;
    readonly Book book;
    readonly Running game;

    public PlayTests()
    {
        ServerOptions options = new() { DataFolder = folder, Seed = 4, Settings = { NewPlayers = NewPlayer.Returning } };
        // A constructor can't await. Task.Run keeps the start off the test's own context, where
        // blocking on the result could lock up.
        server = Task.Run(() => GameServer.Start(options)).Result;
        book = new(folder);
        game = Running.Game(screen, $"--size 609x281 --server {server.Address}");
        // The program's first line has to be read before the first question, or each answer would
        // be taken for the one before.
        Assert.Equal("ready", game.Read());
        // Three times as fast as life.
        game.Ask("step 0.05");
        game.Until(() => game.Shows("Coins/Amount"));
        // Features take their time; the machine's other tests play them.
        server.Change(new() { Ride = 4 });
    }

    /// <summary>
    /// The game goes before the server it talks to, and the folder last, when nobody has its files
    /// open.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        book.Dispose();
        Task.Run(() => server.DisposeAsync().AsTask()).Wait();
        screen.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// A node that isn't there gives an empty text, so a waiting condition is simply not true yet.
    /// </summary>
    string Text(string node) => game.Shows(node) ? game.Ask($"text {node}") : "";
    /// <summary>
    /// Written as the screen writes it, for example 5,000,000.
    /// </summary>
    string Coins => book.Player.Coin.ToString("N0", CultureInfo.InvariantCulture);
    /// <summary>
    /// The quotes hold names with a space together as one node.
    /// </summary>
    void Enter(string machine) => game.Press($"\"{machine}\"", () => game.Shows("BottomPanel/Spin"));

    /// <summary>Presses a button until so many more spins are in the book.</summary>
    void Spin(uint times, Action press)
    {
        for (uint spin = 0; spin < times; spin++)
        {
            // Read anew for each spin. A press that comes too early changes nothing in the book
            // and is tried again.
            uint before = book.Player.SpinTimes;
            game.Until(() => book.Player.SpinTimes > before, press);
        }
    }

    [Fact]
    public void An_evening_in_lantern_wood()
    {
        game.Until(() => Text("Coins/Amount") == "5,000,000");
        Enter("LANTERN WOOD");

        Spin(10, () => game.Ask("click BottomPanel/Spin"));
        Assert.Equal(13u, book.Player.Level);
        game.Until(() => Text("Level/Text") == "13");
        game.Until(() => Text("Balance/Number") == Coins);

        // Taken before the bet is lowered; no spin happens in between, so what is counted from
        // here was played at the new bet.
        dbstate.User before = book.Player, after = before;
        game.Press("Bet/Minus", () => Text("Bet/Number") != "50K");
        game.Press("Base/Auto", () => game.Shows("Panel/Start"));
        game.Press("Panel/Start", () => game.Shows("BottomPanel/Stop"));
        game.Until(() => (after = book.Player).SpinTimes > before.SpinTimes + 1);
        // The average bet of the automatic spins, at least two of them. Three spins that add
        // 60,000 to TotalBet would give 60,000 / 3 / 1000, shown as 20K.
        Assert.Equal(Text("Bet/Number"), $"{(after.TotalBet - before.TotalBet) / (after.SpinTimes - before.SpinTimes) / 1000}K");
        game.Press("BottomPanel/Stop", () => !game.Shows("BottomPanel/Stop"));
        game.Until(() => Text("Balance/Number") == Coins);

        game.Press("TopPanel/Menu", () => game.Shows("MenuList/Rules"));
        game.Press("MenuList/Rules", () => game.Shows("Head/Close"));
        game.Press("Head/Close", () => !game.Shows("Head/Close"));

        // Read after the automatic spins have stopped, so that only the purchase can raise it.
        ulong purse = book.Player.Coin;
        game.Press("BottomPanel/Store", () => game.Shows("Panel/Goods"));
        game.Press("5-6", () => game.Shows("Thanks/Panel/Collect"));
        Assert.True(book.Player.Coin > purse);
        game.Press("Thanks/Panel/Collect", () => !game.Shows("Thanks"));
        game.Press("Panel/Close", () => !game.Shows("Panel/Goods"));
        game.Until(() => Text("Balance/Number") == Coins);

        game.Press("TopPanel/Home", () => Text("Coins/Amount") == Coins);
    }

    [Fact]
    public void Honey_hollow_is_played_upright_by_keyboard_and_in_a_window_that_changes()
    {
        Enter("HONEY HOLLOW");
        (_, _, int width, int height) = game.Where("Canvas");
        // The window opened wide, 609x281, and entering this machine has turned it upright.
        Assert.True(height > width);

        Spin(1, () => screen.Do("key space"));
        screen.Do("search --name Beaconry windowsize 300 480");
        game.Until(() => game.Where("Canvas") == (0, 0, 300, 480));
        game.Until(() => Text("Balance/Number") == Coins);
        // Here the pointer itself is moved and pressed, not the game's click command. The place is
        // worked out on each attempt, since the layout follows the new window size.
        Spin(1, () =>
        {
            (int x, int y) = game.MiddleOf("BottomPanel/Spin");
            screen.Do($"search --name Beaconry mousemove --window %1 {x} {y} mousedown 1 sleep 0.1 mouseup 1");
        });
        game.Until(() => Text("Balance/Number") == Coins);

        // Escape is repeated until the lobby shows the purse; leaving the machine also turns the
        // window wide again.
        game.Until(() => Text("Coins/Amount") == Coins, () => screen.Do("key Escape"));
        (_, _, width, height) = game.Where("Canvas");
        Assert.True(width > height);
    }
}
