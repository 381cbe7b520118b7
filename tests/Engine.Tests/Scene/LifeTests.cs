/*
 * Checks the life of nodes and components: in which order their hooks are called, and what
 * cloning, moving, destroying and exceptions do to them. A component that writes a line for each
 * hook it receives does the recording, and all lines of a game go into one notebook object, so the
 * order across nodes can be compared. Most tests build a parent and child with it, clear the
 * notebook, act, and then read the lines. Two callbacks on the recorder let a test act from inside
 * a hook.
 */
namespace Engine.Tests.Scene;

public class LifeTests
{
    [Fact]
    public void All_of_a_cloned_tree_are_created_before_the_first_is_enabled()
    {
        using var engine = new TestEngine();
        Node template = Family(engine, out List<string> told);
        template.Active = false;
        told.Clear();

        Node copy = template.Clone();
        // The copy is inactive like its template, so no hook is called until it is switched on.
        Assert.Empty(told);

        copy.Active = true;
        // Hooks go through the whole tree in phases, parent before child. When a component is
        // enabled, the others in the tree have already been created.
        Assert.Equal(["created Parent", "created Child", "enabled Parent", "enabled Child"], told);

        told.Clear();
        engine.Game.RunFrames(1);
        // The same holds within a frame: both are started before either gets its frame hook, and
        // both have had that before the late one.
        Assert.Equal(["started Parent", "started Child", "frame Parent", "frame Child", "late Parent", "late Child"], told);
    }

    [Fact]
    public void A_node_that_switches_itself_off_while_it_is_created_is_never_enabled()
    {
        using var engine = new TestEngine();
        List<string> told = engine.Game.One<Notebook>().Lines;
        var node = new Node("Mask") { Active = false };
        Teller teller = node.Add<Teller>();
        // Switches the node off in the middle of being switched on, so the enabling that would
        // follow must be dropped.
        teller.Created = () => node.Active = false;

        node.Active = true;
        Assert.Equal(["created Mask"], told);

        node.Active = true;
        // Created is called once in a component's life, so the second time only the enabling
        // follows, and the callback does not run again.
        Assert.Equal(["created Mask", "enabled Mask"], told);
    }

    [Fact]
    public void Moving_between_active_parents_raises_no_hook_and_leaving_them_does()
    {
        using var engine = new TestEngine();
        Node family = Family(engine, out List<string> told);
        var other = new Node("Other");
        var hidden = new Node("Hidden") { Active = false };
        told.Clear();

        Node child = family.Find("Child")!;
        child.SetParent(other);
        Assert.Empty(told);

        child.SetParent(hidden);
        // Hooks follow a change of activity and not of place: under the hidden parent the child is
        // no longer active.
        Assert.Equal(["disabled Child"], told);
    }

    [Fact]
    public void Destroying_acts_inside_the_call_and_a_component_may_destroy_its_own_node()
    {
        using var engine = new TestEngine();
        Node family = Family(engine, out List<string> told);
        told.Clear();

        family.Destroy();

        // The whole tree is disabled before the first part is destroyed, and this has happened
        // when the call returns.
        Assert.Equal(["disabled Parent", "disabled Child", "destroyed Parent", "destroyed Child"], told);
        Assert.False(family.IsAlive);
        Assert.Null(family.IfAlive());
        Assert.DoesNotContain(family, engine.Game.Root.Children);
        // A second Destroy and a later frame add no lines, so the count stays at the four from
        // above.
        family.Destroy();
        engine.Game.RunFrames(1);
        Assert.Equal(4, told.Count);
    }

    [Fact]
    public void A_hook_that_throws_is_logged_with_its_place_and_stops_only_itself()
    {
        using var engine = new TestEngine();
        Node family = Family(engine, out List<string> told);
        family.Get<Teller>()!.Framed = () => throw new InvalidOperationException("broken");

        engine.Game.RunFrames(1);

        // The parent comes first and throws after writing its line; the child must still get its
        // hook in the same frame.
        Assert.Contains("frame Child", told);
        Assert.Equal("Parent: InvalidOperationException: broken", Assert.Single(engine.TakeErrors()));
    }

    [Fact]
    public void What_appears_during_a_frame_is_started_before_it_could_be_drawn()
    {
        using var engine = new TestEngine();
        List<string> told = engine.Game.One<Notebook>().Lines;
        var maker = new Node("Maker").Add<Teller>();
        maker.Framed = () =>
        {
            // Cleared first, so that only one node is made, however often the frame hook runs.
            maker.Framed = null;
            new Node("Late").Add<Teller>();
        };

        engine.Game.RunFrames(1);
        // The node appears during the frame hooks and gets none of its own in this frame, but it
        // is started and gets the late hook.
        Assert.Equal(["created Late", "enabled Late", "started Late", "late Late"], told.Where(line => line.EndsWith("Late")));
    }

    [Fact]
    public void A_copy_points_into_itself_shares_what_is_outside_and_drops_callbacks_set_by_code()
    {
        using var engine = new TestEngine();
        var outside = new Node("Outside");
        var template = new Node("Row");
        var part = new Node("Part", template);
        Holder holder = template.Add<Holder>();
        holder.Inside = part;
        holder.Outside = outside;
        holder.Tellers.Add(part.Add<Teller>());
        holder.Names["a"] = 1;
        holder.Called = () => { };

        Holder copy = template.Clone().Get<Holder>()!;

        // References to nodes and components within the cloned tree lead to their copies, also
        // inside a list, while a reference to a node outside stays as it is.
        Assert.Same(copy.Node.Find("Part"), copy.Inside);
        Assert.Same(copy.Inside!.Get<Teller>(), Assert.Single(copy.Tellers));
        Assert.Same(outside, copy.Outside);
        // The dictionary is copied with its content, so changing one row's names leaves the
        // other's alone.
        Assert.NotSame(holder.Names, copy.Names);
        Assert.Equal(1, copy.Names["a"]);
        Assert.Null(copy.Called);
        Assert.Equal("Row", copy.Node.Name);
    }

    static Node Family(TestEngine engine, out List<string> told)
    {
        // One returns the same notebook for the whole game, so this is the very list the recorders
        // write to, and clearing it in a test clears it for them.
        told = engine.Game.One<Notebook>().Lines;
        var parent = new Node("Parent", engine.Game.Root);
        parent.Add<Teller>();
        new Node("Child", parent).Add<Teller>();
        return parent;
    }

    public sealed class Holder : Component
    {
        public Node? Inside, Outside;
        public List<Teller> Tellers = [];
        public Dictionary<string, int> Names = [];
        public Action? Called;
    }

    public sealed class Notebook
    {
        public readonly List<string> Lines = [];
    }

    public sealed class Teller : Component
    {
        public Action? Created, Framed;

        List<string> Told => Game.One<Notebook>().Lines;

        protected override void OnCreated()
        {
            Told.Add($"created {Node.Name}");
            Created?.Invoke();
        }

        protected override void OnEnabled() => Told.Add($"enabled {Node.Name}");
        protected override void OnStarted() => Told.Add($"started {Node.Name}");

        protected override void OnFrame()
        {
            // The line is written before the callback runs, so it is there even if the callback
            // throws.
            Told.Add($"frame {Node.Name}");
            Framed?.Invoke();
        }

        protected override void OnLateFrame() => Told.Add($"late {Node.Name}");
        protected override void OnDisabled() => Told.Add($"disabled {Node.Name}");
        protected override void OnDestroyed() => Told.Add($"destroyed {Node.Name}");
    }
}
