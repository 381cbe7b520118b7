namespace Engine;

/// <summary>Reads a value by the names that lead to it: "reelsSettings.symbolHeight".</summary>
public static class Members
{
    /// <summary>Null when a name does not exist or nothing is there.</summary>
    public static object? Get(object from, string path)
    {
        object? value = from;
        foreach (string name in path.Split('.'))
        {
            if (value == null)
                return null;
            value = TypeShape.Of(value.GetType()).Find(name)?.Get(value);
        }
        return value;
    }
}
