/*
 * Checks how experience turns into levels, and what a rise brings along: rewards, new bet
 * multipliers and a chest. Tests call Levels.Gain inside a visit and then read the player's level,
 * experience and pushed messages. One visit stands for one packet and lifts the player by one
 * level at most, so surplus experience is carried into later visits. The same player therefore
 * goes through the visits of a test in order.
 */
using Beaconry.Server;
using Beaconry.Server.Play;
using Beaconry.Server.Slots;

namespace Server.Tests.Play;

public class LevelTests
{
    [Fact]
    public void A_big_bet_lifts_one_level_a_packet_and_keeps_the_rest()
    {
        MemoryRecords player = MemoryRecords.Of(NewPlayer.Fresh);
        // Makes all the given gains within one visit, so several of them can be tested against the
        // limit of one level.
        Visit Gain(params ulong[] experience) => player.Visit(0, visit =>
        {
            foreach (ulong gained in experience)
                Levels.Gain(visit, gained, BetLadder.For);
        });

        // 1,500 lead to level 3, 3,000 to level 4.
        Visit first = Gain(1_700, 50);
        // The two gains total 1,750, enough for level 3, but the visit stops at level 2.
        // Experience is held at 1,499, one short of the next level, and the surplus waits.
        Assert.Equal((2u, 1_499ul), (first.User.Level, first.User.Exp));
        Assert.Equal([(1u, 30_000ul), (8u, 10ul)], Announced(first));
        Assert.Equal([1ul, 2, 5, 10, 20, 50], first.Pushes.BetMultipliers!.BetMultipliers);

        Visit second = Gain(1);
        // One more point releases the rise to level 3. Experience shows that level's start, 1,500,
        // although 1,751 have been gained by now.
        Assert.Equal((3u, 1_500ul), (second.User.Level, second.User.Exp));
        Assert.Equal(100ul, second.Pushes.BetMultipliers!.BetMultipliers[^1]);

        Visit third = Gain(1);
        // With no further rise due, the carried experience shows in full: 1,700 + 50 + 1 + 1 =
        // 1,752. Level 4 starts at 3,000, so neither multipliers nor rewards are pushed.
        Assert.Equal((3u, 1_752ul), (third.User.Level, third.User.Exp));
        Assert.Null(third.Pushes.BetMultipliers);
        Assert.Empty(Announced(third));
    }

    [Fact]
    public void Level_5_comes_with_a_chest()
    {
        MemoryRecords player = MemoryRecords.Of(NewPlayer.Fresh);
        Visit risen = player.Visit(0, visit =>
        {
            visit.User.Level = 4;
            // A gain as large as the whole start of level 5 reaches that level whatever experience
            // the player had before.
            Levels.Gain(visit, Levels.Start(5), BetLadder.For);
        });
        Assert.NotEqual(0u, risen.Pushes.After(risen).OfType<msg.PlayerExtendResponse>().Single().Chest.TreasureChestID);
    }

    [Fact]
    public void The_last_level_has_no_end()
    {
        MemoryRecords player = MemoryRecords.Of(NewPlayer.Fresh);
        Visit top = player.Visit(0, visit =>
        {
            visit.User.Level = Levels.Highest;
            visit.User.Exp = Levels.Start(Levels.Highest);
            Levels.Gain(visit, 10_000_000, BetLadder.For);
        });
        // Experience stops one short of where a further level would start, so Levels.Start must
        // also answer for Highest + 1.
        Assert.Equal((Levels.Highest, Levels.Start(Levels.Highest + 1) - 1), (top.User.Level, top.User.Exp));
    }

    /// <summary>
    /// Flattens the rewards pushed after the answer into pairs of main type and value, so a test
    /// can compare them in one line.
    /// </summary>
    static IEnumerable<(uint, ulong)> Announced(Visit visit) => visit.Pushes.After(visit)
        .OfType<msg.RewardResponse>().SelectMany(response => response.Rewards).Select(reward => (reward.MainType, reward.Value));
}
