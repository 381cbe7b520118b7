/*
 * Loads a whole content folder into a game without a screen and returns what went wrong as sorted
 * messages. Run moves the work to a thread of its own; there Check starts a load for each file it
 * knows by ending, and Begin and BeginText choose the type to load it as. JSON files that show no
 * type are set aside until the first wait is over, since only then can CheckUnknown ask the assets
 * what other files took them for. Errors from the merge, the XML reader and the assets end up in
 * one list, and logged errors follow it.
 */
using System.Reflection;
using System.Xml;

namespace Engine;

/// <summary>Loads every file of a content folder and lists all that is wrong.</summary>
public static class ContentCheck
{
    static readonly string[] sounds = [".wav", ".ogg"], fonts = [".ttf", ".otf"], pictures = [".svg", ".png", ".jpg"];

    /// <param name="classes">The assemblies whose classes the files may name.</param>
    /// <returns>Messages in the form of the compiler's, by file and line; none when all is well.</returns>
    public static IReadOnlyList<string> Run(string folder, params Assembly[] classes) => Run(folder, classes, _ => { });

    /// <param name="visit">Gets all that was loaded.</param>
    internal static IReadOnlyList<string> Run(string folder, Assembly[] classes, Action<Assets> visit)
    {
        // A thread of its own: the caller's may have a game.
        IReadOnlyList<string> messages = [];
        // 16 MB of stack, because merging and IsFaulty call themselves once for each level that a
        // file nests.
        Thread thread = new(() => messages = Check(folder, classes, visit), 16 * 1024 * 1024);
        thread.Start();
        // Join comes before the return, so messages already holds the result of Check.
        thread.Join();
        return messages;
    }

    static List<string> Check(string folder, Assembly[] classes, Action<Assets> visit)
    {
        if (!Directory.Exists(folder))
            return [$"{folder}: error: there is no such folder"];

        // A new name for each run, so that two checks at once do not share a data folder.
        string data = Path.Combine(Path.GetTempPath(), "content-check-" + Guid.NewGuid().ToString("N")[..12]);
        using var game = new Game(new HeadlessHost(data), folder);
        game.Log.Console = false;
        game.Classes.AddRange(classes);
        List<string> thrown = [];
        game.Log.Written += (text, _, level) =>
        {
            if (level is LogLevel.Error or LogLevel.Exception)
                thrown.Add($"{folder}: error: {text}");
        };

        List<ContentError> errors = [];
        List<ContentValue> unknown = [];
        foreach (string file in game.Assets.Files.All().Order(StringComparer.Ordinal))
            Begin(file, game.Assets, errors, unknown);
        game.WaitForWorld(TimeSpan.FromMinutes(5));

        // Needs the first wait: TypeOf answers from loads that were begun above. The loads that
        // this call begins need the second wait, and only then are the assets' errors collected.
        CheckUnknown(unknown, game.Assets, errors);
        game.WaitForWorld(TimeSpan.FromMinutes(5));
        errors.AddRange(game.Assets.Errors());
        visit(game.Assets);
        // Disposed by hand, before the data folder is deleted; visit has to come earlier, while
        // the assets still live.
        game.Dispose();
        if (Directory.Exists(data))
            Directory.Delete(data, true);
        // A fault can be found twice, by the merge in BeginText and by the assets' own load;
        // Distinct keeps one. Logged errors have no line to sort by and come last, in the order
        // they were written.
        return
        [
            .. errors.Distinct()
                .OrderBy(error => error.Place.File, StringComparer.Ordinal)
                .ThenBy(error => error.Place.Line)
                .ThenBy(error => error.Place.Column)
                .Select(error => error.ToString()),
            .. thrown,
        ];
    }

    static void Begin(string file, Assets assets, List<ContentError> errors, List<ContentValue> unknown)
    {
        string ending = Path.GetExtension(file);
        if (pictures.Contains(ending))
        {
            assets.Load<Texture>(file);
            // An SVG is read a second time as plain XML, which gives the line and column of a
            // syntax error.
            if (ending == ".svg")
                CheckXml(file, assets.Files, errors);
        }
        else if (sounds.Contains(ending))
            assets.Load<SoundClip>(file);
        else if (fonts.Contains(ending))
            assets.Load<Font>(file);
        else if (ending == ".json")
            BeginText(file[..^5], assets, errors, unknown);
    }

    static void CheckXml(string file, ContentFiles files, List<ContentError> errors)
    {
        try
        {
            // Ignore skips a DOCTYPE, where the default settings would throw on it. Reading to the
            // end is what tests the file; the first error ends it, so a file gives one at most.
            using var reader = XmlReader.Create(new MemoryStream(files.Bytes(file)!), new() { DtdProcessing = DtdProcessing.Ignore });
            while (reader.Read()) { }
        }
        catch (XmlException e)
        {
            errors.Add(new(new(files.Label(file), e.LineNumber, e.LinePosition), e.Message));
        }
    }

    /// <summary>
    /// Merges the file only to see its members, then picks the type by the first test that fits.
    /// The order decides: a file with both "type" and "layers" loads as an object, and "length"
    /// counts only when nothing before it did.
    /// </summary>
    static void BeginText(string address, Assets assets, List<ContentError> errors, List<ContentValue> unknown)
    {
        var merge = new ContentMerge(assets.Files);
        ContentValue? value = merge.Load(Address.Parse(address));
        errors.AddRange(merge.Errors);
        // What needs arguments is checked with those that other files give it.
        if (value == null || merge.Errors.Count > 0 || IsFaulty(value))
            return;

        if (value["type"] is { Kind: ContentKind.Text })
            assets.Load<object>(address);
        else if (value["states"] != null)
            assets.Load<Graph>(address);
        else if (value["bones"] != null || value["slots"] != null)
            assets.Load<Skeleton>(address);
        else if (value["layers"] != null)
            assets.Load<SoundClip>(address);
        else if (IsTemplate(value, assets.Classes))
            assets.Load<Node>(address);
        else if (value["length"] != null)
            assets.Load<Clip>(address);
        else
            unknown.Add(value);
    }

    /// <summary>Settings without a type: others that use them, or that start from the same file, tell what they are.</summary>
    static void CheckUnknown(List<ContentValue> files, Assets assets, List<ContentError> errors)
    {
        foreach (ContentValue file in files)
        {
            // Roots holds the files that this one starts from, deepest first, and the file itself
            // last. If "b" starts from "a" and only "a" has a known type, "b" is loaded as that
            // type.
            if (file.Roots.Select(use => assets.TypeOf(use.Address.Path)).FirstOrDefault(type => type != null) is { } type)
                assets.Begin(file.Roots[^1].Address, type);
            else
                errors.Add(new(file.Place, "nothing tells what this file is; settings begin with \"type\": \"ClassName\""));
        }
    }

    static bool IsFaulty(ContentValue value) =>
        value.Fault != null || value.Items.Exists(IsFaulty) || value.Members.Values.Any(IsFaulty);

    /// <summary>
    /// A component member may carry a name after a space: of "Sprite left" only "Sprite" is looked
    /// up as a class. Names with a dot do not count.
    /// </summary>
    static bool IsTemplate(ContentValue value, ContentClasses classes) =>
        value["children"] != null || value["anchors"] != null
        || value.Members.Keys.Any(name => name.Length > 0 && char.IsUpper(name[0]) && !name.Contains('.') && classes.Find(name.Split(' ')[0], typeof(Component), out _) != null);
}
