/*
 * Writes the current value of "to" through "variable" and ends at once; an unbound "variable"
 * faults the task at preparation.
 */
namespace Engine;

/// <summary>Gives a variable a value.</summary>
public sealed class Set : GraphAction
{
    public Var<object?> variable;
    public Var<object?> to;

    protected override string? OnInit() => variable.IsBound ? null : "\"variable\" names no variable";

    protected override void OnExecute()
    {
        variable.Value = to.Value;
        EndAction();
    }
}
