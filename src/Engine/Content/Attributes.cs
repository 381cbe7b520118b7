namespace Engine;

/// <summary>Names the class that makes objects of the marked one from content files, where fields alone don't do.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class ReadByAttribute(Type reader) : Attribute
{
    public Type Reader => reader;
}

/// <summary>A field without which its class can't work: a content file that leaves it empty is reported.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NeededAttribute : Attribute;

/// <summary>Marks a map from names to values of any kind: it takes every authored member that the class has no field for.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class OtherMembersAttribute : Attribute;

/// <summary>
/// Makes objects of a class marked with <see cref="ReadByAttribute"/>. Has a constructor without parameters;
/// each value gets a reader of its own, so what <see cref="Prepare"/> finds may be kept in its fields.
/// </summary>
public interface IContentReader
{
    /// <summary>On a worker thread, first: heavy work, and asking for the assets that the value needs.</summary>
    void Prepare(ContentValue value, ContentReading reading) { }

    /// <summary>On the game's thread, when everything is there that <see cref="ContentReading.Asset"/> was asked for.</summary>
    object? Read(ContentValue value, ContentReading reading);
}

/// <summary>A component that can tell whether the values that a template gave it fit together. Asked once, when the template is made.</summary>
public interface IChecked
{
    IEnumerable<ContentFault> Faults();
}

/// <param name="Member">The member whose value is wrong.</param>
/// <param name="Known">Names that would have been right; the message proposes the nearest one.</param>
public sealed record ContentFault(string Member, string Message, IEnumerable<string>? Known = null);
