namespace Engine;

/// <summary>A sound from a recording or from notes. Its samples are made when somebody listens.</summary>
[ReadBy(typeof(SoundReader))]
public sealed class SoundClip
{
    readonly Lazy<short[]> samples;
    volatile Task? making;

    internal SoundClip(string name, float length, Func<short[]> samples, int rate = Mixer.SampleRate, int channels = 2)
    {
        Name = name;
        Length = length;
        Rate = rate;
        Channels = channels;
        this.samples = new(samples);
    }

    public SoundClip(string name, SoundNotes notes) : this(name, Synthesiser.LengthOf(notes), () => Synthesiser.Render(notes)) { }

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    public int Rate { get; }

    /// <summary>1, or 2 with left and right in turn.</summary>
    public int Channels { get; }

    public short[] Samples => samples.Value;

    /// <summary>Null while they are being made ahead.</summary>
    internal short[]? ReadySamples => making is { IsCompleted: false } ? null : samples.Value;

    /// <summary>Begins to make the samples on another thread. Until they are there, the clip plays on unheard.</summary>
    internal void MakeAhead() => making = Task.Run(() => samples.Value);
}
