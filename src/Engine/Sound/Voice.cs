namespace Engine;

/// <summary>One sounding clip, on the thread that renders.</summary>
sealed class Voice
{
    /// <summary>The most that loudness changes between two samples: 5 ms from silence to full, so that nothing clicks.</summary>
    public const float GainStep = 1 / (0.005f * Mixer.SampleRate);

    SoundClip clip = null!;
    short[]? samples;
    double at;
    float left, right, scale;

    public SpeakerLine Line { get; private set; } = null!;
    public bool IsOnce { get; private set; }

    /// <summary>Fades out and is gone.</summary>
    public bool IsEnding { get; set; }

    public void Start(in SoundCommand command)
    {
        clip = command.Clip!;
        samples = clip.ReadySamples;
        Line = command.Line;
        IsOnce = command.Order == SoundOrder.PlayOnce;
        IsEnding = false;
        scale = command.Scale;
        at = command.At * clip.Rate;
        // A sound's own start is kept sharp; into its middle it fades.
        (left, right) = at > 0 || Line.IsHeld ? (0, 0) : (Line.Left * scale, Line.Right * scale);
    }

    /// <summary>Adds its sound. False when it is over.</summary>
    public bool Mix(Span<float> stereo)
    {
        bool silent = IsEnding || Line.IsHeld;
        float toLeft = silent ? 0 : Line.Left * scale, toRight = silent ? 0 : Line.Right * scale;
        double step = (IsOnce ? 1 : Line.Pitch) * (double)clip.Rate / Mixer.SampleRate;
        samples ??= clip.ReadySamples;
        if (samples == null)
        {
            (left, right) = (0, 0);
            at += Line.IsHeld ? 0 : step * (stereo.Length / 2);
            return !IsEnding;
        }
        int channels = clip.Channels, frames = samples.Length / channels, second = channels - 1;
        bool loop = Line.Loop && !IsOnce;
        for (int i = 0; i + 1 < stereo.Length; i += 2)
        {
            left += Math.Clamp(toLeft - left, -GainStep, GainStep);
            right += Math.Clamp(toRight - right, -GainStep, GainStep);
            if (silent && left == 0 && right == 0)
                return !IsEnding;
            int frame = (int)at;
            if (frame >= frames)
            {
                if (!loop || frames == 0)
                    return false;
                at %= frames;
                frame = (int)at;
            }
            int next = frame + 1 < frames ? frame + 1 : loop ? 0 : frame;
            float share = (float)(at - frame) / 32768, rest = 1f / 32768 - share;
            stereo[i] += (samples[frame * channels] * rest + samples[next * channels] * share) * left;
            stereo[i + 1] += (samples[frame * channels + second] * rest + samples[next * channels + second] * share) * right;
            at += step;
        }
        return true;
    }
}
