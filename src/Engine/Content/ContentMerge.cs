using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// Turns a written file into values: puts arguments in, makes the members that "repeat", and lays a file over
/// the one that it starts "from". Knows no types, so templates, graphs, skeletons and settings share the rules.
/// </summary>
sealed partial class ContentMerge(Func<string, ContentText?> read, Func<string, string?> nearestFile)
{
    const int MostValues = 1_000_000, MostRepeats = 10_000;

    readonly Stack<string> open = new();
    int made;

    public List<ContentError> Errors { get; } = [];

    /// <summary>The texts that the value was merged from.</summary>
    public HashSet<string> Files { get; } = [];

    /// <summary>The merged value of an address, or null when its file is missing or broken.</summary>
    public ContentValue? Load(Address address)
    {
        ContentText? text = read(address.File);
        if (text == null)
            return null;
        Files.Add(address.File);
        foreach ((int at, string error) in text.Errors)
            Errors.Add(new ContentError(text, at, error));
        if (text.Root == null)
            return null;

        open.Push(address.Key);
        Names names = new(null, address.Arguments);
        ContentScope scope = new(text, address);
        ContentValue value = Value(text.Root, scope, names);
        value.Roots.Add(scope);
        open.Pop();

        foreach (string argument in address.Arguments.Keys)
            if (!names.Used.Contains(argument))
                scope.Unused.Add(argument);
        return value;
    }

    ContentValue Value(Written written, ContentScope scope, Names names)
    {
        if (++made > MostValues)
            throw new ContentException($"more than {MostValues} values come together here", scope.File, written.At);

        ContentValue value = new(written.Kind, scope, written.At) { Text = written.Text };
        switch (written.Kind)
        {
            case ContentKind.Text:
                PutIn(value, scope, names);
                break;
            case ContentKind.List:
                foreach (Written item in written.Items)
                    value.AddItem(Value(item, scope, names));
                break;
            case ContentKind.Object:
                return Object(written, value, scope, names);
        }
        return value;
    }

    ContentValue Object(Written written, ContentValue value, ContentScope scope, Names names)
    {
        ContentValue? start = null;
        foreach (WrittenMember member in written.Members)
        {
            if (member is { Name: "from", Value.Kind: ContentKind.Text })
                start = From(Value(member.Value, scope, names), scope);
            else if (Repeat(member, scope, names) is { } repeat)
                AddRepeated(value, member, repeat, scope, names);
            else
                Add(value, member, member.Name, Value(member.Value, scope, names), scope, names);
        }
        return start == null ? value.WithoutNulls() : Merge(start, value);
    }

    ContentValue? From(ContentValue address, ContentScope scope)
    {
        if (address.Fault != null)
        {
            Errors.Add(new ContentError(address, address.Fault));
            return null;
        }

        Address from = Address.Parse(address.Text);
        if (open.Contains(from.Key))
        {
            string circle = string.Join(" -> ", open.TakeWhile(key => key != from.Key).Append(from.Key).Reverse().Append(from.Key).Select(key => $"\"{key}\""));
            Errors.Add(new ContentError(address, $"\"from\" goes in a circle: {circle}"));
            return null;
        }

        int known = Errors.Count;
        ContentValue? start = Load(from);
        if (start == null && Errors.Count == known)
            Errors.Add(new ContentError(address, $"there is no file \"{from.File}\"{Nearest.Hint(nearestFile(from.File))}"));
        foreach (string unused in start?.Roots[0].Unused ?? [])
            Errors.Add(new ContentError(address, $"\"{from.Path}\" has no argument \"{unused}\""));
        return start;
    }

    void Add(ContentValue to, WrittenMember member, string name, ContentValue value, ContentScope scope, Names names)
    {
        if (name.Contains("${"))
        {
            ContentValue text = new(ContentKind.Text, scope, member.At) { Text = name };
            PutIn(text, scope, names);
            if (text.Fault != null)
                Errors.Add(new ContentError(text, text.Fault));
            name = text.Text;
        }
        if (!to.AddMember(new ContentMember(name, value, scope.File, member.At)))
            Errors.Add(new ContentError(scope.File, member.At, $"\"{name}\" is here twice"));
    }

    sealed record Loop(string Name, int First, int Count);

    /// <summary>"repeat" is a rule only in a member whose name counts; elsewhere it is a field like any other.</summary>
    Loop? Repeat(WrittenMember member, ContentScope scope, Names names)
    {
        Written? rule = member.Value.Members.Find(inner => inner.Name == "repeat").Value;
        if (rule is not { Kind: ContentKind.List, Items: [{ Kind: ContentKind.Text } name, _, ..] })
            return null;

        List<int> numbers = [];
        foreach (Written item in rule.Items.Skip(1))
            if (int.TryParse(Value(item, scope, names).Text, out int number))
                numbers.Add(number);
        if (numbers.Count != rule.Items.Count - 1 || numbers.Count > 2 || numbers[^1] is < 0 or > MostRepeats)
            Errors.Add(new ContentError(scope.File, rule.At, "\"repeat\" wants a name and how many, [\"i\", 5], or a name, the first number and how many, [\"i\", 1, 5]"));
        else if (!member.Name.Contains("${" + name.Text + "}"))
            Errors.Add(new ContentError(scope.File, member.At, $"\"{member.Name}\" repeats, but has no ${{{name.Text}}} in its name"));
        else
            return new Loop(name.Text, numbers.Count == 2 ? numbers[0] : 0, numbers[^1]);
        return new Loop(name.Text, 0, 0);
    }

    void AddRepeated(ContentValue to, WrittenMember member, Loop loop, ContentScope scope, Names names)
    {
        Written once = new(ContentKind.Object, member.Value.At)
            { Members = member.Value.Members.FindAll(inner => inner.Name is not "repeat") };
        for (int i = 0; i < loop.Count; i++)
        {
            Dictionary<string, string> counter = new() { [loop.Name] = (loop.First + i).ToString() };
            Names inner = new(names, counter);
            ContentValue value = Value(once, scope, inner);
            value.Copy = i;
            Add(to, member, member.Name, value, scope, inner);
        }
    }

    /// <summary>Objects member by member, everything else replaced, null removes.</summary>
    static ContentValue Merge(ContentValue under, ContentValue over)
    {
        if (under.Kind != ContentKind.Object || over.Kind != ContentKind.Object)
            return over;

        ContentValue merged = new(ContentKind.Object, over.Scope, over.At) { Copy = over.Copy };
        merged.Roots.AddRange(under.Roots);
        merged.Roots.AddRange(over.Roots);
        foreach (ContentMember member in under.Members)
        {
            if (over.Member(member.Name) is not { } other)
                merged.AddMember(member);
            else if (other.Value.Kind != ContentKind.Null)
                merged.AddMember(other with { Value = Merge(member.Value, other.Value) });
        }
        foreach (ContentMember member in over.Members)
            if (member.Value.Kind != ContentKind.Null && under.Member(member.Name) == null)
                merged.AddMember(member);
        return merged;
    }

    [GeneratedRegex(@"\$\{([^}:]*)(:([^}]*))?\}")]
    private static partial Regex Argument { get; }

    [GeneratedRegex(@"^(-?(0|[1-9][0-9]*)(\.[0-9]+)?([eE][+-]?[0-9]+)?)$")]
    private static partial Regex PlainNumber { get; }

    static void PutIn(ContentValue value, ContentScope scope, Names names)
    {
        string text = value.Text;
        if (!text.Contains("${"))
            return;

        value.Text = Argument.Replace(text, match =>
        {
            string name = match.Groups[1].Value;
            string? found = names.Find(name) ?? (match.Groups[2].Success ? match.Groups[3].Value : null);
            if (found == null)
                value.Fault ??= $"argument \"{name}\" of \"{scope.Address.Path}\" is missing and has no default";
            // An argument handed on inside an address stays one argument there.
            bool handedOn = match.Index > 0 && text[match.Index - 1] == '=' && text.IndexOf('?') is >= 0 and int mark && mark < match.Index;
            return handedOn ? Address.Escape(found ?? "") : found ?? "";
        });

        if (Argument.Match(text).Length == text.Length)
        {
            // Nothing but one argument: it takes the argument's own kind.
            value.IsArgument = true;
            if (PlainNumber.IsMatch(value.Text))
                value.Kind = ContentKind.Number;
            else if (value.Text is "true" or "false")
                value.Kind = ContentKind.Bool;
        }
    }

    /// <summary>What ${name} may stand for: the arguments of the address and the counters of "repeat".</summary>
    sealed class Names(Names? outer, IReadOnlyDictionary<string, string> values)
    {
        public HashSet<string> Used { get; } = [];

        public string? Find(string name)
        {
            if (!values.TryGetValue(name, out string? value))
                return outer?.Find(name);
            Used.Add(name);
            return value;
        }
    }
}
