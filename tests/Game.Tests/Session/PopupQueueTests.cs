/*
 * Drives the popup queue with the events a slot machine sends and checks which popups are on
 * screen and when the machine is paused, resumed or allowed to spin by itself. Sample has to set a
 * popup's address before Add loads it, since the address carries its priority and its moment.
 * After that the tests dispatch events, close what is shown and read the order of the queue's own
 * events from the shared list.
 */
using Beaconry.Slots.Entities;

namespace Beaconry.Tests.Session;

public sealed class PopupQueueTests : IDisposable
{
    /// <summary>
    /// The names serve only as keys here; how each popup behaves is set by its sample.
    /// </summary>
    const PathName First = PathName.LevelUpLitPopup, Second = PathName.GameUnlockLitPopup, Third = PathName.QuestRewardPopup;

    readonly TestGame game = new();
    readonly AppPopupsMgr queue;
    readonly List<string> heard = [];

    public PopupQueueTests()
    {
        queue = (AppPopupsMgr)game.Open(PathName.GameUIPopups.Address());
        foreach (string moment in new[] { SlotsEvents.SLOTS_PAUSE_FSM, SlotsEvents.SLOTS_RESUME_FSM, SlotsEvents.AUTOSPIN_IDLE })
            SlotsEventDispatcher.AddListener(moment, () => heard.Add(moment));
    }

    public void Dispose() => game.Dispose();

    static void Sample(PathName name, string how) => GameSettings.PathConfig.map[name] = $"samples/popup?name={name}&{how}";
    static void Idle() => SlotsEventDispatcher.Dispatch(SlotsEvents.IDLE);
    static void SpinEnd() => SlotsEventDispatcher.Dispatch(SlotsEvents.SPIN_END, 0ul, Stage.Base);

    /// <summary>
    /// Waits until each popup has reported back, so that the checks don't depend on loading time.
    /// The report also comes for a popup that could not be loaded.
    /// </summary>
    void Add(params PathName[] names)
    {
        int loaded = 0;
        foreach (PathName name in names)
            queue.AddPopUp(name, null, _ => loaded++);
        game.RunUntil(() => loaded == names.Length);
    }

    /// <summary>
    /// Searched anew at each use, so Shown[0] after a Close is already the next popup.
    /// </summary>
    AppPopUpMeditorBase[] Shown => [.. queue.Node.GetAllBelow<AppPopUpMeditorBase>()];
    string[] Names => [.. Shown.Select(popup => popup.Node.GetBelow<Label>()!.Text)];

    /// <summary>
    /// At idle, priority 5 comes before 1, while the third with its 3 is passed over because it
    /// waits for the end of a spin. Each popup pauses the machine, but only the closing of the last
    /// one resumes it.
    /// </summary>
    [Fact]
    public void Popups_come_one_after_another_and_the_machine_waits_for_all()
    {
        Sample(First, "priority=1");
        Sample(Second, "priority=5");
        Sample(Third, "priority=3&at=SlotsSpinEnd");
        SlotsEventDispatcher.Dispatch(SlotsEvents.SPIN_START);
        Add(First, Second, Third);
        Assert.Empty(Shown);

        Idle();
        Assert.Equal([$"{Second}"], Names);
        Shown[0].Close();
        Assert.Equal([$"{First}"], Names);
        Shown[0].Close();
        Assert.Empty(Shown);
        Assert.Equal([SlotsEvents.AUTOSPIN_IDLE, SlotsEvents.SLOTS_PAUSE_FSM, SlotsEvents.SLOTS_PAUSE_FSM, SlotsEvents.SLOTS_RESUME_FSM], heard);

        SpinEnd();
        Assert.Equal([$"{Third}"], Names);
    }

    /// <summary>
    /// Popups of equal priority replace each other, even one that is on screen. Of the three added
    /// later one is left, so a single Close empties the screen.
    /// </summary>
    [Fact]
    public void One_of_a_kind_is_enough()
    {
        Sample(First, "priority=2&name=Old");
        Sample(Second, "priority=2&name=New");
        Add(First);
        AppPopUpMeditorBase old = Shown[0];
        Add(Second);
        Assert.False(old.IsAlive);
        Assert.Single(Shown);

        SlotsEventDispatcher.Dispatch(SlotsEvents.SPIN_START);
        GlobalDispatcher.Dispatch(EventName.RETURN_TO_LOBBY);
        Add(First, Second, First);
        Idle();
        Shown[0].Close();
        Assert.Empty(Shown);
    }

    /// <summary>
    /// The two banners take turns, 2 before 1, while the third popup stays beside them. Only that
    /// one pauses the machine. Names are sorted because their order in the tree doesn't matter.
    /// </summary>
    [Fact]
    public void A_banner_slides_in_beside_what_covers_the_game()
    {
        Sample(First, "priority=1&at=SliderPop");
        Sample(Second, "priority=2&at=SliderPop");
        Sample(Third, "priority=3&at=SlotsAnyState");
        Add(First, Second, Third);
        Assert.Equal([$"{Second}", $"{Third}"], Names.Order());
        Shown.Single(popup => popup.Priority == 2).Close();
        Assert.Equal([$"{First}", $"{Third}"], Names.Order());
        Assert.Equal([SlotsEvents.SLOTS_PAUSE_FSM], heard);
    }

    /// <summary>
    /// With an empty queue, idle lets auto spin go on at once. A full popup holds it back from
    /// being queued until it is closed, even while it still waits for its moment.
    /// </summary>
    [Fact]
    public void Auto_spin_waits_for_what_covers_the_whole_screen()
    {
        Idle();
        Assert.Equal([SlotsEvents.AUTOSPIN_IDLE], heard);
        heard.Clear();

        Sample(First, "priority=1&full=true&at=SlotsSpinEnd");
        Add(First);
        Idle();
        Assert.Empty(heard);
        SpinEnd();
        Idle();
        Shown[0].Close();
        Assert.Equal([SlotsEvents.SLOTS_PAUSE_FSM, SlotsEvents.SLOTS_RESUME_FSM, SlotsEvents.AUTOSPIN_IDLE], heard);
    }

    /// <summary>
    /// The pause and the mask come at once, the popup only after celebration_time. Without the mask
    /// the player could press things in between.
    /// </summary>
    [Fact]
    public void After_a_big_win_a_popup_lets_the_player_breathe()
    {
        SlotsEventDispatcher.Dispatch(SlotsEvents.SPIN_START);
        Sample(First, "priority=1&at=SlotsSpinEnd");
        Add(First);
        SlotsEventDispatcher.Dispatch(SlotsEvents.WIN_CELEBRATION);
        SpinEnd();
        Assert.Empty(Shown);
        Assert.True(queue.pan_mask.Active);
        Assert.Equal([SlotsEvents.SLOTS_PAUSE_FSM], heard);

        game.Run(queue.celebration_time + 0.1f);
        Assert.Single(Shown);
        Assert.False(queue.pan_mask.Active);
    }

    /// <summary>
    /// The second popup has the same priority and so replaces the first during the delay, but it
    /// waits for the lobby. When the delay is over nothing can be shown, and the machine must not
    /// stay paused.
    /// </summary>
    [Fact]
    public void A_machine_that_paused_for_a_popup_wakes_when_that_never_comes()
    {
        SlotsEventDispatcher.Dispatch(SlotsEvents.SPIN_START);
        Sample(First, "priority=1&at=SlotsSpinEnd");
        Sample(Second, "priority=1&at=LobbyViewState");
        Add(First);
        SlotsEventDispatcher.Dispatch(SlotsEvents.WIN_CELEBRATION);
        SpinEnd();
        Add(Second);
        game.Run(queue.celebration_time + 0.1f);
        Assert.Equal(SlotsEvents.SLOTS_RESUME_FSM, heard[^1]);
    }

    /// <summary>
    /// The broken popup is first in line, yet the one behind it is still shown.
    /// </summary>
    [Fact]
    public void A_popup_that_can_not_be_loaded_holds_up_nobody()
    {
        GameSettings.PathConfig.map[First] = "popups/nowhere";
        Sample(Second, "priority=1");
        Add(First, Second);
        Assert.Equal([$"{Second}"], Names);
        Assert.NotEmpty(game.Errors);
        game.Errors.Clear();
    }
}
