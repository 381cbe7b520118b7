/*
 * Describes machine 60001 as plain data, which SlotHouse turns into a LineGame and a LineMachine.
 * Its parts depend on each other by name and place: reels and pays use the names in Symbols, and
 * Box.Of(1) to Box.Of(4) stand for the four Jackpots in order. A change to reels, pays or weights
 * moves the share of bets that comes back, which Simulation can measure.
 */
namespace Beaconry.Server.Slots.Themes;

static class LanternWood
{
    /// <summary>
    /// Jars are only on reels 1, 3 and 5, acorns only on paid reels 2, 3 and 4, and two of either
    /// on one reel are at least four stops apart, so three rows show at most one per reel. The free
    /// reels have no acorn: free spins can win more spins but no picks, and Simulation doesn't look
    /// for picks there. The first pick finds jackpot 4 with weight 0.01 of 62.16, once in 6,216
    /// times.
    /// </summary>
    public static LineTable Table { get; } = new()
    {
        Theme = 60001,
        Name = "Lantern Wood",
        Symbols = "leaf fox owl moon crown lantern A K Q J 10 jar acorn",
        Wild = "leaf",
        Scatter = "jar",
        Bonus = "acorn",
        Pays = new()
        {
            ["fox"] = [100, 500, 2500],
            ["owl"] = [80, 300, 1500],
            ["moon"] = [60, 200, 1000],
            ["crown"] = [50, 150, 750],
            ["lantern"] = [50, 150, 750],
            ["A"] = [30, 100, 300],
            ["K"] = [30, 100, 300],
            ["Q"] = [20, 60, 200],
            ["J"] = [20, 60, 200],
            ["10"] = [20, 60, 200],
        },
        Reels =
        [
            "fox moon jar J K K lantern Q Q fox fox Q Q crown crown J J crown A A J J K K owl lantern lantern K owl owl 10 10 jar Q moon moon 10 10 jar A A 10 10 A",
            "owl owl lantern A A Q Q 10 10 lantern crown 10 lantern lantern leaf Q Q fox K owl moon K J J Q acorn J J crown crown leaf fox fox leaf A A 10 10 A acorn K K leaf acorn moon moon leaf leaf",
            "leaf J J leaf leaf jar lantern lantern 10 10 A lantern J owl acorn moon 10 10 jar moon moon owl owl Q leaf J K K acorn crown fox Q jar K leaf Q Q acorn K K fox fox A crown crown A A",
            "moon moon fox K K 10 10 K lantern owl owl crown crown Q Q acorn lantern K 10 Q Q J crown A A owl leaf acorn A 10 10 leaf J fox fox leaf acorn lantern lantern J J leaf leaf moon A A",
            "crown crown K K Q lantern K jar moon moon 10 10 A jar 10 10 fox owl leaf leaf moon A A leaf K K Q Q jar J J 10 lantern J J crown Q owl owl A J fox lantern lantern",
        ],
        FreeReels =
        [
            "fox lantern A A fox fox fox crown crown J Q Q crown crown 10 10 K owl owl owl lantern lantern jar moon moon moon jar owl K K J",
            "owl leaf leaf leaf moon moon owl owl lantern Q Q crown K leaf leaf crown crown K J leaf leaf lantern lantern A fox fox fox A A J 10 10 moon",
            "leaf owl K K leaf leaf leaf lantern lantern fox fox jar leaf leaf J J 10 fox moon moon 10 owl owl crown moon Q lantern A jar crown crown Q A",
            "moon moon 10 10 owl crown crown A A J leaf leaf K owl owl K lantern crown moon J fox fox fox leaf leaf Q Q lantern lantern leaf leaf leaf",
            "crown crown lantern K Q Q moon J A A K jar owl owl owl fox fox fox leaf leaf 10 10 leaf leaf leaf crown jar moon moon J lantern lantern",
        ],
        FreeSpins = 8,
        Picks = new(3,
        [
            new(100, 10), new(150, 10), new(200, 10), new(250, 10), new(300, 8), new(400, 6), new(500, 4),
            Box.Of(1, 3), Box.Of(2, 1), Box.Of(3, 0.15), Box.Of(4, 0.01), Box.End(20),
        ]),
        Jackpots = [new(1_000, 1, 600), new(2_500, 1, 1_800), new(10_000, 2, 3_600), new(100_000, 5, 14_400)],
    };
}
