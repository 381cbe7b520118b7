using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// Arguments of drawn pictures: ${name:default} anywhere, and colours that the file declares in its style as
/// "--tint:#ffab2a" and uses as "var(--tint)". Any drawing can be smeared from top to bottom, as if it rushed past: "?smear=12".
/// </summary>
static partial class PictureArguments
{
    [GeneratedRegex(@"--([\w-]+)\s*:\s*([^;}]+)")]
    private static partial Regex Declared { get; }

    [GeneratedRegex(@"var\(--([\w-]+)\)")]
    private static partial Regex Mentioned { get; }

    /// <summary>Whether a file is a text that draws: it begins with a mark, white space aside.</summary>
    public static bool IsDrawing(ReadOnlySpan<byte> file)
    {
        if (file.StartsWith(Encoding.UTF8.Preamble))
            file = file[Encoding.UTF8.Preamble.Length..];
        return file.TrimStart(" \t\r\n"u8).StartsWith("<"u8);
    }

    public static byte[] PutIn(Address address, byte[] file, Action<string> unused)
    {
        HashSet<string> used = [];
        if (address.Arguments.TryGetValue("smear", out string? far) && used.Add("smear"))
            file = Encoding.UTF8.GetBytes(Smeared(Encoding.UTF8.GetString(file), far));
        if (file.AsSpan().IndexOf("${"u8) >= 0 || file.AsSpan().IndexOf("var(--"u8) >= 0)
            file = Encoding.UTF8.GetBytes(PutIn(Encoding.UTF8.GetString(file), address, used));
        foreach (string name in address.Arguments.Keys)
        {
            if (!used.Contains(name))
                unused(name);
        }
        return file;
    }

    // The host reads it where it draws.
    static string Smeared(string drawing, string far)
    {
        int tag = drawing.IndexOf("<svg", StringComparison.Ordinal) + "<svg".Length;
        return drawing.Insert(tag, $" data-smear=\"{System.Security.SecurityElement.Escape(far)}\"");
    }

    static string PutIn(string text, Address address, HashSet<string> used)
    {
        string? Find(string name)
        {
            used.Add(name);
            return address.Arguments.GetValueOrDefault(name);
        }

        text = ContentMerge.PutIn(text, name => Find(name) is { } value ? System.Security.SecurityElement.Escape(value) : null,
            missing => throw new InvalidDataException($"argument \"{missing}\" of \"{address.Path}\" is missing and has no default"));

        Dictionary<string, string> colors = [];
        foreach (Match match in Declared.Matches(text))
        {
            string color = match.Groups[2].Value.Trim(), name = match.Groups[1].Value;
            if (Find(name) is { Length: > 0 } other)
                color = color.StartsWith('#') && Color.TryParse(other, out _) && !other.StartsWith('#') ? "#" + other : System.Security.SecurityElement.Escape(other);
            colors.TryAdd(name, color);
        }
        return Mentioned.Replace(text, match => colors.GetValueOrDefault(match.Groups[1].Value, match.Value));
    }
}
