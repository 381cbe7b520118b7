/*
 * Forces outcomes on a real machine and compares what the player sees and hears with what the
 * server's book holds. A guest presses the buttons, the listeners note stages and celebrations in
 * a shared list, and the book gives the balance, the last win and the next stage. The list has to
 * be cleared before each play that is judged, and the guest has to rest before balances are
 * compared.
 */
using Beaconry.Slots.Entities;
using Xunit.Abstractions;

namespace Beaconry.Tests;

/// <summary>Spins with all that follows, from the press of the button until the machine waits for the next one.</summary>
public sealed class WholeSpinTests : IDisposable
{
    const int Machine = 60001;

    readonly TestGame game = TestGame.InLobby();
    readonly Random mood;
    readonly Book book;
    readonly List<string> heard = [];
    Guest guest = null!;

    public WholeSpinTests(ITestOutputHelper output)
    {
        // The seed differs from run to run and is printed, so that a failed run can be repeated
        // with it.
        int seed = Random.Shared.Next();
        output.WriteLine($"The player's mood has the seed {seed}.");
        mood = new(seed);
        book = new(game.ServerFolder);
        SitDown();
    }

    /// <summary>
    /// Needed again after each restart: the new guest plays the restarted game, and the emptied
    /// list proves that a stage was heard since then.
    /// </summary>
    void SitDown()
    {
        guest = new(game, mood);
        heard.Clear();
        foreach (string moment in new[] { SlotsEvents.WIN_CELEBRATION, SlotsEvents.RETRRIGGER_START })
            SlotsEventDispatcher.AddListener(moment, () => heard.Add(moment));
        SlotsEventDispatcher.AddListener<Stage>(SlotsEvents.STAGE_CHANGE, stage => heard.Add($"{stage}"));
    }

    public void Dispose()
    {
        book.Dispose();
        game.Dispose();
    }

    [Theory]
    [InlineData("none", 0, "")]
    [InlineData("win", 0.1, "")]
    [InlineData("big", 10, "WIN_CELEBRATION")]
    [InlineData("huge", 20, "WIN_CELEBRATION")]
    [InlineData("mega", 40, "WIN_CELEBRATION")]
    [InlineData("fs", 0, "Freespin Base")]
    [InlineData("retrigger", 0, "Freespin RETRRIGGER_START Base")]
    [InlineData("pick", 3, "Picker Base")]
    [InlineData("mini", 10, "Picker Base")]
    [InlineData("minor", 25, "Picker Base")]
    [InlineData("major", 100, "Picker Base")]
    [InlineData("grand", 1000, "Picker Base")]
    public void Whatever_a_spin_brings_comes_to_its_end_and_is_paid_however_impatient_the_player(string scenario, double bets, string moments)
    {
        guest.Rest();
        foreach (double impatience in new[] { 0, 1, 10 })
        {
            heard.Clear();
            ulong before = book.Player.Coin, bet = Services.slotService.GetBetAmount();
            int spins = guest.Spins;
            game.Force(scenario);
            guest.Impatience = impatience;
            guest.Spin();
            guest.Rest();

            // Intersect keeps the order of first hearing and drops repeats and moments that are
            // not listed, so "Freespin Base" demands that Freespin came before the first Base.
            Assert.Equal(moments.Split(' ', StringSplitOptions.RemoveEmptyEntries), heard.Intersect(moments.Split(' ')));
            // The stakes are added back: from 1000 coins, one spin at 100 that ends at 1900 has
            // won 1000, or 10 bets. Counting in double lets a loss go below zero.
            double won = book.Player.Coin + (guest.Spins - spins) * (double)bet - before;
            Assert.True(won >= bets * bet, $"{scenario} has won {won}, less than {bets} bets of {bet}");
            ExpectTheServersNumbers();
        }
    }

    void ExpectTheServersNumbers()
    {
        ulong won = book.Machine(Machine).SingleBetWin;
        game.RunUntil(() => game.TextOf("Balance/Number") == Coins(book.Player.Coin));
        // A hidden number counts as empty text, which is what a win of zero must show.
        game.RunUntil(() => (game.Shows("Scale/Number") ? game.TextOf("Scale/Number") : "") == (won == 0 ? "" : Coins(won)));
    }

    static string Coins(ulong coins) => Utilities.GetCoinStr(coins, true, false);

    [Theory]
    [InlineData("fs", Stage.Freespin)]
    [InlineData("pick", Stage.Picker)]
    public void A_feature_goes_on_where_the_game_was_closed(string scenario, Stage feature)
    {
        guest.Rest();
        game.Force(scenario);
        guest.Spin();
        for (int closings = 0; closings < 3; closings++)
        {
            // Once the feature has begun, each check has a chance of 1 in 500 to stop, so the game
            // is closed at any point within it.
            guest.PlayUntil(() => guest.IsResting || heard.Contains($"{feature}") && mood.Next(500) == 0);
            // The feature may have run out by now, and then there is nothing left to resume.
            if ((Stage)book.Machine(Machine).NextStage != feature)
                break;
            game.Restart();
            game.RunToLobby();
            SitDown();
            guest.PlayUntil(() => guest.IsResting || heard.Contains($"{feature}"));
            Assert.False(guest.IsResting);
        }
        guest.Rest();
        ExpectTheServersNumbers();
    }
}
