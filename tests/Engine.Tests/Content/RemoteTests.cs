/*
 * Plays a packaged content folder against a second store, which is a plain folder or, in the last
 * test, a local HTTP server. The constructor publishes newer files and a catalog there, and a test
 * sets Assets.Remote before it takes over the catalog and downloads or loads. Which store a window
 * came from shows in its text: "old" is packaged, "new" or "web" is remote. Get and WaitReally
 * both run a Loading to its end, the latter with real pauses for the HTTP test.
 */
using System.Net;
using System.Net.Sockets;

namespace Engine.Tests.Content;

public sealed class RemoteTests : IDisposable
{
    readonly string remote = Path.Combine(Path.GetTempPath(), "remote-" + Guid.NewGuid().ToString("N")[..8]);
    readonly ContentFolder content = new(("window.json", """{ "Sign": { "text": "old" } }"""));

    public RemoteTests() => Publish("new", "<svg width='8' height='8'/>");

    /// <summary>
    /// The catalog is written last, since it has to describe the files as they are by then.
    /// Changing a file afterwards without a new catalog is how a test makes a damaged one.
    /// </summary>
    void Publish(string text, string picture)
    {
        Directory.CreateDirectory(Path.Combine(remote, "art"));
        File.WriteAllText(Path.Combine(remote, "art/coin.svg"), picture);
        File.WriteAllText(Path.Combine(remote, "window.json"), $$"""{ "from": "parts/sign?text={{text}}", "Board": { "sprite": "art/coin.png" } }""");
        Directory.CreateDirectory(Path.Combine(remote, "parts"));
        File.WriteAllText(Path.Combine(remote, "parts/sign.json"), """{ "Sign": { "text": "${text}" } }""");
        Catalog.Write(remote, typeof(RemoteTests).Assembly);
    }

    public void Dispose()
    {
        content.Dispose();
        Directory.Delete(remote, true);
    }

    /// <summary>
    /// Turns a failed loading into an exception, so a test that expects success stops at the cause.
    /// Tests that expect an error call content.Wait themselves.
    /// </summary>
    T Get<T>(Loading<T> loading) => content.Wait(loading).Error == null ? loading.Result! : throw new InvalidOperationException(loading.Error);

    string TextOf(string window) => content.Load<Node>(window).Get<Sign>()!.Text;

    Assets Assets => content.Game.Assets;

    [Fact]
    public void What_changed_on_the_second_store_is_downloaded_and_used()
    {
        // Without a remote store there is nothing to compare with and nothing to fetch.
        Assert.Empty(Get(Assets.CheckCatalogs()));
        Assert.Equal(0, Get(Assets.MissingBytes("window")));

        Assets.Remote = remote;
        IReadOnlyList<string> changed = Get(Assets.CheckCatalogs());
        Assert.Single(changed);
        Get(Assets.UpdateCatalogs(changed));
        Assert.Empty(Get(Assets.CheckCatalogs()));

        // "window" needs three files: itself, the sign that it starts from and the picture. The
        // sprite is written as coin.png, but the file that counts is coin.svg.
        long size = new[] { "window.json", "parts/sign.json", "art/coin.svg" }.Sum(file => new FileInfo(Path.Combine(remote, file)).Length);
        Assert.Equal(size, Get(Assets.MissingBytes("window")));

        Get(Assets.Download("window"));
        Assert.Equal(0, Get(Assets.MissingBytes("window")));

        // A restarted program goes on with what it has.
        using TestEngine later = new(content.Folder, content.Host.DataFolder);
        // Board and Sign, which the files name, live in this assembly. The new engine shares the
        // content and data folders with the first, and neither checks catalogs nor downloads
        // before it loads.
        later.Game.Classes.Add(typeof(RemoteTests).Assembly);
        later.Game.Assets.Remote = remote;
        Loading<Node> window = later.Game.Assets.Load<Node>("window");
        later.Game.RunUntil(() => window.IsDone);
        Assert.Equal("new", window.Result!.Get<Sign>()!.Text);
    }

    [Fact]
    public void A_load_fetches_what_was_not_downloaded_and_does_with_the_packaged_file_when_the_store_is_gone()
    {
        Assets.Remote = remote;
        Get(Assets.UpdateCatalogs([Catalog.FileName]));
        // The catalog taken over a line earlier still lists the window, but its file is gone, so
        // the load falls back to the packaged "old".
        File.Delete(Path.Combine(remote, "window.json"));
        Assert.Equal("old", TextOf("window"));
        // The picture is not in the package, so a width of 8 proves that this load fetched it.
        Assert.Equal(8, content.Load<Texture>("art/coin.png").Width);
    }

    [Theory]
    [InlineData("../../prefs.json", "leaves the content folder")]
    [InlineData("/etc/passwd", "leaves the content folder")]
    [InlineData("a/b.json", "has no sound size and hash")]
    public void A_catalog_with_unsound_names_is_refused(string name, string message)
    {
        byte[] catalog = System.Text.Encoding.UTF8.GetBytes($$"""{ "files": { "{{name}}": { "size": 1, "hash": "../x" } } }""");
        File.WriteAllBytes(Path.Combine(remote, Catalog.FileName), catalog);
        // The hash fits the catalog, so the refusal can only come from what the catalog says. In
        // the third row the name is fine and the hash "../x" is what is refused.
        File.WriteAllText(Path.Combine(remote, Catalog.HashFileName), Catalog.HashOf(catalog));
        Assets.Remote = remote;

        Assert.Contains(message, content.Wait(Assets.UpdateCatalogs([Catalog.FileName])).Error);
    }

    [Fact]
    public void Damaged_files_are_not_kept()
    {
        Assets.Remote = remote;
        Get(Assets.UpdateCatalogs([Catalog.FileName]));
        // Exactly as long as the published picture, so the size cannot give it away and only the
        // hash can.
        File.WriteAllText(Path.Combine(remote, "art/coin.svg"), "<svg width='9' height='9'/>");

        Assert.Equal("\"art/coin.svg\" came damaged: it does not fit its hash", content.Wait(Assets.Download("window")).Error);

        File.WriteAllText(Path.Combine(remote, "art/coin.svg"), "<svg width='8' height='8'/>");
        // Succeeds only if the damaged bytes were not taken for a finished download.
        Get(Assets.Download("window"));
        Assert.Equal(8, content.Load<Texture>("art/coin.svg").Width);
    }

    [Fact]
    public void A_download_over_http_tells_its_progress_and_can_be_cancelled_and_taken_up_again()
    {
        // The long comment lifts the picture over the 100,000 bytes from which SlowServer stops
        // halfway.
        Publish("web", $"<svg width='8' height='8'><!--{new string('x', 300_000)}--></svg>");
        using var server = new SlowServer(remote);
        content.Host.WaitsForWorld = false;
        Assets.Remote = server.Address;
        // The flow is open while the catalog is fetched and shut before the download, so that only
        // the download gets stuck.
        server.Flow.Set();
        WaitReally(Assets.UpdateCatalogs([Catalog.FileName]));
        server.Flow.Reset();

        Loading<bool> cancelled = Assets.Download("window");
        WaitReally(() => cancelled.Progress is > 0.3f and < 1);
        // Added before the release, so a late callback would fail the test.
        cancelled.Done += _ => Assert.Fail("a cancelled download calls nobody back");
        cancelled.Release();
        // Opened only after the release: the server was still holding back the second half when
        // the download was cancelled.
        server.Flow.Set();

        WaitReally(Assets.Download("window"));
        Assert.Equal("web", TextOfNow());
        // With the listener closed, the same request must end in an error instead of waiting on.
        server.Dispose();
        Assert.Contains("can't be downloaded", WaitReally(Assets.UpdateCatalogs([Catalog.FileName]), fails: true).Error);

        string TextOfNow()
        {
            content.Host.WaitsForWorld = true;
            return TextOf("window");
        }
    }

    Loading<T> WaitReally<T>(Loading<T> loading, bool fails = false)
    {
        WaitReally(() => loading.IsDone);
        Assert.Equal(fails, loading.Error != null);
        return loading;
    }

    void WaitReally(Func<bool> reached)
    {
        // Up to 2000 rounds of at least 5 ms, so some ten seconds before it gives up. A frame runs
        // after each pause to let the game take up what has arrived meanwhile.
        for (int i = 0; i < 2000 && !reached(); i++)
        {
            Thread.Sleep(5);
            content.Game.RunFrames(1);
        }
        Assert.True(reached());
    }

    /// <summary>Sends the first half of each large file and then waits until the flow is on.</summary>
    sealed class SlowServer : IDisposable
    {
        readonly HttpListener listener = new();
        readonly string folder;

        public SlowServer(string folder)
        {
            this.folder = folder;
            // Port 0 lets the system pick a free port. The listener is disposed before
            // HttpListener starts, as both cannot hold the port at once.
            using (TcpListener free = new(IPAddress.Loopback, 0))
            {
                free.Start();
                Address = $"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}/";
            }
            listener.Prefixes.Add(Address);
            listener.Start();
            _ = Task.Run(async () =>
            {
                while (listener.IsListening)
                {
                    HttpListenerContext request = await listener.GetContextAsync();
                    // Each request gets its own task, so one that waits for the flow does not hold
                    // up the others.
                    _ = Task.Run(() => Answer(request));
                }
            });
        }

        public string Address { get; }
        public ManualResetEventSlim Flow { get; } = new();

        void Answer(HttpListenerContext request)
        {
            byte[] file = File.ReadAllBytes(Path.Combine(folder, request.Request.Url!.AbsolutePath.TrimStart('/')));
            request.Response.ContentLength64 = file.Length;
            // A file of 300,000 bytes stops after 150,000. A small one goes out whole, and the
            // second write then has zero bytes.
            int half = file.Length > 100_000 ? file.Length / 2 : file.Length;
            try
            {
                request.Response.OutputStream.Write(file, 0, half);
                request.Response.OutputStream.Flush();
                // The time limit frees the thread even if a failing test never opens the flow.
                if (half < file.Length)
                    Flow.Wait(TimeSpan.FromSeconds(20));
                request.Response.OutputStream.Write(file, half, file.Length - half);
                request.Response.Close();
            }
            catch (HttpListenerException) { } // the client went away
        }

        public void Dispose() => listener.Close();
    }
}
