using System.Collections.Concurrent;
using SkiaSharp;

namespace Beaconry.Desktop;

/// <summary>The font files of the content folder; safe on any thread.</summary>
sealed class Typefaces(string contentFolder)
{
    const string FillsGaps = "fonts/rubik-bold.ttf";

    readonly ConcurrentDictionary<string, SKTypeface?> read = [];

    /// <summary>The first font takes long, for it wakes the library: on another thread nobody waits for it.</summary>
    public void ReadAhead() => Task.Run(() => Read(FillsGaps));

    public IEnumerable<SKTypeface> All =>
        from file in Directory.Exists(Path.Combine(contentFolder, "fonts")) ? Directory.GetFiles(Path.Combine(contentFolder, "fonts"), "*.ttf") : []
        let face = Read("fonts/" + Path.GetFileName(file))
        where face != null
        select face;

    /// <summary>The font asked for, then those that stand in where it has no glyph.</summary>
    public SKTypeface[] Chain(string address)
    {
        SKTypeface own = Read(address == "" ? FillsGaps : address) ?? throw new FileNotFoundException($"{address} is no font file of the content folder");
        return [own, .. All.OrderByDescending(face => face == Read(FillsGaps)).Where(face => face != own)];
    }

    SKTypeface? Read(string address) => read.GetOrAdd(address, _ =>
    {
        string path = Path.Combine(contentFolder, address);
        return File.Exists(path) ? SKTypeface.FromFile(path) : null;
    });
}
