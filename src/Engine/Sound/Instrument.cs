/*
 * Computes the raw samples of a note in a different way for each kind of wave. Of picks a shared
 * instance, and its Fill keeps the running state in locals, so one note leaves nothing in the
 * instrument for the next. Wave tables are read with a 32-bit phase, strings are a loop of noise,
 * and struck things are sums of fading rotations. Most follow the tone's pitch block by block.
 * Sounding adds to the span where the others overwrite it, so the span must arrive zeroed.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Makes the raw sound of a note; filter and loudness over time are laid on it afterwards. These loops run over millions of samples
/// when the first sounds load, so the compiler is told not to begin with slow code.
/// </summary>
abstract class Instrument
{
    /// <summary>What a layer that names no envelope gets.</summary>
    public float Attack { get; init; } = 0.004f;
    public float Decay { get; init; } = 0.1f;
    public float Sustain { get; init; } = 1;
    public float Release { get; init; } = 0.15f;

    public abstract void Fill(Span<float> samples, Tone tone);

    public static Instrument Of(Wave wave) => all[(int)wave];

    /// <summary>
    /// The order must match the numbers of Wave, because Of uses them as the index. The second
    /// function gives 0.81 for n = 1, 0 for 2 and -0.09 for 3, the series of a triangle wave.
    /// </summary>
    static readonly Instrument[] all =
    [
        new Sounding(new WaveTable(n => n == 1 ? 1 : 0)),
        new Sounding(new WaveTable(n => n % 2 == 0 ? 0 : (n % 4 == 1 ? 0.81 : -0.81) / (n * n))),
        new Sounding(new WaveTable(n => n % 2 == 0 ? 0 : 0.8 / n)),
        new Sounding(new WaveTable(n => 0.5 / n)),
        new Hiss(),
        new Plucked { Attack = 0.003f, Release = 0.5f },
        new Struck([new(1, 0.6f, 1.5f), new(2, 0.1f, 0.9f), new(2.756f, 0.22f, 0.5f), new(5.404f, 0.09f, 0.16f)], 0.02f) { Attack = 0, Release = 1.2f },
        new Struck([new(1, 0.72f, 1.1f), new(2, 0.13f, 0.5f), new(3.1f, 0.06f, 0.25f), new(5.8f, 0.12f, 0.1f)], 0.12f) { Attack = 0.001f, Release = 0.9f },
        new Struck([new(1, 0.8f, 0.55f), new(3.93f, 0.2f, 0.13f), new(9.2f, 0.05f, 0.04f)], 0.08f) { Attack = 0.001f, Release = 0.5f },
        new Sounding(new WaveTable(n => 0.4 / Math.Pow(n, 1.6)), [-0.09f, 0.02f, 0.11f]) { Attack = 0.5f, Release = 0.9f },
        new Sounding(new WaveTable(n => n switch { 1 => 0.75, 2 => 0.2, 3 => 0.1, 4 => 0.02, _ => 0 }), breath: 0.35f) { Attack = 0.06f, Release = 0.14f },
        new Struck([new(1, 0.8f, 0.3f), new(1.59f, 0.35f, 0.16f), new(2.14f, 0.2f, 0.11f), new(2.92f, 0.12f, 0.07f)], 0.3f, drop: 5) { Attack = 0, Release = 0.3f },
        new Struck([new(1, 0.7f, 0.05f), new(2.57f, 0.3f, 0.03f), new(4.6f, 0.12f, 0.015f)], 0.25f) { Attack = 0, Release = 0.1f },
        new Brass { Attack = 0.05f, Decay = 0.25f, Sustain = 0.8f, Release = 0.16f },
        new Choir { Attack = 0.18f, Release = 0.45f },
    ];

    /// <summary>A wave that sounds as long as the note is held, alone or in a group slightly out of tune (in semitones).</summary>
    sealed class Sounding(WaveTable wave, float[]? detune = null, float breath = 0) : Instrument
    {
        readonly float[] voices = detune ?? [0];

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public override void Fill(Span<float> samples, Tone tone)
        {
            // Chosen once by the note's nominal pitch, even if HzAt bends it later.
            float[] table = wave.For(tone.Hz);
            // Voices out of tune add up in power rather than in height, so three of them get 0.58
            // each to sound about as loud as one.
            float loud = 1 / MathF.Sqrt(voices.Length);
            for (int voice = 0; voice < voices.Length; voice++)
            {
                // Turns Hz into phase per sample. A whole period is 2^32, so the uint wraps round
                // by itself at its end. A detune of 0.11 semitones multiplies the pitch by about
                // 1.0064.
                float tune = MathF.Pow(2, voices[voice] / 12) * (4294967296f / Tone.Rate);
                // Starts the voices apart, the second about 0.35 of a period in, so that their
                // peaks do not coincide at the onset.
                uint phase = (uint)voice * 0x5a000000;
                for (int start = 0; start < samples.Length; start += Tone.Block)
                {
                    uint step = (uint)(tone.HzAt((float)start / Tone.Rate) * tune);
                    foreach (ref float sample in samples[start..Math.Min(start + Tone.Block, samples.Length)])
                    {
                        sample += WaveTable.At(table, phase) * loud;
                        phase += step;
                    }
                }
            }
            if (breath > 0)
                Breathe(samples, tone);
        }

        /// <summary>Air around the pitch, most of it while the note begins.</summary>
        void Breathe(Span<float> samples, Tone tone)
        {
            var air = new Filter();
            // Centres the noise an octave above the note, 880 Hz for 440, and no higher than 6000
            // Hz.
            air.Tune(Math.Min(tone.Hz * 2, 6000), 2);
            for (int i = 0; i < samples.Length; i++)
            {
                // Falls from 1 to 0.25 within 0.12 s and stays there; at 0.06 s it is 0.625.
                float share = 0.25f + 0.75f * Math.Max(0, 1 - i / (0.12f * Tone.Rate));
                samples[i] += air.Band(tone.Noise()) * breath * share;
            }
        }
    }

    sealed class Hiss : Instrument
    {
        /// <summary>Noise coloured around the note's pitch: low notes are wind, high ones a shaker.</summary>
        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public override void Fill(Span<float> samples, Tone tone)
        {
            var colour = new Filter();
            for (int start = 0; start < samples.Length; start += Tone.Block)
            {
                // Tune changes only the coefficients. The filter's memory carries over, so blocks
                // join without a break.
                colour.Tune(Math.Min(tone.HzAt((float)start / Tone.Rate), 16000), 0.9f);
                foreach (ref float sample in samples[start..Math.Min(start + Tone.Block, samples.Length)])
                    sample = colour.Band(tone.Noise());
            }
        }
    }

    /// <summary>A string: a burst of noise that runs round and round and loses its edge.</summary>
    sealed class Plucked : Instrument
    {
        /// <summary>
        /// The line holds about one period of sound. Each round plays it, smooths it a little and
        /// writes it back weaker. Only tone.Hz sets its length, so the pitch does not follow HzAt.
        /// </summary>
        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public override void Fill(Span<float> samples, Tone tone)
        {
            // High strings are stiffer and keep their edge longer. The damping delays by its own share of a sample,
            // an all-pass by the rest that whole samples leave over.
            float damping = Math.Clamp(0.5f * MathF.Pow(220 / tone.Hz, 0.8f), 0.05f, 0.5f);
            float period = Tone.Rate / tone.Hz - damping;
            // Taking off 0.1 first keeps the remainder between 0.1 and 1.1 unless the minimum of 2
            // applies. A remainder near 0 would bring turn close to 1, where the all-pass itself
            // rings for long.
            int length = Math.Max(2, (int)(period - 0.1f));
            // All-pass coefficient for the remaining delay. If Tone.Rate / tone.Hz is 100.2 and
            // damping 0.5, the period is 99.7, the length 99, the remainder 0.7 and turn 0.3 /
            // 1.7, about 0.18.
            float turn = (1 - (period - length)) / (1 + (period - length));
            var line = new float[length];
            // A finger is soft: it hardly wakes more than the first nine overtones.
            float touch = 1 - MathF.Exp(-tone.Hz * 9 * MathF.Tau / Tone.Rate), soft = 0, mean = 0, power = 0;
            for (int i = 0; i < length; i++)
            {
                soft += (tone.Noise() - soft) * touch;
                line[i] = soft;
                mean += soft / length;
            }
            foreach (float value in line)
                power += (value - mean) * (value - mean) / length;
            // Removes the constant part and brings each burst to the same effective level of 0.42,
            // however the noise fell out. The tiny addend prevents a division by zero.
            for (int i = 0; i < length; i++)
                line[i] = (line[i] - mean) * 0.42f / MathF.Sqrt(power + 1e-9f);

            // A round takes one period, so after 3.2 s this factor alone has brought the level
            // down to a thousandth at any pitch. The damping takes the high tones away sooner.
            float keep = MathF.Pow(0.001f, 1 / (tone.Hz * 3.2f));
            float last = 0, lastIn = 0;
            int at = 0;
            for (int i = 0; i < samples.Length; i++)
            {
                // The all-pass: it needs the previous input and output, so both are updated only
                // after use.
                float value = turn * (line[at] - last) + lastIn;
                lastIn = line[at];
                samples[i] = value;
                // Overwrites the place just read, which comes up again one round later. With
                // damping 0.5 this is the plain average of two neighbouring samples.
                line[at] = (value + (last - value) * damping) * keep;
                last = value;
                if (++at == length)
                    at = 0;
            }
        }
    }

    /// <summary>One of the tones that a struck thing sounds in, relative to the note; decay is that of A4 in seconds.</summary>
    readonly record struct Partial(float Ratio, float Level, float Decay);

    /// <summary>Bars, bells, skins and boards: up to four tones that die away each at its own pace, and the knock itself.</summary>
    sealed class Struck(Partial[] partials, float knock, float drop = 0) : Instrument
    {
        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public override void Fill(Span<float> samples, Tone tone)
        {
            // Each partial is a point circling in one lane of these vectors, which limits an
            // instrument to four. Rotating it costs a few multiplications per sample instead of a
            // sine. Unused lanes stay 0.
            Vector4 real = default, imaginary = default, keep = default;
            // Low bars ring longer.
            float ring = Math.Clamp(MathF.Sqrt(440 / tone.Hz), 0.4f, 2);
            for (int i = 0; i < partials.Length; i++)
            {
                // Too high a partial is muted, as it could fold back as a false tone. A note of
                // 4000 Hz loses the partial with ratio 5.404, at 21616 Hz.
                bool heard = tone.Hz * partials[i].Ratio < 15000;
                imaginary[i] = 0;
                // With the level in real and 0 in imaginary, which is what sounds, each partial
                // starts from silence without a click.
                real[i] = heard ? partials[i].Level : 0;
                // Loss per sample. At A4, a decay of 1.5 leaves 1/e after 0.675 s and about a
                // ninth after 1.5 s.
                keep[i] = MathF.Exp(-1 / (partials[i].Decay * ring * Tone.Rate * 0.45f));
            }
            for (int start = 0; start < samples.Length; start += Tone.Block)
            {
                float time = (float)start / Tone.Rate;
                float hz = tone.HzAt(time);
                // Starts drop semitones too high and sinks to the pitch: with 5, it is still about
                // 1.8 semitones above after 0.03 s.
                if (drop > 0)
                    hz *= MathF.Pow(2, drop / 12 * MathF.Exp(-time / 0.03f));
                // The loss is multiplied into the rotation, so one step both turns and shrinks the
                // point.
                Vector4 cosine = default, sine = default;
                for (int i = 0; i < partials.Length; i++)
                {
                    (float s, float c) = MathF.SinCos(hz * partials[i].Ratio * MathF.Tau / Tone.Rate);
                    (cosine[i], sine[i]) = (c * keep[i], s * keep[i]);
                }
                foreach (ref float sample in samples[start..Math.Min(start + Tone.Block, samples.Length)])
                {
                    // Kept aside until imaginary has been computed from the old real.
                    Vector4 turned = real * cosine - imaginary * sine;
                    imaginary = real * sine + imaginary * cosine;
                    real = turned;
                    sample = Vector4.Dot(imaginary, Vector4.One);
                }
            }
            // Must follow the loop, which overwrites the samples; the knock is added.
            Knock(samples, tone);
        }

        void Knock(Span<float> samples, Tone tone)
        {
            var wood = new Filter();
            wood.Tune(Math.Clamp(tone.Hz * 3, 300, 3500), 0.8f);
            // A fiftieth of a second, or the whole note if that is shorter.
            int length = Math.Min(samples.Length, Tone.Rate / 50);
            for (int i = 0; i < length; i++)
            {
                // Cubed below, so halfway through only an eighth of the knock is left.
                float left = 1 - (float)i / length;
                samples[i] += wood.Band(tone.Noise()) * knock * left * left * left;
            }
        }
    }

    /// <summary>A reedy wave that opens as it swells.</summary>
    sealed class Brass : Instrument
    {
        static readonly WaveTable wave = new(n => 0.55 / n);

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public override void Fill(Span<float> samples, Tone tone)
        {
            float[] table = wave.For(tone.Hz);
            var lips = new Filter();
            // The second wave begins a quarter of a period ahead of the first.
            uint a = 0, b = 0x40000000;
            for (int start = 0; start < samples.Length; start += Tone.Block)
            {
                float time = (float)start / Tone.Rate;
                // Opens over 0.09 s while a second factor sinks slowly from 1 towards 0.65. For
                // 440 Hz the filter goes from 440 to about 2260 Hz at 0.09 s and then settles near
                // 1730.
                float open = Math.Min(1, time / 0.09f) * (0.65f + 0.35f * MathF.Exp(-time / 0.35f));
                lips.Tune(Math.Min(tone.Hz * (1 + 4.5f * open), 5000), 0.8f);
                float step = tone.HzAt(time) * (4294967296f / Tone.Rate);
                // The two waves lie 0.4 % apart and beat slowly against each other, at 440 Hz
                // about 1.8 times a second.
                uint stepA = (uint)(step * 0.998f), stepB = (uint)(step * 1.002f);
                foreach (ref float sample in samples[start..Math.Min(start + Tone.Block, samples.Length)])
                {
                    sample = lips.Low(WaveTable.At(table, a) + WaveTable.At(table, b)) * 0.7f;
                    a += stepA;
                    b += stepB;
                }
            }
        }
    }

    /// <summary>Several voices on "ah": a full wave through the three hollows of a mouth.</summary>
    sealed class Choir : Instrument
    {
        static readonly WaveTable wave = new(n => 0.5 / Math.Pow(n, 0.8));
        /// <summary>
        /// Factors on the pitch, not semitones as in Sounding. Their number must agree with the
        /// four phases and steps in Fill.
        /// </summary>
        static readonly float[] voices = [0.993f, 0.998f, 1.003f, 1.008f];

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public override void Fill(Span<float> samples, Tone tone)
        {
            float[] table = wave.For(tone.Hz);
            Span<uint> phases = [0, 0x35000000, 0x81000000, 0xc4000000], steps = stackalloc uint[4];
            // These stay at fixed frequencies whatever the note, which keeps the vowel the same at
            // each pitch. All three take the same sum, and each needs its own memory.
            Filter throat = new(), mouth = new(), air = new();
            throat.Tune(680, 4);
            mouth.Tune(1120, 5);
            air.Tune(2600, 6);
            for (int start = 0; start < samples.Length; start += Tone.Block)
            {
                float time = (float)start / Tone.Rate;
                for (int voice = 0; voice < 4; voice++)
                {
                    // Vibrato of 0.3 % either way. Each voice has its own rate, from 4.6 to 5.71
                    // times a second, and its own starting point, so they do not sway together.
                    float waver = 1 + 0.003f * MathF.Sin(time * (4.6f + voice * 0.37f) * MathF.Tau + voice);
                    steps[voice] = (uint)(tone.HzAt(time) * voices[voice] * waver * (4294967296f / Tone.Rate));
                }
                foreach (ref float sample in samples[start..Math.Min(start + Tone.Block, samples.Length)])
                {
                    float sum = 0;
                    for (int voice = 0; voice < 4; voice++)
                    {
                        sum += WaveTable.At(table, phases[voice]);
                        phases[voice] += steps[voice];
                    }
                    // The small weights also make up for adding four voices without dividing. Some
                    // of the unfiltered sum remains under the three bands.
                    sample = sum * 0.13f + throat.Band(sum) * 0.65f + mouth.Band(sum) * 0.4f + air.Band(sum) * 0.1f;
                }
            }
        }
    }
}
