using Beaconry.Server.Storage;

namespace Beaconry.Tests;

/// <summary>What a server has written down, read beside it: the game cannot colour it.</summary>
public sealed class Book(string serverFolder) : IDisposable
{
    readonly Database file = new(Path.Combine(serverFolder, "beaconry.db"));

    /// <summary>The player who came last.</summary>
    public dbstate.User Player => dbstate.User.Parser.ParseFrom(Record(dbstate.User.Descriptor.FullName));

    /// <summary>How a machine stands with that player.</summary>
    public msg.ThemeEntryResponse.Types.ThemeStatus Machine(int theme) =>
        dbstate.ThemeStatus.Parser.ParseFrom(Record($"{dbstate.ThemeStatus.Descriptor.FullName}/{theme}")).ThemeStatus_;

    byte[]? Record(string key) => file.Value<byte[]>("SELECT data FROM record WHERE key = @0 ORDER BY player DESC LIMIT 1", key);

    public void Dispose() => file.Dispose();
}
