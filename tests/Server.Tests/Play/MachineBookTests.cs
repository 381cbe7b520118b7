/*
 * Checks what the server books around a spin: coins, experience, statistics and forced outcomes. A
 * small stub house decides bets and wins, so the expected sums can be worked out by hand. Requests
 * go as encoded messages through the same Routes object that Machines.Open has filled, and reach
 * the stub from there. The stub checks neither balance nor level, so refusals on those grounds
 * come from the code around it.
 */
using Beaconry.Server;
using Beaconry.Server.Play;
using Beaconry.Server.Slots;
using Beaconry.Server.Transport;
using Google.Protobuf;
using Stage = gen.msg.ThemeStage.Types.Stage;

namespace Server.Tests.Play;

public class MachineBookTests
{
    /// <summary>Every base spin wins two free spins, which pay 500 coins each.</summary>
    sealed class TwoFreeSpins : ISlotHouse
    {
        public IReadOnlyList<msg.Theme> Themes { get; } =
            [new() { ID = 60001, UnlockLevel = 1 }, new() { ID = 60002, UnlockLevel = 2 }];

        public msg.ThemeEntryResponse Enter(Seat seat) => new() { Status = seat.Status.ThemeStatus_ };

        /// <summary>
        /// The machine text holds the number of free spins left, and an empty text counts as 0. A
        /// paid spin sets it to 2, the free spins take it to 1 and then 0, and the next spin is
        /// paid again. A paid spin bets 100 times the multiplier and wins nothing; a free one bets
        /// nothing and wins 500.
        /// </summary>
        public Played Spin(Seat seat, ulong betMultiplier)
        {
            int left = seat.Machine == "" ? 0 : int.Parse(seat.Machine);
            bool free = left > 0;
            left = free ? left - 1 : 2;
            seat.Machine = left.ToString();
            seat.Status.ThemeStatus_ = new() { NextStage = left > 0 ? Stage.Freespin : Stage.Base };
            return new(new msg.SpinResponse(), free ? 0 : 100 * betMultiplier, free ? 500u : 0);
        }

        public Played Pick(Seat seat, msg.PickInfo pick) => throw Refusal.NotAllowed("nothing to pick");
    }

    /// <summary>
    /// xUnit creates the class anew for each test, so every test starts with its own fresh player
    /// and routes.
    /// </summary>
    readonly MemoryRecords player = MemoryRecords.Of(NewPlayer.Fresh);
    readonly Routes routes = new();

    public MachineBookTests() => Machines.Open(routes, new TwoFreeSpins(), developer: true);

    /// <summary>
    /// Wraps the request as a packet would carry it, with its full message name as the address and
    /// its bytes as content. Visits all take place at second 0.
    /// </summary>
    Visit Send(IMessage request) => player.Visit(0, visit =>
        routes.Answer(visit, new() { Uri = request.Descriptor.FullName, Raw = request.ToByteString() }));

    Visit Spin(ulong multiplier, int theme = 60001) =>
        Send(new msg.SpinRequest { ThemeID = theme, BetInfo = new() { BetMultiplier = multiplier } });

    [Fact]
    public void Bets_and_wins_are_booked_and_only_paid_spins_count()
    {
        // The spins run paid, free, free, paid. At 50 times 100 a bet costs 5,000, so 1,000,000
        // goes to 995,000, then up twice by 500, then down to 991,000. Spin count and experience
        // move with the two paid spins alone.
        var told = Enumerable.Range(0, 4).Select(_ => Spin(50)).Select(visit => (visit.User.Coin, visit.User.SpinTimes, visit.User.Exp));
        Assert.Equal([(995_000u, 1u, 50u), (995_500u, 1u, 50u), (996_000u, 1u, 50u), (991_000u, 2u, 100u)], told);

        msg.ThemeProfile played = player.Visit(0, _ => { }).All<dbstate.UserThemeStats>()
            .Select(stats => new msg.ThemeProfile { ThemeID = stats.ThemeId, SpinTimes = stats.SpinTimes, BigestWins = stats.MaxWinValue.Win, TotalRevenue = stats.TotalRevenue })
            .Single();
        // The biggest win is that of a single spin, 500, not the 1,000 of both free spins
        // together. Revenue here is the sum of wins; the bets came to 10,000.
        Assert.Equal(new msg.ThemeProfile { ThemeID = 60001, SpinTimes = 2, BigestWins = 500, TotalRevenue = 1_000 }, played);
    }

    [Fact]
    public void Nobody_bets_more_than_they_have_or_plays_a_locked_machine()
    {
        // A multiplier of 10,001 costs 1,000,100 coins, just 100 more than the player has.
        Assert.Throws<Refusal>(() => Spin(10_001));
        Assert.Throws<Refusal>(() => Spin(1, theme: 60002));
        Assert.Equal(1_000_000u, player.Visit(0, _ => { }).User.Coin);
    }

    [Fact]
    public void Forced_outcomes_wait_in_their_machine_until_it_is_cleared()
    {
        Send(new msg.DebugSetsRequest { Debugs = { new msg.DebugSetRequest { ThemeID = 60001, JsonInfo = "{\"scenario\":\"fs\"}" } } });
        Visit spun = Spin(1);
        // The stub does not consume forced outcomes, so the one set above must still be stored
        // after the spin.
        Assert.Single(spun.Record<dbstate.ThemeStatus>(60001).Gaffes);
        // A command that names another user is refused, and the refusal is marked quiet.
        Assert.True(Assert.Throws<Refusal>(() => Send(new msg.CommandSetRequest { UserID = 99, ThemeID = 60001, Command = "clear" })).Quiet);

        Send(new msg.CommandSetRequest { ThemeID = 60001, Command = "clear" });
        Assert.Empty(player.Visit(0, _ => { }).Record<dbstate.ThemeStatus>(60001).Gaffes);
        Assert.Equal(1u, Spin(1).Record<dbstate.ThemeStatus>(60001).SpinTimes);
    }
}
