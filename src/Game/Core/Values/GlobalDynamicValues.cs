namespace Beaconry.Core;

/// <summary>The game's own <see cref="DynamicValues"/>, where commands of content files look up what they only name.</summary>
public static class GlobalDynamicValues
{
    static DynamicValues values => Game.Current.One<DynamicValues>();

    public static void Add<T>(string name, T value) => values.Add(name, value);
    public static void Set<T>(string name, T value) => values.Set(name, value);
    public static T Get<T>(string name) => values.Get<T>(name);
    public static bool Has<T>(string name) => values.Has<T>(name);
    public static void Rmv<T>(string name) => values.Rmv<T>(name);
    public static void Clear<T>() => values.Clear<T>();
    public static void Clear() => values.Clear();
}
