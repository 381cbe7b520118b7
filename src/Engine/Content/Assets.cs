namespace Engine;

/// <summary>A load under way or done. It may be done already in the frame that started it.</summary>
public sealed class Loading<T>
{
    public bool IsDone => throw new NotImplementedException();
    public T? Result => throw new NotImplementedException();
    public string? Error => throw new NotImplementedException();

    /// <summary>0 to 1.</summary>
    public float Progress => throw new NotImplementedException();

    /// <summary>Raised once, on the game's thread; a listener that comes late is called at once.</summary>
    public event Action<Loading<T>>? Done { add => throw new NotImplementedException(); remove { } }

    /// <summary>Gives this load back, or cancels it. Twice counts once.</summary>
    public void Release() => throw new NotImplementedException();
}

/// <summary>Loads content by address: a path in the content folder, without ".json", with arguments as in a web address.</summary>
public sealed class Assets : IDisposable
{
    internal Assets(Game game, string contentFolder) { }

    /// <typeparam name="T">Node (a dormant template), Sprite, Texture, SoundClip, Skeleton, Graph, Clip, Font or any settings class.</typeparam>
    public Loading<T> Load<T>(string address) where T : class => throw new NotImplementedException();
    public void Release(object asset) => throw new NotImplementedException();
    public void ReleaseUnused() => throw new NotImplementedException();

    public Loading<IReadOnlyList<string>> CheckCatalogs() => throw new NotImplementedException();
    public Loading<bool> UpdateCatalogs(IReadOnlyList<string> names) => throw new NotImplementedException();
    public Loading<long> MissingBytes(string address) => throw new NotImplementedException();
    public Loading<bool> Download(string address) => throw new NotImplementedException();

    public void Dispose() { }
}

/// <summary>Reads a value by the names that lead to it: "reelsSettings.symbolHeight".</summary>
public static class Members
{
    public static object? Get(object from, string path) => throw new NotImplementedException();
}
