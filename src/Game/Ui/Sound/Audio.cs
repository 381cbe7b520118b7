namespace Beaconry.Ui;

/// <summary>A sound with the way it is to be played.</summary>
public sealed class Audio
{
    public SoundClip? Clip;
    public float Volume = 1;
    public bool IsOneShot = true;
    public float Pitch = 1;
}

public static class AudioSourceExtensions
{
    /// <summary>Plays from the start, in place of what the speaker plays. Its loop switch stays.</summary>
    public static void Play(this Speaker source, Audio? audio)
    {
        if (audio == null)
            return;
        source.Time = 0;
        source.Clip = audio.Clip;
        source.Pitch = audio.Pitch;
        source.Volume = audio.Volume;
        source.Play();
    }

    /// <summary>Plays over what the speaker plays.</summary>
    public static void PlayOneShot(this Speaker source, Audio? audio)
    {
        if (audio?.Clip != null)
            source.PlayOnce(audio.Clip, audio.Volume);
    }
}
