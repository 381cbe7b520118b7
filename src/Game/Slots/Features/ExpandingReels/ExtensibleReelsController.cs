using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>Reels that grow and shrink during play. The more rows there are, the more ways there are to win.</summary>
public class ExtensibleReelsController : ReelsController
{
    public TextRolling? wayNumsTxt;
    public ExtendAudioClips extendAudioClips = new();

    /// <summary>The number of ways follows the reels; until then it stays as it is written.</summary>
    public bool wayNumsUpdateEnabled { get; set; }

    /// <summary>Plays as long as wilds stay on the reels.</summary>
    public List<Audio> allWildBgMusic { get; } = [];

    public int Ways => reelMatrix.reels.Aggregate(1, (ways, reel) => ways * reel.numVisible);

    protected override void OnStarted()
    {
        if (stageController!.slotsWindow.GetFeatureAudioSettings<ValkmoraFeatureAudioSettings>() is { StickWildBGLoop: { } loop })
            allWildBgMusic.Add(loop);
    }

    protected override void OnFrame()
    {
        if (wayNumsTxt == null || !wayNumsUpdateEnabled || wayNumsTxt.TargetIntValue == Ways)
            return;
        wayNumsTxt.Stop();
        wayNumsTxt.RollTo(Ways, 1);
    }

    public void PlayBackGroundMusic()
    {
        if (stageController!.slotsWindow.audioSettings?.StageSettings.GetValueOrDefault(stageController.stage) is { } settings)
            stageController.music?.BackgroundList = settings.BackgroundMusicList;
    }

    /// <param name="startTime">Where the music begins, unless it plays already.</param>
    public void PlayExtendBGMusic(float startTime)
    {
        if (stageController!.music is not { } music || music.BackgroundList == allWildBgMusic)
            return;
        music.BackgroundList = allWildBgMusic;
        music.audioSource?.Time = startTime;
    }
}

public sealed class ExtendAudioClips
{
    public SoundClip? WildExpand;
}
