using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// The sound of a small wooden room: eight echoes that feed each other. It works at half the rate, since walls swallow
/// the highest tones anyway, and in blocks shorter than any echo, so that a block can be reckoned at once.
/// </summary>
sealed class Room
{
    const int Block = 512, Ring = 2048;

    static readonly int[] delays = [547, 631, 743, 827, 953, 1069, 1213, 1361];

    // What lies at the start of a ring is repeated after its end, so that every block can be read in one piece.
    readonly float[][] rings = Array.ConvertAll(delays, _ => new float[Ring + Block]);
    readonly float[][] heard = Array.ConvertAll(delays, _ => new float[Block]);
    readonly float[] enter = new float[Block];
    readonly float[] keep;
    int place;

    /// <param name="seconds">Until a sound has fallen by 60 dB.</param>
    public Room(float seconds) =>
        keep = Array.ConvertAll(delays, delay => MathF.Pow(0.001f, delay / (seconds * Tone.Rate / 2)));

    /// <summary>Adds the room's answer to what was sent into it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Answer(ReadOnlySpan<float> sent, Span<float> left, Span<float> right)
    {
        float lastLeft = 0, lastRight = 0;
        for (int start = 0; start + 1 < sent.Length; start += 2 * Block)
        {
            int count = Math.Min(Block, (sent.Length - start) / 2);
            enter.AsSpan(count).Clear();
            for (int i = 0; i < count; i++)
                enter[i] = (sent[start + 2 * i] + sent[start + 2 * i + 1]) * 0.25f;
            Circulate();
            for (int i = 0; i < count; i++)
            {
                float newLeft = heard[0][i] - heard[2][i] + heard[4][i] - heard[6][i];
                float newRight = heard[1][i] - heard[3][i] + heard[5][i] - heard[7][i];
                int at = start + 2 * i;
                left[at] += (lastLeft + newLeft) * 0.5f;
                right[at] += (lastRight + newRight) * 0.5f;
                left[at + 1] += newLeft;
                right[at + 1] += newRight;
                (lastLeft, lastRight) = (newLeft, newRight);
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Circulate()
    {
        for (int line = 0; line < delays.Length; line++)
        {
            int from = place - delays[line] - 1 & Ring - 1;
            ReadOnlySpan<float> before = rings[line].AsSpan(from), now = rings[line].AsSpan(from + 1);
            for (int i = 0; i < Block; i += Vector<float>.Count)
            {
                // The mean with its neighbour takes the edge off a tone each time it goes round.
                Vector<float> soft = new Vector<float>(now[i..]) * 0.78f + new Vector<float>(before[i..]) * 0.22f;
                (soft * keep[line]).CopyTo(heard[line], i);
            }
        }
        for (int i = 0; i < Block; i += Vector<float>.Count)
        {
            Vector<float> sum = Vector<float>.Zero;
            foreach (float[] line in heard)
                sum += new Vector<float>(line, i);
            Vector<float> into = new Vector<float>(enter, i) - sum * 0.25f;
            for (int line = 0; line < delays.Length; line++)
                (new Vector<float>(heard[line], i) + into).CopyTo(rings[line], place + i);
        }
        if (place == 0)
        {
            foreach (float[] ring in rings)
                ring.AsSpan(0, Block).CopyTo(ring.AsSpan(Ring));
        }
        place = place + Block & Ring - 1;
    }
}
