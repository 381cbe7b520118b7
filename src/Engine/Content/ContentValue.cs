using System.Text;

namespace Engine;

public enum ContentKind { Null, Bool, Number, Text, List, Object }

/// <summary>Where a value stands: file (an address with its ending), line and column from 1.</summary>
public readonly record struct ContentPlace(string File, int Line, int Column)
{
    public override string ToString() => $"{File}({Line},{Column})";
}

/// <summary>
/// One value of a content file after arguments, "from" and "repeat" were worked in.
/// It still knows the place where it was written.
/// </summary>
public sealed class ContentValue
{
    public ContentKind Kind { get; internal set; }
    public ContentPlace Place { get; internal set; }

    /// <summary>The text; of a number its digits, so that 64-bit integers stay exact.</summary>
    public string Text { get; internal set; } = "";
    public bool IsTrue => Kind == ContentKind.Bool && Text == "true";

    // Most values are single texts and numbers: nothing is made for them that stays empty.
    public List<ContentValue> Items { get => field ??= []; internal set; }

    /// <summary>In written order.</summary>
    public OrderedDictionary<string, ContentValue> Members { get => field ??= []; internal set; }

    public ContentValue? this[string member] => Members.GetValueOrDefault(member);

    /// <summary>Where the name of the member stands whose value this is.</summary>
    internal ContentPlace NamePlace { get; set; }

    /// <summary>The file that it is written in, as loaded for this place: what "#" starts from.</summary>
    internal FileUse? Origin { get; set; }

    /// <summary>The uses of files whose topmost object this is.</summary>
    internal List<FileUse> Roots { get => field ??= []; set; }

    /// <summary>Text that is nothing but one argument: a number there may also stand for a text.</summary>
    internal bool IsArgument { get; set; }

    /// <summary>What is wrong with the value itself, reported where it is used.</summary>
    internal string? Fault { get; set; }

    /// <summary>Which of the copies made by "repeat", from 0.</summary>
    internal int Copy { get; set; }

    internal bool IsReference => Kind == ContentKind.Text && Text.StartsWith('#');

    /// <summary>The same text for the same value, wherever it is written.</summary>
    internal void Spell(StringBuilder into)
    {
        into.Append($"{Kind} {Text.Length} {Items.Count} {Members.Count} {Text}\n");
        foreach (ContentValue item in Items)
            item.Spell(into);
        foreach (var (name, value) in Members)
        {
            into.Append(name).Append('\n');
            value.Spell(into);
        }
    }

    public override string ToString() => Kind switch
    {
        ContentKind.Object => "{...}",
        ContentKind.List => "[...]",
        ContentKind.Text => $"\"{Text}\"",
        ContentKind.Null => "null",
        _ => Text,
    };
}

/// <summary>A file at one of the places where it is used: two buttons made "from" one file are two uses.</summary>
internal sealed class FileUse(Address address)
{
    public Address Address => address;

    /// <summary>Arguments that were given and that the file does not have.</summary>
    public List<string> Unused { get; } = [];
}
