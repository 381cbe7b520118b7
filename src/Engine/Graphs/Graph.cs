namespace Engine;

/// <summary>When a transition is tested.</summary>
public enum When
{
    /// <summary>As soon as all actions of the state have ended.</summary>
    Done,

    /// <summary>In every frame that the state lasts.</summary>
    Always,

    /// <summary>Like <see cref="Done"/>, if an action ended with failure.</summary>
    Failed,
}

/// <summary>
/// States with their actions and the ways that lead on. It only says how tasks are made:
/// each <see cref="GraphRunner"/> has its own.
/// </summary>
[ReadBy(typeof(GraphReader))]
public sealed class Graph
{
    /// <summary>For messages.</summary>
    public string Name { get; init; } = "graph";

    /// <summary>The state that a runner begins in; the first one when none is named.</summary>
    public string? Start { get; set; }

    internal Dictionary<string, Func<object?>> Variables { get; } = [];
    internal OrderedDictionary<string, GraphState> States { get; } = [];

    /// <summary>What a variable holds on a blackboard that says nothing else. Each runner gets a value of its own.</summary>
    public void Variable(string name, Func<object?> value) => Variables[name] = value;

    /// <summary>The state with this name, made when there is none.</summary>
    public GraphState State(string name)
    {
        if (!States.TryGetValue(name, out GraphState? state))
            States[name] = state = new();
        return state;
    }
}

public sealed class GraphState
{
    /// <summary>All actions run side by side, not one after another.</summary>
    public bool Together { get; set; }

    internal List<Func<GraphAction>> Actions { get; } = [];
    internal List<GraphWay> Ways { get; } = [];

    public GraphState Do(params ReadOnlySpan<Func<GraphAction>> actions)
    {
        Actions.AddRange(actions);
        return this;
    }

    /// <summary>Leads on when all conditions hold. Ways are tested in the order in which they were added.</summary>
    public GraphState Go(string to, params Func<GraphCondition>[] conditions) => Go(to, When.Done, conditions);

    public GraphState Go(string to, When when, params Func<GraphCondition>[] conditions)
    {
        Ways.Add(new(to, when, conditions));
        return this;
    }
}

internal sealed record GraphWay(string To, When When, Func<GraphCondition>[] Conditions);
