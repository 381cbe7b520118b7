/*
 * Checks graphs that are read from JSON: that they run, that they can build on one another, and
 * that mistakes are told with their place. Base is the common graph; the first test runs it
 * through a second file that replaces one state, and the theory spoils one word of it at a time.
 * The small tasks and conditions at the end are found by the names the files use for them, as are
 * their fields, so renaming one of them means changing the JSON too.
 */
using Engine.Tests.Content;

namespace Engine.Tests.Graphs;

public class GraphFileTests
{
    /// <summary>
    /// The line numbers expected by the theory below are those of this text, so adding or moving a
    /// line here shifts them. The machine's blackboard supplies the shelf.
    /// </summary>
    const string Base = """
        {
          "start": "Enter",
          "variables": { "total": 1, "steps": [2, 3], "shelf": "?" },
          "states": {
            "Enter": { "do": [{ "AddUp": { "total": "@total", "steps": "@steps", "times": 2 } }], "go": [{ "if": [{ "not IsAbove": { "limit": 100, "value": "@total" } }], "to": "Show" }] },
            "Show": {
              "together": true,
              "do": [{ "Call": { "call": "@shelf:Shelf.Put(7, two)" } }, { "Call": { "call": "@shelf.Active(false)" } }, { "Mark": { "agent": "@shelf", "text": "@total" } }, { "Set": { "variable": "@total", "to": 50 } }],
              "go": [{ "when": "failed", "to": "Enter" }, { "when": "always", "if": ["Never"], "to": "Enter" }, { "to": "Wait" }]
            },
            "Wait": { "do": ["Wait"] }
          }
        }
        """;

    [Fact]
    public void One_file_serves_many_machines_with_tasks_of_their_own()
    {
        using ContentFolder content = new(
            ("base.graph.json", Base),
            ("theme.graph.json", """{ "from": "base.graph", "states": { "Wait": { "do": [{ "Hold": { "seconds": 0.1 } }, "Wait"] } } }"""),
            ("machine.json", """
                {
                  "GraphRunner": { "graph": "theme.graph" },
                  "Blackboard": { "shelf": "#Shelf" },
                  "children": { "Shelf": { "Shelf": {}, "Plain": {} } }
                }
                """));
        Node template = content.Load<Node>("machine");
        Node first = template.Clone(), second = template.Clone();
        // Set on one clone before its graph starts, this value stands over the file's 1, and the
        // other clone keeps the 1.
        second.Get<Blackboard>()!.Set("total", 10);
        content.Game.RunFrames(8);

        var runner = first.Get<GraphRunner>()!;
        Assert.Equal("Wait", runner.State);
        Assert.Equal((50, 50), (runner.Blackboard.Get<int>("total"), second.Get<Blackboard>()!.Get<int>("total")));
        // Enter raises the total from 1 to 1 + 2 * (2 + 3) = 11, yet Mark writes 1, because its
        // text was taken when the graph started.
        Assert.Equal(["7 Two", "1"], first.Find("Shelf")!.Get<Shelf>()!.Things);
        Assert.Equal(["7 Two", "10"], second.Find("Shelf")!.Get<Shelf>()!.Things);
        Assert.False(first.Find("Shelf")!.Active);
        // AddUp puts its 2 at the end of the list only after adding up.
        Assert.Equal([2, 3, 2], runner.Blackboard.Get<List<int>>("steps")!);
        // The graph worked on the clones' own shelves; the template they came from is untouched.
        Assert.Null(template.Find("Shelf")!.Get<Shelf>()!.Things.FirstOrDefault());
    }

    [Theory]
    [InlineData("\"to\": \"Show\"", "\"to\": \"Shwo\"", "(5,", "state \"Enter\": it leads to \"Shwo\", which is not in this graph; did you mean \"Show\"?")]
    [InlineData("\"start\": \"Enter\"", "\"start\": \"Entre\"", "(2,12)", "did you mean \"Enter\"?")]
    [InlineData("\"times\"", "\"tims\"", "(5,", "state \"Enter\": AddUp has no field \"tims\"; did you mean \"times\"?")]
    [InlineData("not IsAbove", "not IsAbvoe", "(5,", "did you mean \"IsAbove\"?")]
    [InlineData("\"Wait\": { \"do\": [\"Wait\"] }", "\"Wait\": { \"do\": [\"Never\"] }", "(11,", "there is no GraphAction \"Never\"")]
    [InlineData("\"@steps\"", "\"@stesp\"", "(5,", "nobody declares the variable \"stesp\"; did you mean \"steps\"?")]
    [InlineData("\"@shelf\"", "\"#Shelf\"", "(8,", "an agent is a variable")]
    [InlineData("\"when\": \"failed\"", "\"when\": \"fialed\"", "(9,", "did you mean \"Failed\"?")]
    [InlineData("\"together\"", "\"togehter\"", "(7,", "did you mean \"together\"?")]
    [InlineData("\"times\": 2", "\"times\": \"two\"", "(5,", "whole number")]
    public void Mistakes_are_named_with_their_place(string right, string wrong, string place, string message)
    {
        using ContentFolder content = new(("base.graph.json", Base.Replace(right, wrong)));
        string error = content.ErrorOf<Graph>("base.graph");
        Assert.StartsWith("content/base.graph.json" + place, error);
        Assert.Contains(message, error);
        // One mistake gives one line, so it stays readable in a log.
        Assert.DoesNotContain('\n', error);
    }

    [Fact]
    public void A_dead_end_is_warned_of()
    {
        using ContentFolder content = new(("end.graph.json", """{ "states": { "Wait": { "do": ["Wait"] }, "End": { "do": ["Hold"] } } }"""));
        List<string> warnings = [];
        // The listener has to be there before the graph is loaded, since loading is what gives the
        // warning.
        content.Game.Log.Written += (text, _, level) => warnings.Add($"{level} {text}");
        content.Load<Graph>("end.graph");
        // Neither state has a way out, but only "End" is warned of, not "Wait".
        Assert.Contains("state \"End\"", Assert.Single(warnings));
    }
}

public sealed class Shelf : Component
{
    public enum Size { One, Two }

    public List<string> Things = [];

    public void Note(string text) => Things.Add(text);
    /// <summary>
    /// Called from the graph by the text "Shelf.Put(7, two)": the arguments are turned into a
    /// number and an enum value, whatever the case of its name, which gives "7 Two".
    /// </summary>
    public void Put(int number, Size size) => Things.Add($"{number} {size}");
}

public sealed class AddUp : GraphAction
{
    public Var<int> total;
    public Var<List<int>> steps;
    public int times;

    protected override void OnExecute()
    {
        // The list isn't changed within the loop, so each round adds the same sum. With times 0
        // the total stays, but the 0 is still put in the list.
        for (int i = 0; i < times; i++)
            total.Value += steps.Value.Sum();
        // Changes the list itself, not a copy put back, so machines with a common list would see
        // each other's steps.
        steps.Value.Add(times);
        EndAction();
    }
}

public sealed class Mark : GraphAction<Shelf>
{
    /// <summary>Taken once, when the graph starts.</summary>
    public long text;

    protected override void OnExecute()
    {
        Agent.Things.Add($"{text}");
        EndAction();
    }
}

/// <summary>
/// Pauses and doesn't end, so a way that waits for the end of the list isn't taken from its state.
/// </summary>
public sealed class Wait : GraphAction
{
    protected override void OnExecute() => PauseAction();
}

public sealed class IsAbove : GraphCondition
{
    public Var<int> value;
    public int limit;

    /// <summary>
    /// The limit itself is not above: 100 with a limit of 100 gives false.
    /// </summary>
    protected override bool Check() => value.Value > limit;
}

public sealed class Never : GraphCondition
{
    protected override bool Check() => false;
}
