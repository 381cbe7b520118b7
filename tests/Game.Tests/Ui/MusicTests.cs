/*
 * Checks how background music plays its records in turn and fades, on a headless game whose clock
 * moves when a test runs it. The constructor puts a speaker and the music on one node and connects
 * them. What is heard is read from the speaker: its clip, its volume and whether it plays. The two
 * records differ in length and in volume, so turns and fades can be told apart.
 */
using Beaconry.Ui;

namespace Beaconry.Tests.Ui;

public sealed class MusicTests : IDisposable
{
    readonly Game game = new(new HeadlessHost(), "");
    readonly Speaker speaker;
    readonly Music music;
    readonly Audio first = Sound("first", 1, 0.5f), second = Sound("second", 2, 1);

    public MusicTests()
    {
        Node node = new("Music");
        speaker = node.Add<Speaker>();
        music = node.Add<Music>();
        music.audioSource = speaker;
    }

    public void Dispose() => game.Dispose();

    static Audio Sound(string name, float seconds, float volume) => new()
    {
        Clip = new SoundClip(name, new SoundNotes { Length = seconds, Layers = [new() { Tune = "C4" }] }), Volume = volume,
    };

    [Fact]
    public void One_record_loops_and_several_take_turns()
    {
        music.BackgroundList = [first];
        game.Run(2.5f);
        Assert.Equal((true, "first", 0.5f), (speaker.IsPlaying, speaker.Clip?.Name, speaker.Volume));

        List<string> heard = [];
        music.BackgroundList = [first, second];
        // The 6.5 seconds hold turns of 1, 2, 1 and 2 seconds and half of a fifth. Sampling every
        // 0.1 seconds notes a name when it changes.
        for (int i = 0; i < 65; i++)
        {
            game.Run(0.1f);
            if (heard.LastOrDefault() != speaker.Clip!.Name)
                heard.Add(speaker.Clip.Name);
        }
        Assert.Equal(["first", "second", "first", "second", "first"], heard);

        first.Clip = null;
        // Longer than the half second left of this turn and a whole turn of the second record
        // together.
        game.Run(3);
        Assert.False(speaker.IsPlaying);
    }

    [Fact]
    public void The_volume_fades_on_top_of_the_records_own()
    {
        music.SetBackgroundMusicList([first]);
        music.FadeIn(1).Ease(Ease.Linear);
        Assert.Equal((true, 0f), (speaker.IsPlaying, speaker.Volume));
        game.Run(0.5f);
        // Half of the fade times the record's own 0.5 gives 0.25.
        Assert.InRange(speaker.Volume, 0.2f, 0.3f);
        game.Run(0.6f);
        Assert.Equal(0.5f, speaker.Volume);

        // A target this close to the present level starts no fade, so the returned one is
        // inactive.
        Assert.False(music.FadeTo(0.995f, 1).IsActive);
        music.FadeTo(0.4f, 1);
        game.RunFrames(2);

        // On its way down: full volume is not where it stands, although it is still close.
        Assert.True(music.FadeTo(1, 1).IsActive);
        // The new fade first brings the interrupted one to its end: 0.4 * 0.5 = 0.2, and rises
        // from there.
        Assert.InRange(speaker.Volume, 0.19f, 0.21f);
        game.Run(1.1f);
        Assert.Equal(0.5f, speaker.Volume);

        music.FadeOut(1);
        game.Run(1.1f);
        Assert.Equal((true, 0f), (speaker.IsPlaying, speaker.Volume));
    }

    [Fact]
    public void Without_a_speaker_nothing_happens()
    {
        music.audioSource = null;
        music.BackgroundList = [first, second];
        Assert.False(music.FadeIn(1).IsActive);
        music.Stop();
    }
}
