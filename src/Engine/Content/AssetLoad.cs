using System.Reflection;

namespace Engine;

/// <summary>
/// One asset on its way from file to object. It is held by those who loaded it and by assets that are being made
/// and need it; when nobody holds it, it lives on only as long as something alive uses it.
/// </summary>
sealed class AssetLoad(Assets assets, Address address, Type type, ContentPlace? askedAt)
{
    object? held;
    readonly WeakReference<object?> kept = new(null);
    ContentReading? reading;
    Plan? plan;

    public Address Address => address;
    public Type Type => type;
    public Task Prepared { get; private set; } = Task.CompletedTask;

    /// <summary>Known as soon as the load is prepared, forgotten when the object was made.</summary>
    public List<AssetNeed> Needs => reading?.Needs ?? [];
    public List<ContentError> Errors { get; } = [];

    /// <summary>All files that were read for it, those of the assets that it needs included.</summary>
    public HashSet<string> Files { get; } = [];
    public List<ILoading> Listeners { get; } = [];
    public bool HasErrors => Errors.Exists(error => !error.IsWarning);

    /// <summary>Made, well or with errors.</summary>
    public bool IsDone { get; private set; }
    public bool IsMaking { get; private set; }
    public int Holds { get; set; }
    /// <summary>The object, as long as it is alive.</summary>
    public object? Asset => held ?? (kept.TryGetTarget(out object? asset) ? asset : null);

    /// <summary>Keeps the object while somebody holds the load, and only then.</summary>
    public void Pin() => held = Holds > 0 ? Asset : null;

    public void End(object? asset)
    {
        kept.SetTarget(asset);
        Pin();
        IsDone = true;
    }

    public void Start() => Prepared = Task.Run(() =>
    {
        try
        {
            Prepare();
        }
        catch (Exception e)
        {
            Fail(e);
        }
    });

    void Fail(Exception e)
    {
        string message = (e is TargetInvocationException { InnerException: { } inner } ? inner : e).Message;
        Errors.Add(new(Top, message));
    }

    // Worker thread.
    void Prepare()
    {
        reading = new(this, assets.Files, assets.Classes, assets.Host);
        ContentValue? value;
        if (Address.HasFileEnding(address.Path))
        {
            value = assets.Files.Has(address.File) ? new() { Place = askedAt ?? Top } : null;
            Files.Add(address.File);
        }
        else
        {
            ContentMerge merge = new(assets.Files);
            value = merge.Load(address);
            Errors.AddRange(merge.Errors);
            Files.UnionWith(merge.Files);
            value?.Roots[^1].Unused.ForEach(Unused);
        }

        if (value != null)
            plan = type.GetCustomAttribute<ReadByAttribute>() is { } readBy
                ? Binder.Read(readBy.Reader, value, type, reading)
                : Binder.Record(value, type, reading);
        else if (Errors.Count == 0)
            Errors.Add(new(askedAt ?? Top, assets.Files.Missing(address)));
    }

    ContentPlace Top => new(assets.Files.Label(address.File), 1, 1);

    /// <summary>The file itself, a drawing with its arguments put in.</summary>
    public ReadOnlyMemory<byte> ReadFile()
    {
        if (!Address.HasFileEnding(address.Path) || assets.Files.Bytes(address.File) is not { } bytes)
            return default;
        if (PictureArguments.IsDrawing(bytes))
            return PictureArguments.PutIn(address, bytes, Unused);
        foreach (string argument in address.Arguments.Keys)
            Unused(argument);
        return bytes;
    }

    void Unused(string argument) =>
        Errors.Add(new(askedAt ?? Top, $"\"{address.Path}\" has no argument \"{argument}\""));

    /// <summary>Another asset that this one needs; it begins to load at once.</summary>
    public AssetNeed? Need(ContentValue at, Address wanted, Type wantedType, ContentReading reading)
    {
        if (!assets.Files.Has(wanted.File))
        {
            reading.Error(at, assets.Files.Missing(wanted));
            return null;
        }
        if (reading.Needs.Find(need => need.Load.Address.Key == wanted.Key && Assets.KeyOf(need.Load.Type) == Assets.KeyOf(wantedType)) is { } known)
            return known;
        AssetNeed need = new(assets.Take(wanted, wantedType, at.Place), at.Place);
        reading.Needs.Add(need);
        return need;
    }

    /// <summary>Makes the object, after those that it needs. False when making it showed that it needs more, which is now loading.</summary>
    public bool TryMake(List<AssetLoad> above)
    {
        if (IsDone)
            return true;
        IsMaking = true;
        above.Add(this);
        int prepared = Needs.Count;
        bool isComplete = true;
        for (int i = 0; i < prepared; i++)
        {
            AssetLoad needed = Needs[i].Load;
            if (needed.IsMaking)
            {
                IEnumerable<string> circle = above.Skip(above.IndexOf(needed)).Append(needed).Select(load => load.Address.Key);
                Errors.Add(new(Needs[i].At, $"files need each other in a circle: {string.Join(" -> ", circle)}"));
            }
            else
                isComplete &= needed.TryMake(above);
        }
        above.RemoveAt(above.Count - 1);
        IsMaking = false;
        if (!isComplete)
            return false;

        object? asset = null;
        if (!HasErrors && Needs.TrueForAll(need => need.Load.Asset != null))
        {
            foreach (AssetNeed need in Needs)
                need.Asset = need.Load.Asset;
            int errors = Errors.Count;
            asset = MakeObject();
            if (Needs.Count > prepared)
            {
                Errors.RemoveRange(errors, Errors.Count - errors);
                return false;
            }
            if (HasErrors)
                asset = null;
        }

        assets.Keep(this, asset);
        foreach (AssetNeed need in Needs)
        {
            Files.UnionWith(need.Load.Files);
            assets.Drop(need.Load);
        }
        if (asset != null)
            (plan, reading) = (null, null);
        return true;
    }

    object? MakeObject()
    {
        try
        {
            reading!.IsMaking = true;
            if (plan!.Make() is { } made)
                return made;
            if (!HasErrors)
                Errors.Add(new(Top, $"no {type.Name} could be made of this"));
            return null;
        }
        catch (Exception e)
        {
            Fail(e);
            return null;
        }
    }

    /// <summary>Its own errors and those of all that it needs.</summary>
    public void CollectErrors(List<ContentError> into, HashSet<AssetLoad> seen)
    {
        if (!seen.Add(this))
            return;
        into.AddRange(Errors.Except(into));
        foreach (AssetNeed need in Needs)
            need.Load.CollectErrors(into, seen);
    }
}

/// <summary>An asset that another one needs; the object itself is there when that one is made.</summary>
sealed class AssetNeed(AssetLoad load, ContentPlace at)
{
    public ContentPlace At => at;
    public AssetLoad Load => load;
    public object? Asset { get; set; }
}
