using System.Globalization;
using System.Text;

namespace Beaconry.Slots.Runtime;

/// <summary>What a machine can be told beside the stops. The names are those of the text that is sent.</summary>
public enum JsonKey
{
    ColNum = 0,
    pick = 1,
    data = 2,
    BonusWildNum = 3,
    IsSuper = 4,
    Bubbles = 5,
    PickAndMatch = 6,
    Prizes = 7,
    Coordinates = 8,
    Columns = 9,
    SymbolID = 10,
    WildAndPrizes = 11,
    ValueInt32 = 12,
    ValueInt = 13,
    ValueBool = 14,
    ValueInt64 = 15,
    TypeAndValues1 = 16,
    TypeAndValues2 = 17,
}

/// <summary>A list gets its brackets; a text brings its own quotes.</summary>
public enum JsonValueType { Int = 0, String = 1, List = 2, Bool = 3 }

/// <summary>One member of the text that goes with a forced spin.</summary>
public class JsonInfo
{
    public JsonKey key;
    public JsonValueType valueType;
    public string value = "";

    /// <summary>The whole text. A <see cref="SimpleJsonInfo"/> among them is all of it.</summary>
    public static string Write(IReadOnlyList<JsonInfo> infos)
    {
        if (infos.Count == 0)
            return "";
        if (infos.FirstOrDefault(info => info is SimpleJsonInfo) is { } whole)
            return whole.value;
        return new StringBuilder("{").AppendJoin(',', infos.Select(info => $"\"{info.key}\":{info.Written}")).Append('}').ToString();
    }

    string Written => valueType switch
    {
        JsonValueType.Int => int.Parse(value, CultureInfo.InvariantCulture).ToString(CultureInfo.InvariantCulture),
        JsonValueType.List => $"[{value}]",
        _ => value,
    };
}

/// <summary>Its value is a complete JSON text.</summary>
public sealed class SimpleJsonInfo : JsonInfo;
