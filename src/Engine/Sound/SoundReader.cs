using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>Makes sounds from recordings (.wav, .ogg) and from files of notes.</summary>
sealed class SoundReader : IContentReader
{
    /// <summary>Seconds. Nobody waits for a longer piece: music may come in a little late.</summary>
    const float LongestAwaited = 8;

    SoundClip? clip;

    public void Prepare(ContentValue value, ContentReading reading)
    {
        if (!reading.Bytes.IsEmpty)
            clip = Recording.Read(reading.Address, reading.Bytes);
        else if (reading.Bind<SoundNotes>(value) is { } notes && AreRight(notes, value, reading))
        {
            string folder = Path.Combine(reading.Host.DataFolder, "sounds");
            clip = new(reading.Address, Synthesiser.LengthOf(notes), () => Render(notes, value, folder));
        }
        // Where nobody looks, nobody listens either.
        if (!reading.Host.ShowsPicture || clip == null)
            return;
        if (clip.Length > LongestAwaited)
            clip.MakeAhead();
        else
            _ = clip.Samples;
    }

    public object? Read(ContentValue value, ContentReading reading) => clip;

    /// <summary>Notes take long to render, so the samples are kept for as long as notes and synthesiser are the same.</summary>
    static short[] Render(SoundNotes notes, ContentValue value, string folder)
    {
        var text = new StringBuilder();
        value.Spell(text);
        string name = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())).AsSpan(0, 12));
        var cache = new FileCache(folder, version: typeof(Synthesiser).Module.ModuleVersionId.ToString("N")[..8]);
        if (cache.Find<short>(name) is { } kept)
            return kept;
        short[] made = Synthesiser.Render(notes);
        cache.Keep<short>(name, made);
        return made;
    }

    static bool AreRight(SoundNotes notes, ContentValue value, ContentReading reading)
    {
        bool right = true;
        for (int i = 0; i < notes.Layers.Count; i++)
        {
            try
            {
                new Score(notes, notes.Layers[i]).Read();
            }
            catch (FormatException e)
            {
                ContentValue layer = value["layers"]!.Items[i];
                reading.Error(layer["tune"] ?? layer, e.Message);
                right = false;
            }
        }
        return right;
    }
}
