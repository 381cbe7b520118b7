/*
 * Pins down the rules of the event dispatcher: order and uniqueness of listeners, changes and
 * exceptions during a dispatch, and matching argument types. Most checks use a private bus, made
 * anew for each test, and the list heard. The last two use the static buses GlobalDispatcher and
 * SlotsEventDispatcher, for which they first create a game.
 */
namespace Beaconry.Tests.Core;

public sealed class EventDispatcherTests
{
    readonly EventDispatcher<string> bus = new();
    readonly List<string> heard = [];

    void First() => heard.Add("first");
    void Second() => heard.Add("second");

    [Fact]
    public void Listeners_are_called_once_each_in_the_order_of_registration()
    {
        bus.AddListener("SPIN", First);
        bus.AddListener("SPIN", Second);
        // A listener already registered is not added again and keeps its place. The name with a
        // trailing blank is a different event.
        bus.AddListener("SPIN", First);
        bus.AddListener("SPIN ", () => heard.Add("blank"));
        bus.Dispatch("SPIN");
        Assert.Equal(["first", "second"], heard);

        bus.RemoveListener("SPIN", First);
        // Removed and added again, First moves behind Second, so this dispatch adds "second",
        // "first".
        bus.AddListener("SPIN", First);
        bus.Dispatch("SPIN");
        Assert.Equal(["first", "second", "second", "first"], heard);

        bus.RemoveListener("SPIN", First);
        // Removing what is no longer there does nothing. The count of 4 below comes from the two
        // earlier dispatches with two listeners each.
        bus.RemoveListener("SPIN", First);
        bus.RemoveListener("SPIN", Second);
        Assert.False(bus.HasListener("SPIN", First));
        bus.Dispatch("SPIN");
        bus.Dispatch("never heard of");
        Assert.Equal(4, heard.Count);
    }

    [Fact]
    public void Changes_made_by_a_listener_hold_from_the_next_dispatch_on()
    {
        void Change()
        {
            heard.Add("change");
            // First is still called in the running dispatch, and Second is not yet. In the next
            // one Change runs again, but its removal finds nothing and its addition is a
            // duplicate.
            bus.RemoveListener("SPIN", First);
            bus.AddListener("SPIN", Second);
        }
        bus.AddListener("SPIN", Change);
        bus.AddListener("SPIN", First);

        bus.Dispatch("SPIN");
        Assert.Equal(["change", "first"], heard);
        heard.Clear();
        bus.Dispatch("SPIN");
        Assert.Equal(["change", "second"], heard);
    }

    [Fact]
    public void An_exception_ends_the_dispatch_and_reaches_the_raiser()
    {
        bus.AddListener("SPIN", First);
        bus.AddListener("SPIN", Fail);
        bus.AddListener("SPIN", Second);

        // Second, registered behind Fail, is not reached. The bus stays usable: without Fail the
        // next dispatch calls both others.
        Assert.Throws<TimeoutException>(() => bus.Dispatch("SPIN"));
        Assert.Equal(["first"], heard);
        bus.RemoveListener("SPIN", Fail);
        bus.Dispatch("SPIN");
        Assert.Equal(["first", "first", "second"], heard);

        static void Fail() => throw new TimeoutException();
    }

    [Fact]
    public void Listeners_and_raisers_must_agree_on_the_types()
    {
        long sum = 0;
        void Add(long coins) => sum += coins;
        // The first listener fixes the argument type of the event as long.
        bus.AddListener<long>("WIN", Add);

        Assert.Throws<InvalidCastException>(() => bus.AddListener<int>("WIN", coins => sum += coins));
        // The literal 5 is an int, and there is no widening to long here. Only 5L fits.
        Assert.Throws<InvalidCastException>(() => bus.Dispatch("WIN", 5));
        bus.RemoveListener("WIN", First);
        bus.Dispatch("WIN", 5L);
        Assert.Equal(5, sum);

        // With its last listener gone the event has no type any more, so a pair of int and string
        // is accepted. The sum goes from 5 to 7.
        bus.RemoveListener<long>("WIN", Add);
        bus.AddListener<int, string>("WIN", (coins, _) => sum += coins);
        bus.Dispatch("WIN", 2, "");
        Assert.Equal(7, sum);
    }

    [Fact]
    public void The_two_buses_do_not_hear_each_other()
    {
        using var game = new Game(new HeadlessHost(), "");
        GlobalDispatcher.AddListener("IDLE", First);
        SlotsEventDispatcher.AddListener("IDLE", Second);
        SlotsEventDispatcher.Dispatch("IDLE");
        Assert.Equal(["second"], heard);
        GlobalDispatcher.Dispatch("IDLE");
        Assert.Equal(["second", "first"], heard);
    }

    [Fact]
    public void Subscriptions_to_both_buses_end_together()
    {
        using var game = new Game(new HeadlessHost(), "");
        var mine = new Subscriptions();
        // The written parameter type lets the compiler infer long, which must match the 5L in
        // Raise.
        mine.App("WIN", (long coins) => heard.Add($"{coins}"));
        mine.Slots("IDLE", First);
        Raise();
        Assert.Equal(["5", "first"], heard);

        // One End removes the listeners from both buses, so the second Raise adds nothing to the
        // two entries.
        mine.End();
        Raise();
        Assert.Equal(2, heard.Count);

        static void Raise()
        {
            GlobalDispatcher.Dispatch("WIN", 5L);
            SlotsEventDispatcher.Dispatch("IDLE");
        }
    }
}
