using System.Globalization;
using System.Numerics;
using System.Text.Json;

namespace Beaconry.Slots.Runtime;

/// <summary>Reads the JSON texts that the server puts into cells. What is missing or no number counts as 0.</summary>
static class CellText
{
    public static JsonElement? Read(string? json)
    {
        if (string.IsNullOrEmpty(json))
            return null;
        try
        {
            using JsonDocument document = JsonDocument.Parse(json);
            return document.RootElement.ValueKind == JsonValueKind.Object ? document.RootElement.Clone() : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public static T Number<T>(JsonElement info, string name) where T : INumber<T> =>
        info.TryGetProperty(name, out JsonElement value) ? Number<T>(value) : T.Zero;

    public static T Number<T>(JsonElement value) where T : INumber<T> =>
        T.TryParse(value.GetRawText(), NumberStyles.Integer, CultureInfo.InvariantCulture, out T? number) ? number : T.Zero;
}
