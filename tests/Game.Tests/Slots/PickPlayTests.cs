/*
 * Plays the pick bonus of a whole game by clicking, from the spin that triggers it to the dialog
 * that ends it. Force settles the next result, Answer taps a dialog away and Pick opens the first
 * usable box. One test leaves for the lobby in the middle and comes back, the other leaves just
 * after the last pick.
 */
using Beaconry.Slots;
using Beaconry.Slots.Entities;

namespace Beaconry.Tests.Slots;

public sealed class PickPlayTests : IDisposable
{
    readonly TestGame game = TestGame.AtMachine(coins: 1_000_000, bet: 5);

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Looked up anew at each use, because the machine is left and entered again during a test.
    /// </summary>
    List<PickBox> Boxes => game.Game.Find<PickBoxes>()!.boxes;

    /// <summary>What lies open; in brackets what the player missed.</summary>
    string Open => string.Join(' ', Boxes.Where(box => box.open.Active).Select(box => box.fader.Alpha < 1 ? $"({box.prize.Text})" : box.prize.Text));

    void Pick()
    {
        // The board may not be there yet, or may still be busy with the last box, so both are
        // waited for.
        game.RunUntil(() => game.Game.Find<PickBoxes>() != null && Boxes.Exists(box => box.Usable));
        game.Game.Click(Boxes.First(box => box.Usable).Node);
        game.Run(1);
    }

    void Answer()
    {
        game.RunUntil(() => game.Shows("dialog/Button"), withinSeconds: 60);
        // Gives the dialog time to come in before the click.
        game.Run(1);
        game.Click("dialog/Button");
    }

    [Fact]
    public void A_bonus_goes_on_where_the_player_left_it_and_a_jackpot_begins_anew()
    {
        game.Force("mini");
        game.Click("Spin");
        Answer();
        Pick();
        Pick();
        string found = Open;
        Assert.Equal(2, found.Split(' ').Length);

        game.Click("TopPanel/Home");
        game.RunUntil(() => game.Shows("Tiles") && !game.Shows("TopPanel/Home"), withinSeconds: 30);
        game.Run(3);
        game.EnterMachine(60001);
        game.RunUntil(() => game.Game.Find<PickBoxes>() != null && game.Machine.CurStage == Stage.Picker);
        game.Run(1);
        Assert.Equal(found, Open);

        while (game.Game.Find<PickBoxes>()!.tier.pickCtrl.pickContext.NextPick != null)
            Pick();
        Answer();
        // Boxes are opened from the first on, so those found before leaving still lead the list
        // when the others follow.
        Assert.StartsWith(found, Open);
        // The spaces rule out brackets: MINI was won, while GRAND lay in a box that was missed.
        Assert.Contains(" MINI ", Open);
        Assert.Contains("(GRAND)", Open);
        Assert.Equal(Utilities.GetNumberStr(Services.slotService.SingleBetWin), game.TextOf("dialog/Panel/Count"));

        game.RunUntil(SlotsEvents.IDLE, withinSeconds: 20);
        game.Run(3); // the celebration clears the screen
        // Read before the next spin, after which the jackpot that was won must show less.
        ulong jackpot = Shown("Mini/Value");
        game.Force("none");
        game.Spin();
        game.Run(0.1f);
        Assert.True(Shown("Mini/Value") < jackpot, "the jackpot that was won goes on growing");
    }

    [Fact]
    public void The_player_may_leave_while_the_last_boxes_open()
    {
        game.Force("pick");
        game.Click("Spin");
        Answer();
        // The first pick comes before the check, since it is what waits for the board to appear.
        do
            Pick();
        while (game.Game.Find<PickBonusController>()!.pickContext.NextPick != null);
        game.RunUntil(() => game.Game.Find<PickBonusController>()!.fsmOwner.State == "Complete");
        game.Run(2.7f);
        game.Click("TopPanel/Home");
        game.RunUntil(() => game.Shows("Tiles") && !game.Shows("TopPanel/Home"), withinSeconds: 30);
    }

    /// <summary>
    /// Removes the thousands separators, which the parser would reject.
    /// </summary>
    ulong Shown(string number) => ulong.Parse(game.TextOf(number).Replace(",", ""));
}
