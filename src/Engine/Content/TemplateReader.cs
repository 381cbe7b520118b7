/*
 * Builds a tree of nodes with components from a template in two stages. Prepare plans: PlanNode
 * lays out the parts and component classes of the whole tree, then PlanMembers binds the written
 * members to fill actions. Read carries the plan out: Make creates nodes and components, Fill sets
 * their members, and Check collects the faults that components report. The plan is kept in fields
 * between the two, so Prepare has to run before Read. Faults in the content are reported to the
 * reading and the walk goes on, so one pass can show several.
 */
namespace Engine;

/// <summary>Makes a dormant tree of nodes from a template.</summary>
sealed class TemplateReader : IContentReader
{
    TemplateReferences references = null!;
    TemplatePart root = null!;

    public void Prepare(ContentValue value, ContentReading reading)
    {
        // The references are shared through the reading and must be there before anything is
        // bound.
        reading.References = references = new(reading);
        // First all nodes and the classes of their components, so that references find what is written later.
        root = PlanNode(value, value["name"]?.Text ?? Address.Parse(reading.Address).Name, null, reading);
        PlanMembers(root, reading);
    }

    /// <summary>
    /// The order matters: a reference yields what was made for its part only at the moment of
    /// filling, so the whole tree must exist before the first member is set. Checks come last
    /// because they judge the filled components.
    /// </summary>
    public object? Read(ContentValue value, ContentReading reading)
    {
        Node node = Make(root, null, reading);
        Fill(root);
        Check(root, reading);
        return node;
    }

    TemplatePart PlanNode(ContentValue value, string name, TemplatePart? above, ContentReading reading)
    {
        TemplatePart part = new(name, above);
        // Registered before the value is checked, so that even a faulty node can be the start of
        // references.
        references.Add(value, part);
        reading.Context = part.Context;
        if (value.Kind != ContentKind.Object)
        {
            reading.Error(value, $"a node is written {{...}}, not {value}");
            return part;
        }
        if (value.Fault != null)
            reading.Error(value, value.Fault);

        foreach ((string member, ContentValue content) in value.Members)
        {
            // The first letter decides: upper case names a component, anything else must be a
            // placement member, "name" or "children".
            if (member.Length > 0 && char.IsUpper(member[0]))
                PlanPiece(part, member, content, reading);
            else if (!NodePlacement.Members.Contains(member) && member is not ("name" or "children"))
                reading.Error(content.NamePlace, $"a node has no \"{member}\"{Nearest.Hint(member, [.. NodePlacement.Members, "name", "children"])}");
        }
        part.Place = NodePlacement.Read(value, reading);

        if (value["children"] is { } children)
        {
            if (children.Kind != ContentKind.Object)
                reading.Error(children, $"children are written {{\"Name\": {{...}}}}, not {children}");
            // A "name" inside the child goes before the key under which it is written.
            foreach ((string childName, ContentValue child) in children.Members)
                part.Children.Add(PlanNode(child, child["name"]?.Text ?? childName, part, reading));
        }
        return part;
    }

    /// <summary>"Speaker" or, where a node has several of one class, "Speaker oneShot".</summary>
    static void PlanPiece(TemplatePart part, string member, ContentValue value, ContentReading reading)
    {
        // "Speaker oneShot" is cut at the first blank into the class "Speaker" and the label
        // "oneShot"; without a blank the label is empty.
        int blank = member.IndexOf(' ');
        string name = blank < 0 ? member : member[..blank];
        if (reading.Classes.Find(name, typeof(Component), out string problem) is not { } type)
            reading.Error(value.NamePlace, problem);
        else if (type.IsAbstract || type.GetConstructor([]) == null)
        {
            string why = type.IsAbstract ? "abstract" : "without a public constructor that takes nothing";
            reading.Error(value.NamePlace, $"{type.Name} can't be put on a node: it is {why}");
        }
        else if (value.Kind != ContentKind.Object)
            reading.Error(value, $"{type.Name} wants {{...}}, not {value}");
        else
            part.Pieces.Add(new(type, blank < 0 ? "" : member[(blank + 1)..].Trim(), value));
    }

    void PlanMembers(TemplatePart part, ContentReading reading)
    {
        // References without a registered origin start at the present node. It is set before the
        // pieces are bound and moves on with the children, so pieces have to be bound before the
        // descent.
        references.Present = part;
        reading.Context = part.Context;
        foreach (TemplatePiece piece in part.Pieces)
            piece.Fill = Binder.Members(piece.Value, piece.Type, reading, _ => false, out _);
        foreach (TemplatePart child in part.Children)
            PlanMembers(child, reading);
    }

    /// <summary>
    /// Parents are made before their children, and a node is attached before it is placed and given
    /// components.
    /// </summary>
    static Node Make(TemplatePart part, Node? above, ContentReading reading)
    {
        Node node = new(part.Name, Game.Current, dormant: true);
        if (above != null)
            node.Attach(above);
        part.Place(node);
        part.Made = node;
        foreach (TemplatePiece piece in part.Pieces)
        {
            try
            {
                piece.Made = node.Add(piece.Type);
            }
            catch (Exception e)
            {
                // The piece keeps Made as null, which Fill and Check skip, so the rest of the tree
                // is still built. The inner exception is preferred because reflection wraps the
                // real cause.
                reading.Error(piece.Value.NamePlace, $"{part.Context}{piece.Type.Name} can't be made: {(e.InnerException ?? e).Message}");
            }
        }
        foreach (TemplatePart child in part.Children)
            Make(child, node, reading);
        return node;
    }

    static void Fill(TemplatePart part)
    {
        foreach (TemplatePiece piece in part.Pieces)
        {
            if (piece.Made != null)
                piece.Fill(piece.Made);
        }
        part.Children.ForEach(Fill);
    }

    /// <summary>Asks the components whether what they were given fits together.</summary>
    static void Check(TemplatePart part, ContentReading reading)
    {
        reading.Context = part.Context;
        foreach (TemplatePiece piece in part.Pieces)
        {
            // This also passes over components that couldn't be made, as null is no IChecked.
            if (piece.Made is not IChecked careful)
                continue;
            foreach (ContentFault fault in careful.Faults())
            {
                // The fault is shown at the member it names, whatever its case; if that member
                // isn't written, it is shown at the component as a whole.
                ContentValue? member = piece.Value.Members
                    .FirstOrDefault(member => member.Key.Equals(fault.Member, StringComparison.OrdinalIgnoreCase)).Value;
                reading.Error(member ?? piece.Value, fault.Message, fault.Known);
            }
        }
        foreach (TemplatePart child in part.Children)
            Check(child, reading);
    }
}
