/*
 * Checks the small language for tunes and the sounds made from it. Read runs only the Score, which
 * turns text into notes with pitch, start and length, and Write puts these into one short line to
 * compare. The later tests render whole clips and examine the samples, which hold left and right
 * in turn.
 */
namespace Engine.Tests.Sound;

public class SoundNotesTests
{
    /// <summary>
    /// With a tempo of 0 a step lasts one second, so starts and lengths can be read as counts of
    /// steps.
    /// </summary>
    static List<ScoreNote> Read(string tune, Dictionary<string, string>? patterns = null, float tempo = 0) =>
        new Score(new() { Patterns = patterns ?? [], Tempo = tempo }, new() { Tune = tune }).Read();

    static string Write(List<ScoreNote> notes) =>
        string.Join(" ", notes.Select(note => $"{MathF.Round(note.Hz)}@{note.At:0.##}x{note.Length:0.##}"));

    [Theory]
    [InlineData("A4 . A#4 -", "440@0x1 466@2x2")]
    [InlineData("A4+C5 - | Bb", "440@0x2 523@0x2 932@2x1")]
    [InlineData("(A4 A5) A4", "440@0x0.5 880@0.5x0.5 440@1x1")]
    [InlineData("((A4 A4) A4) 100", "440@0x0.25 440@0.25x0.25 440@0.5x0.5 100@1x1")]
    [InlineData("@up*2+12 A4", "880@0x1 880@2x1 440@4x1")]
    [InlineData("@twice-12", "220@0x1 220@2x1")]
    public void Tunes_become_notes(string tune, string notes) =>
        Assert.Equal(notes, Write(Read(tune, new() { ["up"] = "A4 .", ["twice"] = "@up*2" })));

    /// <summary>
    /// The message must quote the faulty word. A pattern that contains itself has to be noticed,
    /// since unfolding it would not end.
    /// </summary>
    [Theory]
    [InlineData("A4 H4", "\"H4\"")]
    [InlineData("A44", "\"A44\"")]
    [InlineData("A4:12", "\"A4:12\"")]
    [InlineData("(A4 A4", "bracket")]
    [InlineData("@no", "\"no\"")]
    [InlineData("@self", "itself")]
    public void Mistakes_are_named(string tune, string named) =>
        Assert.Contains(named, Assert.Throws<FormatException>(() => Read(tune, new() { ["self"] = "A4 @self" })).Message);

    /// <summary>
    /// At 120 beats a minute a step is 0.5 seconds, and the rest takes the first one.
    /// </summary>
    [Fact]
    public void Beats_follow_the_tempo() => Assert.Equal("440@0.5x0.5", Write(Read(". A4", tempo: 120)));

    [Fact]
    public void Every_instrument_sounds_at_its_pitch_and_fades()
    {
        // Goes through the enum itself, so a wave added later is tested too.
        foreach (Wave wave in Enum.GetValues<Wave>())
        {
            var clip = new SoundClip("note", new SoundNotes { Room = 0, Layers = [new() { Wave = wave, Notes = [[440, 0, 0.5]] }] });
            short[] samples = clip.Samples;
            Assert.Equal(clip.Length * Mixer.SampleRate, samples.Length / 2, 2f);
            Assert.Equal(0.7f, samples.Max(sample => Math.Abs((int)sample)) / 32767f, 0.01f);
            // A last sample other than 0 would be heard as a click.
            Assert.Equal(0, samples[^1]);
            // These three are left out of the pitch check. The others must be at least three times
            // as strong at 440 as at 470, a little over a semitone higher.
            if (wave is not (Wave.Noise or Wave.Drum or Wave.Wood))
                Assert.InRange(Strength(samples, 440) / Strength(samples, 470), 3, float.MaxValue);
        }
    }

    /// <summary>How much of a tone is in the left side.</summary>
    static double Strength(short[] samples, double hz)
    {
        // Sums the samples against a sine and a cosine of the pitch. Taking both makes the result
        // independent of where in its swing the tone begins.
        double sine = 0, cosine = 0;
        for (int i = 0; i < samples.Length / 2; i++)
        {
            (double s, double c) = Math.SinCos(i * hz * Math.Tau / Mixer.SampleRate);
            sine += s * samples[2 * i];
            cosine += c * samples[2 * i];
        }
        return Math.Sqrt(sine * sine + cosine * cosine);
    }

    [Fact]
    public void A_loop_joins_without_a_click()
    {
        var clip = new SoundClip("loop", new SoundNotes
        {
            Loop = true,
            Layers = [new() { Wave = Wave.Pad, Tune = "A3+E4", Step = 2, Echo = new(0.3f, 0.4f) }, new() { Wave = Wave.Flute, Tune = ". C5", Step = 1 }],
        });
        // Both layers fill 2 seconds, one step of 2 and two of 1. The echo must not lengthen the
        // clip, or the loop would lose its beat.
        Assert.Equal(2, clip.Length);
        short[] samples = clip.Samples;
        int largest = 0;
        for (int i = 2; i < samples.Length; i++)
            largest = Math.Max(largest, Math.Abs(samples[i] - samples[i - 2]));
        // Compares the last left sample with the first: the seam may jump no further than
        // neighbours do elsewhere in the clip.
        Assert.InRange(Math.Abs(samples[0] - samples[^2]), 0, largest);
        // What rings on at the end is there at the start.
        Assert.True(samples.Take(2000).Max(sample => Math.Abs((int)sample)) > 1000);
    }
}
