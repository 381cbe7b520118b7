using System.Collections.Concurrent;

namespace Engine;

/// <summary>The files of the content folder, by their paths in it. Used from any thread.</summary>
sealed class ContentFiles(string folder)
{
    const long MostBytes = 256L * 1024 * 1024;

    readonly ConcurrentDictionary<string, Lazy<ContentText?>> texts = new();

    // Where files lie that were found: the same few hundred are asked for thousands of times.
    readonly ConcurrentDictionary<string, string> packaged = new();
    readonly string label = System.IO.Path.GetFileName(System.IO.Path.TrimEndingDirectorySeparator(folder)) + "/";

    /// <summary>The path as messages show it.</summary>
    public string Label(string file) => label + file;

    /// <summary>A parsed text file, or null when there is none.</summary>
    public ContentText? Text(string file) =>
        texts.GetOrAdd(file, file => new(() => Bytes(file) is { } bytes ? ContentText.Parse(Label(file), bytes) : null)).Value;

    /// <summary>The file's bytes, or null when there is none.</summary>
    public byte[]? Bytes(string file)
    {
        if (Find(file) is not { } path)
            return null;
        if (new FileInfo(path).Length > MostBytes)
            throw new InvalidDataException($"{Label(file)} is larger than {MostBytes / (1024 * 1024)} MB");
        return File.ReadAllBytes(path);
    }

    public bool Has(string file) => Address.IsInside(file)
        && (Remote?.Offers(file) == true || Packaged(file) != null || DrawnAs(file) is { } drawing && Has(drawing));

    /// <summary>A second store, whose files come before the packaged ones.</summary>
    public RemoteStore? Remote { get; set; }

    /// <summary>Where a file lies; a newer one is downloaded first.</summary>
    string? Find(string file)
    {
        if (!Address.IsInside(file))
            return null;
        string? packaged = Packaged(file);
        string? found = Remote?.Offers(file) == true ? Remote.Get(file, packaged) : packaged;
        return found ?? (DrawnAs(file) is { } drawing ? Find(drawing) : null);
    }

    /// <summary>Code asks for some pictures as ".png" that are drawn as ".svg".</summary>
    static string? DrawnAs(string file) => file.EndsWith(".png") ? file[..^4] + ".svg" : null;

    public string? Packaged(string file)
    {
        if (packaged.TryGetValue(file, out string? known))
            return known;
        string path = System.IO.Path.Combine(folder, file);
        return File.Exists(path) ? packaged[file] = path : null;
    }

    public IEnumerable<string> All() => Directory.Exists(folder)
        ? Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Select(path => System.IO.Path.GetRelativePath(folder, path).Replace('\\', '/'))
            .Where(file => file is not (Catalog.FileName or Catalog.HashFileName))
        : [];

    /// <summary>Says that an address leads nowhere, and what was probably meant.</summary>
    public string Missing(Address address)
    {
        if (!Address.IsInside(address.File))
            return $"\"{address.Path}\" leaves the content folder";
        List<string> known = [.. All().Select(file => file.EndsWith(".json") ? file[..^5] : file)];
        string? nearest = Nearest.To(address.Path, known);
        if (nearest == null && Nearest.To(address.Path, known.Select(WithoutEnding)) is { } name)
            nearest = known.Find(file => WithoutEnding(file) == name);
        return $"there is no \"{address.Path}\"{(nearest == null ? "" : $"; did you mean \"{nearest}\"?")}";
    }

    static string WithoutEnding(string file) => Address.HasFileEnding(file) ? file[..file.LastIndexOf('.')] : file;

    /// <summary>Files may have changed: they are read again when next asked for.</summary>
    public void Forget()
    {
        texts.Clear();
        packaged.Clear();
    }
}
