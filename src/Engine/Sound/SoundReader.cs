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
            clip = new(reading.Address, notes);
        // Where nobody looks, nobody listens either.
        if (!reading.Host.ShowsPicture || clip == null)
            return;
        if (clip.Length > LongestAwaited)
            clip.MakeAhead();
        else
            _ = clip.Samples;
    }

    public object? Read(ContentValue value, ContentReading reading) => clip;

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
