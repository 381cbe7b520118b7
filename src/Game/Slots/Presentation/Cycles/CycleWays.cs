/*
 * Steps through the ways wins of the shown record by dimming both win layers and relighting one
 * win's cells at a time. OnExecute collects the wins and starts the Show routine, which holds each
 * for the set duration. The routine ends the action itself only when Loop is off; otherwise it
 * runs until OnStop stops it.
 */
using System.Collections;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Lights the symbols of one ways win after another.</summary>
public sealed class CycleWays : GraphAction<StageController>
{
    public bool Loop = true;

    /// <summary>Seconds for which a win stays lit.</summary>
    public float duration = 2;

    ReelsController reels = null!;
    Routine? ways;

    protected override string? OnInit()
    {
        reels = Agent.reelsController!;
        return reels == null ? $"{Agent.Node.Name} has no reels" : null;
    }

    protected override void OnExecute()
    {
        WaysOutcome[] wins = [.. (Services.slotService.GetOutcomeList() ?? []).OfType<WaysOutcome>()];
        // Show must not get an empty list: with Loop on it would spin without ever yielding.
        if (wins.Length == 0)
            EndAction();
        else
            ways = StartRoutine(Show(wins));
    }

    protected override void OnStop() => ways?.Stop();

    IEnumerator Show(WaysOutcome[] wins)
    {
        ReelMatrix[] lifted = [reels.winLayer, reels.winOverLayer];
        var shown = new Wait(duration);
        do
        {
            foreach (ReelMatrix layer in lifted)
                layer.UpdateAllGraphics();
            foreach (WaysOutcome win in wins)
            {
                foreach (ReelMatrix layer in lifted)
                {
                    // Dimming everything first also puts out the previous win's cells.
                    layer.SetSymbolsGrayCached(true);
                    layer.SetSymbolsGrayCached(win.Involved, false);
                }
                yield return shown;
            }
            foreach (ReelMatrix layer in lifted)
                layer.SetSymbolsGrayCached(false);
        }
        while (Loop);
        EndAction();
    }
}
