/*
 * Turns the content of a graph file into a Graph whose states hold factories, not finished tasks,
 * so that each runner can make its own. Prepare does the reading: it keeps the file's variables
 * first, then goes through the states with their tasks and ways, reporting mistakes as it goes.
 * Read must come second, since it runs the trial makes that Prepare queued and returns the graph
 * that Prepare built. Actions and conditions both pass through ReadTask, which gives a TaskPlan;
 * VarReader handles single task parameters with the same pair of steps.
 */
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Makes graphs from their content files. What it makes can give each runner tasks of its own.</summary>
sealed partial class GraphReader : IContentReader
{
    /// <summary>The value of a variable that a file declares without knowing what it holds: the template fills it.</summary>
    const string FilledElsewhere = "?";

    static readonly string[] graphMembers = ["start", "variables", "states"];
    static readonly string[] stateMembers = ["do", "together", "go"];
    static readonly string[] wayMembers = ["when", "if", "to"];

    /// <summary>
    /// Trial makes of tasks, queued by ReadTask and run in Read.
    /// </summary>
    readonly List<Action> checks = [];
    Graph graph = null!;
    /// <summary>
    /// The file's own declarations, null when it has none; CheckVariables looks names up here and
    /// not in the graph, which lacks those marked "?".
    /// </summary>
    ContentValue? variables;

    public void Prepare(ContentValue value, ContentReading reading)
    {
        graph = new() { Name = reading.Address };
        CheckMembers(value, graphMembers, "a graph", reading);
        variables = value["variables"];
        foreach ((string name, ContentValue variable) in variables?.Members ?? [])
            ReadVariable(name, variable, reading);

        if (value["states"] is not { Kind: ContentKind.Object, Members.Count: > 0 } states)
        {
            reading.Error(value, "a graph needs \"states\": {...}");
            return;
        }
        string context = reading.Context;
        // The whole states object goes along, so that a way may lead to a state that is written
        // further down.
        foreach ((string name, ContentValue state) in states.Members)
        {
            // Built from the saved context each time, so that state names don't pile up; the saved
            // one is put back after the loop.
            reading.Context = $"{context}state \"{name}\": ";
            ReadState(graph.State(name), state, states, reading);
        }
        reading.Context = context;
        if (value["start"] is { } start)
        {
            graph.Start = start.Text;
            if (!states.Members.ContainsKey(start.Text))
                reading.Error(start, $"the graph starts with \"{start.Text}\", which it does not have", states.Members.Keys);
        }
    }

    public object Read(ContentValue value, ContentReading reading)
    {
        checks.ForEach(check => check());
        return graph;
    }

    void ReadVariable(string name, ContentValue value, ContentReading reading)
    {
        // Left out of the graph, so GraphRunner puts no value on the blackboard for it, yet tasks
        // may still use the name because the file declares it.
        if (value is { Kind: ContentKind.Text, Text: FilledElsewhere })
            return;
        // This result is dropped; the factory below binds again whenever a runner's blackboard
        // lacks the name.
        reading.Bind(value, typeof(object));
        graph.Variable(name, () => reading.Bind(value, typeof(object)));
    }

    void ReadState(GraphState state, ContentValue value, ContentValue states, ContentReading reading)
    {
        CheckMembers(value, stateMembers, "a state", reading);
        state.Together = value["together"]?.IsTrue ?? false;
        foreach (ContentValue task in List(value["do"], reading))
        {
            // A task that can't be read is left out, and reading goes on so that later mistakes
            // are reported too.
            if (ReadTask(task, typeof(GraphAction), reading) is { } made)
                state.Do(() => (GraphAction)made.Make());
        }
        foreach (ContentValue way in List(value["go"], reading))
            ReadWay(state, way, states, reading);
        // An empty "do" counts as well, because All holds for an empty list. Only ways with a
        // usable "to" were added to Ways.
        if (state.Ways.Count == 0 && List(value["do"], reading).All(EndsByItself))
            reading.Warning(value, "nothing leads out of this state, and nothing in it waits to be led out");
    }

    /// <summary>
    /// Takes both spellings of a task, "Call" and {"Call": {...}}; of an object only the first
    /// member's name counts.
    /// </summary>
    static bool EndsByItself(ContentValue task) =>
        (task.Kind == ContentKind.Text ? task.Text : task.Members.Keys.FirstOrDefault()) is nameof(Call) or nameof(Hold) or nameof(Set);

    void ReadWay(GraphState state, ContentValue way, ContentValue states, ContentReading reading)
    {
        CheckMembers(way, wayMembers, "a way", reading);
        if (way["to"] is not { Kind: ContentKind.Text } to)
        {
            reading.Error(way, "a way needs \"to\": the state that it leads to");
            return;
        }
        // An unknown target is reported, but the way is added all the same.
        if (!states.Members.ContainsKey(to.Text))
            reading.Error(to, $"it leads to \"{to.Text}\", which is not in this graph", states.Members.Keys);

        When when = way["when"] is { } written ? reading.Bind<When>(written) : When.Done;
        List<Func<GraphCondition>> conditions = [];
        foreach (ContentValue task in List(way["if"], reading))
        {
            if (ReadTask(task, typeof(GraphCondition), reading) is not { } made)
                continue;
            conditions.Add(() =>
            {
                // The inversion is set here because TaskPlan.Make serves actions too and leaves it
                // alone.
                var condition = (GraphCondition)made.Make();
                condition.IsInverted = made.IsInverted;
                return condition;
            });
        }
        state.Go(to.Text, when, [.. conditions]);
    }

    /// <summary>"Name" or {"Name": {fields}}; a condition also with "not " before its name.</summary>
    TaskPlan? ReadTask(ContentValue value, Type kind, ContentReading reading)
    {
        string name = value.Text;
        // The short form "Name" gets an empty set of fields, so both spellings take the same path
        // from here on. The place and origin are copied to keep messages pointing into the file.
        ContentValue at = value, fields = new() { Kind = ContentKind.Object, Place = value.Place, Origin = value.Origin };
        if (value.Kind == ContentKind.Object && value.Members.Count == 1)
        {
            (name, fields) = value.Members.First();
            // Stands for the name alone, so that a message about the class points at the name and
            // not at its fields.
            at = new() { Kind = ContentKind.Text, Text = name, Place = fields.NamePlace };
        }
        if (name == "" || fields.Kind != ContentKind.Object)
        {
            reading.Error(value, $"a task is written \"Name\" or {{\"Name\": {{...}}}}, not {value}");
            return null;
        }

        // Only conditions know the prefix: "not Ready" looks for the class "Ready", while for an
        // action "not " stays part of the name.
        bool isInverted = kind == typeof(GraphCondition) && name.StartsWith("not ");
        if (reading.Class(at, isInverted ? name[4..] : name, kind) is not { } type)
            return null;
        CheckVariables(fields, reading);

        List<(TypeShape.Member, string)> takes = [];
        string? agent = null;
        ContentValue constants = new() { Kind = ContentKind.Object, Place = fields.Place, NamePlace = fields.NamePlace, Origin = fields.Origin };
        foreach ((string field, ContentValue written) in fields.Members)
        {
            string? variable = VariableOf(written);
            if (field == "agent")
                agent = variable ?? Misplaced(written, reading);
            else if (variable != null && TypeShape.Of(type).Find(field) is { } member && !member.Type.IsAssignableTo(typeof(IVar)))
                takes.Add((member, variable));
            else
                constants.Members.Add(field, written);
        }
        // Bound once during Prepare with the result dropped; the plan binds the same constants
        // again for each task that it makes.
        reading.Bind(constants, type);
        var plan = new TaskPlan(() => (GraphTask)reading.Bind(constants, type)!, agent, takes, isInverted);
        // Making one shows what a class misses; fields that take a variable are filled later.
        if (takes.Count == 0)
            checks.Add(() => plan.Make());
        return plan;
    }

    /// <summary>
    /// Returns null after reporting, so that it can stand behind ?? and leave the task without an
    /// agent.
    /// </summary>
    static string? Misplaced(ContentValue agent, ContentReading reading)
    {
        reading.Error(agent, $"an agent is a variable \"@name\", not {agent}");
        return null;
    }

    void CheckVariables(ContentValue value, ContentReading reading)
    {
        if (value.Kind == ContentKind.Text && VariableStart().Match(value.Text) is { Success: true } match)
        {
            string name = match.Groups[1].Value;
            if (variables?[name] == null)
            {
                // Carries the bare name at the place of the whole text, so that the message is
                // about the variable only.
                ContentValue named = new() { Kind = ContentKind.Text, Text = name, Place = value.Place };
                reading.Error(named, $"nobody declares the variable \"{name}\"", variables?.Members.Keys);
            }
        }
        foreach (ContentValue part in value.Items.Concat(value.Members.Values))
            CheckVariables(part, reading);
    }

    [GeneratedRegex(@"^@(\w+)")]
    private static partial Regex VariableStart();

    [GeneratedRegex(@"^@(\w+)$")]
    private static partial Regex WholeVariable();

    /// <summary>The variable that a value stands for, if it is nothing else.</summary>
    internal static string? VariableOf(ContentValue value) =>
        value.Kind == ContentKind.Text && WholeVariable().Match(value.Text) is { Success: true } match ? match.Groups[1].Value : null;

    /// <summary>
    /// A missing value gives an empty list silently; anything else that is no list is reported and
    /// then treated as empty, so callers can loop without a test.
    /// </summary>
    static IEnumerable<ContentValue> List(ContentValue? value, ContentReading reading)
    {
        if (value == null || value.Kind == ContentKind.List)
            return value?.Items ?? [];
        reading.Error(value, $"a list [...] is wanted here, not {value}");
        return [];
    }

    static void CheckMembers(ContentValue value, string[] known, string what, ContentReading reading)
    {
        foreach ((string name, ContentValue member) in value.Members)
        {
            if (!known.Contains(name))
                reading.Error(new ContentValue { Kind = ContentKind.Text, Text = name, Place = member.NamePlace }, $"{what} has no \"{name}\"", known);
        }
    }

    /// <summary>
    /// The recipe for one written task. Tasks made from it are all handed the same Takes list, so
    /// that list must not be changed after ReadTask has filled it.
    /// </summary>
    sealed record TaskPlan(Func<GraphTask> Create, string? Agent, List<(TypeShape.Member, string)> Takes, bool IsInverted)
    {
        public GraphTask Make()
        {
            GraphTask task = Create();
            task.AgentVariable = Agent;
            task.Takes = Takes;
            return task;
        }
    }
}

/// <summary>Reads a task's parameter: "@name" binds it, anything else is a constant of its kind.</summary>
sealed class VarReader : IContentReader
{
    public void Prepare(ContentValue value, ContentReading reading)
    {
        if (GraphReader.VariableOf(value) == null)
            reading.Bind(value, reading.Target.GetGenericArguments()[0]);
    }

    public object Read(ContentValue value, ContentReading reading)
    {
        // Needs a target with a parameterless constructor that implements IVar; each call creates
        // a new parameter.
        var parameter = (IVar)Activator.CreateInstance(reading.Target)!;
        if (GraphReader.VariableOf(value) is { } variable)
            parameter.BindTo(variable);
        else
            parameter.SetConstant(reading.Bind(value, reading.Target.GetGenericArguments()[0]));
        return parameter;
    }
}
