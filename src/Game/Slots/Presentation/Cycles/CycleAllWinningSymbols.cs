using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Between two records of a reply: all symbols that won play their animation at once.</summary>
public sealed class CycleAllWinningSymbols : GraphAction<StageController>
{
    public bool loop;

    /// <summary>Runs on after the animations were started.</summary>
    public bool waitComplete;

    /// <summary>The spin button ends it.</summary>
    public bool clickSlam;

    /// <summary>Lays the symbols back when it ends.</summary>
    public bool resetOnComplete;

    readonly List<Cell> _winningSymbols = [];

    protected override void OnExecute()
    {
        SlotsService slots = Services.slotService;
        if (!slots.HasMoreSpinRecord() || slots.GetOutcomeList() is not { Count: > 0 } outcomes)
        {
            EndAction();
            return;
        }
        ReelsController reels = Agent.reelsController!;
        WinningCells.AddTo(_winningSymbols, outcomes, Agent);
        foreach (Cell cell in _winningSymbols)
        {
            if (reels.GetSymbol(cell.Reel, cell.Row)?.Play(AnimationType.Win, loop, forceReplay: true) != null)
                reels.SetSymbolUp(cell.Reel, cell.Row);
        }
        if (!waitComplete)
            EndAction();
        else if (clickSlam)
            Agent.slotsWindow.SlotsAppInterface!.AddSpinBtnListener(Slam);
    }

    void Slam(PointerData? press) => EndAction();

    protected override void OnStop()
    {
        Agent.slotsWindow.SlotsAppInterface?.RmvSpinBtnListener(Slam);
        _winningSymbols.Clear();
        if (!resetOnComplete)
            return;
        foreach (Reel reel in Agent.reelsController!.reelMatrix.reels)
        {
            for (int row = 0; row < reel.numVisible; row++)
                Agent.reelsController.SetSymbolDown(reel.reelIndex, row);
        }
    }
}
