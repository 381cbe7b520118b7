using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A folder in which pictures and sounds that took long to make wait for the next start. Safe on any thread, and
/// where several games share the folder.
/// </summary>
/// <param name="version">Of what makes them: things of other versions go.</param>
public sealed class FileCache(string folder, string version)
{
    int isTidy;

    /// <summary>Null when nothing is kept under that name, or nothing whole.</summary>
    public T[]? Find<T>(string name) where T : unmanaged
    {
        try
        {
            string path = PathOf(name);
            if (!File.Exists(path))
                return null;
            using FileStream file = new(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete, bufferSize: 0);
            if (file.Length == 0)
                return null;
            var found = GC.AllocateUninitializedArray<T>((int)(file.Length / Marshal.SizeOf<T>()));
            file.ReadExactly(MemoryMarshal.AsBytes(found.AsSpan()));
            return found;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public void Keep<T>(string name, ReadOnlySpan<T> made) where T : unmanaged
    {
        try
        {
            Directory.CreateDirectory(folder);
            if (Interlocked.Exchange(ref isTidy, 1) == 0)
                Tidy();
            // Written beside its place and moved there, so that another program never reads half of it.
            string unfinished = PathOf($"{name}.{Guid.NewGuid():N}");
            File.WriteAllBytes(unfinished, MemoryMarshal.AsBytes(made));
            File.Move(unfinished, PathOf(name), overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A full disk only costs time at the next start.
        }
    }

    string PathOf(string name) => Path.Combine(folder, $"{version}-{name}");

    void Tidy()
    {
        foreach (string file in Directory.GetFiles(folder))
        {
            if (!Path.GetFileName(file).StartsWith(version + "-", StringComparison.Ordinal))
                File.Delete(file);
        }
    }
}
