/*
 * Parses a written call in OnInit and resolves it by reflection to an object, a method and
 * converted arguments; OnExecute then only invokes what was stored and ends the action. OnInit
 * returns null on success, otherwise a message about what did not fit. The object is looked up
 * during OnInit, so setting the variable to something else afterwards does not change the target.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Calls a method of what a variable holds or sets a property: "@board.Next()", "@board:Shelf.Show(3)", "@hint.Active(false)".</summary>
public sealed partial class Call : GraphAction
{
    [Needed]
    public string call = "";

    object owner = null!;
    MethodInfo method = null!;
    object?[] arguments = [];

    protected override string? OnInit()
    {
        if (Form().Match(call) is not { Success: true } parts)
            return $"\"{call}\" is no call; write \"@variable.Method()\"";
        string variable = parts.Groups["variable"].Value, component = parts.Groups["class"].Value, name = parts.Groups["method"].Value;
        // Dropping empty entries makes "()" give no arguments instead of one empty text.
        string[] written = [.. parts.Groups["arguments"].Value.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(text => text.Trim().Trim('\'', '"'))];
        if (Blackboard.Get<object>(variable) is not { } held)
            return $"the variable \"{variable}\" holds nothing";

        // Components come before their node, so a component's method wins when both would fit.
        IEnumerable<object> targets = held is Node node ? [.. node.Components, node] : [held];
        foreach (object target in targets)
        {
            if (component != "" && target.GetType().Name != component)
                continue;
            // A property is found through its setter: "Active(false)" matches set_Active.
            foreach (MethodInfo candidate in target.GetType().GetMethods().Where(method => method.Name == name || method.Name == "set_" + name))
            {
                if (!Blackboard.TryConvert(written, candidate.GetParameters(), out arguments))
                    continue;
                (owner, method) = (target, candidate);
                return null;
            }
        }
        return $"what \"{variable}\" holds can't do {name}({string.Join(", ", written)})";
    }

    protected override void OnExecute()
    {
        // Without wrapping, an exception from the method arrives as itself, not inside a
        // TargetInvocationException.
        method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        EndAction();
    }

    [GeneratedRegex(@"^@(?<variable>\w+)(:(?<class>\w+))?\.(?<method>\w+)\((?<arguments>.*)\)$")]
    private static partial Regex Form();
}
