using Beaconry.Slots.Runtime;

namespace Beaconry.Slots;

/// <summary>Plays an animation, and waits for the end of its first loop if asked to.</summary>
public sealed class PlaySkeletonGraphic : GraphAction
{
    [Needed] public SkeletonView graphic = null!;
    public string animName = "";
    public bool loop;
    public bool waitForComplete;

    SkeletonRun? playing;

    protected override void OnExecute()
    {
        graphic.Mix = 0;
        SkeletonRun run = graphic.Play(animName, loop);
        graphic.Advance(0);
        if (!waitForComplete || run.IsComplete)
        {
            EndAction();
            return;
        }
        playing = run;
        playing.Completed += OnCompleted;
    }

    protected override void OnStop()
    {
        playing?.Completed -= OnCompleted;
        playing = null;
    }

    void OnCompleted(SkeletonRun run) => EndAction();

    public override string ToString() => $"{graphic?.Node.Name ?? "Null"} play {animName} animation";
}

/// <summary>Plays animations one after the other.</summary>
public sealed class PlaySkeletonGraphicChain : GraphAction
{
    [Needed] public SkeletonView Graphic = null!;
    [Needed] public List<string> AnimNames = [];

    /// <summary>Not if there is only one.</summary>
    public bool LoopLastOne;

    protected override void OnExecute()
    {
        Graphic.Play(AnimNames[0]);
        for (int i = 1; i < AnimNames.Count; i++)
            Graphic.Queue(AnimNames[i], LoopLastOne && i == AnimNames.Count - 1);
        EndAction();
    }
}

/// <summary>Lets the winning symbol with the lowest number be heard. Big wins have a music of their own.</summary>
public sealed class PlaySymbolAudio : GraphAction<StageController>
{
    /// <summary>From this ratio of win to bet on the symbols are silent.</summary>
    public float MuteRatio = 10;

    protected override void OnExecute()
    {
        SlotsService slots = Services.slotService;
        if ((double)slots.GetSpinRecordWin() / slots.GetBetAmount() < MuteRatio)
            Play(slots);
        EndAction();
    }

    void Play(SlotsService slots)
    {
        SlotsWindow window = Agent.slotsWindow;
        if (window.symbolAudio == null || window.audioSettings?.StageSettings.GetValueOrDefault(Agent.stage) is not { } settings)
            return;
        SoundClip? lowest = slots.GetOutcomeList()?
            .Where(outcome => outcome.Win != 0)
            .OrderBy(outcome => outcome.SymbolID)
            .Select(outcome => settings.SymbolAudioMap.GetValueOrDefault(outcome.SymbolID)?.Clip)
            .FirstOrDefault(clip => clip != null);
        if (lowest == null)
            return;
        window.symbolAudio.Clip = lowest;
        window.symbolAudio.Play();
    }
}

/// <summary>Plays an authored movement of a whole screen.</summary>
public sealed class PlayTimeline : GraphAction
{
    [Needed] public ClipPlayer player = null!;
    public Clip? Asset;
    public Wrap WrapMode = Wrap.None;

    /// <summary>Ends the task after that many seconds, whatever the player does; 0 for never.</summary>
    public float ForceEndDuration;

    protected override string? OnInit()
    {
        player.Stopped += _ => EndAction();
        return null;
    }

    protected override void OnExecute()
    {
        player.Time = 0;
        player.Apply();
        player.Wrap = WrapMode;
        if (Asset != null)
            player.Play(Asset);
        if (WrapMode == Wrap.Loop)
            EndAction();
    }

    protected override void OnUpdate()
    {
        if (Asset != null && ForceEndDuration > 0 && Elapsed >= ForceEndDuration)
            EndAction();
    }
}
