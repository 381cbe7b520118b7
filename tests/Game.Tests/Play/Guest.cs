using Beaconry.Slots;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Tests;

/// <summary>
/// Someone who wants to play one machine: goes there from the lobby, answers what comes up, opens boxes, and presses
/// buttons at random moments out of impatience. The same mood gives the same presses.
/// </summary>
public sealed class Guest
{
    // Longer than any feature takes.
    const float Patience = 900;

    readonly TestGame game;
    readonly Random mood;
    bool isFree;

    public Guest(TestGame game, Random mood)
    {
        (this.game, this.mood) = (game, mood);
        SlotsEventDispatcher.AddListener(SlotsEvents.SPIN_START, () =>
        {
            Spins += isFree ? 0 : 1;
            IsResting = false;
        });
        SlotsEventDispatcher.AddListener(SlotsEvents.AUTOSPIN_IDLE, () => IsResting = !isFree);
        SlotsEventDispatcher.AddListener<Stage>(SlotsEvents.STAGE_CHANGE, stage => isFree = stage != Stage.Base);
        GlobalDispatcher.AddListener(EventName.RETURN_TO_LOBBY, () => IsResting = false);
        GlobalDispatcher.AddListener<int, string>(EventName.NET_QUEST_FAILED, (_, _) => IsResting = false);
    }

    public int Machine { get; set; } = 60001;

    /// <summary>How many times a second the guest presses a button for no reason.</summary>
    public double Impatience { get; set; }

    /// <summary>What the world does beside the play, once a frame.</summary>
    public Action? Meanwhile { get; set; }

    /// <summary>Spins of the base game that have begun.</summary>
    public int Spins { get; private set; }

    /// <summary>The machine waits for the next spin, and nothing stands in front of it.</summary>
    public bool IsResting { get; private set; }

    /// <summary>Presses the spin button until the reels start, once what still runs has ended.</summary>
    public void Spin()
    {
        int before = Spins;
        PlayUntil(() => Spins > before);
    }

    /// <summary>Lets ten spins begin by themselves; an impatient guest may end that.</summary>
    public void SpinByItself()
    {
        game.Node("BottomPanel/Spin").Get<GameButton>()!.hold!();
        game.Run(0.1f);
        Press("Counts/Count0");
    }

    /// <summary>Plays on, through all features, until the machine rests.</summary>
    public void Rest() => PlayUntil(() => IsResting);

    public void PlayUntil(Func<bool> reached) => game.RunUntil(() =>
    {
        Meanwhile?.Invoke();
        if (!reached())
            React();
        return reached();
    }, Patience);

    void React()
    {
        if (mood.NextDouble() * 60 < Impatience)
            Press("dialog/Button", "Claim", "BottomPanel/Spin", "BottomPanel/Stop");
        if (game.Game.Clock.Frame % 20 != 0)
            return;

        if (GenericTipWindow.IsShown)
            Press("Two/Cancel", "One/Ok");
        else if (game.Game.Find<PickBoxes>()?.boxes.FindAll(box => box.Usable) is { Count: > 0 } closed)
            game.Game.Click(closed[mood.Next(closed.Count)].Node);
        else if (IsResting)
            Press("BottomPanel/Spin");
        else if (Services.tokenService.Logged && game.Game.Find<SlotsWindow>() == null)
            GlobalDispatcher.Dispatch(EventName.LOBBY_ENTER_SLOTS, Machine);
    }

    /// <summary>The first of the buttons that is there.</summary>
    void Press(params ReadOnlySpan<string> buttons)
    {
        foreach (string button in buttons)
        {
            if (!game.Shows(button))
                continue;
            game.Click(button);
            return;
        }
    }
}
