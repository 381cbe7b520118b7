/*
 * Checks that sounds load from both kinds of file: JSON that describes notes, and recorded WAV
 * files. JSON goes into a ContentFolder as text, while recordings are built byte by byte in Wave,
 * so a test can choose their format or cut them off. A good file is judged by the clip's length,
 * rate, channels and samples, a bad one by the text of its load error.
 */
using System.Buffers.Binary;
using Engine.Tests.Content;

namespace Engine.Tests.Sound;

public class SoundFileTests
{
    [Fact]
    public void Notes_are_a_sound()
    {
        using ContentFolder content = new(("sounds/fanfare.json", """
            { "gain": 0.5, "room": 0, "layers": [
              { "wave": "triangle", "attack": 0.005, "release": 0.3, "notes": [["C5", 0, 0.12], ["E5", 0.1, 0.12], ["G5", 0.2, 0.5]] },
              { "wave": "noise", "attack": 0, "release": 0.08, "notes": [[6000, 0, 0.02]] } ] }
            """));
        SoundClip clip = content.Load<SoundClip>("sounds/fanfare");
        Assert.Equal("sounds/fanfare", clip.Name);
        // The last note decides: G5 starts at 0.2, lasts 0.5 and fades for 0.3. With "room" at 0
        // nothing rings on after that.
        Assert.Equal(1, clip.Length, 3);
        // The loudest sample is brought to the gain, so 0.5 of full scale is expected however the
        // notes overlap.
        Assert.Equal(0.5f, clip.Samples.Max() / 32767f, 0.01f);
    }

    [Fact]
    public void A_wrong_note_is_reported_where_it_stands()
    {
        using ContentFolder content = new(("bad.json", """
            { "layers": [ { "tune": "C4" },
                          { "tune": "C4 X5" }, { "waves": "sine" } ] }
            """));
        string errors = content.ErrorOf<SoundClip>("bad");
        Assert.Contains("did you mean \"Wave\"", errors);
        content.Write("bad2.json", """
            { "layers": [ { "tune": "C4" },
                          { "tune": "C4 X5" } ] }
            """);
        // Column 25 is where the whole tune begins, not the wrong note inside it; the message
        // names the note itself.
        Assert.Contains("bad2.json(2,25): error: \"X5\" is no note", content.ErrorOf<SoundClip>("bad2"));
    }

    /// <summary>
    /// In the WAV format kind 1 is whole numbers and kind 3 is floating point.
    /// </summary>
    [Theory]
    [InlineData(1, 8, 0.5f)]
    [InlineData(1, 16, 0.5f)]
    [InlineData(1, 24, 0.5f)]
    [InlineData(3, 32, 0.5f)]
    public void Recordings_of_the_usual_kinds_can_be_played(int kind, int bits, float level)
    {
        using ContentFolder content = new();
        byte[] file = Wave(kind, bits, level, rate: 8000, frames: 4000);
        File.WriteAllBytes(Path.Combine(content.Folder, "tone.wav"), file);
        SoundClip clip = content.Load<SoundClip>("tone.wav");
        Assert.Equal((0.5f, 2, 8000), (clip.Length, clip.Channels, clip.Rate));
        // 4000 frames with two samples each, one per side.
        Assert.Equal(8000, clip.Samples.Length);
        // The tolerance leaves room for 8 bits, where one step is already 1 / 128.
        Assert.All(clip.Samples, sample => Assert.Equal(level, sample / 32768f, 0.01f));
    }

    [Fact]
    public void A_broken_recording_fails_its_load_with_the_reason()
    {
        using ContentFolder content = new(("text.wav", "no sound at all"));
        Assert.Contains("neither", content.ErrorOf<SoundClip>("text.wav"));
        // The header takes 44 bytes. Cut at 40, the file still names its data chunk but ends
        // before the chunk's size.
        File.WriteAllBytes(Path.Combine(content.Folder, "short.wav"), Wave(1, 16, 0, 8000, 0)[..40]);
        Assert.Contains("lacks", content.ErrorOf<SoundClip>("short.wav"));
    }

    /// <summary>
    /// Builds a stereo WAV file that holds the same level throughout, so a reader can be checked
    /// sample by sample.
    /// </summary>
    static byte[] Wave(int kind, int bits, float level, int rate, int frames)
    {
        var sample = new byte[bits / 8];
        // Whole numbers of 8 bits are unsigned around 128, so 0.5 becomes 192. Wider ones are
        // signed: a 16-bit value goes into the upper two bytes, which for 24 bits leaves the
        // lowest byte 0.
        if (kind == 3)
            BinaryPrimitives.WriteSingleLittleEndian(sample, level);
        else if (bits == 8)
            sample[0] = (byte)(128 + level * 128);
        else
            BinaryPrimitives.WriteInt16LittleEndian(sample.AsSpan(bits / 8 - 2), (short)(level * 32768));
        var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        int size = frames * 2 * sample.Length;
        writer.Write("RIFF"u8);
        // RIFF counts what follows its first 8 bytes: the other 36 of the header and the data.
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)kind);
        writer.Write((short)2);
        writer.Write(rate);
        writer.Write(rate * 2 * sample.Length);
        writer.Write((short)(2 * sample.Length));
        writer.Write((short)bits);
        writer.Write("data"u8);
        writer.Write(size);
        for (int i = 0; i < frames * 2; i++)
            writer.Write(sample);
        return file.ToArray();
    }
}
