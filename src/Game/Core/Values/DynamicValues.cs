namespace Beaconry.Core;

/// <summary>Named values, apart by type. The type is the one that the caller names, not that of the value.</summary>
public sealed class DynamicValues
{
    readonly Dictionary<Type, IDynamicValue> dic = [];

    public void Add<T>(string name, T value) => Make<T>().Add(name, value);
    public void Set<T>(string name, T value) => Make<T>().Set(name, value);
    public T Get<T>(string name) => ((DynamicValue<T>)dic[typeof(T)]).Get(name);
    public bool Has<T>(string name) => dic.TryGetValue(typeof(T), out IDynamicValue? values) && values.Has(name);
    public void Rmv<T>(string name) => dic[typeof(T)].Rmv(name);
    public void Clear<T>() => dic[typeof(T)].Clear();

    public void Clear()
    {
        foreach (IDynamicValue values in dic.Values)
            values.Clear();
    }

    DynamicValue<T> Make<T>()
    {
        if (!dic.TryGetValue(typeof(T), out IDynamicValue? values))
            dic[typeof(T)] = values = new DynamicValue<T>();
        return (DynamicValue<T>)values;
    }
}
