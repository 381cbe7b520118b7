using System.Text.Json;

namespace Beaconry.Session;

/// <summary>Reads the platform's JSON. What is wrong with it comes as one kind of exception.</summary>
static class Json
{
    /// <exception cref="FormatException">It is no object, or a member that was asked for is missing or of another kind.</exception>
    public static T Read<T>(string text, Func<JsonElement, T> read)
    {
        try
        {
            using JsonDocument document = JsonDocument.Parse(text);
            return read(document.RootElement);
        }
        catch (Exception e) when (e is JsonException or KeyNotFoundException or InvalidOperationException or ArgumentNullException)
        {
            throw new FormatException(e.Message, e);
        }
    }

    public static string Text(this JsonElement json, string key) =>
        json.GetProperty(key).GetString() ?? throw new KeyNotFoundException($"\"{key}\" is null");

    public static string? TextOrNull(this JsonElement json, string key) =>
        json.TryGetProperty(key, out JsonElement value) ? value.GetString() : null;
}
