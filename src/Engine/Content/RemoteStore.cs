using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// A second store of content: a folder or an HTTP address with a <see cref="Catalog"/>. Downloaded files are kept under
/// their hashes, so a file is either there and right or missing. Used from worker threads.
/// </summary>
sealed class RemoteStore(string address, string cacheFolder) : IDisposable
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(30);

    const int MostCatalogBytes = 64 * 1024 * 1024, Buffer = 64 * 1024;

    readonly HttpClient? http = address.StartsWith("http://") || address.StartsWith("https://") ? ClientOf(address) : null;
    readonly string catalogFile = Path.Combine(cacheFolder, Catalog.FileName);
    readonly ConcurrentDictionary<string, string> packagedHashes = new();

    // Set when a download failed, so that the next files don't wait in vain; a new look at the catalog clears it.
    volatile bool isDown;

    public Catalog Catalog { get; private set; } = new();

    /// <summary>Takes up the catalog of the last time.</summary>
    public void Open()
    {
        try
        {
            if (File.Exists(catalogFile))
                Catalog = Catalog.Parse(File.ReadAllBytes(catalogFile));
        }
        catch (Exception e) when (e is InvalidDataException or IOException)
        {
            File.Delete(catalogFile); // it is fetched anew
        }
    }

    public async Task<IReadOnlyList<string>> Changed(CancellationToken cancel)
    {
        byte[] hash = await Fetch(Catalog.HashFileName, 1024, _ => { }, cancel);
        isDown = false;
        string present = File.Exists(catalogFile) ? Catalog.HashOf(File.ReadAllBytes(catalogFile)) : "";
        return System.Text.Encoding.ASCII.GetString(hash).Trim() == present ? [] : [Catalog.FileName];
    }

    public async Task Update(CancellationToken cancel)
    {
        byte[] hash = await Fetch(Catalog.HashFileName, 1024, _ => { }, cancel);
        byte[] file = await Fetch(Catalog.FileName, MostCatalogBytes, _ => { }, cancel);
        if (Catalog.HashOf(file) != System.Text.Encoding.ASCII.GetString(hash).Trim())
            throw new InvalidDataException("the catalog does not fit its hash; try again");
        Catalog = Catalog.Parse(file);
        Keep(catalogFile, file);

        HashSet<string> wanted = [.. Catalog.Files.Values.Select(entry => entry.Hash)];
        foreach (string kept in Directory.EnumerateFiles(cacheFolder))
        {
            if (Path.GetFileName(kept).Length == 64 && !wanted.Contains(Path.GetFileName(kept)))
                File.Delete(kept);
        }
    }

    public bool Offers(string file) => Catalog.Files.ContainsKey(file);

    /// <summary>Where an offered file lies. One that is missing is downloaded; if that fails, the packaged one has to do.</summary>
    public string Get(string file, string? packaged)
    {
        Catalog.Entry entry = Catalog.Files[file];
        if (File.Exists(Kept(entry)))
            return Kept(entry);
        if (packaged != null && (isDown || IsPackaged(packaged, entry)))
            return packaged;
        try
        {
            Download([entry], _ => { }, CancellationToken.None).GetAwaiter().GetResult();
            return Kept(entry);
        }
        catch (Exception e) when (packaged != null && (e is IOException or InvalidDataException))
        {
            isDown = true;
            return packaged!;
        }
    }

    /// <summary>Pictures that are asked for as ".png" may be drawn as ".svg".</summary>
    string Offered(string file) => !Catalog.Files.ContainsKey(file) && file.EndsWith(".png") ? file[..^4] + ".svg" : file;

    string Kept(Catalog.Entry entry) => Path.Combine(cacheFolder, entry.Hash);

    /// <summary>The files that an address needs and that are neither downloaded nor packaged as they should be.</summary>
    public List<Catalog.Entry> Missing(Address address, Func<string, string?> packaged)
    {
        IEnumerable<string> needed = Catalog.Needs.GetValueOrDefault(address.Path) ?? [address.File];
        List<Catalog.Entry> missing = [];
        foreach (string file in needed.Select(Offered))
        {
            if (Catalog.Files.TryGetValue(file, out Catalog.Entry? entry) && !File.Exists(Kept(entry)) && !IsPackaged(packaged(file), entry))
                missing.Add(entry);
        }
        return [.. missing.DistinctBy(entry => entry.Hash)];
    }

    bool IsPackaged(string? path, Catalog.Entry entry) =>
        path != null && new FileInfo(path).Length == entry.Size
        && packagedHashes.GetOrAdd(path, static path => Catalog.HashOf(File.ReadAllBytes(path))) == entry.Hash;

    public async Task Download(List<Catalog.Entry> files, Action<float> progress, CancellationToken cancel)
    {
        Dictionary<string, string> names = [];
        foreach ((string name, Catalog.Entry entry) in Catalog.Files)
            names[entry.Hash] = name;
        long all = Math.Max(1, files.Sum(file => file.Size)), done = 0;
        await Parallel.ForEachAsync(files, new ParallelOptions { MaxDegreeOfParallelism = 4, CancellationToken = cancel }, async (entry, cancel) =>
        {
            string name = names[entry.Hash];
            byte[] file = await Fetch(name, entry.Size, count => progress((float)Interlocked.Add(ref done, count) / all), cancel);
            if (Catalog.HashOf(file) != entry.Hash)
                throw new InvalidDataException($"\"{name}\" came damaged: it does not fit its hash");
            Keep(Kept(entry), file);
        });
    }

    /// <summary>Written beside and moved, so that a file is whole or not there.</summary>
    void Keep(string path, byte[] file)
    {
        Directory.CreateDirectory(cacheFolder);
        string half = $"{path}.{Guid.NewGuid():N}";
        File.WriteAllBytes(half, file);
        File.Move(half, path, true);
    }

    async Task<byte[]> Fetch(string name, long most, Action<int> read, CancellationToken cancel)
    {
        // The line may be slow, but not silent.
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        silence.CancelAfter(patience);
        try
        {
            string path = string.Join('/', name.Split('/').Select(Uri.EscapeDataString));
            using HttpResponseMessage? response = http == null ? null : await http.GetAsync(path, HttpCompletionOption.ResponseHeadersRead, silence.Token);
            response?.EnsureSuccessStatusCode();
            await using Stream stream = response == null ? File.OpenRead(Path.Combine(address, name)) : await response.Content.ReadAsStreamAsync(silence.Token);

            using var file = new MemoryStream();
            byte[] part = new byte[Buffer];
            while (await stream.ReadAsync(part, silence.Token) is > 0 and int count)
            {
                silence.CancelAfter(patience);
                file.Write(part, 0, count);
                if (file.Length > most)
                    throw new InvalidDataException($"\"{name}\" is larger than announced");
                read(count);
            }
            return file.ToArray();
        }
        catch (OperationCanceledException) when (!cancel.IsCancellationRequested)
        {
            throw new IOException($"\"{name}\" did not come within {patience.TotalSeconds} s");
        }
        catch (Exception e) when (e is HttpRequestException or IOException)
        {
            throw new IOException($"\"{name}\" can't be downloaded: {e.Message}", e);
        }
    }

    static HttpClient ClientOf(string address)
    {
        HttpClient client = Http.Client(Timeout.InfiniteTimeSpan);
        client.BaseAddress = new(address.TrimEnd('/') + "/");
        return client;
    }

    public void Dispose() => http?.Dispose();
}
