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
    public bool IsTrue { get; internal set; }
    public List<ContentValue> Items { get; internal set; } = [];

    /// <summary>In written order.</summary>
    public OrderedDictionary<string, ContentValue> Members { get; internal set; } = [];

    public ContentValue? this[string member] => Members.GetValueOrDefault(member);
}

/// <summary>Names the class that makes objects of the marked one from content files, where fields alone don't do.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class ReadByAttribute(Type reader) : Attribute
{
    public Type Reader => reader;
}

/// <summary>Has a constructor without parameters; see <see cref="ReadByAttribute"/>.</summary>
public interface IContentReader
{
    /// <summary>On the game's thread, when everything that <see cref="ContentReading.Asset"/> was asked for in <see cref="Prepare"/> is there.</summary>
    object? Read(ContentValue value, ContentReading reading);

    /// <summary>On a worker thread, first: heavy work, and asking for the assets that the value needs.</summary>
    void Prepare(ContentValue value, ContentReading reading) { }
}

/// <summary>The reading of one file: binds values to types, hands out assets, gathers errors.</summary>
public sealed class ContentReading
{
    /// <summary>The address of the file with its arguments.</summary>
    public string Address => throw new NotImplementedException();

    /// <summary>Turns a value into an object of the type, or reports why it can't and gives null.</summary>
    public object? Bind(ContentValue value, Type type) => throw new NotImplementedException();
    public T? Bind<T>(ContentValue value) => (T?)Bind(value, typeof(T));

    /// <summary>An asset named by a value. In <see cref="IContentReader.Prepare"/> it starts loading and gives null.</summary>
    public T? Asset<T>(ContentValue address) where T : class => throw new NotImplementedException();

    /// <param name="known">Names that exist; the message proposes the nearest one to the value's text.</param>
    public void Error(ContentValue at, string message, IEnumerable<string>? known = null) => throw new NotImplementedException();
    public void Warning(ContentValue at, string message) => throw new NotImplementedException();
}

/// <summary>A field without which its class can't work: a content file that leaves it empty is reported.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NeededAttribute : Attribute;
