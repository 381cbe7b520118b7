/*
 * Tests commands that run others in sequence or side by side, and those that open and close
 * windows. The nested Task writes its name when it is executed and counts as complete only when
 * base.Execute is called, at once or later through End. So a test can hold a command open and see
 * in heard what the sequence or group does meanwhile.
 */
namespace Beaconry.Tests.Core;

public sealed class CommandTests
{
    readonly List<string> heard = [];

    /// <summary>Done when it is told to, or at once.</summary>
    sealed class Task(List<string> heard, string name, bool atOnce = false) : CmdAction
    {
        public override void Execute()
        {
            heard.Add(name);
            if (atOnce)
                base.Execute();
        }

        public void End() => base.Execute();
    }

    Task At(string name, bool atOnce = false) => new(heard, name, atOnce);

    [Fact]
    public void A_sequence_runs_one_after_another()
    {
        Task first = At("first", true), second = At("second"), third = At("third", true);
        // The sequence has to learn of the end of second without replacing this listener, which is
        // heard before third starts.
        second.complete = _ => heard.Add("own listener");
        CmdSequence sequence = new() { actionList = [first, second, third], complete = _ => heard.Add("done") };
        sequence.Execute();
        Assert.Equal(["first", "second"], heard);
        second.End();
        Assert.Equal(["first", "second", "own listener", "third", "done"], heard);

        heard.Clear();
        // Ending a finished step again reaches its own listener only. The sequence neither runs
        // third again nor reports "done" twice.
        second.End();
        Assert.Equal(["own listener"], heard);
        // With no actions to wait for, the sequence completes inside Execute.
        new CmdSequence { complete = _ => heard.Add("nothing to do") }.Execute();
        Assert.Equal("nothing to do", heard[^1]);
    }

    /// <summary>
    /// The bars mark the moments after Execute and after slow has ended. Waiting for all, "done"
    /// follows the last bar. Otherwise quick ends the group at once, yet slow and slower are still
    /// started.
    /// </summary>
    [Theory]
    [InlineData(true, "quick slow slower | | done")]
    [InlineData(false, "quick done slow slower | |")]
    public void A_group_ends_once_with_its_last_or_its_first(bool all, string expected)
    {
        Task slow = At("slow"), slower = At("slower");
        CmdParallelMono group = new()
        {
            actionList = [At("quick", true), slow, slower], isWaitAllComplete = all, complete = _ => heard.Add("done"),
        };
        group.Execute();
        heard.Add("|");
        slow.End();
        heard.Add("|");
        slower.End();
        // The repeated End must not bring a second "done".
        slower.End();
        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void Window_commands_find_their_window()
    {
        using var game = new TestGame();
        const string key = "samples/window?title=Key", path = "samples/window?title=Path";
        GlobalDynamicValues.Set("demo", key);
        // With both given, the value stored under addressKey wins over address, so the window is
        // titled Key.
        new OpenWindow { addressKey = "demo", address = path, callback = window => heard.Add(window.Node.Name) }.Execute();
        new OpenWindow { address = path, callback = window => heard.Add(window.Node.Name) }.Execute();
        game.RunUntil(() => heard.Count == 2);
        Assert.Equal(["Key", "Path"], heard);

        new CloseWindow { addressKey = "demo" }.Execute();
        Assert.False(GameCenter.UIManager.IsWindowOpened(key));
        UIWindow open = GameCenter.UIManager.GetOpenedWindow(path)!;
        // A window whose type is in excepts stays open though it is listed in windows. The next
        // call excepts another type and closes it.
        new CloseAllWindow { windows = [open], excepts = [typeof(UIWindow)] }.Execute();
        Assert.True(open.isOpened);
        new CloseAllWindow { windows = [open], excepts = [typeof(Meditor)] }.Execute();
        Assert.False(open.isOpened);

        // Without a key or an address both commands log an error and do not throw.
        new OpenWindow().Execute();
        new CloseWindow().Execute();
        Assert.Equal(["Call OpenWindow Failed.", "Call CloseWindow Failed."], game.Errors);
        game.Errors.Clear();
    }
}
