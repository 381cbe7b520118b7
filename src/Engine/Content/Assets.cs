namespace Engine;

/// <summary>Loads content by address: a path in the content folder, without ".json", with arguments as in a web address.</summary>
public sealed class Assets : IDisposable
{
    readonly Game game;
    readonly Dictionary<(string Address, Type Type), AssetLoad> loads = [];
    readonly Lazy<ContentClasses> classes;

    internal Assets(Game game, string contentFolder)
    {
        this.game = game;
        Files = new(contentFolder);
        classes = new(() => new([.. game.Classes]));
    }

    internal ContentFiles Files { get; }
    internal ContentClasses Classes => classes.Value;
    internal IHost Host => game.Host;

    /// <typeparam name="T">Node (a dormant template), Sprite, Texture, SoundClip, Skeleton, Graph, Clip, Font or any settings class.</typeparam>
    public Loading<T> Load<T>(string address) where T : class
    {
        game.CheckThread();
        AssetLoad load = Take(Address.Parse(address), typeof(T), null);
        Loading<T> loading = new(_ => Drop(load), () => ProgressOf(load));
        if (load.IsDone)
        {
            ((ILoading)loading).Finish(load.Asset, null);
            return loading;
        }
        load.Listeners.Add(loading);
        if (load.Listeners.Count == 1)
            Begin(load);
        return loading;
    }

    /// <summary>
    /// Begins to read a template and all that it needs, on other threads, so that loading it in a moment takes less.
    /// Not where something must be downloaded first.
    /// </summary>
    public void ReadAhead(string template)
    {
        Address address = Address.Parse(template);
        if (Files.Remote is not { } remote || remote.Missing(address, Files.Packaged).Count == 0)
            Drop(Take(address, typeof(Node), null));
    }

    /// <summary>Gives back one load of the asset.</summary>
    public void Release(object asset)
    {
        AssetLoad? load;
        lock (loads)
            load = loads.Values.FirstOrDefault(load => load.IsDone && load.Holds > 0 && ReferenceEquals(load.Asset, asset));
        if (load != null)
            Drop(load);
    }

    /// <summary>Lets go of everything that nothing alive uses. Textures are freed some frames later.</summary>
    public void ReleaseUnused()
    {
        Files.Forget();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    /// <summary>Settings are one shared object per address, whatever class they are asked for by.</summary>
    internal static Type KeyOf(Type type) => type.IsDefined(typeof(ReadByAttribute), false) ? type : typeof(object);

    /// <summary>Holds the load of an address, which begins if need be. From any thread.</summary>
    internal AssetLoad Take(Address address, Type type, ContentPlace? askedAt)
    {
        lock (loads)
        {
            (string, Type) key = (address.Key, KeyOf(type));
            if (!loads.TryGetValue(key, out AssetLoad? load) || load.IsDone && load.Asset == null)
            {
                loads[key] = load = new(this, address, type, askedAt);
                load.Start();
            }
            load.Holds++;
            load.Pin();
            return load;
        }
    }

    internal void Keep(AssetLoad load, object? asset)
    {
        lock (loads)
            load.End(asset);
    }

    internal void Drop(AssetLoad load)
    {
        lock (loads)
        {
            if (load.Holds > 0)
                load.Holds--;
            if (load.IsDone)
                load.Pin();
        }
    }

    void Begin(AssetLoad load)
    {
        IDisposable busy = game.Busy();
        Task.Run(async () =>
        {
            await Settle(load, []).ConfigureAwait(false);
            game.Post(() =>
            {
                using (busy)
                {
                    if (load.TryMake([]))
                        End(load);
                    else
                        Begin(load);
                }
            });
        });
    }

    /// <summary>Waits until everything that the load needs was read.</summary>
    static async Task Settle(AssetLoad load, HashSet<AssetLoad> seen)
    {
        if (!seen.Add(load))
            return;
        await load.Prepared.ConfigureAwait(false);
        foreach (AssetNeed need in load.Needs.ToArray())
            await Settle(need.Load, seen).ConfigureAwait(false);
    }

    void End(AssetLoad load)
    {
        List<ContentError> errors = [];
        load.CollectErrors(errors, []);
        foreach (ContentError warning in errors.Where(error => error.IsWarning))
            game.Log.Warning(warning.ToString());
        errors.RemoveAll(error => error.IsWarning);

        ILoading[] listeners = [.. load.Listeners];
        load.Listeners.Clear();
        string? error = errors.Count == 0 ? null : ContentError.Join(errors);
        if (error != null)
            Files.Forget(); // the next try finds what was mended
        foreach (ILoading listener in listeners)
            game.Guard(() => listener.Finish(load.Asset, error));
    }

    /// <summary>All faults found so far, each once.</summary>
    internal IReadOnlyList<ContentError> Errors()
    {
        lock (loads)
            return [.. loads.Values.SelectMany(load => load.Errors).Distinct()];
    }

    /// <summary>The class that a file was asked for as, with any arguments; null when it never was.</summary>
    internal Type? TypeOf(string path)
    {
        lock (loads)
            return loads.Values.FirstOrDefault(load => load.Address.Path == path)?.Type;
    }

    /// <summary>Loads something whose class is known only now.</summary>
    internal void Begin(Address address, Type type) => Begin(Take(address, type, null));

    /// <summary>By path without arguments, all files that were read for it.</summary>
    internal IEnumerable<(string Path, IEnumerable<string> Files)> FilesByPath()
    {
        lock (loads)
            return [.. loads.Values.GroupBy(load => load.Address.Path).Select(same => (same.Key, same.SelectMany(load => load.Files).Distinct()))];
    }

    static float ProgressOf(AssetLoad load)
    {
        HashSet<AssetLoad> all = [];
        Collect(load, all);
        return all.Count(part => part.Prepared.IsCompleted) / (all.Count + 1f);
    }

    static void Collect(AssetLoad load, HashSet<AssetLoad> into)
    {
        if (!into.Add(load) || !load.Prepared.IsCompleted)
            return;
        foreach (AssetNeed need in load.Needs)
            Collect(need.Load, into);
    }

    /// <summary>
    /// A second store: a folder, or an HTTP address, that holds content with its <see cref="Catalog"/>.
    /// What was downloaded from it is used in place of the packaged files.
    /// </summary>
    public string? Remote
    {
        get;
        set
        {
            Files.Remote?.Dispose();
            Files.Remote = (field = value) == null ? null : new(value!, Path.Combine(game.Host.DataFolder, "content"));
            Files.Remote?.Open();
            Files.Forget();
        }
    }

    /// <summary>The names of the catalogs that changed on the second store.</summary>
    public Loading<IReadOnlyList<string>> CheckCatalogs() =>
        Files.Remote is { } remote ? Work((_, cancel) => remote.Changed(cancel)) : Done<IReadOnlyList<string>>([]);

    public Loading<bool> UpdateCatalogs(IReadOnlyList<string> names) =>
        Files.Remote is { } remote && names.Count > 0 ? Work((_, cancel) => remote.Update(cancel)) : Done(true);

    /// <summary>The size of what an address needs and is not here yet.</summary>
    public Loading<long> MissingBytes(string address) => Files.Remote is { } remote
        ? Work((_, _) => Task.FromResult(remote.Missing(Address.Parse(address), Files.Packaged).Sum(file => file.Size)))
        : Done(0L);

    /// <summary>Fetches what an address needs. Releasing the load cancels it; files that are complete stay.</summary>
    public Loading<bool> Download(string address) => Files.Remote is { } remote
        ? Work((progress, cancel) => remote.Download(remote.Missing(Address.Parse(address), Files.Packaged), progress, cancel))
        : Done(true);

    Loading<bool> Work(Func<Action<float>, CancellationToken, Task> work) => Work(async (progress, cancel) =>
    {
        await work(progress, cancel);
        Files.Forget();
        return true;
    });

    /// <summary>Runs on a worker thread; the result arrives on the game's.</summary>
    Loading<T> Work<T>(Func<Action<float>, CancellationToken, Task<T>> work)
    {
        CancellationTokenSource cancel = new();
        float share = 0;
        Loading<T> loading = new(_ => cancel.Cancel(), () => share);
        IDisposable busy = game.Busy();
        Task.Run(async () =>
        {
            T? result = default;
            string? error = null;
            try
            {
                result = await work(progress => share = progress, cancel.Token);
            }
            catch (Exception e)
            {
                error = e.Message;
            }
            game.Post(() =>
            {
                busy.Dispose();
                loading.Finish(result, error);
            });
        });
        return loading;
    }

    static Loading<T> Done<T>(T result)
    {
        Loading<T> loading = new();
        loading.Finish(result);
        return loading;
    }

    public void Dispose() => Files.Remote?.Dispose();
}
