/*
 * Keeps one text encrypted in the file "account", with the keys in a folder beside it that is made
 * on the first use of the protector.
 */
using Beaconry.Session;
using Microsoft.AspNetCore.DataProtection;

namespace Beaconry.Desktop;

/// <summary>The device's account in a file that only its user may open, encrypted with a key of this machine.</summary>
sealed class ProtectedFile(string folder) : ISecrets
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    readonly string file = Path.Combine(folder, "account");
    readonly Lazy<IDataProtector> protector = new(() => DataProtectionProvider
        .Create(Private(Path.Combine(folder, "keys")), options => options.SetApplicationName("beaconry"))
        .CreateProtector("account"));

    public string? Read() => File.Exists(file) ? protector.Value.Unprotect(File.ReadAllText(file)) : null;

    public void Write(string text)
    {
        // Written beside and then moved, so that a failure halfway leaves the old file whole.
        string beside = file + ".new";
        FileStreamOptions options = new() { Mode = FileMode.Create, Access = FileAccess.Write };
        // Given at creation, so that a new file doesn't start with wider rights; Windows doesn't
        // support the property.
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = OwnerOnly;
        using (StreamWriter writer = new(beside, options))
            writer.Write(protector.Value.Protect(text));
        File.Move(beside, file, overwrite: true);
    }

    /// <summary>
    /// A folder needs the execute right to be entered.
    /// </summary>
    static DirectoryInfo Private(string folder) => OperatingSystem.IsWindows()
        ? Directory.CreateDirectory(folder)
        : Directory.CreateDirectory(folder, OwnerOnly | UnixFileMode.UserExecute);
}
