using Beaconry.Slots.Entities;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>
/// Has the symbols of one win after another play their animation, until the state is left. The stage's settings say
/// which kinds of wins take turns.
/// </summary>
public sealed class CycleWins : GraphAction<StageController>
{
    int _currentOutcomeIndex;
    float _timer;

    static List<Outcome> Outcomes => Services.slotService.GetOutcomeList() ?? [];
    WinCycleSettings? Settings => Agent.slotsSettings?.WinCycleSettings;
    ReelsController Reels => Agent.reelsController!;

    protected override void OnExecute()
    {
        if (Settings == null)
        {
            Runner.Game.Log.Error("Wincycle Setting is null");
            return;
        }
        (_currentOutcomeIndex, _timer) = (0, 0);
        Rest();
        if (Outcomes.Count > 0)
            PlayFrom(0);
    }

    protected override void OnUpdate()
    {
        if (Settings == null || Outcomes.Count == 0 || Elapsed - _timer <= Agent.slotsSettings!.symbolSettings.winDuration)
            return;
        _timer = Elapsed;
        MoveOn();
        PlayFrom(_currentOutcomeIndex);
    }

    protected override void OnStop() => Rest();

    /// <summary>Plays this win and goes on past those that take no turn; when none does, it rests on the first.</summary>
    void PlayFrom(int first)
    {
        _currentOutcomeIndex = first;
        int others = Outcomes.Count == 1 ? 0 : Outcomes.Count;
        for (int passed = 0; !TakesTurn(Outcomes[_currentOutcomeIndex]) && passed < others; passed++)
            MoveOn();
    }

    /// <summary>Shows the win, if it is one that is shown.</summary>
    /// <returns>Whether the next one has to wait.</returns>
    bool TakesTurn(Outcome outcome)
    {
        if (!Settings!.OptionsByOutcomeType.TryGetValue(outcome.GetType(), out WinCycleOptions option))
        {
            Runner.Game.Log.Error("Wincycle outcome type not available in settings");
            return true;
        }
        if (option == WinCycleOptions.Skip)
            return false;
        foreach (Cell cell in outcome.Involved)
        {
            Reels.SetSymbolUp(cell.Reel, cell.Row);
            Reels.GetSymbol(cell.Reel, cell.Row)?.Play(AnimationType.Win, forceReplay: true);
        }
        return option == WinCycleOptions.Cycle;
    }

    void MoveOn()
    {
        Outcome outcome = Outcomes[_currentOutcomeIndex];
        if (Settings!.OptionsByOutcomeType.GetValueOrDefault(outcome.GetType(), WinCycleOptions.Skip) != WinCycleOptions.Skip)
        {
            foreach (Cell cell in outcome.Involved)
                Rest(cell);
        }
        _currentOutcomeIndex = (_currentOutcomeIndex + 1) % Outcomes.Count;
    }

    void Rest()
    {
        foreach (Reel reel in Reels.reelMatrix.reels)
        {
            for (int row = 0; row < reel.numVisible; row++)
                Rest(new(reel.reelIndex, row));
        }
    }

    void Rest(Cell cell)
    {
        Reels.SetSymbolDown(cell.Reel, cell.Row);
        Reels.GetSymbol(cell.Reel, cell.Row)?.Play(AnimationType.Idle, loop: true, forceReplay: true);
    }
}
