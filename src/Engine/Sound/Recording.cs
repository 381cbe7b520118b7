/*
 * Turns the bytes of a .wav or .ogg sound into a SoundClip, choosing the format by the first four
 * bytes. Headers are read at once, so an unsupported format fails on loading, while the samples
 * are decoded by a delegate that the clip runs when they are first needed. Either way they end as
 * 16-bit samples at the file's own rate, with left and right in turn for stereo.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using NVorbis;

namespace Engine;

/// <summary>Reads recorded sounds. Throws an <see cref="InvalidDataException"/> on a file that it can't read.</summary>
static class Recording
{
    public static SoundClip Read(string name, ReadOnlyMemory<byte> file) =>
        file.Span.StartsWith("RIFF"u8) ? ReadWave(name, file)
        : file.Span.StartsWith("OggS"u8) ? ReadVorbis(name, file)
        : throw new InvalidDataException("this is neither a .wav nor an .ogg sound");

    static SoundClip ReadVorbis(string name, ReadOnlyMemory<byte> file)
    {
        // The delegate below runs after the header's reader is disposed, so it must open a reader
        // of its own.
        VorbisReader Open() => new(new MemoryStream(file.ToArray()));
        using VorbisReader header = Open();
        int channels = header.Channels;
        if (channels > 2)
            throw new InvalidDataException($"a sound has one or two channels, not {channels}");
        return new(name, (float)header.TotalTime.TotalSeconds, () =>
        {
            using VorbisReader reader = Open();
            var floats = new float[reader.TotalSamples * channels];
            int read = 0;
            // ReadSamples may give fewer than asked for, so it is called until the array is full
            // or it gives nothing; what is then missing stays zero, which is silence.
            for (int got; read < floats.Length && (got = reader.ReadSamples(floats, read, floats.Length - read)) > 0;)
                read += got;
            return Array.ConvertAll(floats, ToShort);
        }, header.SampleRate, channels);
    }

    static SoundClip ReadWave(string name, ReadOnlyMemory<byte> file)
    {
        ReadOnlyMemory<byte> format = default, data = default;
        for (int at = 12; at + 8 <= file.Length;)
        {
            ReadOnlySpan<byte> head = file.Span.Slice(at, 8);
            uint size = BinaryPrimitives.ReadUInt32LittleEndian(head[4..]);
            // Programs that write while they record leave the size open.
            int length = (int)Math.Min(size, file.Length - at - 8);
            if (head.StartsWith("fmt "u8))
                format = file.Slice(at + 8, length);
            else if (head.StartsWith("data"u8))
                data = file.Slice(at + 8, length);
            // Chunks are padded to an even length: one of 5 bytes moves on by 8 + 5 + 1 = 14.
            at += 8 + length + (length & 1);
        }
        if (format.Length < 16 || data.IsEmpty)
            throw new InvalidDataException("the .wav file lacks its format or its samples");

        int Short(int at) => BinaryPrimitives.ReadUInt16LittleEndian(format.Span[at..]);
        int kind = Short(0), channels = Short(2), rate = BinaryPrimitives.ReadInt32LittleEndian(format.Span[4..]), bits = Short(14);
        // In the extensible format the real kind stands in the first two bytes of the sub-format
        // at 24, hence at least 26 bytes.
        if (kind == 0xfffe && format.Length >= 26)
            kind = Short(24);
        if (channels is < 1 or > 2 || rate <= 0)
            throw new InvalidDataException($"a sound has one or two channels, not {channels}");
        // 8-bit samples are unsigned around 128, so 0 becomes -32768 and 255 becomes 32512.
        Func<ReadOnlyMemory<byte>, short[]> decode = (kind, bits) switch
        {
            (1, 8) => bytes => Array.ConvertAll(bytes.ToArray(), sample => (short)((sample - 128) << 8)),
            (1, 16) => bytes => MemoryMarshal.Cast<byte, short>(bytes.Span).ToArray(),
            (1, 24 or 32) => bytes => UpperHalves(bytes.Span, bits / 8),
            (3, 32) => bytes => Array.ConvertAll(MemoryMarshal.Cast<byte, float>(bytes.Span).ToArray(), ToShort),
            _ => throw new InvalidDataException($"unknown kind of .wav samples ({kind}, {bits} bits)"),
        };
        return new(name, (float)(data.Length / (channels * bits / 8)) / rate, () => decode(data), rate, channels);
    }

    /// <summary>
    /// Bytes are little-endian, so the last two of each sample are its upper half; with 24 bits,
    /// sample 1 is read at byte 4.
    /// </summary>
    static short[] UpperHalves(ReadOnlySpan<byte> bytes, int size)
    {
        var samples = new short[bytes.Length / size];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = BinaryPrimitives.ReadInt16LittleEndian(bytes[(i * size + size - 2)..]);
        return samples;
    }

    /// <summary>
    /// Without the clamp, a sample beyond 1 would not fit a short.
    /// </summary>
    static short ToShort(float sample) => (short)(Math.Clamp(sample, -1, 1) * short.MaxValue);
}
