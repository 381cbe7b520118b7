/*
 * Keeps the values in memory as JSON elements and loads them once, in the constructor, from a file
 * in the host's data folder. Setting a value changes only memory and notes the time; SaveIfDue has
 * to be called again and again to write the whole set after the delay, while Save writes a waiting
 * change at once. The two sides meet in changedAt, where a negative number means that nothing
 * waits to be saved.
 */
using System.Text.Json;

namespace Engine;

/// <summary>Small things that the game remembers between runs: texts and whole numbers. Saved by itself.</summary>
public sealed class Prefs
{
    const double SaveDelay = 0.5;

    readonly Game game;
    readonly string file;
    readonly SortedDictionary<string, JsonElement> values = [];
    double changedAt = -1;

    internal Prefs(Game game)
    {
        this.game = game;
        file = Path.Combine(game.Host.DataFolder, "preferences.json");
        if (!File.Exists(file))
            return;
        try
        {
            values = JsonSerializer.Deserialize<SortedDictionary<string, JsonElement>>(File.ReadAllBytes(file)) ?? [];
        }
        catch (Exception e) when (e is JsonException or IOException)
        {
            game.Log.Warning($"The preferences can't be read and start anew: {e.Message}");
        }
    }

    public bool Has(string key) => values.ContainsKey(key);

    /// <summary>
    /// A value of the other kind counts as absent: after Set("a", "5"), Int("a") gives the
    /// fallback.
    /// </summary>
    public int Int(string key, int other = 0) =>
        values.TryGetValue(key, out JsonElement value) && value.ValueKind == JsonValueKind.Number ? value.GetInt32() : other;

    public string Text(string key, string other = "") =>
        values.TryGetValue(key, out JsonElement value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : other;

    public void Set(string key, int value) => Put(key, JsonSerializer.SerializeToElement(value));
    public void Set(string key, string value) => Put(key, JsonSerializer.SerializeToElement(value));

    void Put(string key, JsonElement value)
    {
        values[key] = value;
        // Only the first unsaved change starts the delay, so steady changes can't put off saving:
        // those at 10.0 and 10.4 are both due after 10.5.
        if (changedAt < 0)
            changedAt = game.Clock.SinceStart;
    }

    internal void SaveIfDue()
    {
        if (changedAt >= 0 && game.Clock.SinceStart - changedAt > SaveDelay)
            Save();
    }

    internal void Save()
    {
        if (changedAt < 0)
            return;
        // Reset before writing, so a failed save isn't repeated on every call; the values stay in
        // memory and go out after the next change.
        changedAt = -1;
        try
        {
            // Written beside and moved over, so that a crash leaves the old file or the new one.
            Directory.CreateDirectory(game.Host.DataFolder);
            string beside = file + ".new";
            File.WriteAllBytes(beside, JsonSerializer.SerializeToUtf8Bytes(values));
            File.Move(beside, file, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            game.Log.Warning($"The preferences can't be saved: {e.Message}");
        }
    }
}
