/*
 * Drives GameCenter.UIManager through a TestGame and checks which windows are open, which are
 * still alive after closing, and where the screen mask lies. Loading takes frames, so a test opens
 * a window and then advances the game with Run or RunUntil before it looks at the result. A window
 * is addressed by its url, whose query also carries settings such as title, layer, cacheTime and
 * fadeOut. The mask is a single shared node, so the mask tests follow it from one window to the
 * next by its place among its siblings.
 */
namespace Beaconry.Tests.Core;

public sealed class WindowManagerTests : IDisposable
{
    const string First = "samples/window?title=First", Second = "samples/window?title=Second&width=700&height=400";

    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so no window or mask state
    /// carries over through this field.
    /// </summary>
    readonly TestGame game = new();

    static IUIManager Windows => GameCenter.UIManager;
    static Node Mask => ScreenMaskWindow.Self!.Node;

    public void Dispose() => game.Dispose();

    [Fact]
    public void One_window_serves_all_that_open_it()
    {
        List<(string, UIWindow)> opened = [];
        // The second call comes before the first load has finished and the third after it. Both
        // paths must hand out the same instance, call the callbacks in order of request and leave
        // the newest args on the window.
        Windows.OpenWindow(First, callback: window => opened.Add(("one", window)), args: 1);
        Windows.OpenWindow(First, callback: window => opened.Add(("two", window)), args: 2);
        game.RunUntil(() => opened.Count == 2);
        Windows.OpenWindow(First, callback: window => opened.Add(("three", window)), args: 3);

        Assert.Equal(["one", "two", "three"], opened.Select(call => call.Item1));
        Assert.Single(opened.Select(call => call.Item2).Distinct());
        Assert.Equal([3], opened[0].Item2.args);
        Assert.Same(Windows.GetLayer(UILayer.Window1), opened[0].Item2.Node.Parent);
    }

    [Theory]
    [InlineData("cacheTime=0", false, false)]
    [InlineData("cacheTime=5", true, false)]
    [InlineData("cacheTime=-1", true, true)]
    [InlineData("dontDestroy=true", true, true)]
    public void A_closed_window_stays_as_long_as_its_file_says(string how, bool afterThree, bool afterTen)
    {
        // The setting travels in the url, so closing and reopening must use the same string. With
        // cacheTime=5 the window is alive 3 after closing and is reopened as the same object.
        // Closed again, it is alive 4 later, although 7 have passed since the first close, so
        // reopening restarts the countdown; at 7 after the second close it is gone.
        string url = $"{First}&{how}";
        UIWindow window = game.Open(url);
        Windows.CloseWindow(url);
        Assert.False(Windows.IsWindowOpened(url));
        game.Run(3);
        Assert.Equal(afterThree, window.IsAlive);
        if (afterThree)
            Assert.Same(window, game.Open(url));
        // With cacheTime=0 the window is already gone here, so this also checks that closing such
        // a url does no harm.
        Windows.CloseWindow(url);
        game.Run(4);
        Assert.Equal(afterThree, window.IsAlive);
        game.Run(3);
        Assert.Equal(afterTen, window.IsAlive);
    }

    [Fact]
    public void Windows_whose_time_is_over_go_one_by_one()
    {
        UIWindow[] windows = [.. Enumerable.Range(0, 3).Select(i => game.Open($"samples/window?title=W{i}&cacheTime=0.5"))];
        // The three windows are closed together and so run out of time together.
        Windows.CloseLayerWindows(UILayer.Window1);
        game.RunUntil(() => !windows[0].IsAlive);
        Assert.Equal([false, true, true], windows.Select(window => window.IsAlive));
        // RunUntil stopped on the frame in which the first window went, so exactly one more frame
        // may take only the second.
        game.Game.RunFrames(1);
        Assert.Equal([false, false, true], windows.Select(window => window.IsAlive));
    }

    [Fact]
    public void A_group_closes_but_for_the_exceptions()
    {
        string popup = "samples/window?title=Popup&layer=Popups";
        foreach (string url in new[] { First, Second, popup })
            game.Open(url);
        // The urls passed are the ones that stay open. This call is limited to one layer, so the
        // popup survives without being named; the call after it reaches across layers and has to
        // name the popup to keep it.
        Windows.CloseLayerWindowExpect(UILayer.Window1, [Second]);
        Assert.Equal([false, true, true], new[] { First, Second, popup }.Select(Windows.IsWindowOpened));
        Windows.CloseWindowExpect([popup]);
        Assert.Equal([false, false, true], new[] { First, Second, popup }.Select(Windows.IsWindowOpened));
    }

    [Fact]
    public void The_mask_lies_beneath_the_masked_window_in_front_and_never_locks_the_player_out()
    {
        game.Open(First, showMask: true);
        game.Run(1);
        game.Open(Second, showMask: true);
        game.Run(1);

        // Behind the mask nothing answers, wherever one presses.
        game.Click("First/Panel/Close");
        Assert.True(Windows.IsWindowOpened(First));
        game.Click("Second/Panel/Close");
        Assert.False(Windows.IsWindowOpened(Second));
        Assert.True(Mask.ActiveInTree);
        // Closing Second moves the mask down to First instead of hiding it. An index one lower
        // means directly beneath the window among its siblings.
        Assert.Equal(game.Node("First").Index - 1, Mask.Index);

        game.Click("First/Panel/Close");
        Assert.False(Windows.IsWindowOpened(First));
        Assert.False(Mask.Active);
    }

    [Fact]
    public void The_mask_covers_everything_while_a_window_loads_and_goes_when_it_can_not()
    {
        string? reason = null;
        game.Open(First, showMask: true);
        Windows.OpenWindow("windows/nowhere", true, failed: error => reason = error);
        // While the load is pending the mask hangs on the canvas node itself and not in a layer.
        Assert.Same(Windows.canvas.Node, Mask.Parent);
        game.RunUntil(() => reason != null);

        Assert.Contains("nowhere", reason);
        Assert.StartsWith("窗口打开失败：", Assert.Single(game.Errors));
        game.Errors.Clear();
        game.Run(1);
        // This click reaches the button only if the failed load has put the mask back beneath
        // First.
        game.Click("First/Panel/Close");
        Assert.False(Mask.Active);
    }

    [Fact]
    public void A_file_that_is_no_window_or_a_window_that_fails_leaves_no_mask()
    {
        // This file loads but yields no window, so the mask has nothing to lie beneath and must
        // go.
        Windows.OpenWindow("widgets/busy", true);
        game.RunUntil(() => game.Errors.Count == 1);
        Assert.False(Mask.Active);

        // The exception comes from the callback, after the window has opened. The window therefore
        // stays usable, and closing it by its button must still take the mask away. The errors add
        // up, hence the count of 2.
        Windows.OpenWindow(First, true, _ => throw new TimeoutException());
        game.RunUntil(() => game.Errors.Count == 2);
        game.Run(1);
        game.Click("First/Panel/Close");
        Assert.False(Mask.Active);
        game.Errors.Clear();
    }

    [Fact]
    public void A_mask_that_clears_slowly_does_not_disturb_the_next_window()
    {
        game.Open($"{First}&fadeOut=true", showMask: true);
        game.Run(1);
        Windows.CloseWindow($"{First}&fadeOut=true");
        // With fadeOut=true the mask is still active right after the close. Second opens during
        // that time, and the end of the old fade must not take the mask from it.
        Assert.True(Mask.Active);
        game.Open(Second, showMask: true);
        game.Run(2);
        Assert.Equal(game.Node("Second").Index - 1, Mask.Index);
        Windows.CloseWindow(Second);
        Assert.False(Mask.Active);
    }

    [Fact]
    public void A_mask_that_somebody_else_shows_is_left_alone()
    {
        // The mask is shown here without a window, and First is opened without asking for one, so
        // closing First has no claim on it.
        ScreenMaskWindow.Show();
        game.Open(First);
        Windows.CloseWindow(First);
        Assert.True(Mask.Active);
        ScreenMaskWindow.Close();
    }

    [Fact]
    public void Popups_wait_for_each_other()
    {
        List<object?> shown = [];
        bool clear = false;
        GlobalDispatcher.AddListener(EventName.POPUPVIEW_CLEAR, () => clear = true);
        foreach (string url in new[] { First, Second })
        {
            // The recorder replaces the window's first input before the popup is queued, since the
            // first popup is shown at once. Passing the url as the value makes the list tell which
            // popup was shown.
            game.Open(url).ValueInput[0] = (Action<object?>)shown.Add;
            GameCenter.PopupMgr.openPopupView(url, url);
        }
        Assert.Equal([First], shown);
        // Reporting the first popup as done brings up the second; POPUPVIEW_CLEAR follows only
        // when none is left waiting.
        GameCenter.PopupMgr.MessageHander("First");
        Assert.Equal([First, Second], shown);
        Assert.False(clear);
        GameCenter.PopupMgr.MessageHander("Second");
        Assert.True(clear);
    }
}
