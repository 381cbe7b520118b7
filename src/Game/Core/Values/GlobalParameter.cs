namespace Beaconry.Core;

/// <summary>A value of its own or, with a name, one of the <see cref="GlobalDynamicValues"/>.</summary>
public sealed class GlobalParameter<T>
{
    public string? name;
    public T value = default!;

    public T Get() => string.IsNullOrEmpty(name) ? value : GlobalDynamicValues.Get<T>(name);

    public void Set() => GlobalDynamicValues.Add(name!, value);
}
