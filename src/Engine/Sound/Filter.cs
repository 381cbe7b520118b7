namespace Engine;

/// <summary>Lets low tones or a band of tones through.</summary>
struct Filter
{
    float g, damping, scale, first, second;

    /// <param name="sharpness">0.7 is plain; more lifts the tones around <paramref name="hz"/>.</param>
    public void Tune(float hz, float sharpness = 0.7f)
    {
        g = MathF.Tan(MathF.PI * Math.Clamp(hz, 20, 20000) / Tone.Rate);
        damping = 1 / sharpness;
        scale = 1 / (1 + g * (g + damping));
    }

    public float Low(float input)
    {
        Band(input, out float low);
        return low;
    }

    /// <summary>The band, as loud in its middle as the input.</summary>
    public float Band(float input) => Band(input, out _) * damping;

    public float High(float input)
    {
        float band = Band(input, out float low);
        return input - low - band * damping;
    }

    float Band(float input, out float low)
    {
        float high = (input - (g + damping) * first - second) * scale;
        float band = first + g * high;
        low = second + g * band;
        first = band + g * high;
        second = low + g * band;
        return band;
    }
}
