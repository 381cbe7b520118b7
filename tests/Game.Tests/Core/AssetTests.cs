/*
 * Checks how assets reach the game from a second store, and how AssetLoader shares, repeats and
 * drops requests. The constructor builds that store as a temporary folder with one window in it,
 * which a test switches on by setting Remote and then calling Update, since the address is fetched
 * only once the new catalog is in. Callbacks write words to the shared list heard, and the tests
 * compare their order.
 */
namespace Beaconry.Tests.Core;

public sealed class AssetTests : IDisposable
{
    const string Address = "samples/later";

    readonly TestGame game = new();
    /// <summary>
    /// Eight hex digits of a new Guid keep test classes that run side by side out of each other's
    /// folder.
    /// </summary>
    readonly string remote = Path.Combine(Path.GetTempPath(), "remote-" + Guid.NewGuid().ToString("N")[..8]);
    readonly List<string> heard = [];

    public AssetTests()
    {
        Directory.CreateDirectory(Path.Combine(remote, "samples"));
        File.WriteAllText(Path.Combine(remote, "samples/later.json"), """{ "UIWindow": {} }""");
        // The window file is written first, so the folder is complete when its catalog is made.
        Catalog.Write(remote, typeof(Game).Assembly, typeof(Client).Assembly);
    }

    static IAssetManager Assets => GameCenter.AssetManager;

    public void Dispose()
    {
        // The game goes before the folder, which it may still have as its Remote.
        game.Dispose();
        Directory.Delete(remote, true);
    }

    void Download() => Assets.CheckAndDownload(Address,
        size => heard.Add($"{size} bytes"), _ => { }, () => heard.Add("complete"), error => heard.Add(error));

    void Update()
    {
        bool done = false;
        Assets.CheckAndUpdateCatalog(() => done = true, heard.Add);
        // An error arrives in heard and leaves done false, so the wait ends on either of them.
        game.RunUntil(() => done || heard.Count > 0);
    }

    [Fact]
    public void What_is_only_on_the_second_store_is_fetched_once()
    {
        Download();
        Assert.Equal(["complete"], heard);
        Update();
        Assert.EndsWith("updated : False", game.Lines[^1]);

        game.Game.Assets.Remote = remote;
        // Update stops waiting once heard holds anything, so the old "complete" must go or the
        // wait could end before the catalog has come.
        heard.Clear();
        Update();
        Assert.Contains(game.Lines, line => line.EndsWith("updated : True"));
        Download();
        game.RunUntil(() => heard.Contains("complete"));
        Download();
        game.Run(0.5f);
        // The 18 bytes are the length of the JSON text from the constructor. They are announced
        // once: the second download only reports "complete", because nothing is left to fetch.
        Assert.Equal(["18 bytes", "complete", "complete"], heard);
        Assert.True(game.Open(Address).isOpened);
    }

    [Fact]
    public void A_cancelled_download_calls_nobody()
    {
        game.Game.Assets.Remote = remote;
        Update();
        Assets.CheckAndDownload(Address, size =>
        {
            heard.Add("begun");
            // The flag is raised inside the size callback, so the download has begun but nothing
            // more may be heard. The loader sets it back to false itself, which leaves the address
            // free for another try.
            AssetManager.cancelMap[Address] = true;
        }, _ => heard.Add("progress"), () => heard.Add("complete"), heard.Add);
        game.Run(1);
        Assert.Equal(["begun"], heard);
        Assert.False(AssetManager.cancelMap[Address]);
        Assert.Equal("Cancel", game.Lines[^1]);
    }

    /// <summary>
    /// Without going back all five steps come in order. With it, "downloaded" and "open" are
    /// missing, but "gone" still comes, as Release closes the loading window.
    /// </summary>
    [Theory]
    [InlineData(false, "shown begun downloaded open gone")]
    [InlineData(true, "shown begun gone")]
    public void A_loading_window_stands_in_front_of_a_download_and_leads_back_from_it(bool back, string expected)
    {
        game.Game.Assets.Remote = remote;
        Update();
        LoadingCommand loading = new()
        {
            targetWindowPath = Address,
            loadingLoaded = _ => heard.Add("shown"),
            downloadComplete = () => heard.Add("downloaded"),
            loadComplete = _ => heard.Add("open"),
            fadeOutClosed = () => heard.Add("gone"),
        };
        loading.startDownload = _ =>
        {
            heard.Add("begun");
            if (!back)
                return;
            // Both flags are needed before Release: one stops the command, the other the download
            // of this address.
            loading.broken = AssetManager.cancelMap[Address] = true;
            loading.Release();
        };
        loading.Execute();
        game.Run(4);
        Assert.Equal(expected, string.Join(' ', heard));
        Assert.Equal(!back, GameCenter.UIManager.IsWindowOpened(Address));
    }

    [Fact]
    public void Requests_for_one_address_are_joined_and_a_failed_one_can_be_made_again()
    {
        AssetLoader loader = new();
        for (int i = 0; i < 3; i++)
        {
            // The lambdas need a copy for each round. They would share i itself and all write 3.
            int number = i;
            loader.Load("samples/window?title=Joined", _ => heard.Add($"{number}"));
        }
        Assert.Null(loader.Get("samples/window?title=Joined"));
        game.RunUntil(() => heard.Count == 3);
        // The asset is there by now, so the callback runs inside Load, before another frame.
        loader.Load("samples/window?title=Joined", _ => heard.Add("at once"));
        Assert.Equal(["0", "1", "2", "at once"], heard);
        // Four requests for the address leave one load message, so they shared one load.
        Assert.Single(game.Lines, line => line.StartsWith("<color=yellow>Load Asset"));

        heard.Clear();
        // The second request is made from within the failure callback of the first. It must start
        // a new load and not be added to the one that is just ending, or "again" would never come.
        loader.Load("samples/nothing", failed: _ => loader.Load("samples/nothing", failed: _ => heard.Add("again")));
        game.RunUntil(() => heard.Count == 1);

        // Nobody hears of what was given back before it came.
        loader.Load("samples/window?title=Late", _ => heard.Add("late"));
        loader.Unload("samples/window?title=Late");
        game.Run(1);
        Assert.Equal(["again"], heard);
    }
}
