/*
 * Checks how a Speaker plays clips, seen from two sides. game.Run moves the frames, by which a
 * speaker counts its time, while Hear asks the mixer for samples without running a frame. Flat
 * clips hold one value, so a rendered sample shows directly which volumes, pans and clips are at
 * work. The rendered buffers hold left and right in turn, so ^2 is the last left sample and ^1 the
 * last right one.
 */
namespace Engine.Tests.Sound;

public sealed class SpeakerTests : IDisposable
{
    /// <summary>
    /// Must stand before the speaker: fields are set up in the order they are written, and the node
    /// needs a running game.
    /// </summary>
    readonly Game game = new(new HeadlessHost(), "");
    readonly Speaker speaker = new Node("Speaker").Add<Speaker>();

    public void Dispose() => game.Dispose();

    /// <summary>The same value throughout, so that what is heard shows how loud it plays.</summary>
    static SoundClip Flat(float length, float level = 0.5f, int rate = Mixer.SampleRate)
    {
        var samples = new short[(int)(length * rate)];
        Array.Fill(samples, (short)(level * short.MaxValue));
        return new("flat", length, () => samples, rate, channels: 1);
    }

    float[] Hear(float seconds)
    {
        var stereo = new float[(int)(seconds * Mixer.SampleRate) * 2];
        game.Mixer.Render(stereo);
        return stereo;
    }

    [Fact]
    public void A_clip_counts_its_time_by_frames_and_ends()
    {
        speaker.Clip = Flat(1);
        speaker.Play();
        game.Run(0.5f);
        Assert.True(speaker.IsPlaying);
        Assert.Equal(0.5f, speaker.Time, 3);
        speaker.Pitch = 2;
        game.Run(0.2f);
        // 0.5 + 0.2 * 2 = 0.9. The next 0.06 seconds count as 0.12 and pass the end at 1, where
        // the time goes back to 0.
        Assert.Equal(0.9f, speaker.Time, 3);
        game.Run(0.06f);
        Assert.Equal((false, 0f), (speaker.IsPlaying, speaker.Time));
    }

    [Fact]
    public void A_loop_goes_on_and_a_pause_keeps_the_place()
    {
        // Pausing with nothing playing must not hold back the Play that follows.
        speaker.Pause();
        speaker.Clip = Flat(1);
        speaker.Loop = true;
        speaker.Play();
        Assert.True(speaker.IsPlaying);
        game.Run(2.25f);
        Assert.Equal(0.25f, speaker.Time, 2);
        speaker.Pause();
        game.Run(5);
        Assert.False(speaker.IsPlaying);
        speaker.Resume();
        game.Run(0.5f);
        Assert.Equal(0.75f, speaker.Time, 2);
        speaker.Time = 0.1f;
        game.Run(0.1f);
        Assert.Equal(0.2f, speaker.Time, 2);
        // Play on a running speaker starts over, while a time set after Stop is where the next
        // Play begins.
        speaker.Play();
        Assert.Equal(0, speaker.Time);
        speaker.Stop();
        speaker.Time = 0.6f;
        speaker.Play();
        Assert.Equal(0.6f, speaker.Time, 2);
    }

    [Fact]
    public void A_one_shot_leaves_clip_volume_and_pitch_alone_while_volume_and_pan_apply()
    {
        SoundClip music = Flat(10, 0.2f), coin = Flat(0.1f, 0.4f);
        (speaker.Clip, speaker.Volume, speaker.Pitch, speaker.Pan) = (music, 0.5f, 1.5f, 1);
        speaker.PlayOnce(coin, 0.5f);
        // IsPlaying tells only about the speaker's own clip, not about one-shots.
        Assert.False(speaker.IsPlaying);
        float[] heard = Hear(0.05f);
        // 0.4 * 0.5 for the shot * 0.5 for the speaker = 0.1, all of it on the right.
        Assert.Equal((0f, 0.1f), (heard[^2], MathF.Round(heard[^1], 3)));

        speaker.Play();
        heard = Hear(0.02f);
        // The music adds 0.2 * 0.5 = 0.1 to the coin's 0.1.
        Assert.Equal(0.2f, heard[^1], 3);
        // Half as long again at the speaker's pitch, the coin would be over by now.
        Assert.NotEqual(0.1f, Hear(0.02f)[^1], 3);
        // 0.14 seconds have been rendered by now; the coin lasted 0.1, so the music is left alone.
        Assert.Equal(0.1f, Hear(0.05f)[^1], 3);
        Assert.Equal((music, 0.5f, 1.5f), (speaker.Clip, speaker.Volume, speaker.Pitch));
        Assert.True(speaker.IsPlaying);
    }

    [Fact]
    public void An_inactive_speaker_is_silent()
    {
        speaker.Clip = Flat(10);
        speaker.Play();
        speaker.PlayOnce(Flat(10));
        Hear(0.1f);
        speaker.Node.Active = false;
        Assert.False(speaker.IsPlaying);
        // Rendered and dropped: the sound fades out in this stretch, and silence is asked for only
        // after it.
        Hear(0.01f);
        Assert.All(Hear(0.01f), sample => Assert.Equal(0, sample));
        speaker.Play();
        speaker.PlayOnce(Flat(1));
        Assert.All(Hear(0.01f), sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void Nothing_that_changes_jumps()
    {
        speaker.Clip = Flat(10);
        speaker.Play();
        var heard = new List<float>(Hear(0.01f));
        Action[] changes =
        [
            () => speaker.Volume = 0.3f, () => speaker.Volume = -2, () => speaker.Volume = 5, () => speaker.Pan = -1, () => speaker.Pan = 0,
            () => game.Mixer.Volume = 0.5f, speaker.Pause, speaker.Resume, () => speaker.Time = 5, speaker.Stop,
        ];
        foreach (Action change in changes)
        {
            change();
            heard.AddRange(Hear(0.02f));
        }
        Assert.Equal(0, heard[^1]);
        // Compares neighbours on the same side. The clip plays at 0.5, so a change made in one
        // step would go far beyond 0.01; each has to be spread over many samples.
        for (int i = 2; i < heard.Count; i++)
            Assert.InRange(Math.Abs(heard[i] - heard[i - 2]), 0, 0.01f);
        // The last volume set was 5, which is held to 1.
        Assert.Equal(1, speaker.Volume);
    }

    [Fact]
    public void Who_begins_to_listen_late_hears_what_plays()
    {
        speaker.Clip = Flat(1);
        speaker.Play();
        game.Run(0.9f);
        float[] heard = Hear(0.2f);
        // Index 4000 is frame 2000, well inside the 0.1 seconds that are left of the clip; after
        // those comes silence.
        Assert.Equal(0.5f, heard[4000], 2);
        Assert.Equal(0, heard[^1]);
    }

    [Fact]
    public void Another_rate_is_played_at_its_own_pitch()
    {
        speaker.Clip = Flat(0.1f, rate: 22050);
        speaker.Play();
        float[] heard = Hear(0.2f);
        // The last sample above 0, turned from index to frame to seconds, shows that 0.1 seconds
        // stay 0.1 at the mixer's rate.
        Assert.Equal(0.1f, Array.FindLastIndex(heard, sample => sample > 0) / 2f / Mixer.SampleRate, 3);
    }

    [Fact]
    public void Many_sounds_at_once_do_not_crackle()
    {
        for (int i = 0; i < 40; i++)
            speaker.PlayOnce(Flat(1, 0.9f));
        // Added up, the forty would reach 36 times full scale, so the mixer has to keep the sum in
        // range.
        Assert.All(Hear(0.5f), sample => Assert.InRange(sample, -1, 1));
    }

    [Fact]
    public void Steady_mixing_allocates_nothing()
    {
        speaker.Clip = Flat(1);
        speaker.Loop = true;
        speaker.Play();
        var buffer = new float[1024];
        // One round before measuring, so that what is made on first use is not counted. The volume
        // changes in each measured round to include the work of following it.
        game.Mixer.Render(buffer);
        game.Mixer.Advance(0.01f);
        Assert.Equal(0, Allocation.Of(() =>
        {
            for (int i = 0; i < 500; i++)
            {
                speaker.Volume = i / 500f;
                game.Mixer.Advance(0.01f);
                game.Mixer.Render(buffer);
            }
        }));
    }

    [Fact]
    public void Music_that_is_still_being_made_comes_in_at_its_place()
    {
        using var finished = new ManualResetEventSlim();
        SoundClip music = new("music", 1, () =>
        {
            finished.Wait();
            return [.. Enumerable.Range(0, Mixer.SampleRate).Select(i => (short)(i < Mixer.SampleRate / 2 ? 0 : 16_000))];
        }, channels: 1);
        // Begins the making without waiting for it; this thread could not go on otherwise, as it
        // opens the gate only further down.
        music.MakeAhead();
        Hear(0);
        speaker.Clip = music;
        speaker.Play();
        // Silent for lack of samples, but the place in the clip moves on to 0.6.
        Assert.All(Hear(0.6f), sample => Assert.Equal(0, sample));

        finished.Set();
        // Waits for the making to finish; the line after it waits until the mixer can see the
        // result too.
        _ = music.Samples;
        SpinWait.SpinUntil(() => music.ReadySamples != null);
        // The first half of the music is silent and the second plays at 16000 / 32767, about 0.49.
        // Hearing that now shows it came in beyond 0.6 and did not start from the beginning.
        Assert.InRange(Hear(0.1f)[^1], 0.4f, 0.6f);
    }
}
