using System.Text.RegularExpressions;
using Beaconry.Session.Tests;

namespace Beaconry.Tests;

/// <summary>
/// Plays machines for thousands of spins while requests and replies get lost, come late, twice or broken, and the
/// server dies now and then. Whenever a machine rests, the balance on the screen must be that of the server's book.
/// </summary>
public sealed partial class Soak : IDisposable
{
    const ulong Purse = 50_000_000, LowPurse = 10_000_000;

    static readonly string[] wishes = ["fs", "pick", "big", "mini", "retrigger", "huge", "minor", "mega", "major", "grand"];

    // What becomes of the request that is hit.
    static readonly string[] troubles =
    [
        """ "when":"before","drop":true """,
        """ "when":"committed","drop":true """,
        """ "when":"committed","delayMs":30 """,
        """ "when":"committed","delayMs":90 """,
        """ "when":"committed","body":"twice" """,
        """ "when":"committed","body":"garbage" """,
        """ "when":"committed","body":"empty" """,
        """ "when":"committed","body":"noReply" """,
        """ "when":"committed","body":"unknownUri" """,
        """ "when":"committed","body":"stall" """,
        """ "when":"committed","status":502,"count":3 """,
        """ "when":"before","error":{"code":1004} """,
        """ "when":"before","exit":true """,
        """ "when":"committed","exit":true """,
    ];

    readonly string folder = Directory.CreateTempSubdirectory("beaconry-soak-").FullName;
    readonly DateTime start = DateTime.UtcNow;
    readonly Random chance;
    readonly ServerProcess server;
    readonly Book book;
    readonly TestGame game;
    readonly Guest guest;
    TimeSpan ahead;
    string trouble = "";
    bool isLate, mayDie;

    /// <param name="seed">For all that is left to chance here. Two runs still differ, since a server in a process of its own has its own pace.</param>
    public Soak(int seed)
    {
        chance = new(seed);
        server = new(folder);
        server.Start();
        book = new(folder);
        game = TestGame.StartedAt(() => Task.FromResult(server.Address));
        guest = new(game, chance) { Meanwhile = TurnTheWorld };
        game.RunToLobby();
    }

    public int Spins => guest.Spins;
    public int Troubles { get; private set; }
    public uint Level => book.Player.Level;

    /// <summary>Plays on until so many spins have been played in all.</summary>
    /// <exception cref="TimeoutException">The game stands still; the message says where.</exception>
    /// <exception cref="InvalidOperationException">The balance is wrong, or an error was logged that the bad line does not explain.</exception>
    public void PlayTo(int spins)
    {
        while (guest.Spins < spins)
        {
            guest.Rest();
            FollowAWhim();
            bool isTroubled = chance.Next(12) == 0;
            if (isTroubled)
                MakeTrouble();
            guest.Spin();
            guest.Rest();
            if (isTroubled)
                EndTrouble();
            Check();
        }
    }

    void FollowAWhim()
    {
        if (Services.playerService.Coin < LowPurse)
        {
            server.Develop("state", $$"""{"coins":{{Purse}}}""");
            Services.playerService.GetPlayerRequest();
            game.RunUntil(() => Services.playerService.Coin == Purse);
        }
        guest.Impatience = chance.Next(3) == 0 ? 0 : 0.7;
        if (chance.Next(15) == 0)
            game.Force(wishes[chance.Next(wishes.Length)]);
        switch (chance.Next(60))
        {
            case < 8:
                game.Click(chance.Next(2) == 0 ? "Bet/Plus" : "Bet/Minus");
                break;
            case 8:
                guest.SpinByItself();
                break;
            case 9:
                guest.Machine = guest.Machine == 60001 ? 60002 : 60001;
                game.Click("TopPanel/Home");
                guest.Rest();
                break;
        }
    }

    // ---- the server ----

    /// <summary>Elsewhere the game stands still until the server has answered; with late replies, a twelfth of a second passes in a thousandth.</summary>
    void TurnTheWorld()
    {
        if (isLate && game.Game.Clock.Frame % 5 == 0)
            Thread.Sleep(1);
        if (mayDie && server.HasExited)
        {
            // Some seconds after its death someone starts it again.
            if (chance.Next(200) > 0)
                return;
            server.Start();
            ahead = TimeSpan.Zero;
        }
        try
        {
            KeepTime();
        }
        catch (AggregateException) when (mayDie)
        {
            // Just now.
        }
    }

    /// <summary>The server's clock follows that of the game, in which hours pass while the world counts minutes.</summary>
    void KeepTime()
    {
        long behind = (long)(start.AddSeconds(game.Game.Clock.SinceStart) - DateTime.UtcNow - ahead).TotalSeconds;
        if (behind < 2)
            return;
        server.Develop("state", $$"""{"forward":{{behind}}}""");
        ahead += TimeSpan.FromSeconds(behind);
    }

    void MakeTrouble()
    {
        Troubles++;
        string match = chance.Next(3) == 0 ? "*" : "msg.SpinRequest";
        trouble = $$"""{"match":"{{match}}","skip":{{chance.Next(2)}},{{troubles[chance.Next(troubles.Length)]}}}""";
        server.Develop("faults", trouble);
        isLate = trouble.Contains("delay") || trouble.Contains("stall");
        mayDie = trouble.Contains("exit");
        game.Host.WaitsForWorld = !isLate;
    }

    void EndTrouble()
    {
        server.Develop("faults", "{}");
        isLate = mayDie = false;
        game.Host.WaitsForWorld = true;
        game.Errors.RemoveAll(OfTheLine().IsMatch);
    }

    [GeneratedRegex("^(OnRspFailed|OnRequestFailed|SlotsOnRequestFailed|OnProtoCommonError|(All )?Request time out)")]
    private static partial Regex OfTheLine();

    // ---- what must hold ----

    void Check()
    {
        // The guest may have begun the next spin already.
        string written = "";
        bool IsRight() => !guest.IsResting || game.TextOf("Balance/Number") == (written = Utilities.GetCoinStr(book.Player.Coin, true, false));
        for (int frame = 0; frame < 300 && !IsRight(); frame++)
            game.Game.RunFrames(1);
        if (!IsRight())
            throw Failure($"the balance says {game.TextOf("Balance/Number")}, the server's book {written}");
        if (game.Errors.Count > 0)
            throw Failure($"errors are logged:\n{string.Join('\n', game.Errors)}");
        game.Lines.Clear();
        game.Host.Freed.Clear();
    }

    InvalidOperationException Failure(string what) => new(
        $"After {Spins} spins {what}\nThe last trouble was {trouble}. Since the spin before:\n{string.Join('\n', game.Lines)}");

    public void Dispose()
    {
        game.Errors.Clear();
        game.Dispose();
        book.Dispose();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
