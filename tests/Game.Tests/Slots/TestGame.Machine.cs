using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;

namespace Beaconry.Tests;

// Playing a machine as a player does, with the server's luck in the test's hand.
public sealed partial class TestGame
{
    /// <summary>In a machine that waits for its first spin.</summary>
    /// <param name="theme">Its number; Lantern Wood when nothing else is said.</param>
    /// <param name="coins">The balance; by default that of a new player.</param>
    /// <param name="bet">The bet multiplier; by default what fits the balance.</param>
    public static TestGame AtMachine(int theme = 60001, ulong? coins = null, ulong? bet = null)
    {
        TestGame game = InLobby();
        if (coins is { } wanted)
        {
            game.Server!.Change(new() { Coins = wanted });
            Services.playerService.GetPlayerRequest();
            game.RunUntil(() => Services.playerService.Coin == wanted);
        }
        game.EnterMachine(theme);
        string curtain = PathName.SlotsLoadingPath.Address(theme);
        game.RunUntil(SlotsEvents.IDLE);
        game.RunUntil(() => !GameCenter.UIManager.IsWindowOpened(curtain));
        if (bet is { } multiplier)
            Services.slotService.BetMultiplierIndex = Services.slotService.GetBetMultipliers().IndexOf(multiplier);
        return game;
    }

    /// <summary>From the lobby into a machine, which may go on with a feature.</summary>
    public void EnterMachine(int theme)
    {
        GlobalDispatcher.Dispatch(EventName.LOBBY_ENTER_SLOTS, theme);
        RunUntil(() => Game.Find<SlotsWindow>() is { SlotsAppInterface: not null }, withinSeconds: 30);
    }

    public SlotsWindow Machine => Game.Find<SlotsWindow>() ?? throw new InvalidOperationException("the player is in no machine");

    /// <summary>
    /// Decides how the next spins end, by the names of the machine's scenarios: all have none, win, big, huge, mega,
    /// fs and retrigger. An empty name leaves a spin to chance.
    /// </summary>
    public void Force(params ReadOnlySpan<string> scenarios)
    {
        var queue = new GaffeQueue();
        foreach (string scenario in scenarios)
            queue.gaffeList.Add(new() { jsonInfos = { new SimpleJsonInfo { value = scenario == "" ? "{}" : $$"""{"scenario":"{{scenario}}"}""" } } });
        Force(queue);
    }

    /// <summary>Decides where the reels of the base game stop next.</summary>
    public void ForceStops(params ReadOnlySpan<int> stops)
    {
        var spin = new GaffeSpin();
        for (int reel = 0; reel < stops.Length; reel++)
            spin.reelStripInfos.Add(new() { reelStripId = Services.slotService.GetDefaultReelStripId(Stage.Base, reel), stop = stops[reel] });
        Force(new GaffeQueue { gaffeList = { spin } });
    }

    void Force(GaffeQueue queue)
    {
        bool isQueued = false;
        void OnQueued(bool succeeded) => isQueued = succeeded;
        GlobalDispatcher.AddListener<bool>(EventName.DEBUG_SETS, OnQueued);
        Services.debugService.ExecuteGaffeDebug(queue);
        RunUntil(() => isQueued);
        GlobalDispatcher.RmvListener<bool>(EventName.DEBUG_SETS, OnQueued);
    }

    /// <summary>Presses the spin button and plays until the machine waits for the next press.</summary>
    public void Spin(float withinSeconds = 30)
    {
        Click("Spin");
        RunUntil(SlotsEvents.IDLE, withinSeconds);
    }

    /// <summary>The symbols that the reels show, row by row from the top: "4 9 0 2 2".</summary>
    public IReadOnlyList<string> Rows
    {
        get
        {
            List<Reel> reels = Machine.stageCtrls[Machine.CurStage].reelsController!.reelMatrix.reels;
            return [.. Enumerable.Range(0, reels[0].numVisible).Select(row =>
                string.Join(' ', reels.Select(reel => reel.segments[reel.numAbove + row].symbol?.id)))];
        }
    }

    /// <summary>For failures: the graphs with their states and running tasks, the windows, and what the server has not answered yet.</summary>
    IEnumerable<string> WhereItStands()
    {
        if (Game.Find<SlotsWindow>() is { } machine)
            yield return $"stage {machine.stageCtrls.GetValueOrDefault(machine.CurStage)?.fsmOwner.ToString() ?? "not entered yet"}";
        foreach (GraphRunner graph in Game.Root.GetAllBelow<GraphRunner>())
            yield return graph.ToString();
        if (GenericTipWindow.IsShown)
            yield return $"a message says {GenericTipWindow.Instance.title.Text}";
        yield return $"open are {string.Join(", ", Game.Root.GetAllBelow<UIWindow>().Where(window => window.isOpened).Select(window => window._url))}";
        string awaited = string.Join(", ", Game.Find<NetworkManager>()?.Awaited ?? []);
        if (awaited != "")
            yield return $"no reply yet to {awaited}";
    }
}
