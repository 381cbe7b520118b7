namespace Engine;

/// <summary>
/// The sound of a small wooden room. It works at half the rate: walls swallow the highest tones anyway.
/// </summary>
sealed class Room
{
    static readonly int[] lengths = [547, 631, 743, 827, 953, 1069, 1213, 1361];

    readonly float[][] lines = Array.ConvertAll(lengths, length => new float[length]);
    readonly int[] places = new int[lengths.Length];
    readonly float[] keep, soft = new float[lengths.Length];

    /// <param name="seconds">Until a sound has fallen by 60 dB.</param>
    public Room(float seconds) =>
        keep = Array.ConvertAll(lengths, length => MathF.Pow(0.001f, length / (seconds * Tone.Rate / 2)));

    /// <summary>Adds the room's answer to what was sent into it.</summary>
    public void Answer(ReadOnlySpan<float> sent, Span<float> left, Span<float> right)
    {
        Span<float> heard = stackalloc float[lengths.Length];
        float lastLeft = 0, lastRight = 0;
        for (int i = 0; i + 1 < sent.Length; i += 2)
        {
            float sum = 0;
            for (int line = 0; line < heard.Length; line++)
            {
                soft[line] += (lines[line][places[line]] - soft[line]) * 0.62f;
                heard[line] = soft[line] * keep[line];
                sum += heard[line];
            }
            float enter = (sent[i] + sent[i + 1]) * 0.25f - sum * 0.25f;
            for (int line = 0; line < heard.Length; line++)
            {
                lines[line][places[line]] = heard[line] + enter;
                if (++places[line] == lengths[line])
                    places[line] = 0;
            }
            float newLeft = heard[0] - heard[2] + heard[4] - heard[6], newRight = heard[1] - heard[3] + heard[5] - heard[7];
            left[i] += (lastLeft + newLeft) * 0.5f;
            right[i] += (lastRight + newRight) * 0.5f;
            left[i + 1] += newLeft;
            right[i + 1] += newRight;
            (lastLeft, lastRight) = (newLeft, newRight);
        }
    }
}
