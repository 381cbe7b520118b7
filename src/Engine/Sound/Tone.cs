namespace Engine;

/// <summary>One note as an instrument sees it.</summary>
sealed class Tone(SoundLayer layer, float hz, float length)
{
    public const int Rate = 44100;

    /// <summary>Samples between two looks at pitch, filter and loudness.</summary>
    public const int Block = 64;

    uint noise = 0x9e3779b9 ^ (uint)(hz * 977);

    public SoundLayer Layer => layer;
    public float Hz => hz;

    /// <summary>Seconds until it is let go.</summary>
    public float Length => length;

    /// <summary>The pitch so many seconds into the note, with bend and vibrato.</summary>
    public float HzAt(float time)
    {
        float semitones = layer.Bend?.At(time) ?? 0;
        if (layer.Vibrato is { Y: > 0 } vibrato)
            semitones += vibrato.Y * Math.Min(1, time / 0.4f) * MathF.Sin(time * vibrato.X * MathF.Tau);
        return semitones == 0 ? hz : hz * MathF.Pow(2, semitones / 12);
    }

    /// <summary>Noise from -1 to 1, the same for the same note.</summary>
    public float Noise()
    {
        noise ^= noise << 13;
        noise ^= noise >> 17;
        noise ^= noise << 5;
        return (int)noise * (1f / int.MaxValue);
    }
}
