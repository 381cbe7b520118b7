namespace Beaconry.Core;

/// <summary>Plays a clip on a speaker. One that may not be broken off is left alone while it plays.</summary>
public class PlaySoundCmd : ICommand
{
    public Speaker audioSource = null!;
    public SoundClip clip = null!;
    public float startTime;
    public bool loop;
    public bool oneShot;
    public bool canBreak;

    public void Execute()
    {
        if (!canBreak && audioSource.IsPlaying && audioSource.Clip == clip)
            return;
        audioSource.Loop = loop;
        Fade();
        if (oneShot)
        {
            audioSource.Time = startTime;
            audioSource.PlayOnce(clip);
            return;
        }
        audioSource.Clip = clip;
        audioSource.Play();
        audioSource.Time = startTime;
    }

    protected virtual void Fade() { }
}

/// <summary>Plays a clip that grows from silence.</summary>
public sealed class FadeInMusicCmd : PlaySoundCmd
{
    public float delayTime;
    public float fadeInTime;

    protected override void Fade()
    {
        audioSource.Volume = 0;
        Tween.To(audioSource, Props.Volume, 1f, fadeInTime).Delay(delayTime);
    }
}

/// <summary>Plays a clip that dies away.</summary>
public sealed class FadeOutMusicCmd : PlaySoundCmd
{
    public float delayTime;
    public float fadeOutTime;

    protected override void Fade() => Tween.To(audioSource, Props.Volume, 0f, fadeOutTime).Delay(delayTime);
}
