namespace Beaconry.Server.Slots.Themes;

static class LanternWood
{
    public static LineTable Table { get; } = new()
    {
        Theme = 60001,
        Symbols = "leaf fox owl moon crown lantern A K Q J 10 jar acorn",
        Wild = "leaf",
        Scatter = "jar",
        Bonus = "acorn",
        Pays = new()
        {
            ["fox"] = [100, 400, 2000],
            ["owl"] = [80, 300, 1200],
            ["moon"] = [60, 200, 800],
            ["crown"] = [50, 160, 600],
            ["lantern"] = [50, 160, 500],
            ["A"] = [30, 100, 300],
            ["K"] = [30, 100, 300],
            ["Q"] = [20, 60, 200],
            ["J"] = [20, 60, 200],
            ["10"] = [20, 60, 200],
        },
        Reels =
        [
            "owl owl K K lantern lantern J jar crown Q K jar moon fox crown crown Q lantern jar Q 10 J A 10 fox fox J J 10 10 moon lantern Q 10 A J owl owl A A K moon moon crown",
            "A J 10 A A J acorn fox fox K K Q 10 leaf owl owl lantern moon 10 crown crown A lantern lantern acorn K lantern leaf Q moon moon K crown moon J Q 10 J crown Q acorn owl fox",
            "crown crown 10 lantern J fox crown J 10 moon moon A acorn K Q J K K Q jar leaf leaf owl jar J A 10 jar Q 10 K acorn fox owl owl lantern lantern Q A A moon acorn",
            "Q lantern acorn Q K K Q acorn J lantern 10 J acorn crown J Q K fox owl moon crown crown 10 A moon leaf crown A A lantern lantern leaf 10 fox fox owl owl 10 J moon moon K A",
            "J crown K K lantern jar 10 crown J 10 crown crown Q A fox owl owl Q moon leaf jar K J lantern K 10 10 A lantern lantern owl owl moon moon jar Q moon J 10 fox fox Q A A",
        ],
        FreeReels =
        [
            "J 10 A K crown jar J Q 10 jar J owl owl crown crown moon K Q moon moon K owl fox fox fox A Q lantern lantern A 10 lantern",
            "fox fox A moon moon A leaf Q owl J Q fox crown crown K moon Q lantern lantern 10 J leaf leaf leaf 10 A owl owl lantern 10 K J crown K",
            "Q owl owl Q lantern jar fox fox K A jar K A leaf leaf leaf K Q A moon fox J 10 owl crown 10 J moon moon 10 J lantern lantern crown crown",
            "K 10 leaf leaf leaf A 10 lantern K owl 10 leaf owl owl A moon moon lantern lantern J Q A fox fox crown crown J moon crown K Q J fox Q",
            "owl J A lantern lantern A K owl owl lantern jar Q K 10 J K Q J A moon moon 10 jar crown crown moon fox fox fox 10 Q leaf leaf crown",
        ],
        FreeSpins = 8,
        Picks = new(3,
        [
            new(100, 10), new(150, 10), new(200, 10), new(250, 10), new(300, 8), new(400, 6), new(500, 4),
            Box.Of(1, 3), Box.Of(2, 1), Box.Of(3, 0.2), Box.Of(4, 0.02), Box.End(20),
        ]),
        Jackpots = [new(1_000, 1, 600), new(2_500, 1, 1_800), new(10_000, 2, 3_600), new(100_000, 5, 14_400)],
    };
}
