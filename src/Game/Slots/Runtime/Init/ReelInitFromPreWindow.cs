/*
 * Shows the symbols of the last window in the visible rows and fills the segments out of sight
 * from the default strips. The window comes from the spin record, or from PrevWindow if that gives
 * none; with neither, the inherited default layout is used. OnExecute replaces the inherited one,
 * so no context is consulted, and the cells end up unlocked.
 */
using Beaconry.Slots.Entities;

namespace Beaconry.Slots.Runtime;

/// <summary>Shows the window of the last spin, with the strips' first stops around it.</summary>
public class ReelInitFromPreWindow : ReelInit
{
    ReelPictureInfo? Before => _slotService.GetSpinRecord()?.Window ?? _slotService.SlotsStatus.PrevWindow;

    protected override void OnExecute()
    {
        if (Before != null)
        {
            SetWindowSideFromInitStop();
            SetFromPreWindow();
        }
        else
        {
            SetStopFromInitStop();
        }
        EndAction();
    }

    protected virtual void SetFromPreWindow()
    {
        if (Before is not { } window)
            return;
        foreach (Reel reel in Reels)
        {
            for (int row = 0; row < reel.numVisible; row++)
                SetEachReelSegments(reel.segments[reel.numAbove + row], window.ReelInfoList[reel.reelIndex].SymbolInfoList[row].SymbolID, reel.reelIndex, reel.numVisible);
        }
    }

    protected virtual void SetWindowSideFromInitStop()
    {
        foreach (Reel reel in Reels)
        {
            int strip = _slotService.GetDefaultReelStripId(CurrentStage, reel.reelIndex);
            reel.currentStop = _slotService.GetDefaultReelStop(strip, reel.reelIndex);
            SetReelSideSegments(reel, strip, reel.currentStop - reel.numAbove);
        }
    }

    protected virtual void SetReelSideSegments(Reel reel, int reelStripId, int stop)
    {
        foreach (Segment segment in reel.segments)
        {
            segment.Locked = false;
            if (!segment.IsVisible)
                segment.ChangeSymbolTo(_slotsWindow, _slotService.GetSymbolPrefabIdx(reelStripId, ref stop)).Play(AnimationType.Idle, true, 0, true);
            // Places are counted for visible segments too, so that the strip lines up around the
            // window: with stop 10, one segment above and three visible, 9 goes above and 13
            // below.
            stop++;
        }
    }
}
