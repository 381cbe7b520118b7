/*
 * Reads the options and then does one of four things: prints the usage, checks the content, writes
 * the catalogue or opens the game's window. The exit code tells how it went: 0 for success, 1 for
 * a failure or faults in the content, 2 for arguments that can't be read.
 */
using Beaconry;
using Beaconry.Desktop;
using Engine;
using Microsoft.Xna.Framework.Graphics;

// Looked for before the options are read, so that help comes even beside arguments that would be
// refused.
if (args.Contains("--help"))
{
    Console.WriteLine(Options.Usage);
    return 0;
}

Options options;
try
{
    options = Options.Read(args);
    Directory.CreateDirectory(options.DataFolder);
}
catch (FormatException e)
{
    Console.Error.WriteLine(e.Message);
    Console.Error.WriteLine(Options.Usage);
    return 2;
}
catch (Exception e) when (e is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"The game can't start: {e.Message}");
    return 1;
}

if (options.CheckContent)
{
    IReadOnlyList<string> faults = ContentCheck.Run(options.ContentFolder, typeof(Client).Assembly);
    foreach (string fault in faults)
        Console.WriteLine(fault);
    Console.WriteLine(faults.Count == 0 ? "All content is sound." : $"{faults.Count} faults");
    return faults.Count == 0 ? 0 : 1;
}

if (options.CatalogFolder != null)
{
    try
    {
        Catalog.Write(options.CatalogFolder, typeof(Client).Assembly);
        return 0;
    }
    catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
    {
        Console.Error.WriteLine(e.Message);
        return 1;
    }
}

// The server starts beside the window and the art.
var local = options.Server == null ? new LocalServer(Path.Combine(options.DataFolder, "server"), options.Developer) : null;
// Passed on as a function, so that the window needn't wait until the local server has an address.
Func<Task<string>> server = local == null ? () => Task.FromResult(options.Server!.AbsoluteUri) : local.Address;
ClientOptions client = new(server) { Store = options.Store, Open = options.Open, Secrets = new ProtectedFile(options.DataFolder) };
try
{
    using var window = new Window(options, new(options.ContentFolder), game => Client.Start(game, client));
    window.Run();
    return 0;
}
catch (NoSuitableGraphicsDeviceException e)
{
    Console.Error.WriteLine($"No window can be opened here: {e.Message}");
    return 1;
}
finally
{
    // Also reached by the returns above, after the window has been disposed.
    if (local != null)
        await local.DisposeAsync();
}
