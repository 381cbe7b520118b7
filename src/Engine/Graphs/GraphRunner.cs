namespace Engine;

/// <summary>States with their actions and transitions, as loaded; each runner makes its own tasks from it.</summary>
public sealed class Graph
{
}

/// <summary>Runs a graph on its node. Enabling starts it, disabling stops it.</summary>
public sealed class GraphRunner : Component
{
    public Graph? Graph { get; set; }
    public Blackboard? Blackboard { get; set; }
    public string? State => throw new NotImplementedException();
    public bool Paused { get; set; }

    /// <summary>Leaves the present state and enters the named one at once.</summary>
    public void Enter(string state) => throw new NotImplementedException();
}

/// <summary>Named values of a graph.</summary>
public sealed class Blackboard : Component
{
    public Dictionary<string, object?> Values { get; set; } = [];
    public T? Get<T>(string name) => throw new NotImplementedException();
    public bool TryGet<T>(string name, out T value) => throw new NotImplementedException();
    public void Set<T>(string name, T value) => throw new NotImplementedException();
}

/// <summary>A task's parameter: a constant, or bound to a variable of the blackboard.</summary>
public struct Var<T>
{
    public T Value { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public bool IsBound => throw new NotImplementedException();
    public bool IsNone => throw new NotImplementedException();
    public static implicit operator Var<T>(T constant) => throw new NotImplementedException();
}
