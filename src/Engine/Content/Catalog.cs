using System.Reflection;
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>What a second store offers: every file with its size and hash, and which files an address needs.</summary>
public sealed class Catalog
{
    public const string FileName = "catalog.json", HashFileName = "catalog.hash";

    static readonly JsonSerializerOptions options = new() { PropertyNamingPolicy = JsonNamingPolicy.CamelCase, WriteIndented = true, RespectNullableAnnotations = true };

    public sealed record Entry([property: JsonRequired] long Size, [property: JsonRequired] string Hash);

    public SortedDictionary<string, Entry> Files { get; init; } = new(StringComparer.Ordinal);

    /// <summary>By path without arguments: all files that are read when it loads.</summary>
    public SortedDictionary<string, SortedSet<string>> Needs { get; init; } = new(StringComparer.Ordinal);

    /// <summary>Throws on anything that is no sound catalog, such as names that leave the content folder.</summary>
    internal static Catalog Parse(byte[] file)
    {
        Catalog catalog;
        try
        {
            catalog = JsonSerializer.Deserialize<Catalog>(file, options) ?? throw new InvalidDataException("the catalog is empty");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"the catalog is broken: {e.Message}");
        }
        foreach ((string name, Entry entry) in catalog.Files)
        {
            if (!Address.IsInside(name))
                throw new InvalidDataException($"the catalog is refused: \"{name}\" leaves the content folder");
            if (entry.Size < 0 || entry.Hash.Length != 64 || !entry.Hash.All(char.IsAsciiHexDigitLower))
                throw new InvalidDataException($"the catalog is refused: \"{name}\" has no sound size and hash");
        }
        return catalog;
    }

    internal static string HashOf(ReadOnlySpan<byte> file) => Convert.ToHexStringLower(SHA256.HashData(file));

    /// <summary>Writes the catalog of a folder into it, so that the folder can be served as a second store.</summary>
    /// <param name="classes">The assemblies whose classes the files may name.</param>
    public static void Write(string folder, params Assembly[] classes)
    {
        Catalog catalog = new();
        IReadOnlyList<string> faults = ContentCheck.Run(folder, classes, assets =>
        {
            foreach ((string path, IEnumerable<string> files) in assets.FilesByPath())
                catalog.Needs[path] = new(files, StringComparer.Ordinal);
        });
        if (faults.Count > 0)
            throw new InvalidDataException($"only sound content can be served:\n{string.Join('\n', faults)}");

        foreach (string name in new ContentFiles(folder).All())
        {
            byte[] file = File.ReadAllBytes(Path.Combine(folder, name));
            catalog.Files[name] = new(file.Length, HashOf(file));
        }

        byte[] text = JsonSerializer.SerializeToUtf8Bytes(catalog, options);
        File.WriteAllBytes(Path.Combine(folder, FileName), text);
        File.WriteAllText(Path.Combine(folder, HashFileName), HashOf(text));
    }
}
