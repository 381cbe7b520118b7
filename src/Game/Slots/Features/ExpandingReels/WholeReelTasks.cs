/*
 * Fills a reel with a target symbol where that symbol already shows. The first action sends copies
 * flying to the other rows at once; the second turns the rows one by one through a transform
 * animation. Both count the animations under way and call EndAction when none is left, or when
 * there was nothing to do. RunNumber, remembered at the start, keeps late callbacks of an earlier
 * run from changing the current count.
 */
using System.Collections;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>A symbol that shows on a reel which can grow spreads over all its rows.</summary>
public sealed class ReplaceSymbolsToWholeReel : GraphAction<StageController>
{
    public int TargetSymbolId;
    public float Duration = 2;

    int moving;

    protected override void OnExecute()
    {
        moving = 0;
        var controller = (ExtensibleReelsController)Agent.reelsController!;
        foreach (Reel reel in controller.reelMatrix.reels)
        {
            List<Segment> rows = reel.segments.FindAll(segment => segment.IsVisible);
            Segment? source = rows.Find(Shows);
            // Skips reels with nothing to spread from or nothing left to fill. With target 7, rows
            // 3, 7, 5 give two flights from the middle row, and rows 7, 7, 7 give none.
            if (reel is not ExtensibleReel { isExtensible: true } || source == null || rows.TrueForAll(Shows))
                continue;
            // The count is 0 only before the first flight, so the sound plays once however many
            // reels are filled.
            if (moving == 0 && controller.extendAudioClips.WildExpand is { } sound)
                Agent.slotsWindow.oneShot.audioSource.PlayOnce(sound);
            foreach (Segment row in rows)
            {
                if (!Shows(row))
                    Spread(source, row);
            }
        }
        if (moving == 0)
            EndAction();
    }

    bool Shows(Segment segment) => segment.symbol?.id == TargetSymbolId;

    void Spread(Segment from, Segment to)
    {
        SlotsWindow machine = Agent.slotsWindow;
        Node flying = machine.pool.Spawn(machine.symbolAssetSet.symbols[TargetSymbolId])!;
        flying.SetParent(to.reel!.Node);
        flying.Scale = System.Numerics.Vector3.One;
        flying.WorldPosition = from.Node.WorldPosition;
        moving++;
        int run = RunNumber;
        Tween.To(flying, Props.WorldPosition, to.Node.WorldPosition, Duration).Ease(Ease.InOutBack).OnDone(() =>
        {
            flying.Get<Symbol>()!.DeSpawn(machine.pool);
            to.ChangeSymbolTo(machine, TargetSymbolId).Play(AnimationType.Idle, true, 0, true);
            // A flight from an earlier run still changes its row but leaves the count alone,
            // because && stops at the first test.
            if (run == RunNumber && --moving == 0)
                EndAction();
        });
    }
}

/// <summary>Where a symbol shows, the others of its reel turn into it one after another.</summary>
public sealed class TransformWholeReelSymbolsBasedOnSymbol : GraphAction<StageController>
{
    public int targetSymbolID;
    public List<int> exceptIDs = [];

    /// <summary>Stands in for a symbol while it turns; it has a skin for each of them.</summary>
    public int transformSymbolID = 10;

    /// <summary>Seconds from one symbol to the next.</summary>
    public float duration = 0.1f;

    int turning;
    /// <summary>
    /// Without this flag, a turn shorter than the pause would bring the count to 0 and end the
    /// action while other rows still wait.
    /// </summary>
    bool areAllStarted;

    protected override void OnExecute()
    {
        (turning, areAllStarted) = (0, false);
        StartRoutine(Steps(RunNumber));
    }

    IEnumerator Steps(int run)
    {
        var pause = new Wait(duration);
        foreach (Reel reel in Agent.reelsController!.reelMatrix.reels)
        {
            List<Segment> rows = reel.segments.FindAll(segment => segment.IsVisible);
            if (!rows.Exists(row => row.symbol!.id == targetSymbolID))
                continue;
            foreach (Segment row in rows)
            {
                int shown = row.symbol!.id;
                if (shown == targetSymbolID || exceptIDs.Contains(shown))
                    continue;
                Turn(row, shown, run);
                // Only rows that turn cost a pause: by default three of them start at about 0, 0.1
                // and 0.2 seconds.
                yield return pause;
            }
        }
        areAllStarted = true;
        if (run != RunNumber)
            yield break;
        // The turns may all have finished during the last pause. No Finish is left to end the
        // action then, so it ends here.
        if (turning == 0)
            EndAction();
        else
            Agent.slotsWindow.oneShot.audioSource.PlayOneShot(Agent.slotsWindow.GetFeatureAudioSettings<FrostpipFeatureAudioSettings>()?.wildTransform);
    }

    void Turn(Segment row, int shown, int run)
    {
        SlotsWindow machine = Agent.slotsWindow;
        Symbol symbol = row.ChangeSymbolTo(machine, transformSymbolID);
        symbol.SetSkin(shown);
        // Counted before Play, because Finish runs at once when Play returns nothing to wait for.
        turning++;
        if (symbol.Play(AnimationType.Transform, false, 0, true) is { } turn)
            turn.Completed += _ => Finish();
        else
            Finish();
        symbol.skeletonGraphic.Advance(0.01f);

        void Finish()
        {
            row.ChangeSymbolTo(machine, targetSymbolID).Play(AnimationType.Idle, true, 0, true);
            if (run == RunNumber && --turning == 0 && areAllStarted)
                EndAction();
        }
    }
}
