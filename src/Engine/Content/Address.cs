using System.Text;

namespace Engine;

/// <summary>A path in the content folder with arguments: "machines/symbol?id=3&amp;art=cherry".</summary>
sealed class Address
{
    static readonly HashSet<string> FileEndings = new(StringComparer.OrdinalIgnoreCase)
        { ".svg", ".png", ".jpg", ".wav", ".ogg", ".ttf", ".otf" };

    public string Path { get; }
    public IReadOnlyDictionary<string, string> Arguments { get; }

    /// <summary>The same for the same path and arguments in any order.</summary>
    public string Key { get; }

    Address(string path, SortedDictionary<string, string> arguments)
    {
        Path = path;
        Arguments = arguments;
        if (arguments.Count == 0)
        {
            Key = path;
            return;
        }

        StringBuilder key = new(path);
        char mark = '?';
        foreach ((string name, string value) in arguments)
        {
            key.Append(mark).Append(name).Append('=').Append(Escape(value));
            mark = '&';
        }
        Key = key.ToString();
    }

    public static Address Parse(string text)
    {
        int mark = text.IndexOf('?');
        SortedDictionary<string, string> arguments = new(StringComparer.Ordinal);
        if (mark < 0)
            return new Address(text, arguments);

        foreach (string part in text[(mark + 1)..].Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            int equals = part.IndexOf('=');
            string name = equals < 0 ? part : part[..equals];
            arguments[name] = equals < 0 ? "" : Uri.UnescapeDataString(part[(equals + 1)..]);
        }
        return new Address(text[..mark], arguments);
    }

    /// <summary>A value written so that it stays one argument of an address.</summary>
    public static string Escape(string value) => value.Replace("%", "%25").Replace("&", "%26");

    /// <summary>The file that the path names: ".json" is left out, other endings stay.</summary>
    public string File => HasFileEnding(Path) ? Path : Path + ".json";

    /// <summary>Last part of the path with the arguments: the name of a template's root.</summary>
    public string Name => Key[(Path.LastIndexOf('/') + 1)..];

    public static bool HasFileEnding(string path) => FileEndings.Contains(System.IO.Path.GetExtension(path));

    /// <summary>Whether a path stays inside the folder that it is meant for.</summary>
    public static bool IsInside(string path)
    {
        if (path.AsSpan().ContainsAny("\\:\0"))
            return false;
        foreach (Range part in path.AsSpan().Split('/'))
        {
            if (path.AsSpan(part) is "" or "." or "..")
                return false;
        }
        return true;
    }

    public override string ToString() => Key;
}
