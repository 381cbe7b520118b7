using System.Collections;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Shows one winning line after another: lights its symbols, dims the others and draws the line.</summary>
public sealed class CyclePaylines : GraphAction<StageController>
{
    /// <summary>Seconds in which a line grows from one side to the other.</summary>
    public float duration = 0.5f;

    /// <summary>Seconds between two lines.</summary>
    public float interval = 0.3f;

    /// <summary>Begins again after the last line.</summary>
    public bool Loop = true;

    /// <summary>Ends after so many seconds, wherever it stands; 0 for never.</summary>
    public float maxTime;

    readonly List<Cell> winning = [];
    LineOutComeDrawer? _drawer;
    StageController _stageCtrlr = null!;
    Routine? lines;

    protected override string? OnInit()
    {
        _drawer = Agent.slotsWindow.lineOutComeDrawer;
        _stageCtrlr = Agent.slotsWindow.stageCtrls[Agent.stage];
        return null;
    }

    protected override void OnExecute()
    {
        if (_drawer == null)
        {
            EndAction(false);
            return;
        }
        LinesOutcome[] wins = [.. (Services.slotService.GetOutcomeList() ?? []).OfType<LinesOutcome>()];
        if (wins.Length == 0)
        {
            EndAction();
            return;
        }
        _stageCtrlr.reelsController!.SetWinSymbolsLight(true);
        _drawer.Node.Active = true;
        lines = _drawer.StartRoutine(Show(wins));
    }

    protected override void OnUpdate()
    {
        if (maxTime > 0 && Elapsed >= maxTime)
            EndAction();
    }

    protected override void OnStop()
    {
        _drawer?.Node.Active = false;
        lines?.Stop();
    }

    IEnumerator Show(LinesOutcome[] wins)
    {
        ReelsController reels = _stageCtrlr.reelsController!;
        ReelMatrix[] lifted = [reels.winLayer, reels.winOverLayer];
        List<List<int>> paylines = Services.slotService.SlotsTable.WinLines;
        var pause = new Wait(interval);
        do
        {
            foreach (ReelMatrix layer in lifted)
                layer.UpdateAllGraphics();
            foreach (LinesOutcome win in wins)
            {
                List<int> rows = paylines[win.LineID];
                winning.Clear();
                for (int reel = 0; reel < win.OfAKind; reel++)
                    winning.Add(new(reel, reels.SegmentOf(new(reel, rows[reel])).segIndex));
                foreach (ReelMatrix layer in lifted)
                {
                    layer.SetSymbolsGrayCached(true);
                    layer.SetSymbolsGrayCached(winning, false);
                }
                Celebrate(reels);
                _drawer!.GenerateNodes(reels.reelMatrix, rows);
                yield return _drawer.Do(duration);
                yield return pause;
            }
            foreach (ReelMatrix layer in lifted)
                layer.SetSymbolsGrayCached(false);
        }
        while (Loop);
        EndAction();
    }

    /// <summary>The line's symbols win once more, those of other lines rest meanwhile.</summary>
    void Celebrate(ReelsController reels)
    {
        // Symbols that move as one have no moves of their own.
        if (reels.sharingGroups.Count > 0)
            return;
        foreach (Reel reel in reels.reelMatrix.reels)
        {
            for (int row = 0; row < reel.numVisible; row++)
            {
                if (reels.GetSymbol(reel.reelIndex, row) is not { } symbol)
                    continue;
                if (winning.Contains(new(reel.reelIndex, row)))
                    symbol.Play(AnimationType.Win, loop: true, forceReplay: true);
                else
                    symbol.Play(AnimationType.Idle, loop: true, mix: 0.15f);
            }
        }
    }
}
