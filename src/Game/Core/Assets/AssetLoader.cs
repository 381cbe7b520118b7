using System.Numerics;

namespace Beaconry.Core;

/// <summary>
/// The assets of one owner, by address. Requests for an address that is still loading are joined;
/// one <see cref="Unload"/> releases it, however many asked for it.
/// </summary>
public sealed class AssetLoader
{
    readonly Dictionary<string, LoadAssetData> pool = [];

    /// <summary>Loads a template.</summary>
    public void Load(string url, Action<Node>? callback = null, Action<string>? failed = null) =>
        Load<Node>(url, callback, failed);

    public void Load<T>(string url, Action<T>? callback = null, Action<string>? failed = null) where T : class
    {
        if (pool.TryGetValue(url, out LoadAssetData? data))
        {
            if (data.Asset != null)
                callback?.Invoke((T)data.Asset);
            else
                data.Add(callback, failed);
            return;
        }

        pool[url] = data = new LoadAssetData();
        data.Add(callback, failed);
        Game.Current.Log.Info($"<color=yellow>Load Asset</color> : {url} Time : {TimeUtil.SinceStart()}");
        GameCenter.AssetManager.LoadAsset<T>(url, asset => Arrived(url, data, asset), error => Failed(url, data, error));
    }

    /// <summary>Loads a picture and makes a new sprite of the whole of it.</summary>
    public void LoadSprite(string url, Action<Sprite>? callback = null, Action<string>? failed = null) =>
        Load<Texture>(url, texture => callback?.Invoke(
            new Sprite(texture, new Rect(0, 0, texture.Width, texture.Height), new Vector2(0.5f, 0.5f))), failed);

    /// <summary>The asset, or null when it is not loaded (yet).</summary>
    public object? Get(string url) => pool.GetValueOrDefault(url)?.Asset;

    public void Unload(string url)
    {
        if (!pool.Remove(url, out LoadAssetData? data))
            return;
        Game.Current.Log.Info($"Release资源：{url}");
        if (data.Asset != null)
            GameCenter.AssetManager.Release(data.Asset);
    }

    public void UnloadAll()
    {
        foreach (LoadAssetData data in pool.Values)
            if (data.Asset != null)
                GameCenter.AssetManager.Release(data.Asset);
        pool.Clear();
    }

    void Arrived<T>(string url, LoadAssetData data, T asset) where T : class
    {
        if (!IsWaited(url, data))
        {
            GameCenter.AssetManager.Release(asset);
            return;
        }
        Game.Current.Log.Info($"<color=yellow>Asset Loaded</color> : {url} Time : {TimeUtil.SinceStart()}");
        data.Asset = asset;
        data.CallBack(asset);
    }

    // The entry goes first, so that a callback may try the address again.
    void Failed(string url, LoadAssetData data, string error)
    {
        if (!IsWaited(url, data))
            return;
        pool.Remove(url);
        Game.Current.Log.Warning(error);
        data.CallFailed(error);
    }

    // Unloaded meanwhile, and perhaps asked for again: then the answer belongs to nobody.
    bool IsWaited(string url, LoadAssetData data) => pool.GetValueOrDefault(url) == data;

    sealed class LoadAssetData
    {
        List<Action<object>> callback = [];
        List<Action<string>> failed = [];

        public object? Asset;

        public void Add<T>(Action<T>? arrived, Action<string>? failure)
        {
            if (arrived != null)
                callback.Add(asset => arrived((T)asset));
            if (failure != null)
                failed.Add(failure);
        }

        public void CallBack(object asset)
        {
            List<Action<object>> waiting = callback;
            (callback, failed) = ([], []);
            foreach (Action<object> call in waiting)
                call(asset);
        }

        public void CallFailed(string error)
        {
            foreach (Action<string> call in failed)
                call(error);
        }
    }
}
