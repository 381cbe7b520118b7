/*
 * Fills every reel of the agent from the default strip and stop of its stage, then sets the
 * sibling order of the segments, from the last to the first.
 */
namespace Beaconry.Slots.Runtime;

/// <summary>Brings every reel back to its strip's first stop.</summary>
public sealed class SetToInitStop : GraphAction<StageController>
{
    protected override void OnExecute()
    {
        SlotsService slots = Services.slotService;
        foreach (Reel reel in Agent.reelsController!.reelMatrix.reels)
        {
            int strip = slots.GetDefaultReelStripId(Agent.stage, reel.reelIndex);
            reel.currentStop = slots.GetDefaultReelStop(strip, reel.reelIndex);
            // currentStop belongs to the first visible row, so filling starts numAbove places
            // earlier: 5 with 2 above starts at 3.
            int place = reel.currentStop - reel.numAbove;
            foreach (Segment segment in reel.segments)
            {
                segment.ChangeSymbolTo(Agent.slotsWindow, slots.GetSymbolPrefabIdx(strip, ref place)).Play(AnimationType.Idle, true, 0, true);
                place++;
            }
            for (int i = reel.segments.Count - 1; i >= 0; i--)
                ReelSpin.SetSegmentSibling(reel, reel.segments[i]);
        }
        EndAction();
    }
}
