using System.Numerics;
using Beaconry.Slots.Contexts;

namespace Beaconry.Slots;

/// <summary>A box that hides a prize until it is opened.</summary>
public sealed class PickBox : Component
{
    static readonly string[] jackpots = ["MINI", "MINOR", "MAJOR", "GRAND"];

    [Needed] public Node closed = null!, open = null!;
    [Needed] public Label prize = null!;
    [Needed] public PointerTrigger trigger = null!;
    [Needed] public Fader fader = null!;

    /// <summary>What lies behind a number of coins, and behind the name of a jackpot.</summary>
    public Node? coins;
    public Picture? jackpot;

    /// <summary>How far a number of coins stands below the middle, so that the coins are seen.</summary>
    public float lowered;

    /// <summary>From mini to grand.</summary>
    public List<Sprite> jackpotArt = [];
    public Particles? burst;
    public Speaker? speaker;
    public SoundClip? openSound, jackpotSound, endSound;

    /// <summary>How much of a prize is seen that the player did not find.</summary>
    public float missedAlpha = 0.45f;

    Tween breathing;

    public Action? Chosen { get; set; }

    /// <summary>Whether a tap opens it; it invites to one then.</summary>
    public bool Usable
    {
        get => trigger.Enabled;
        set
        {
            trigger.Enabled = value;
            breathing.Kill();
            closed.Scale = Vector3.One;
            if (value)
                breathing = Tween.To(closed, Props.Scale, new Vector3(1.05f, 1.05f, 1), 0.8f).Ease(Ease.InOutSine).Loop(-1, LoopKind.BackAndForth);
        }
    }

    protected override void OnCreated()
    {
        trigger.On(PointerKind.Click, _ => Chosen?.Invoke());
        Usable = false;
    }

    /// <summary>At once; without a prize it is closed.</summary>
    public void Show(PickOption? option)
    {
        Usable = false;
        closed.Active = option == null;
        open.Active = option != null;
        fader.Alpha = 1;
        if (option != null)
            ShowPrize(option);
    }

    void ShowPrize(PickOption option)
    {
        prize.Text = Text(option);
        bool isCoins = option.Type == RewardType.Win, isJackpot = option.Type == RewardType.Jackpot;
        coins?.Active = isCoins;
        prize.Node.AnchoredPosition = new(0, isCoins ? -lowered : 0);
        jackpot?.Node.Active = isJackpot;
        if (isJackpot)
            jackpot?.Sprite = jackpotArt.ElementAtOrDefault(LevelOf(option));
    }

    static int LevelOf(PickOption option) => (int)Math.Clamp(option.Value, 1, 4) - 1;

    public void Appear(float delay)
    {
        Node.Scale = Vector3.Zero;
        Tween.To(Node, Props.Scale, Vector3.One, 0.35f).Ease(Ease.OutBack).Delay(delay);
    }

    public void Open(PickOption option, bool won, float delay = 0)
    {
        Usable = false;
        Tween.Sequence()
            .Wait(delay)
            .Then(Tween.To(closed, Props.Scale, new Vector3(1.2f, 0.8f, 1), 0.12f).Ease(Ease.InQuad))
            .Call(() =>
            {
                Show(option);
                fader.Alpha = won ? 1 : missedAlpha;
                open.Scale = new(0.4f, 0.4f, 1);
                if (won)
                    Celebrate(option);
            })
            .Then(Tween.To(open, Props.Scale, Vector3.One, won ? 0.4f : 0.2f).Ease(Ease.OutBack));
    }

    void Celebrate(PickOption option)
    {
        if (option.Type != RewardType.Stop)
            burst?.Play();
        if (option.Type switch { RewardType.Stop => endSound, RewardType.Jackpot => jackpotSound, _ => openSound } is { } sound)
            speaker?.PlayOnce(sound);
    }

    static string Text(PickOption option) => option.Type switch
    {
        RewardType.Jackpot => jackpots[LevelOf(option)],
        RewardType.Stop => "THE\nEND",
        RewardType.FreespinTimes => $"+{option.Value}\nSPINS",
        _ => Utilities.GetNumberStr(option.Value),
    };
}
