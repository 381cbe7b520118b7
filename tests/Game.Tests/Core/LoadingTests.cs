/*
 * Follows LoadingCommand on its way from a cover over a machine's loading window to the target
 * window. The constructor prepares one command whose callbacks write a word each to steps, and the
 * tests change its flags or callbacks before or after Execute. Game time must then be run, because
 * loading and fading take frames. The last test drives the loading window directly, without the
 * command.
 */
namespace Beaconry.Tests.Core;

public sealed class LoadingTests : IDisposable
{
    const string Machine = "themes/60001/loading", Target = "samples/window?title=Machine";

    readonly TestGame game = new();
    readonly List<string> steps = [];
    readonly LoadingCommand loading;

    /// <summary>
    /// The callbacks only record, so the command takes the steps by itself unless a test switches
    /// that off.
    /// </summary>
    public LoadingTests() => loading = new()
    {
        loadingWindowPath = Machine, targetWindowPath = Target,
        loadingDownloaded = () => steps.Add("present"),
        loadingLoaded = _ => steps.Add("shown"),
        startDownload = _ => steps.Add("download"),
        downloadComplete = () => steps.Add("downloaded"),
        loadComplete = _ => steps.Add("open"),
        fadeOutClosed = () => steps.Add("gone"),
    };

    public void Dispose() => game.Dispose();

    static bool IsOpen(string url) => GameCenter.UIManager.IsWindowOpened(url);
    static string Cover => PathName.LoadingBaseWindow.Address();

    [Fact]
    public void It_leads_behind_a_loading_window_to_the_target()
    {
        loading.Execute();
        game.RunUntil(() => steps.Contains("gone"));
        Assert.Equal(["present", "shown", "downloaded", "open", "gone"], steps);
        Assert.Equal((true, false, false), (IsOpen(Target), IsOpen(Machine), IsOpen(Cover)));
        // The command has released itself already. Another Release must not report "gone" a second
        // time.
        loading.Release();
        Assert.Single(steps, "gone");
    }

    [Fact]
    public void The_owner_may_take_the_steps_itself()
    {
        // Without autoLoadLoading it stops after "present" with the cover still up, until
        // OpenLoadingWindow is called. Without autoRelease the loading window stays in front of
        // the open target until Release.
        loading.autoLoadLoading = loading.autoRelease = false;
        loading.Execute();
        game.Run(2);
        Assert.Equal(["present"], steps);
        Assert.True(IsOpen(Cover));
        loading.OpenLoadingWindow();
        game.Run(2);
        Assert.Equal((true, true), (IsOpen(Target), IsOpen(Machine)));
        loading.Release();
        // The loading window closes with an animation, so time must pass before it counts as
        // closed.
        game.Run(1.5f);
        Assert.False(IsOpen(Machine));
    }

    [Fact]
    public void Broken_off_it_leaves_nothing_behind()
    {
        loading.Execute();
        // Set before a frame has run, the flag keeps all callbacks from being called, and the
        // cover is taken away too.
        loading.broken = true;
        game.Run(2);
        Assert.Empty(steps);
        Assert.False(IsOpen(Cover));

        // This break is planned for the moment loadingLoaded is called, so the machine's window is
        // checked along with cover and target.
        loading.loadingLoaded = _ => loading.broken = true;
        loading.Execute();
        game.Run(3);
        Assert.Equal((false, false, false), (IsOpen(Target), IsOpen(Machine), IsOpen(Cover)));
    }

    [Fact]
    public void A_target_that_can_not_be_loaded_is_reported_to_the_owner()
    {
        string? reason = null;
        loading.targetWindowPath = "windows/nowhere";
        loading.loadFailed = error => reason = error;
        loading.Execute();
        game.RunUntil(() => reason != null);
        // A failure does not close the loading window. It waits for the owner, who has the reason
        // from loadFailed and calls Release.
        Assert.True(IsOpen(Machine));
        loading.Release();
        game.Run(1.2f);
        Assert.False(IsOpen(Machine));
        Assert.NotEmpty(game.Errors);
        game.Errors.Clear();
    }

    [Fact]
    public void The_loading_window_of_a_machine_shows_progress_and_a_way_back()
    {
        UIWindow window = game.Open(Machine);
        // Slots 0 and 1 hold callbacks supplied by the window, for progress and for a switch. Slot
        // 2 takes the caller's action for the Back button.
        var progress = (Action<float>)window.ValueInput[0]!;
        int back = 0;
        window.ValueInput[2] = (Action)(() => back++);
        ((Action<bool>)window.ValueInput[1]!)(true);
        game.Click("Back");
        Assert.Equal(1, back);

        progress(0.5f);
        game.Game.RunFrames(1);
        // A higher value is approached over time: 5% after one frame, 50% two seconds later. A
        // lower one, 0.25 below, shows in the next frame.
        Assert.Equal("5%", game.TextOf("Percent"));
        game.Run(2);
        Assert.Equal("50%", game.TextOf("Percent"));
        progress(0.25f);
        game.Game.RunFrames(1);
        Assert.Equal("25%", game.TextOf("Percent"));
        Assert.True(game.Node("Back").Active);
        // Near the end the way back is closed: at 0.95 the button is hidden within the call, at
        // 0.25 it was still there.
        progress(0.95f);
        Assert.False(window.Node.Find("Back")!.Active);

        bool closed = false;
        // Close only starts the animation: Name is still visible right after it, and the callback
        // comes between 0.7 and 1.5 seconds later.
        window.Close(() => closed = true);
        Assert.True(game.Shows("Name"));
        game.Run(0.7f);
        // Behind the leaves everything but them has gone.
        Assert.Equal((false, true, false), (game.Shows("Name"), game.Shows("Sweep"), closed));
        game.Run(0.8f);
        Assert.True(closed);
    }
}
