/*
 * Checks the bonuses that depend on time: the timed bonus, the daily wheel, the three-day bonus
 * and the high roller chest. Each test keeps one player in memory and calls Visit with a number of
 * seconds after MemoryRecords.Start, so whole days pass without waiting. What one visit changes is
 * there for the next, which is why the order of visits matters. The returned visit then shows the
 * player's coins and the messages pushed to the client.
 */
using Beaconry.Server;
using Beaconry.Server.Play;

namespace Server.Tests.Play;

public class BonusTests
{
    const long Day = 86_400;

    [Fact]
    public void A_timed_bonus_pays_once_and_then_cools_down()
    {
        MemoryRecords player = MemoryRecords.Of(NewPlayer.Fresh);

        // The claim at second 1 adds 5,000 coins and sets the next time to 1 + 900 = 901 seconds
        // after the start.
        Visit first = player.Visit(1, visit => Assert.Equal(visit.Now + 900, TimedBonuses.Claim(visit, 1).NextTime));
        Assert.Equal(1_005_000u, first.User.Coin);
        Assert.Equal(["msg.PlayerResponse", "msg.RewardResponse"], Names(first));

        // An early claim pays nothing, pushes nothing and does not extend the wait: the next time
        // stays at 901.
        Visit early = player.Visit(2, visit => Assert.Equal(MemoryRecords.Start + 901, TimedBonuses.Claim(visit, 1).NextTime));
        Assert.Equal(1_005_000u, early.User.Coin);
        Assert.Empty(Names(early));

        // Second 901 is the next time itself, so the bonus is due from that very second on.
        Assert.Equal(1_010_000u, player.Visit(901, visit => TimedBonuses.Claim(visit, 1)).User.Coin);
    }

    [Fact]
    public void The_wheel_pays_what_it_shows_times_the_day()
    {
        MemoryRecords player = MemoryRecords.Of(NewPlayer.Fresh);
        // The multiplier grows with consecutive days. Day 3 is left out, so the visit on day 4
        // starts again with a streak of 1 and a multiplier of 1.
        foreach ((long after, uint streak, int multiplier) in new[] { (0L, 1u, 1), (Day, 2u, 2), (2 * Day, 3u, 3), (4 * Day, 1u, 1) })
            player.Visit(after, visit =>
            {
                msg.ShowWheelResponse board = DailyWheel.Show(visit);
                Assert.Equal(streak, board.ConsecutiveDays);
                Assert.Equal(18, board.WheelRound.Single().Items.Select(item => item.ID).Distinct().Count());

                (ulong coins, ulong gems) = (visit.User.Coin, visit.User.Gem);
                msg.WheelItem won = DailyWheel.Spin(visit).Items.Single();
                // The board shows the plain value and the spin pays it times the multiplier, so a
                // field showing 100 pays 300 on the third day.
                ulong shown = board.WheelRound[0].Items.Single(item => item.ID == won.ID).Rewards[0].Value;
                Assert.Equal(shown * (ulong)multiplier, won.Rewards[0].Value);
                Assert.Equal(won.Rewards[0].Value, visit.User.Coin - coins + visit.User.Gem - gems);

                ulong coinsNow = visit.User.Coin;
                // A second spin on the same day still gets an answer, but with a prize of 0 and no
                // change in coins.
                Assert.Equal(0u, DailyWheel.Spin(visit).Items.Single().Rewards[0].Value);
                Assert.Equal(coinsNow, visit.User.Coin);
            });
    }

    [Fact]
    public void The_three_day_bonus_comes_once_a_day_from_level_2()
    {
        MemoryRecords player = MemoryRecords.Of(NewPlayer.Fresh);
        // Returns the balance after the claim, not the amount paid, so a claim that pays nothing
        // repeats the previous number.
        ulong Claim(long after) => player.Visit(after, visit => ThreeDayBonus.Claim(visit)).User.Coin;

        // The fresh player is below level 2, so this claim pays nothing. It does not use up the
        // day either: the claim at the same second pays once the level is raised.
        Assert.Equal(1_000_000u, Claim(0));
        player.Visit(0, visit => visit.User.Level = 2);
        // The steps are +50,000, nothing 60 seconds later, +100,000 on the next day, +250,000 on
        // the third, and nothing on the fourth.
        Assert.Equal([1_050_000u, 1_050_000u, 1_150_000u, 1_400_000u, 1_400_000u],
            new[] { 0, 60, Day, 2 * Day, 3 * Day }.Select(Claim));
    }

    [Fact]
    public void Opening_the_chest_puts_up_the_next_one_before_and_after_the_answer()
    {
        MemoryRecords player = MemoryRecords.Of(NewPlayer.Returning);
        // One minute in, the chest is not ready and the 5,000,000 coins stay as they were; it
        // opens at four hours.
        Visit early = player.Visit(60, visit => HighRollerChest.Open(visit));
        Assert.Equal(5_000_000u, early.User.Coin);

        Visit opened = player.Visit(4 * 3600, visit => HighRollerChest.Open(visit));
        msg.RewardResponse reward = opened.Pushes.After(opened).OfType<msg.RewardResponse>().Single();
        Assert.Contains(reward.Rewards.Single().Value, HighRollerChest.Show(opened.Extend)!.Rewards.Select(prize => prize.Value));
        Assert.Equal(5_000_000u + reward.Rewards[0].Value, opened.User.Coin);

        // The extend message is pushed both ahead of the answer and after it. Both must carry the
        // same next chest, with ID 2 and due four hours after this opening.
        msg.TreasureChestInfo before = ((msg.PlayerExtendResponse)opened.Pushes.Ahead.Single()).Chest;
        Assert.Equal(before, opened.Pushes.After(opened).OfType<msg.PlayerExtendResponse>().Single().Chest);
        Assert.Equal((2u, opened.Now + 4 * 3600), (before.TreasureChestID, before.ReceiveTimes));
    }

    static IEnumerable<string> Names(Visit visit) => visit.Pushes.After(visit).Select(message => message.Descriptor.FullName);
}
