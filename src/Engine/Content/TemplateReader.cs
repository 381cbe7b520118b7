using System.Numerics;

namespace Engine;

/// <summary>Makes a dormant tree of nodes from a template.</summary>
sealed class TemplateReader : IContentReader
{
    static readonly string[] ownMembers = ["at", "size", "pivot", "anchors", "offsets", "scale", "turn", "z", "active", "tag", "layer", "name", "children", "step"];

    readonly Dictionary<FileUse, Part> roots = [];
    ContentReading reading = null!;
    Part root = null!, present = null!;

    /// <summary>A node as planned, and as made.</summary>
    sealed class Part(string name, Part? above)
    {
        public string Name => name;
        public Part? Above => above;
        public List<Part> Children { get; } = [];
        public List<Piece> Pieces { get; } = [];
        public Action<Node> Place { get; set; } = _ => { };
        public Node? Made { get; set; }
        public string Path => above == null ? "" : above.Path == "" ? name : $"{above.Path}/{name}";
    }

    /// <summary>A component as planned, and as made.</summary>
    sealed class Piece(Type type, string label, ContentValue value)
    {
        public Type Type => type;
        public string Label => label;
        public ContentValue Value => value;
        public Action<object> Fill { get; set; } = _ => { };
        public Component? Made { get; set; }
    }

    public void Prepare(ContentValue value, ContentReading reading)
    {
        this.reading = reading;
        reading.Template = this;
        root = Plan(value, value["name"]?.Text ?? Address.Parse(reading.Address).Name, null);
        PlanPieces(root);
    }

    public object? Read(ContentValue value, ContentReading reading)
    {
        Node node = Make(root, null);
        FillAll(root);
        CheckAll(root);
        return node;
    }

    // ---- planning: first all nodes and component classes, so that references find those written later ----

    Part Plan(ContentValue value, string name, Part? above)
    {
        Part part = new(name, above);
        foreach (FileUse use in value.Roots)
            roots[use] = part;
        reading.Context = ContextOf(part);
        if (value.Kind != ContentKind.Object)
        {
            reading.Error(value, $"a node is written {{...}}, not {value}");
            return part;
        }

        foreach ((string member, ContentValue content) in value.Members)
        {
            if (member.Length > 0 && char.IsUpper(member[0]))
                PlanPiece(part, member, content);
            else if (!ownMembers.Contains(member))
                reading.Error(content.NamePlace, $"a node has no \"{member}\"{Nearest.Hint(member, ownMembers)}{(TypeNamed(member) ? "; components begin with a capital" : "")}");
        }
        part.Place = PlacementOf(value);

        if (value["children"] is { } children)
        {
            if (children.Kind != ContentKind.Object)
                reading.Error(children, $"children are written {{\"Name\": {{...}}}}, not {children}");
            foreach ((string childName, ContentValue child) in children.Members)
                part.Children.Add(Plan(child, child["name"]?.Text ?? childName, part));
        }
        return part;
    }

    bool TypeNamed(string member) => member.Length > 0 && reading.Classes.Find(char.ToUpperInvariant(member[0]) + member[1..], typeof(Component), out _) != null;

    static string ContextOf(Part part) => part.Path == "" ? "" : part.Path + ": ";

    /// <summary>"Speaker" or, where a node has several of one class, "Speaker oneShot".</summary>
    void PlanPiece(Part part, string member, ContentValue value)
    {
        int blank = member.IndexOf(' ');
        string name = blank < 0 ? member : member[..blank];
        if (reading.Classes.Find(name, typeof(Component), out string problem) is not { } type)
            reading.Error(value.NamePlace, problem);
        else if (type.IsAbstract || type.GetConstructor([]) == null)
            reading.Error(value.NamePlace, $"{type.Name} can't be put on a node: it is {(type.IsAbstract ? "abstract" : "without a public constructor that takes nothing")}");
        else if (value.Kind != ContentKind.Object)
            reading.Error(value, $"{type.Name} wants {{...}}, not {value}");
        else
            part.Pieces.Add(new(type, blank < 0 ? "" : member[(blank + 1)..].Trim(), value));
    }

    void PlanPieces(Part part)
    {
        present = part;
        reading.Context = ContextOf(part);
        foreach (Piece piece in part.Pieces)
            piece.Fill = Binder.Members(piece.Value, piece.Type, reading, _ => false, out _);
        foreach (Part child in part.Children)
            PlanPieces(child);
    }

    Action<Node> PlacementOf(ContentValue value)
    {
        Vector2 at = Own<Vector2>(value, "at") + Own<Vector2>(value, "step") * value.Copy;
        Vector2 size = Own<Vector2>(value, "size"), pivot = Own(value, "pivot", new Vector2(0.5f));
        (Vector2 min, Vector2 max) = AnchorsOf(value["anchors"]);
        Vector3 scale = Own(value, "scale", Vector3.One);
        if (value["scale"]?.Items.Count == 2)
            scale.Z = 1;
        float turn = Own<float>(value, "turn"), z = Own<float>(value, "z");
        bool active = Own(value, "active", true);
        string tag = Own(value, "tag", ""), layer = Own(value, "layer", "");
        Vector4? offsets = value["offsets"] == null ? null : Own<Vector4>(value, "offsets");
        if (offsets != null && (value["at"] ?? value["size"]) is { } other)
            reading.Error(other.NamePlace, "\"offsets\" stands in place of \"at\" and \"size\"; remove one of them");

        return node =>
        {
            (node.AnchorMin, node.AnchorMax, node.Pivot) = (min, max, pivot);
            node.OffsetMin = offsets is { } low ? new(low.X, low.Y) : at - size * pivot;
            node.OffsetMax = offsets is { } high ? new(high.Z, high.W) : at + size * (Vector2.One - pivot);
            (node.Scale, node.Turn, node.Active, node.Tag, node.Layer) = (scale, turn, active, tag, layer);
            if (z != 0)
                node.LocalPosition = node.LocalPosition with { Z = z };
        };
    }

    T Own<T>(ContentValue node, string member, T other = default!)
    {
        if (node[member] is not { } value)
            return other;
        return reading.PlanFor(value, typeof(T), $"\"{member}\"").Make() is T made ? made : other;
    }

    (Vector2, Vector2) AnchorsOf(ContentValue? value)
    {
        Vector2 middle = new(0.5f);
        if (value == null)
            return (middle, middle);
        if (value.Kind != ContentKind.Text)
        {
            Vector4 box = reading.PlanFor(value, typeof(Vector4), "\"anchors\"").Make() is Vector4 made ? made : new(0.5f);
            return (new(box.X, box.Y), new(box.Z, box.W));
        }
        if (value.Text == "fill")
            return (Vector2.Zero, Vector2.One);
        foreach (string word in value.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            switch (word)
            {
                case "left": middle.X = 0; break;
                case "right": middle.X = 1; break;
                case "bottom": middle.Y = 0; break;
                case "top": middle.Y = 1; break;
                case "center" or "centre" or "middle": break;
                default:
                    reading.Error(value, $"\"anchors\" are \"fill\", words such as \"top left\" or [minX, minY, maxX, maxY], not {value}");
                    return (middle, middle);
            }
        }
        return (middle, middle);
    }

    // ---- making ----

    Node Make(Part part, Node? above)
    {
        Node node = new(part.Name, Game.Current, dormant: true);
        if (above != null)
            node.Attach(above);
        part.Place(node);
        part.Made = node;
        foreach (Piece piece in part.Pieces)
        {
            try
            {
                piece.Made = node.Add(piece.Type);
            }
            catch (Exception e)
            {
                reading.Error(piece.Value.NamePlace, $"{ContextOf(part)}{piece.Type.Name} can't be made: {(e.InnerException ?? e).Message}");
            }
        }
        foreach (Part child in part.Children)
            Make(child, node);
        return node;
    }

    static void FillAll(Part part)
    {
        foreach (Piece piece in part.Pieces)
        {
            if (piece.Made != null)
                piece.Fill(piece.Made);
        }
        foreach (Part child in part.Children)
            FillAll(child);
    }

    /// <summary>Asks the components whether what they were given fits together.</summary>
    void CheckAll(Part part)
    {
        reading.Context = ContextOf(part);
        foreach (Piece piece in part.Pieces)
        {
            if (piece.Made is not IChecked careful)
                continue;
            foreach (ContentFault fault in careful.Faults())
            {
                ContentValue? member = piece.Value.Members.FirstOrDefault(member => member.Key.Equals(fault.Member, StringComparison.OrdinalIgnoreCase)).Value;
                reading.Error(member ?? piece.Value, fault.Message, fault.Known);
            }
        }
        foreach (Part child in part.Children)
            CheckAll(child);
    }

    // ---- references ----

    /// <summary>"#Path/To/Node", "#Path:label" or "#Path:Class"; "#" starts at the top of the file in which it is written.</summary>
    public Plan Reference(ContentValue value, Type type)
    {
        if (Find(value, value.Text[1..], out string selector) is not { } part)
            return Engine.Plan.Nothing;
        if (selector == "" && type.IsAssignableFrom(typeof(Node)))
            return new(() => part.Made);
        if (PieceOf(part, type, selector) is { } piece)
            return new(() => piece.Made);
        string wanted = selector == "" ? Binder.Name(type) : selector;
        reading.Error(value, $"{Named(part)} has no {wanted}{Has(part)}");
        return Engine.Plan.Nothing;
    }

    /// <summary>All nodes that a path with * leads to, in tree order, or their components.</summary>
    public IEnumerable<Plan> References(ContentValue value, Type type)
    {
        (string path, string selector) = Split(value.Text[1..]);
        List<Part> found = [StartOf(value)];
        foreach (string name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            found = [.. found.SelectMany(part => part.Children).Where(child => Matches(child.Name, name))];

        List<Plan> plans = [];
        foreach (Part part in found)
        {
            if (selector == "" && type.IsAssignableFrom(typeof(Node)))
                plans.Add(new(() => part.Made));
            else if (PieceOf(part, type, selector) is { } piece)
                plans.Add(new(() => piece.Made));
        }
        if (plans.Count == 0)
            reading.Error(value, found.Count == 0 ? $"no node fits \"{value.Text}\"" : $"none of the {found.Count} nodes of \"{value.Text}\" has a {(selector == "" ? Binder.Name(type) : selector)}");
        return plans;
    }

    static bool Matches(string name, string pattern)
    {
        string[] parts = pattern.Split('*');
        if (parts.Length == 1)
            return name == pattern;
        int at = parts[0].Length;
        if (!name.StartsWith(parts[0], StringComparison.Ordinal) || !name.EndsWith(parts[^1], StringComparison.Ordinal) || name.Length < at + parts[^1].Length)
            return false;
        foreach (string part in parts[1..^1])
        {
            at = name.IndexOf(part, at, StringComparison.Ordinal);
            if (at < 0 || (at += part.Length) > name.Length - parts[^1].Length)
                return false;
        }
        return true;
    }

    static (string Path, string Selector) Split(string text)
    {
        int colon = text.LastIndexOf(':');
        return colon < 0 ? (text, "") : (text[..colon], text[(colon + 1)..]);
    }

    Part StartOf(ContentValue value) => value.Origin is { } use && roots.TryGetValue(use, out Part? part) ? part : present;

    Part? Find(ContentValue value, string text, out string selector)
    {
        (string path, selector) = Split(text);
        Part part = StartOf(value);
        foreach (string name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            if (part.Children.Find(child => child.Name == name) is not { } child)
            {
                string hint = Nearest.Hint(name, part.Children.Select(child => child.Name));
                reading.Error(value, $"\"{value.Text}\" leads nowhere: {Named(part)} has no child \"{name}\"{hint}");
                return null;
            }
            part = child;
        }
        return part;
    }

    static string Named(Part part) => part.Above == null ? "the topmost node" : $"\"{part.Path}\"";

    static string Has(Part part) => part.Pieces.Count == 0 ? "; it has no components" : $"; it has {string.Join(", ", part.Pieces.Select(piece => piece.Type.Name))}";

    static Piece? PieceOf(Part part, Type type, string selector) =>
        part.Pieces.Find(piece => type.IsAssignableFrom(piece.Type) && (selector == "" || piece.Label == selector || IsA(piece.Type, selector)));

    static bool IsA(Type? type, string name)
    {
        for (; type != null; type = type.BaseType)
        {
            if (type.Name == name)
                return true;
        }
        return false;
    }

    /// <summary>What a call may go to: the node and its components, or the one that the path picks.</summary>
    public List<(Type Type, Func<object?> Made)>? Targets(ContentValue value, string text)
    {
        if (Find(value, text, out string selector) is not { } part)
            return null;
        if (selector != "" && PieceOf(part, typeof(Component), selector) == null)
        {
            reading.Error(value, $"{Named(part)} has no {selector}{Has(part)}");
            return null;
        }
        List<(Type, Func<object?>)> targets = [];
        foreach (Piece piece in part.Pieces.Where(piece => selector == "" || piece.Label == selector || IsA(piece.Type, selector)))
            targets.Add((piece.Type, () => piece.Made));
        if (selector == "")
            targets.Add((typeof(Node), () => part.Made));
        return targets;
    }
}
