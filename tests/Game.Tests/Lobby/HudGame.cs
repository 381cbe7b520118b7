using Beaconry.Lobby;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Tests.Lobby;

/// <summary>The HUD in front of a machine that the test plays itself: it says what the machine would.</summary>
public sealed class HudGame : IDisposable
{
    public const ulong MinBet = 100;

    readonly TestGame game = new();

    public HudGame(params ulong[] multipliers)
    {
        Services.playerService.Coin = 1_000_000;
        Services.slotService.CurThemeTable = new() { ID = 60001 };
        Slots.SlotsTable.MinBet = MinBet;
        Slots.SlotsTable.BetMultipliers.AddRange(multipliers.Length > 0 ? multipliers : [1, 2, 5, 10]);
        Slots.BetMultiplierIndex = 0;
        Window = (SlotsUIWindow)game.Open("hud/window");
        Hear(SlotsEvents.BET_CHANGE, SlotsEvents.AUTOSPIN_ON, SlotsEvents.AUTOSPIN_OFF, SlotsEvents.SLOTS_PAUSE_FSM, SlotsEvents.SLOTS_RESUME_FSM, SlotsEvents.SPIN_CLICK);
        App.Init();
        App.EnterStage(Stage.Base);
        Rest();
        game.Run(0.1f);
        Heard.Clear();
    }

    void Hear(params string[] events)
    {
        foreach (string name in events)
            SlotsEventDispatcher.AddListener(name, () => Heard.Add(name));
    }

    public TestGame Game => game;
    public SlotsUIWindow Window { get; }
    public ISlotsToApp App => Window.logic;
    public static SlotsService Slots => Services.slotService;

    /// <summary>What the HUD said on the slot bus.</summary>
    public List<string> Heard { get; } = [];

    public int Count(string name) => Heard.Count(heard => heard == name);

    /// <summary>The machine waits, and no popup holds it.</summary>
    public void Rest()
    {
        App.Idle();
        SlotsEventDispatcher.Dispatch(SlotsEvents.AUTOSPIN_IDLE);
    }

    /// <summary>The reels have started, and stop on a win.</summary>
    public void Land(ulong win, Stage next = Stage.Base)
    {
        App.SpinStart();
        End(win, next);
    }

    public void End(ulong win, Stage next = Stage.Base) => SlotsEventDispatcher.Dispatch(SlotsEvents.SPIN_END, win, next);

    public bool IsUsable(string button) => game.Game.Root.GetAllBelow<GameButton>(inactiveToo: true).Find(one => one.Node.Name == button)!.enable;

    public void Dispose() => game.Dispose();
}
