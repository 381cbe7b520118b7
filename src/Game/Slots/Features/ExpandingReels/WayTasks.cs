using Beaconry.Slots.Entities;

namespace Beaconry.Slots;

/// <summary>Writes in how many ways the reels can win, and keeps the number up to date from now on.</summary>
public sealed class InitWayNums : InstantTask<ExtensibleReelsController>
{
    protected override void Run()
    {
        Agent.wayNumsTxt?.SetTo(Agent.Ways);
        Agent.wayNumsUpdateEnabled = true;
    }
}

/// <summary>Another music plays as long as wilds stay on the reels.</summary>
public sealed class CheckExtensibleBGAudio : InstantTask<Runtime.StageController>
{
    /// <summary>A reel that keeps its wilds counts down from here; at 0 and at the full count none are held.</summary>
    public int maxKeepWildTimes = 4;

    protected override void Run()
    {
        var reels = (ExtensibleReelsController)Agent.reelsController!;
        List<ReelInfo>? kept = Services.slotService.GetWindowContext(false)?.ReelPictureInfo?.ReelInfoList;
        if (kept?.Exists(reel => reel.Value != 0 && reel.Value != maxKeepWildTimes) ?? false)
            reels.PlayExtendBGMusic(0);
        else
            reels.PlayBackGroundMusic();
    }
}

public sealed class RecoverAllExtensibleReel : InstantTask<ExtensibleReelsController>
{
    protected override void Run()
    {
        foreach (ExtensibleReel reel in Agent.reelMatrix.reels.OfType<ExtensibleReel>())
        {
            if (reel.isExtensible)
                reel.helper?.Recover();
        }
    }
}
