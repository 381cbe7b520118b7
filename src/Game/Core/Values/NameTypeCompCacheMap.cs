namespace Beaconry.Core;

/// <summary>Components of a template by a name and their class.</summary>
public sealed class NameTypeCompCacheMap : Component
{
    public Dictionary<string, Dictionary<Type, Component>> map = [];

    public T? Get<T>(string name) where T : Component =>
        map.GetValueOrDefault(name)?.GetValueOrDefault(typeof(T)) as T;
}

/// <summary>Components of a template by their class.</summary>
public sealed class TypeCompListCacheMap : Component
{
    public Dictionary<Type, List<Component>> map = [];
}
