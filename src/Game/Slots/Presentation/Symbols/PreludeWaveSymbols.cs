/*
 * Stages a prelude to a large win in timed steps. OnExecute shows the mask and lets Gather sort
 * the winning rows by reel; too few reels lead straight to Finish. Otherwise the end of the shake
 * calls Wave, which schedules a Swell for each symbol, while a separate timer calls Finish after
 * shake and wave together. Wave and Finish share the row lists, so Finish may empty them only
 * after Wave has read them.
 */
using System.Numerics;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Outcomes;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>
/// Announces a win over four reels and more: the reels shake, the music falls silent, and the winning symbols swell in
/// a wave from the left. The black mask stays over the symbols until the win meter hides it.
/// </summary>
public sealed class PreludeWaveSymbols : GraphAction<StageController>
{
    const int FewestReels = 4;

    public bool isPickWin;
    public OutcomeTypes outcomeTypes = OutcomeTypes.All;
    public float ShakeStrength = 25;
    public int ShakeVibrato = 50;
    public float ShakeDuration = 0.3f;
    public float WaveSymbolScale = 1.35f;
    public float WaveForwardDuration = 0.4f;
    public float WaveHoldDuration = 0.3f;
    public float WaveBackwardDuration = 0.4f;

    /// <summary>Of the whole wave.</summary>
    public float WinDuration = 2;

    /// <summary>
    /// The winning rows of each reel, with the reel as index. Finish empties the inner lists but
    /// keeps them for the next run.
    /// </summary>
    readonly List<List<int>> _winningSymbols = [];
    ReelsController _reelsController = null!;
    Vector3 localScale;

    protected override string? OnInit()
    {
        _reelsController = Agent.slotsWindow.stageCtrls[Agent.stage].reelsController!;
        // The scale of the win layer before any run, which Finish puts back.
        localScale = Agent.reelsController!.winLayer.Node.Scale;
        return null;
    }

    protected override void OnExecute()
    {
        // The graph goes on to the next record while the wave still runs.
        if (Services.slotService.HasMoreSpinRecord())
            EndAction();
        int run = RunNumber;
        _reelsController.ShowBlackMask(0);
        Gather();
        // Counts reels, not cells: six winning cells on three reels are still too few.
        if (_winningSymbols.Count(rows => rows.Count > 0) < FewestReels)
        {
            Finish(run);
            return;
        }

        Tween.Shake(_reelsController.reelMatrix.Node.Parent!, new(ShakeStrength, ShakeStrength, 0), ShakeDuration, ShakeVibrato).OnDone(Wave);
        // Without a clip for this stage the music keeps its volume.
        if (Agent.slotsWindow.audioSettings?.StageSettings.GetValueOrDefault(Agent.stage)?.Prelude is { Clip: not null } sound)
        {
            Agent.slotsWindow.oneShot.audioSource.PlayOneShot(sound);
            Agent.music?.FadeTo(0, 0.2f);
        }
        // Wave begins only after the shake, so both times are added: 0.3 + 2 = 2.3 seconds with
        // the defaults.
        GameCoroutine.DelayCallSec(() => Finish(run), ShakeDuration + WinDuration);
    }

    void Gather()
    {
        int reels = _reelsController.reelMatrix.reels.Count;
        // The lists are rebuilt only when the number of reels has changed.
        if (_winningSymbols.Count != reels)
        {
            _winningSymbols.Clear();
            for (int reel = 0; reel < reels; reel++)
                _winningSymbols.Add([]);
        }
        List<Cell> cells = [];
        WinningCells.AddTo(cells, Services.slotService.GetOutcomeList(outcomeTypes) ?? [], Agent);
        foreach (Cell cell in cells)
        {
            _winningSymbols[cell.Reel].Add(cell.Row);
            _reelsController.SetSymbolUp(cell.Reel, cell.Row);
        }
    }

    void Wave()
    {
        // Spaces the starts so that the last of all reels finishes at WinDuration. With the
        // defaults and five reels it is (2 - 1.1) / 4 = 0.225: the fifth starts at 0.9 and is done
        // at 2. The divisor is at least 3, since OnExecute lets no fewer than four winning reels
        // through.
        float step = (WinDuration - (WaveForwardDuration + WaveHoldDuration + WaveBackwardDuration)) / (_winningSymbols.Count - 1);
        int wave = 0;
        for (int reel = 0; reel < _winningSymbols.Count; reel++)
        {
            foreach (int row in _winningSymbols[reel])
            {
                Segment segment = _reelsController.reelMatrix.SegmentAt(reel, row);
                if (segment is { isFake: false, symbol: { } symbol })
                    GameCoroutine.DelayCall(() => Swell(symbol), wave * step);
            }
            // Only a reel with a win takes a turn, so wins on reels 0, 1, 3 and 4 follow each
            // other without a gap.
            if (_winningSymbols[reel].Count > 0)
                wave++;
        }
    }

    void Swell(Symbol symbol)
    {
        symbol.Play(AnimationType.Win, loop: true);
        Tween.Sequence()
            .Then(Tween.To(symbol.Node, Props.Scale, new(WaveSymbolScale, WaveSymbolScale, 1), WaveForwardDuration).Ease(Ease.Linear))
            .Wait(WaveHoldDuration)
            .Then(Tween.To(symbol.Node, Props.Scale, Vector3.One, WaveBackwardDuration).Ease(Ease.Linear));
    }

    void Finish(int run)
    {
        _reelsController.HideBlackMask();
        _reelsController.ShowBlackMask(1);
        _reelsController.winLayer.Node.Scale = localScale;
        _winningSymbols.ForEach(rows => rows.Clear());
        // The timer may fire when another run has begun; that run must not be ended by it.
        if (run == RunNumber)
            EndAction();
    }
}
