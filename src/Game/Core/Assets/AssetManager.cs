/*
 * Carries out asset work as routines that poll a handle from the game's assets, yield while it is
 * not done, and then report through callbacks. A catalog check runs first and leads to an update
 * only when it names changed catalogs. A download first asks how many bytes are missing, then
 * fetches them, and both waits watch a cancel flag kept by address. Handles for checks, sizes and
 * downloads are released here, while a loaded asset stays held until its owner passes it to
 * Release.
 */
using System.Collections;

namespace Beaconry.Core;

public sealed class AssetManager : Component, IAssetManager
{
    bool hasInitialized;
    /// <summary>
    /// One mark for the whole component, so downloads that run side by side all move it.
    /// </summary>
    float lastPrecent;

    /// <summary>Set an address to true to end its <see cref="CheckAndDownload"/> without a callback.</summary>
    public static Dictionary<string, bool> cancelMap => Game.Current.One<Cancels>();

    static Assets assets => Game.Current.Assets;
    static Log log => Game.Current.Log;

    /// <summary>
    /// Only the first call reports back, and it does so before returning; a later call invokes
    /// neither callback.
    /// </summary>
    public void Initialize(Action? succeed, Action<string>? failed)
    {
        if (hasInitialized)
            return;
        hasInitialized = true;
        log.Info("InitializeAsync");
        succeed?.Invoke();
    }

    public void CheckAndUpdateCatalog(Action? succeed, Action<string>? failed)
    {
        StartRoutine(Steps());

        IEnumerator Steps()
        {
            Loading<IReadOnlyList<string>> check = assets.CheckCatalogs();
            while (!check.IsDone)
                yield return null;
            if (check.Error != null)
            {
                failed?.Invoke(check.Error);
                check.Release();
                yield break;
            }

            IReadOnlyList<string> changed = check.Result!;
            log.Info($"<color=blue>[Addressable]</color> Catalog needs to be updated : {changed.Count > 0}");
            if (changed.Count > 0)
            {
                // The check is still held here because the list of changed catalogs is its result;
                // it is released once the update has ended either way.
                Loading<bool> update = assets.UpdateCatalogs(changed);
                while (!update.IsDone)
                    yield return null;
                string? error = update.Error;
                update.Release();
                if (error != null)
                {
                    check.Release();
                    failed?.Invoke(error);
                    yield break;
                }
            }
            check.Release();
            succeed?.Invoke();
        }
    }

    public void CheckAndDownload(string address, Action<long>? download = null, Action<float>? downloadProgress = null,
        Action? complete = null, Action<string>? failed = null)
    {
        StartRoutine(Steps());

        IEnumerator Steps()
        {
            // Creates the entry that the loops below read by indexer, which would throw for a
            // missing key. It also clears an earlier cancel, so a flag counts only if it is set
            // after this point.
            cancelMap[address] = false;
            Loading<long> sizing = assets.MissingBytes(address);
            while (!sizing.IsDone)
            {
                if (cancelMap[address])
                {
                    log.Info("Cancel");
                    sizing.Release();
                    yield break;
                }
                yield return null;
            }
            (long size, string? error) = (sizing.Result, sizing.Error);
            // Size and error are copied out first, so nothing reads the handle after its release.
            sizing.Release();
            if (error != null)
            {
                failed?.Invoke(error);
                yield break;
            }
            // With nothing missing, complete is the only callback: neither the size nor any
            // progress is reported.
            if (size < 1)
            {
                complete?.Invoke();
                yield break;
            }

            log.Info($"address={address},NeedDownloadSize :{size}");
            download?.Invoke(size);
            Loading<bool> loading = assets.Download(address);
            while (!loading.IsDone)
            {
                if (cancelMap[address])
                {
                    log.Info("Cancel");
                    cancelMap[address] = false;
                    loading.Release();
                    yield break;
                }
                downloadProgress?.Invoke(loading.Progress);
                LogProgress(loading.Progress);
                yield return null;
            }
            error = loading.Error;
            loading.Release();
            log.Info($"DownloadHandle.Status :{(error == null ? "Succeeded" : "Failed")}");
            if (error != null)
            {
                failed?.Invoke(error);
                yield break;
            }
            // The loop reports only while the download is unfinished, so its last value may lie
            // below 1, or there may be none at all.
            downloadProgress?.Invoke(1);
            complete?.Invoke();
        }
    }

    // Steps of more than a tenth only; a new download starts below the last one and resets the mark.
    void LogProgress(float percent)
    {
        // With the mark at 0, a share of 0.05 is passed over, 0.15 is logged and becomes the mark,
        // and the next line needs more than 0.25. A following download that starts at 0 sets the
        // mark back without logging.
        if (percent > lastPrecent + 0.1f)
            log.Info($"DownloadPercent :{percent}");
        else if (percent >= lastPrecent)
            return;
        lastPrecent = percent;
    }

    /// <summary>
    /// On success the handle is not released, so the caller owns the asset and gives it back
    /// through Release. On failure the handle is released before failed is called.
    /// </summary>
    public void LoadAsset<T>(string address, Action<T> complete, Action<string> failed) where T : class
    {
        StartRoutine(Steps());

        IEnumerator Steps()
        {
            Loading<T> loading = assets.Load<T>(address);
            while (!loading.IsDone)
                yield return null;
            if (loading.Error == null)
            {
                complete(loading.Result!);
                yield break;
            }
            string error = loading.Error;
            loading.Release();
            failed(error);
        }
    }

    public void Release<T>(T obj) where T : class => assets.Release(obj);

    /// <summary>
    /// A type of its own, so the map is asked of the game under its own type and not as a plain
    /// dictionary.
    /// </summary>
    sealed class Cancels : Dictionary<string, bool>;
}
