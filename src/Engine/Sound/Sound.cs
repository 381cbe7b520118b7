namespace Engine;

/// <summary>Decoded sound, from a recording or from notes.</summary>
public sealed class SoundClip
{
    public string Name => throw new NotImplementedException();
    public float Length => throw new NotImplementedException();
}

/// <summary>Plays a clip and, over it, any number of one-shots. Counts its time by frames.</summary>
public sealed class Speaker : Component
{
    public SoundClip? Clip { get; set; }
    public float Time { get; set; }
    public float Volume { get; set; } = 1;
    public float Pitch { get; set; } = 1;
    public float Pan { get; set; }
    public bool Loop { get; set; }

    /// <summary>Speaks of the clip, not of one-shots; false in the frame after the clip's end.</summary>
    public bool IsPlaying => throw new NotImplementedException();
    public void Play() => throw new NotImplementedException();
    public void Stop() => throw new NotImplementedException();
    public void Pause() => throw new NotImplementedException();
    public void Resume() => throw new NotImplementedException();
    public void PlayOnce(SoundClip clip, float scale = 1) => throw new NotImplementedException();
}

/// <summary>Mixes all speakers to 44.1 kHz stereo.</summary>
public sealed class Mixer
{
    public const int SampleRate = 44100;

    public float Volume { get; set; } = 1;

    /// <summary>Called by the host on a thread of its own; fills the span with interleaved samples.</summary>
    public void Render(Span<float> stereo) => throw new NotImplementedException();

    internal void Advance(float seconds) { }
}
