using System.Globalization;
using System.Text.RegularExpressions;

namespace Beaconry.Session;

/// <summary>
/// Takes the place of analytics and crash reports: a file of this machine with one line for each, without addresses
/// of people.
/// </summary>
public sealed partial class PlatformLog : IDisposable
{
    const long LongestFile = 1 << 20;

    StreamWriter? file;

    /// <summary>Begins the file, or a new one when it has grown long. Until then nothing is written.</summary>
    public void Open(string path)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (File.Exists(path) && new FileInfo(path).Length > LongestFile)
                File.Move(path, path + ".old", overwrite: true);
            file = new(path, append: true) { AutoFlush = true };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Game.Current.Log.Warning($"Events are not written: {e.Message}");
        }
    }

    public void Write(string what, string details)
    {
        string time = Game.Current.Clock.UtcNow.ToString("yyyy-MM-ddTHH:mm:ss.fff", CultureInfo.InvariantCulture);
        try
        {
            file?.WriteLine($"{time} {what} {Address().Replace(details, "…").ReplaceLineEndings(" ")}");
        }
        catch (IOException)
        {
            file = null; // the disk is full: the game goes on without
        }
    }

    public void Dispose() => file?.Dispose();

    [GeneratedRegex(@"[^\s""@]+@[^\s""@]+")]
    private static partial Regex Address();
}
