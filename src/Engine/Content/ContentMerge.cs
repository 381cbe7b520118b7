/*
 * Load reads a parsed file and walks it with Value, which builds a new tree and calls itself for
 * each nested value. On the way PutIn replaces arguments, AddRepeated makes copies of a member,
 * and From calls Load again for the file below, whose result Merge puts under the members written
 * here. One instance gathers Errors, Files and the count of values over all these nested loads.
 * Faults of structure go to Errors, while a missing argument in a text stays on the value as its
 * Fault, for whoever uses it.
 */
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// Turns a written file into values: puts arguments in, makes the members that "repeat", and lays a file over
/// the one that it starts "from". Knows no types, so templates, graphs, skeletons and settings share the rules.
/// </summary>
sealed partial class ContentMerge(ContentFiles files)
{
    /// <summary>
    /// MostValues holds for all files of one instance together, as made is not set back between
    /// loads; MostRepeats holds for a single "repeat".
    /// </summary>
    const int MostValues = 1_000_000, MostRepeats = 10_000;

    /// <summary>
    /// Keys of the addresses being loaded, outermost first; From looks here for circles.
    /// </summary>
    readonly List<string> open = [];
    int made;
    /// <summary>
    /// Set by the first null that Value meets, so that trees without any are spared the walk of
    /// DropNulls.
    /// </summary>
    bool hasNulls;

    public List<ContentError> Errors { get; } = [];

    /// <summary>All files that the value comes from.</summary>
    public HashSet<string> Files { get; } = [];

    /// <summary>The merged value of an address, or null when its file is missing or broken.</summary>
    public ContentValue? Load(Address address)
    {
        // A missing file gives null and adds no error, which is how From tells it from a broken
        // one.
        if (files.Text(address.File) is not { } text)
            return null;
        Files.Add(address.File);
        Errors.AddRange(text.Errors);
        if (text.Root == null)
            return null;

        open.Add(address.Key);
        FileUse use = new(address);
        // No outer names: a file sees only the arguments in its own address, not those of the file
        // that starts from it.
        Names names = new(null, address.Arguments);
        ContentValue value = Value(text.Root, new Place(text, use, names));
        if (hasNulls)
            DropNulls(value);
        // The file's own use goes last, after those it starts from. From and ContentCheck rely on
        // finding it at Roots[^1].
        value.Roots = [.. value.Roots, use];
        // Known only after Value has looked up all names. From turns these into errors at the
        // place of the "from".
        use.Unused.AddRange(address.Arguments.Keys.Where(name => !names.Used.Contains(name)));
        open.RemoveAt(open.Count - 1);
        return value;
    }

    readonly record struct Place(ContentText Text, FileUse Use, Names Names)
    {
        public ContentPlace At(int at) => Text.Place(at);
    }

    ContentValue Value(Written written, Place place)
    {
        if (++made > MostValues)
            throw new InvalidDataException($"{place.At(written.At)}: error: more than {MostValues} values come together here");

        ContentValue value = new() { Kind = written.Kind, Place = place.At(written.At), Origin = place.Use, Text = written.Text };
        switch (written.Kind)
        {
            case ContentKind.Text:
                PutIn(value, place);
                return value;
            case ContentKind.List:
                foreach (Written item in written.Items)
                    value.Items.Add(Value(item, place));
                return value;
            case ContentKind.Object:
                // Merged after the loop, so "from" works at any position among the members. Its
                // text goes through Value first and may itself hold arguments. A "from" that is no
                // text is an ordinary member.
                ContentValue? start = null;
                foreach (WrittenMember member in written.Members)
                {
                    if (member is { Name: "from", Value.Kind: ContentKind.Text })
                        start = From(Value(member.Value, place));
                    else if (Repeat(member, place) is { } loop)
                        AddRepeated(value, member, loop, place);
                    else
                        Add(value, member, Value(member.Value, place), place);
                }
                return Merge(start, value);
            default:
                hasNulls |= written.Kind == ContentKind.Null;
                return value;
        }
    }

    /// <summary>What was to be removed is gone by now, or never was there.</summary>
    static void DropNulls(ContentValue value)
    {
        // Backwards, because RemoveAt moves the later members down. A null that is an item of a
        // list stays, so the other items keep their positions.
        for (int i = value.Members.Count - 1; i >= 0; i--)
        {
            ContentValue member = value.Members.GetAt(i).Value;
            if (member.Kind == ContentKind.Null)
                value.Members.RemoveAt(i);
            else if (member.Kind is ContentKind.Object or ContentKind.List)
                DropNulls(member);
        }
        value.Items.ForEach(DropNulls);
    }

    /// <summary>
    /// Gives the value to lie under the object, or null after a circle or a missing file, and then
    /// the object stands alone. A faulty address gives an empty object instead, since Merge takes
    /// the Fault over only from an object.
    /// </summary>
    ContentValue? From(ContentValue from)
    {
        // Said when the value is used: a file that needs arguments is no fault by itself.
        if (from.Fault != null)
            return new() { Kind = ContentKind.Object, Place = from.Place, Fault = from.Fault };

        Address address = Address.Parse(from.Text);
        // If "a" starts from "b" and "b" from "a", open is [a, b] when "a" comes up again, and the
        // message reads "a -> b -> a".
        int outer = open.IndexOf(address.Key);
        if (outer >= 0)
        {
            Errors.Add(new(from.Place, $"\"from\" goes in a circle: {string.Join(" -> ", open.Skip(outer).Append(address.Key))}"));
            return null;
        }

        // If Load returns null and the count has not grown, nothing was said yet and the file is
        // missing.
        int known = Errors.Count;
        ContentValue? start = Load(address);
        if (start == null && Errors.Count == known)
            Errors.Add(new(from.Place, files.Missing(address)));
        foreach (string unused in start?.Roots[^1].Unused ?? [])
            Errors.Add(new(from.Place, $"\"{address.Path}\" has no argument \"{unused}\""));
        return start;
    }

    void Add(ContentValue to, WrittenMember member, ContentValue value, Place place)
    {
        string name = member.Name;
        // Names take arguments too; with i = 2, "slot${i}" becomes "slot2". The test for
        // duplicates has to follow, as two written names may become the same. The first one stays.
        if (name.Contains("${"))
        {
            ContentValue text = new() { Kind = ContentKind.Text, Text = name };
            PutIn(text, place);
            if (text.Fault != null)
                Errors.Add(new(place.At(member.At), text.Fault));
            name = text.Text;
        }
        value.NamePlace = place.At(member.At);
        if (!to.Members.TryAdd(name, value))
            Errors.Add(new(value.NamePlace, $"\"{name}\" is here twice"));
    }

    readonly record struct Loop(string Name, int First, int Count);

    /// <summary>"repeat" is a rule where it is a list that begins with a name; elsewhere a field may be called so.</summary>
    Loop? Repeat(WrittenMember member, Place place)
    {
        Written? rule = member.Value.Members.Find(inner => inner.Name == "repeat").Value;
        if (rule is not { Kind: ContentKind.List, Items: [{ Kind: ContentKind.Text } name, ..] })
            return null;

        List<int> numbers = [];
        // Each number goes through Value, so a count may be an argument such as "${n}". What does
        // not parse is left out, and the comparison of counts below notices it.
        foreach (Written item in rule.Items.Skip(1))
            if (int.TryParse(Value(item, place).Text, out int number))
                numbers.Add(number);
        // ["i", 5] counts from 0 to 4, ["i", 1, 5] from 1 to 5: the last number is how many, not
        // where to stop. The name must hold the counter, or all copies would be called the same.
        if (numbers.Count != rule.Items.Count - 1 || numbers.Count is 0 or > 2 || numbers[^1] is < 0 or > MostRepeats)
            Errors.Add(new(place.At(rule.At), "\"repeat\" wants a name and how many, [\"i\", 5], or a name, the first number and how many, [\"i\", 1, 5]"));
        else if (!member.Name.Contains("${" + name.Text + "}"))
            Errors.Add(new(place.At(member.At), $"\"{member.Name}\" repeats, but its name lacks ${{{name.Text}}}"));
        else
            return new Loop(name.Text, numbers.Count == 2 ? numbers[0] : 0, numbers[^1]);
        // After an error the loop runs zero times. Null would make the caller add the member as an
        // ordinary one.
        return new Loop(name.Text, 0, 0);
    }

    void AddRepeated(ContentValue to, WrittenMember member, Loop loop, Place place)
    {
        // The rule itself is left out, or each copy would get a member "repeat".
        Written once = new(ContentKind.Object, member.Value.At) { Members = member.Value.Members.FindAll(inner => inner.Name != "repeat") };
        for (int i = 0; i < loop.Count; i++)
        {
            // The counter's names lie inside the outer ones, so arguments and the counters of
            // enclosing loops still work. Copy counts from 0 whatever the first number is: ["i",
            // 1, 3] gives the names 1, 2, 3 and the copies 0, 1, 2.
            Place inner = place with { Names = new(place.Names, new Dictionary<string, string> { [loop.Name] = $"{loop.First + i}" }) };
            ContentValue value = Value(once, inner);
            value.Copy = i;
            Add(to, member, value, inner);
        }
    }

    /// <summary>Objects member by member, everything else replaced, null removes.</summary>
    static ContentValue Merge(ContentValue? under, ContentValue over)
    {
        // Also the way out when there is no "from". Lists are replaced whole, not joined.
        if (under?.Kind != ContentKind.Object || over.Kind != ContentKind.Object)
            return over;

        ContentValue merged = new()
        {
            Kind = ContentKind.Object, Place = over.Place, NamePlace = over.NamePlace, Origin = over.Origin, Copy = over.Copy,
            Roots = [.. under.Roots, .. over.Roots], Fault = under.Fault ?? over.Fault,
        };
        // The lower file's members keep their order and new ones follow: { a: 1, b: 2 } under { b:
        // null, c: 3 } gives { a: 1, c: 3 }.
        foreach ((string name, ContentValue value) in under.Members)
        {
            if (over[name] is not { } other)
                merged.Members.Add(name, value);
            else if (other.Kind != ContentKind.Null)
                merged.Members.Add(name, Merge(value, other));
        }
        foreach ((string name, ContentValue value) in over.Members)
            if (value.Kind != ContentKind.Null && under[name] == null)
                merged.Members.Add(name, value);
        return merged;
    }

    /// <summary>
    /// The first group is the name, the second the default. "${a:}" has an empty default, which
    /// differs from having none; a default cannot contain "}".
    /// </summary>
    [GeneratedRegex(@"\$\{([^}:]*)(?::([^}]*))?\}")]
    private static partial Regex Argument { get; }

    /// <summary>
    /// Numbers as JSON writes them: "-1.5e3" fits, while "007" and "+5" stay text.
    /// </summary>
    [GeneratedRegex(@"^-?(0|[1-9][0-9]*)(\.[0-9]+)?([eE][+-]?[0-9]+)?$")]
    private static partial Regex PlainNumber { get; }

    static void PutIn(ContentValue value, Place place)
    {
        string text = value.Text;
        if (!text.Contains("${"))
            return;

        string path = place.Use.Address.Path;
        value.Text = PutIn(text, place.Names.Find, missing => value.Fault ??= $"argument \"{missing}\" of \"{path}\" is missing and has no default");
        // With n = 5, "${n}" turns into a number, but "x${n}" stays text.
        if (Argument.Match(text).Length != text.Length)
            return;

        // Nothing but one argument: it takes the argument's own kind.
        value.IsArgument = true;
        if (PlainNumber.IsMatch(value.Text))
            value.Kind = ContentKind.Number;
        else if (value.Text is "true" or "false")
            value.Kind = ContentKind.Bool;
    }

    /// <summary>Puts values in for ${name} and ${name:default}.</summary>
    public static string PutIn(string text, Func<string, string?> find, Action<string> missing) => Argument.Replace(text, match =>
    {
        // In "card?title=${name}" the argument follows a "=" after a "?", so its value is escaped;
        // otherwise a "&" in it could begin another argument.
        string? found = find(match.Groups[1].Value) ?? (match.Groups[2].Success ? match.Groups[2].Value : null);
        if (found == null)
            missing(match.Groups[1].Value);
        // An argument that is handed on inside an address stays one argument there.
        bool isHandedOn = match.Index > 0 && text[match.Index - 1] == '=' && text.AsSpan(0, match.Index).Contains('?');
        return isHandedOn ? Address.Escape(found ?? "") : found ?? "";
    });

    /// <summary>What ${name} may stand for: the arguments of the address and the counters of "repeat".</summary>
    sealed class Names(Names? outer, IReadOnlyDictionary<string, string> values)
    {
        /// <summary>
        /// Marked only where a name was found, so an argument that is hidden by a counter of the
        /// same name still counts as unused.
        /// </summary>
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
