/*
 * Holds the plan of a template and resolves the "#..." paths in its values against it.
 * TemplatePart and TemplatePiece form the planned tree; TemplateReferences walks it by child names
 * and then picks a node or component by an optional selector. Lookups happen while only the plan
 * exists, so they return functions that read Made later, once the tree is built. A path that leads
 * nowhere is reported to the reading at once. Add has to register the nodes, and Present has to be
 * set, before paths are resolved.
 */
namespace Engine;

/// <summary>A node as planned, and as made.</summary>
sealed class TemplatePart(string name, TemplatePart? above)
{
    public string Name => name;
    public TemplatePart? Above => above;
    public List<TemplatePart> Children { get; } = [];
    public List<TemplatePiece> Pieces { get; } = [];
    public Action<Node> Place { get; set; } = _ => { };
    /// <summary>
    /// Null until the node is made; references read it late for that reason.
    /// </summary>
    public Node? Made { get; set; }
    /// <summary>
    /// The topmost name is left out: the root has "", its child "Body", and a child of that
    /// "Body/Arm". These are the same paths that references use.
    /// </summary>
    public string Path { get; } = above == null ? "" : above.Path == "" ? name : $"{above.Path}/{name}";

    /// <summary>Stands before messages about it.</summary>
    public string Context => field ??= above == null ? "" : Path + ": ";
}

/// <summary>A component as planned, and as made.</summary>
sealed class TemplatePiece(Type type, string label, ContentValue value)
{
    public Type Type => type;
    public string Label => label;
    public ContentValue Value => value;
    /// <summary>
    /// Does nothing until the members are bound.
    /// </summary>
    public Action<object> Fill { get; set; } = _ => { };
    public Component? Made { get; set; }
}

/// <summary>Finds the nodes and components of a template that its values name.</summary>
sealed class TemplateReferences(ContentReading reading)
{
    /// <summary>
    /// Where a written file begins in the tree, so that a path in it starts at its own top even
    /// when the file is used inside another template.
    /// </summary>
    readonly Dictionary<FileUse, TemplatePart> roots = [];

    /// <summary>The node whose members are being read.</summary>
    public TemplatePart Present { get; set; } = null!;

    public void Add(ContentValue value, TemplatePart part)
    {
        foreach (FileUse use in value.Roots)
            roots[use] = part;
    }

    /// <summary>"#Path/To/Node", "#Path:label" or "#Path:Class"; "#" starts at the top of the file in which it is written.</summary>
    public Plan One(ContentValue value, Type type)
    {
        // Find has already reported a failure, so nothing is added here.
        if (Find(value, value.Text[1..], out string selector) is not { } part)
            return Plan.Nothing;
        // Without a selector, a type that can hold a Node gets the node itself; otherwise the
        // first component that fits is taken. The function reads Made when it is called, not now.
        if (selector == "" && type.IsAssignableFrom(typeof(Node)))
            return new(() => part.Made);
        if (PieceOf(part, type, selector) is { } piece)
            return new(() => piece.Made);
        string wanted = selector == "" ? Binder.Name(type) : selector;
        reading.Error(value, $"{Named(part)} has no {wanted}{Has(part)}");
        return Plan.Nothing;
    }

    /// <summary>All nodes that a path with * leads to, in tree order, or their components.</summary>
    public IEnumerable<Plan> All(ContentValue value, Type type)
    {
        (string path, string selector) = Split(value.Text[1..]);
        List<TemplatePart> found = [StartOf(value)];
        foreach (string name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            found = [.. found.SelectMany(part => part.Children).Where(child => Matches(child.Name, name))];

        // Nodes without a fitting component are passed over; it is an error only if nothing at all
        // remains.
        List<Plan> plans = [];
        foreach (TemplatePart part in found)
        {
            if (selector == "" && type.IsAssignableFrom(typeof(Node)))
                plans.Add(new(() => part.Made));
            else if (PieceOf(part, type, selector) is { } piece)
                plans.Add(new(() => piece.Made));
        }
        if (plans.Count == 0)
            reading.Error(value, found.Count == 0
                ? $"no node fits \"{value.Text}\""
                : $"none of the {found.Count} nodes of \"{value.Text}\" has a {(selector == "" ? Binder.Name(type) : selector)}");
        return plans;
    }

    /// <summary>
    /// A * stands for any run of letters, also an empty one; case counts. Without a * the name must
    /// be equal.
    /// </summary>
    static bool Matches(string name, string pattern)
    {
        string[] parts = pattern.Split('*');
        if (parts.Length == 1)
            return name == pattern;
        int at = parts[0].Length;
        // The length check keeps start and end from sharing letters: "ab*ba" doesn't fit "aba",
        // since 3 is less than 2 + 2.
        if (!name.StartsWith(parts[0], StringComparison.Ordinal) || !name.EndsWith(parts[^1], StringComparison.Ordinal) || name.Length < at + parts[^1].Length)
            return false;
        // The middle pieces must follow in order, each taken at its first place, and stop before
        // the end piece. For "a*c*e" and "abcde", the search starts at 1, finds c at 2 and moves
        // to 3, which is within 5 - 1 = 4.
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
        // "Body/Arm:left" gives the path "Body/Arm" and the selector "left". The last colon
        // counts, so a name before it may hold one.
        int colon = text.LastIndexOf(':');
        return colon < 0 ? (text, "") : (text[..colon], text[(colon + 1)..]);
    }

    /// <summary>
    /// Values without an origin, or with one that wasn't registered, start at the node being read.
    /// </summary>
    TemplatePart StartOf(ContentValue value) => value.Origin is { } use && roots.TryGetValue(use, out TemplatePart? part) ? part : Present;

    /// <summary>
    /// Expects the text without its "#". Names must match exactly here, * has no meaning, and an
    /// empty path gives the start itself. On null the error is already reported, while selector is
    /// set in either case.
    /// </summary>
    TemplatePart? Find(ContentValue value, string text, out string selector)
    {
        (string path, selector) = Split(text);
        TemplatePart part = StartOf(value);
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

    static string Named(TemplatePart part) => part.Above == null ? "the topmost node" : $"\"{part.Path}\"";

    static string Has(TemplatePart part) => part.Pieces.Count == 0
        ? "; it has no components"
        : $"; it has {string.Join(", ", part.Pieces.Select(piece => piece.Type.Name))}";

    /// <summary>
    /// The first fitting piece in written order wins. A selector may be a label or the name of the
    /// class or one of its base classes, but the piece must still suit the type.
    /// </summary>
    static TemplatePiece? PieceOf(TemplatePart part, Type type, string selector) =>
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
        // Reported here, so that a selector that picks nothing gives null and not an empty list.
        if (selector != "" && PieceOf(part, typeof(Component), selector) == null)
        {
            reading.Error(value, $"{Named(part)} has no {selector}{Has(part)}");
            return null;
        }
        List<(Type, Func<object?>)> targets = [];
        // A selector can pick several components, for example two of one class, and they are all
        // targets. The node itself comes last, and only without a selector.
        foreach (TemplatePiece piece in part.Pieces.Where(piece => selector == "" || piece.Label == selector || IsA(piece.Type, selector)))
            targets.Add((piece.Type, () => piece.Made));
        if (selector == "")
            targets.Add((typeof(Node), () => part.Made));
        return targets;
    }
}
