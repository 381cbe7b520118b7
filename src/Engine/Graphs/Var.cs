namespace Engine;

/// <summary>A task's parameter: a constant, or bound to a variable of the blackboard.</summary>
[ReadBy(typeof(VarReader))]
public struct Var<T> : IVar
{
    string? variable;
    Blackboard? blackboard;
    T constant;
    bool isSet;

    /// <summary>Bound to a variable once the task is prepared.</summary>
    public static Var<T> Of(string variable) => new() { variable = variable };

    /// <summary>Reads and writes the variable when there is one. An absent variable reads as the default.</summary>
    public T Value
    {
        readonly get => blackboard != null ? blackboard.Get<T>(variable!)! : constant;
        set
        {
            if (blackboard != null)
                blackboard.Set(variable!, value);
            else
                (constant, isSet) = (value, true);
        }
    }

    public readonly bool IsBound => variable != null;

    /// <summary>Neither bound nor given a value.</summary>
    public readonly bool IsNone => !IsBound && !isSet;

    public static implicit operator Var<T>(T constant) => new() { Value = constant };

    void IVar.Attach(Blackboard blackboard) => this.blackboard = blackboard;
    void IVar.BindTo(string variable) => this.variable = variable;
    void IVar.SetConstant(object? constant) => Value = (T)constant!;
}

internal interface IVar
{
    bool IsBound { get; }
    void Attach(Blackboard blackboard);
    void BindTo(string variable);
    void SetConstant(object? constant);
}
