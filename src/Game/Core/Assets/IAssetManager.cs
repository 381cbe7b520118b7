namespace Beaconry.Core;

/// <summary>
/// The way to all content that is found by address. Every operation runs as a routine and calls back,
/// perhaps within the call.
/// </summary>
public interface IAssetManager
{
    void Initialize(Action? succeed, Action<string>? failed);

    void CheckAndUpdateCatalog(Action? succeed, Action<string>? failed);

    /// <summary>
    /// Fetches what an address lacks. <paramref name="download"/> hears the size in bytes if anything is missing,
    /// <paramref name="downloadProgress"/> the share that has arrived.
    /// </summary>
    void CheckAndDownload(string address, Action<long>? download = null, Action<float>? downloadProgress = null,
        Action? complete = null, Action<string>? failed = null);

    void LoadAsset<T>(string address, Action<T> complete, Action<string> failed) where T : class;

    void Release<T>(T obj) where T : class;
}
