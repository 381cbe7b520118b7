using Beaconry.Server.Storage;

namespace Beaconry.Tests;

/// <summary>What a server has written down, read beside it: the game cannot colour it.</summary>
public sealed class Book(string serverFolder) : IDisposable
{
    readonly Database file = new(Path.Combine(serverFolder, "beaconry.db"));

    /// <summary>The player who came last.</summary>
    public dbstate.User Player => dbstate.User.Parser.ParseFrom(
        file.Value<byte[]>("SELECT data FROM record WHERE key = @0 ORDER BY player DESC LIMIT 1", dbstate.User.Descriptor.FullName));

    public void Dispose() => file.Dispose();
}
