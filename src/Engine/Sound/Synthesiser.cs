/*
 * Turns notes into interleaved 16-bit stereo in four steps. Place lists where and how loudly each
 * note and echo is heard, sharing one NoteSound between equal notes of a layer. The NoteSounds are
 * then made in parallel, which must be over before anything reads their samples. The placed notes
 * are summed, slice by slice, into left, right and a third buffer that feeds the room. Finish
 * closes the loop or fades the end, and scales the result to the wanted peak. LengthOf goes
 * through the same scores without making samples.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Renders notes to samples. Equal notes are made once and laid down as often as they are played.</summary>
static class Synthesiser
{
    const int Slice = 16384;
    const int MostEchoes = 12;

    /// <summary>Seconds that the sound will last; known without making it.</summary>
    public static float LengthOf(SoundNotes sound)
    {
        // Seconds per beat: a tempo of 120 gives 0.5, no tempo gives 1, so that beats and seconds
        // are then the same.
        float beat = sound.Tempo > 0 ? 60 / sound.Tempo : 1, tunes = 0, ringing = 0;
        foreach (SoundLayer layer in sound.Layers)
        {
            var score = new Score(sound, layer);
            float last = score.Read().Select(note => note.At + note.Length).DefaultIfEmpty().Max();
            tunes = Math.Max(tunes, score.Length);
            ringing = Math.Max(ringing, last + RingOf(sound, layer, beat));
        }
        return sound.Length > 0 ? sound.Length * beat : sound.Loop ? tunes : ringing;
    }

    /// <summary>How long a layer is heard after its last note was let go.</summary>
    static float RingOf(SoundNotes sound, SoundLayer layer, float beat)
    {
        // Echo.X counts in beats and needs the factor; the other terms are seconds already.
        float echoes = layer.Echo.Y > 0 ? layer.Echo.X * beat * EchoesOf(layer) : 0;
        return (layer.Release ?? Instrument.Of(layer.Wave).Release) + echoes + layer.Loose.X + (layer.Room > 0 ? sound.Room * 0.7f : 0);
    }

    /// <summary>
    /// Counts echoes until one would fall below 2% of the note. A share of 0.5 gives 5.6, cut to 5:
    /// the fifth is at 3%, a sixth would be at 1.6%. The cap of 0.9 keeps the logarithm below zero;
    /// it alone would give 37, which MostEchoes cuts to 12.
    /// </summary>
    static int EchoesOf(SoundLayer layer) =>
        layer.Echo.Y <= 0 ? 0 : Math.Clamp((int)(MathF.Log(0.02f) / MathF.Log(Math.Min(layer.Echo.Y, 0.9f))), 1, MostEchoes);

    /// <summary>Left and right in turn.</summary>
    public static short[] Render(SoundNotes sound)
    {
        float beat = sound.Tempo > 0 ? 60 / sound.Tempo : 1;
        // At least one sample, because Finish takes remainders by this length.
        int length = Math.Max(1, (int)(LengthOf(sound) * Tone.Rate));
        List<Placed> placed = Place(sound, beat);
        Parallel.ForEach(placed.Select(note => note.Sound).Distinct(), note => note.Make());

        // A loop is rendered beyond its length, as far as the last note and the room reach, for
        // Finish to fold back.
        int end = length;
        if (sound.Loop)
            end = Math.Max(end, placed.Max(note => note.Right + note.Sound.Samples.Length) + (int)(sound.Room * Tone.Rate));
        // Rounds up to an even count: 5 becomes 6, 6 stays.
        var left = new float[end + 1 & ~1];
        var right = new float[left.Length];
        var sent = new float[left.Length];
        // Each slice writes only its own range of the shared buffers, so no locks are needed.
        // Notes are added in list order in every slice, so the rounding of the sums doesn't depend
        // on the threads.
        Parallel.For(0, (left.Length + Slice - 1) / Slice, slice =>
        {
            int from = slice * Slice, to = Math.Min(from + Slice, left.Length);
            foreach (Placed note in placed)
                note.LayDown(from, to, left, right, sent);
        });
        if (sound.Room > 0 && placed.Exists(note => note.Layer.Room > 0))
            new Room(sound.Room).Answer(sent, left, right);
        return Finish(sound, left, right, length);
    }

    static List<Placed> Place(SoundNotes sound, float beat)
    {
        var placed = new List<Placed>();
        var dice = new Dice(7);
        foreach (SoundLayer layer in sound.Layers)
        {
            // Kept per layer, since the layer shapes the samples. Loudness is not in the key
            // because it is applied only when a note is laid down.
            var made = new Dictionary<(float, float), NoteSound>();
            foreach (ScoreNote note in new Score(sound, layer).Read())
            {
                if (!made.TryGetValue((note.Hz, note.Length), out NoteSound? samples))
                    made[(note.Hz, note.Length)] = samples = new(new(layer, note.Hz, note.Length));
                // Both draws happen even where Loose is 0, so changing one layer's Loose leaves
                // the numbers that later notes get as they were.
                float at = note.At + dice.Float() * layer.Loose.X;
                float loud = note.Loudness * layer.Gain * (1 - dice.Float() * layer.Loose.Y);
                placed.Add(new(samples, layer, at, loud, layer.Pan));
                for (int echo = 1; echo <= EchoesOf(layer); echo++)
                {
                    // Echoes wander from side to side.
                    float side = Math.Clamp(layer.Pan + (echo % 2 == 0 ? -0.4f : 0.4f), -1, 1);
                    placed.Add(new(samples, layer, at + echo * layer.Echo.X * beat, loud * MathF.Pow(layer.Echo.Y, echo), side));
                }
            }
        }
        return placed;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static short[] Finish(SoundNotes sound, float[] left, float[] right, int length)
    {
        if (sound.Loop)
        {
            // With a length of 100, sample 250 is added to 50. Reading starts at length and
            // writing stays below it, so nothing is folded twice.
            for (int i = length; i < left.Length; i++)
            {
                left[i % length] += left[i];
                right[i % length] += right[i];
            }
        }
        else
        {
            // The last 20 ms, 882 samples, or the whole of a shorter sound, fall in a straight
            // line to 0 so that a cut tail doesn't click.
            int fade = Math.Min(length, Tone.Rate / 50);
            for (int i = 0; i < fade; i++)
            {
                left[length - 1 - i] *= (float)i / fade;
                right[length - 1 - i] *= (float)i / fade;
            }
        }
        // Not 0, so that silence doesn't divide by zero. The peak is taken after folding and
        // fading, as both change it.
        float peak = 1e-6f;
        for (int i = 0; i < length; i++)
            peak = Math.Max(peak, Math.Max(Math.Abs(left[i]), Math.Abs(right[i])));
        float scale = sound.Gain / peak * short.MaxValue;
        var samples = new short[length * 2];
        for (int i = 0; i < length; i++)
        {
            samples[2 * i] = (short)(left[i] * scale);
            samples[2 * i + 1] = (short)(right[i] * scale);
        }
        return samples;
    }

    /// <summary>A note's samples laid at a place in time and between left and right.</summary>
    readonly struct Placed
    {
        readonly int start;
        /// <summary>
        /// Sine and cosine keep the power equal across the pan: the middle gives 0.707 to each
        /// side, -1 gives all to the left. The room's share ignores pan.
        /// </summary>
        readonly float toLeft, toRight, toRoom;

        public Placed(NoteSound sound, SoundLayer layer, float at, float loud, float pan)
        {
            Sound = sound;
            Layer = layer;
            start = (int)(at * Tone.Rate);
            Right = start + (int)(layer.Width * 0.015f * Tone.Rate);
            (float sine, float cosine) = MathF.SinCos((pan + 1) * MathF.PI / 4);
            (toLeft, toRight, toRoom) = (loud * cosine, loud * sine, loud * layer.Room);
        }

        public NoteSound Sound { get; }
        public SoundLayer Layer { get; }

        /// <summary>Where the right side starts; a wide layer is heard there a little later.</summary>
        public int Right { get; }

        public void LayDown(int from, int to, float[] left, float[] right, float[] sent)
        {
            Add(start, toLeft, from, to, left);
            Add(Right, toRight, from, to, right);
            if (toRoom > 0)
                Add(start, toRoom, from, to, sent);
        }

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        void Add(int at, float gain, int from, int to, float[] into)
        {
            // Only the part inside the slice: 1000 samples placed at 16000 give 384 to the first
            // slice and 616 to the next. What lies past the buffer's end is dropped.
            int first = Math.Max(at, from), last = Math.Min(at + Sound.Samples.Length, to);
            if (first >= last)
                return;
            ReadOnlySpan<float> samples = Sound.Samples.AsSpan(first - at, last - first);
            Span<float> target = into.AsSpan(first, last - first);
            int i = 0;
            for (; i <= samples.Length - Vector<float>.Count; i += Vector<float>.Count)
                (new Vector<float>(target[i..]) + new Vector<float>(samples[i..]) * gain).CopyTo(target[i..]);
            // The samples that no longer fill a whole vector.
            for (; i < samples.Length; i++)
                target[i] += samples[i] * gain;
        }
    }
}

/// <summary>The samples of one note, with filter and loudness over time.</summary>
sealed class NoteSound(Tone tone)
{
    public float[] Samples { get; private set; } = [];

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Make()
    {
        SoundLayer layer = tone.Layer;
        Instrument instrument = Instrument.Of(layer.Wave);
        // Release and decay are divided by below, so neither may be 0. An attack of 0 is fine: its
        // branch is then not taken.
        float release = Math.Max(0.003f, layer.Release ?? instrument.Release);
        var samples = new float[(int)((tone.Length + release) * Tone.Rate)];
        instrument.Fill(samples, tone);
        // Filtered before the loudness is applied, so that the envelope still brings the filtered
        // sound down to silence.
        if (layer.Filter != null)
            Soften(samples, layer);

        float attack = layer.Attack ?? instrument.Attack, decay = Math.Max(0.001f, layer.Decay ?? instrument.Decay);
        float sustain = layer.Sustain ?? instrument.Sustain;
        // After the attack, 5% of the way to the sustain is left once decay has passed: a sustain
        // of 0.5 is then at 0.525. The release is squared, a quarter at half time, and multiplies
        // a curve that runs on beneath it. Tremolo only takes away, down to 1 - Y.
        float LoudnessAt(float time)
        {
            float loud = time < attack ? time / attack : sustain + (1 - sustain) * MathF.Exp((attack - time) / decay * 3);
            if (time > tone.Length)
            {
                float left = Math.Max(0, 1 - (time - tone.Length) / release);
                loud *= left * left;
            }
            if (layer.Tremolo.Y > 0)
                loud *= 1 - layer.Tremolo.Y * (0.5f - 0.5f * MathF.Cos(time * layer.Tremolo.X * MathF.Tau));
            return loud;
        }

        // Loudness is worked out at block edges only and runs straight between them, which spares
        // an exponential for each sample.
        float last = LoudnessAt(0);
        for (int start = 0; start < samples.Length; start += Tone.Block)
        {
            int end = Math.Min(start + Tone.Block, samples.Length);
            float next = LoudnessAt((float)end / Tone.Rate), step = (next - last) / (end - start);
            for (int i = start; i < end; i++)
            {
                samples[i] *= last;
                last += step;
            }
            // Takes the exact value, so that rounding from the many small steps doesn't pile up
            // over blocks.
            last = next;
        }
        Samples = samples;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Soften(Span<float> samples, SoundLayer layer)
    {
        var filter = new Filter();
        for (int start = 0; start < samples.Length; start += Tone.Block)
        {
            // One filter runs through the whole note and is retuned every 64 samples, about 1.5
            // ms, by the curve's value at the block's start.
            filter.Tune(layer.Filter!.At((float)start / Tone.Rate), layer.Edge);
            foreach (ref float sample in samples[start..Math.Min(start + Tone.Block, samples.Length)])
                sample = filter.Low(sample);
        }
    }
}
