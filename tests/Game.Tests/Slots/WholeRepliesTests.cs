/*
 * Plays spins, picks and a return to the machine against forced replies, and compares the coins,
 * wins, stages and symbols the client reports with each other. Seated enters the theme and sets
 * the bet, and Spin sends one request and waits for its reply, so a test has to be seated before
 * it forces or spins. State is read through the shared slot service, not from anything drawn.
 */
using Beaconry.Slots.Contexts;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using Beaconry.Tests;

namespace Beaconry.Slots.Tests;

/// <summary>What the client understands of the replies of the real server, over whole features and without any machine on the screen.</summary>
public sealed class WholeRepliesTests
{
    const ulong Bet = 500;

    static SlotsService Slots => Services.slotService;

    static TestGame Seated()
    {
        TestGame game = TestGame.InLobby();
        Slots.EnterThemeRequest(Slots.ThemesTable.GetTable(60001)!);
        game.RunUntil(EventName.ENTER_THEME_RESPONSE_SUCCEED);
        // The bet is set by the index of its multiplier: with a minimum bet of 100, say, 500 means
        // the index of 5. The list must hold that multiplier, or IndexOf gives -1.
        Slots.BetMultiplierIndex = Slots.GetBetMultipliers().IndexOf(Bet / Slots.GetMinBet());
        return game;
    }

    static void Spin(TestGame game)
    {
        Slots.SpinRequest();
        game.RunUntil(EventName.SPIN_RESPONSE_SUCCEED);
        game.Run(0.1f);
    }

    [Fact]
    public void Every_window_is_what_the_strips_show_and_every_coin_is_accounted_for()
    {
        using TestGame game = Seated();
        for (int spin = 0; spin < 60; spin++)
        {
            // The base game follows whatever the last spin was part of.
            bool isFree = spin > 0 && Slots.GetNextStage() == Stage.Freespin;
            // Forcing goes by the number of the spin: 0 forces "fs", 1 "win", 2 "none", 3 "fs"
            // again. Numbers that fall on free spins force nothing.
            if (!isFree)
                game.Force((spin % 3) switch { 0 => "fs", 1 => "win", _ => "none" });
            ulong before = Services.playerService.Coin;

            Spin(game);

            // A free spin costs nothing. From 10,000 coins a win of 200 leaves 9,700 after a paid
            // spin and 10,200 after a free one.
            Assert.Equal(before - (isFree ? 0 : Bet) + Slots.GetSpinResultWin(), Services.playerService.Coin);
            Assert.Equal(Slots.GetSpinResultWin(), Slots.GetOutcomeListWin(Outcomes.OutcomeTypes.All));
            for (int reel = 0; reel < 5; reel++)
            {
                for (int row = 0; row < 3; row++)
                {
                    // Row 2 of a reel stopped at 21 asks for place 23. The place needs a variable
                    // of its own because the call takes it by reference.
                    int place = Slots.GetReelStripInfoList()[reel].Stop + row;
                    Assert.Equal(Slots.GetSymbolPrefabIdx(Slots.GetSpinResponseReelStripId(reel), ref place), Slots.GetSymbolInfo(reel, row).SymbolID);
                }
            }
        }
    }

    [Fact]
    public void A_pick_bonus_pays_what_the_client_has_counted()
    {
        using TestGame game = Seated();
        game.Force("pick");
        ulong before = Services.playerService.Coin;
        Spin(game);
        ulong won = Slots.GetSpinResultWin();
        PickBonusContext bonus = Slots.GetPickBonusContext()!;

        // The context is fetched once and must follow the replies by itself: NextPick becomes null
        // when no pick is left, and that ends the loop.
        while (bonus.NextPick is { } next)
        {
            Assert.Equal(Stage.Picker, Slots.GetNextStage());
            Slots.PickRequest((uint)next.Key, (uint)next.Value, 7, 8);
            game.RunUntil(EventName.PICK_RESPONSE_SUCCEED);
        }
        game.Run(0.1f);

        Assert.Equal(Stage.Base, Slots.GetNextStage());
        Assert.True(bonus.Win > 0);
        Assert.Equal(won + bonus.Win, Slots.SingleBetWin);
        Assert.Equal(before - Bet + won + bonus.Win, Services.playerService.Coin);
    }

    [Fact]
    public void Who_comes_back_finds_the_free_spins_and_the_bet()
    {
        using TestGame game = Seated();
        game.Force("fs");
        Spin(game);
        // The second spin is already a free one, so the values kept below come from the middle of
        // the round.
        Spin(game);
        (uint left, ulong won) = (Slots.GetFreeSpinContext()!.RemainSpins, Slots.SingleBetWin);

        Slots.EnterThemeRequest(Slots.CurThemeTable!);
        game.RunUntil(EventName.ENTER_THEME_RESPONSE_SUCCEED);

        Assert.Equal(Stage.Freespin, Slots.SlotsStatus.NextStage);
        Assert.Equal((left, won, Bet), (Slots.GetFreeSpinContext()!.RemainSpins, Slots.SingleBetWin, Slots.GetBetAmount()));
        Assert.NotNull(Slots.GetWindowContext(false));
        Assert.Equal(4, Slots.GetJackpotContexts().Count);
    }
}
