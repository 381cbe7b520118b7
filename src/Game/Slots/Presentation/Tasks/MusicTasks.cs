/*
 * Tasks that start, stop or fade the music of the agent's stage. StartMusic and StopMusic act and
 * end at once through InstantTask. The fades share MusicFade, whose OnExecute gets a tween from
 * the subclass's Fade, delays it if asked, and ends either at once or when the tween is done. An
 * agent without music makes none of them wait.
 */
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>Starts a stage's music from its first piece, also when it plays already.</summary>
public sealed class StartMusic : InstantTask<StageController>
{
    /// <summary>Whose music; unspecified for the own one.</summary>
    public Stage stage;

    protected override void Run()
    {
        Stage wanted = stage == Stage.Unspecified ? Agent.stage : stage;
        // A stage without settings leaves the present list in place, and Play is still called.
        if (Agent.slotsWindow.audioSettings?.StageSettings.GetValueOrDefault(wanted) is { } settings)
            Agent.music?.SetBackgroundMusicList(settings.BackgroundMusicList);
        Agent.music?.Play();
    }
}

public sealed class StopMusic : InstantTask<StageController>
{
    protected override void Run() => Agent.music?.Stop();
}

/// <summary>Changes the volume of the stage's music.</summary>
public abstract class MusicFade : GraphAction<StageController>
{
    public float Duration = 1;
    public float Delay;
    public bool WaitForComplete = true;

    protected Tween Running { get; private set; }

    protected sealed override void OnExecute()
    {
        // The default tween stands for no music; it is not active, so the task ends below at once.
        Running = Agent.music == null ? default : Fade(Agent.music);
        if (Delay > 0)
            Running.Delay(Delay);
        if (WaitForComplete && Running.IsActive)
        {
            int run = RunNumber;
            Running.OnDone(() =>
            {
                // The tween may finish after the task was started anew, and must then leave that
                // run alone.
                if (run == RunNumber)
                    EndAction();
            });
        }
        else
        {
            EndAction();
        }
    }

    protected abstract Tween Fade(Music music);
}

public sealed class FadeInMusic : MusicFade
{
    protected override Tween Fade(Music music) => music.FadeIn(Duration);
}

public sealed class FadeOutMusic : MusicFade
{
    protected override Tween Fade(Music music) => music.FadeOut(Duration);

    protected override void OnStop()
    {
        // A fade that nobody waits for has to outlive its task, which ended right after starting
        // it. Only a fade that was waited for is stopped along with the task.
        if (WaitForComplete)
            Running.Kill();
    }
}

public sealed class FadeToMusic : MusicFade
{
    public float To = 1;

    protected override Tween Fade(Music music) => music.FadeTo(To, Duration);
}
