/*
 * Wraps a dictionary so that DynamicValues can keep stores of different types together, clearing
 * them untyped and casting back to read.
 */
namespace Beaconry.Core;

public interface IDynamicValue
{
    void Rmv(string name);
    bool Has(string name);
    void Clear();
}

/// <summary>Named values of one type.</summary>
public sealed class DynamicValue<T> : IDynamicValue
{
    readonly Dictionary<string, T> dic = [];

    /// <summary>
    /// Throws when the name is taken, where Set overwrites.
    /// </summary>
    public void Add(string name, T value) => dic.Add(name, value);
    public void Set(string name, T value) => dic[name] = value;
    public T Get(string name) => dic[name];
    public void Rmv(string name) => dic.Remove(name);
    public bool Has(string name) => dic.ContainsKey(name);
    public void Clear() => dic.Clear();
}
