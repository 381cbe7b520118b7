/*
 * Adds up what one symbol won over all outcomes and, if that reaches the threshold, plays its
 * animation and sound. OnExecute either ends at once or starts the WaitAndEnd routine, which ends
 * the task after the configured time. OnStop stops that routine.
 */
using System.Collections;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>One symbol celebrates its wins, with a sound, when they are worth it.</summary>
public sealed class AnimateWinBySymbolType : GraphAction<StageController>
{
    public int symbolType;

    /// <summary>The least that it must have won, in bets.</summary>
    public float Threshold;
    public SoundClip? SymbolAudio;

    readonly List<Cell> _winningSymbols = [];
    Wait shown = null!;
    Routine? waiting;

    protected override string? OnInit()
    {
        // Built once and used by each run; 2 when there are no settings.
        shown = new(Agent.slotsSettings?.symbolSettings.winDuration ?? 2);
        return null;
    }

    protected override void OnExecute()
    {
        _winningSymbols.Clear();
        ulong win = 0;
        foreach (Outcome outcome in Services.slotService.GetOutcomeList() ?? [])
        {
            if (outcome.SymbolID != symbolType)
                continue;
            win += outcome.Win;
            // Except leaves out cells already listed, so a symbol in two outcomes is played once
            // though both wins count.
            _winningSymbols.AddRange(outcome.Involved.Except(_winningSymbols));
        }
        // Reaching the threshold exactly is enough: at 2 bets of 100, a win of 199 ends here and
        // 200 is shown.
        if (Threshold * Services.slotService.GetBetAmount() > win)
        {
            EndAction();
            return;
        }

        ReelsController reels = Agent.reelsController!;
        foreach (Cell cell in _winningSymbols)
        {
            // Only a symbol that is there and really starts its animation is raised.
            if (reels.GetSymbol(cell.Reel, cell.Row)?.Play(AnimationType.Win, forceReplay: true) != null)
                reels.SetSymbolUp(cell.Reel, cell.Row);
        }
        if (SymbolAudio != null)
            Agent.slotsWindow.oneShot.audioSource.PlayOnce(SymbolAudio);
        waiting = StartRoutine(WaitAndEnd());
    }

    /// <summary>
    /// Otherwise a wait cut short could still call EndAction later.
    /// </summary>
    protected override void OnStop() => waiting?.Stop();

    IEnumerator WaitAndEnd()
    {
        yield return shown;
        EndAction();
    }
}
