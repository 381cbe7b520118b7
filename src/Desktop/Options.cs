/*
 * Turns the command line into settings, switch by switch. Read puts the arguments in a queue; a
 * switch that needs a value takes the next one from it and, where its form matters, passes it to
 * Address or SizeOf. Repeating such a switch replaces the earlier value, except that --open
 * collects them in order. Arguments that can't be understood end in a FormatException, while a
 * missing content folder already fails when the record is made.
 */
using System.Globalization;

namespace Beaconry.Desktop;

/// <summary>What the program was started with.</summary>
sealed record Options
{
    public const string Usage = """
        usage: beaconry [--server ADDRESS] [--store ADDRESS] [--data FOLDER] [--size WIDTHxHEIGHT] [--silent] [--probe] [--dev]
                        [--open ADDRESS] [--check-content] [--write-catalog FOLDER]

          --server ADDRESS     play against this server in place of the local one
          --store ADDRESS      fetch newer content from this folder or address; it needs a catalog
          --data FOLDER        keep settings and accounts here
          --size WIDTHxHEIGHT  size of the window
          --silent             no sound
          --probe              answer questions about the screen on the standard streams ("help" lists them)
          --dev                let the local server force outcomes, and show the tools for it
          --open ADDRESS       open this window over the first screen, with the mask; several open in turn
          --check-content      check every file of the content folder and end
          --write-catalog FOLDER  write the catalog that makes a folder of content ready for --store, and end
        """;

    public Uri? Server { get; private set; }
    public string? Store { get; private set; }
    /// <summary>
    /// Create makes the system's folder for application data if it is missing; the folder
    /// "beaconry" in it is not made here.
    /// </summary>
    public string DataFolder { get; private set; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "beaconry");
    public (int Width, int Height)? Size { get; private set; }
    public bool Silent { get; private set; }
    public bool Probe { get; private set; }
    public bool Developer { get; private set; }
    public List<string> Open { get; } = [];
    public bool CheckContent { get; private set; }
    public string? CatalogFolder { get; private set; }
    /// <summary>
    /// Looked for whenever an instance is made, so before Read sees the first argument.
    /// </summary>
    public string ContentFolder { get; } = FindContent();

    /// <summary>Throws a <see cref="FormatException"/> that says what can't be understood.</summary>
    public static Options Read(string[] arguments)
    {
        var options = new Options();
        var rest = new Queue<string>(arguments);
        while (rest.TryDequeue(out string? name))
        {
            // Takes the next argument as it stands, even one that begins with dashes.
            string Value() => rest.TryDequeue(out string? value) ? value : throw new FormatException($"{name} needs a value");
            switch (name)
            {
                case "--server":
                    options.Server = Address(Value());
                    break;
                case "--store":
                    options.Store = Value();
                    break;
                case "--data":
                    // Made absolute now, so that a later change of the working directory doesn't
                    // move it.
                    options.DataFolder = Path.GetFullPath(Value());
                    break;
                case "--size":
                    options.Size = SizeOf(Value());
                    break;
                case "--silent":
                    options.Silent = true;
                    break;
                case "--probe":
                    options.Probe = true;
                    break;
                case "--dev":
                    options.Developer = true;
                    break;
                case "--open":
                    options.Open.Add(Value());
                    break;
                case "--write-catalog":
                    options.CatalogFolder = Path.GetFullPath(Value());
                    break;
                case "--check-content":
                    options.CheckContent = true;
                    break;
                default:
                    throw new FormatException($"unknown switch {name}");
            }
        }
        return options;
    }

    /// <summary>
    /// Without the added scheme, "localhost:5000" would be read as an address whose scheme is
    /// "localhost". Schemes other than http and https, such as ftp, are refused.
    /// </summary>
    static Uri Address(string text) =>
        Uri.TryCreate(text.Contains("://") ? text : "http://" + text, UriKind.Absolute, out Uri? address) && address.Scheme is "http" or "https"
            ? address
            : throw new FormatException($"\"{text}\" is no address of a server, such as http://127.0.0.1:5000");

    /// <summary>
    /// NumberStyles.None lets digits through but no sign or space, and a number too large for an
    /// int fails to parse. "1218x562" gives (1218, 562); "800", "1x2x3" and "199x600" throw. The
    /// limits 200 and 8192 themselves are valid.
    /// </summary>
    static (int, int) SizeOf(string text) =>
        text.Split('x') is [var width, var height]
        && int.TryParse(width, NumberStyles.None, CultureInfo.InvariantCulture, out int w) && w is >= 200 and <= 8192
        && int.TryParse(height, NumberStyles.None, CultureInfo.InvariantCulture, out int h) && h is >= 200 and <= 8192
            ? (w, h)
            : throw new FormatException($"\"{text}\" is no size, such as 1218x562");

    // Beside the program, or above it in the project's own folder.
    static string FindContent()
    {
        // Climbs from the program's folder to the root and takes the nearest match. Asking for
        // "fonts" inside passes over other folders that happen to be called "content".
        for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "content", "fonts")))
                return Path.Combine(folder.FullName, "content");
        throw new DirectoryNotFoundException($"no folder \"content\" beside or above {AppContext.BaseDirectory}");
    }
}
