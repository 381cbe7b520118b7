/*
 * Holds the data of machine 60002 and no logic. SlotHouse builds one LineGame from Table, so all
 * players share it. The names in Pays, Reels and FreeReels have to be spelled as in Symbols, whose
 * order gives each its number: comb is 0, the symbol named 10 happens to be 10, and dipper is 12.
 */
namespace Beaconry.Server.Slots.Themes;

/// <summary>Combs fall three at a time: rarer and larger wins than in the wood.</summary>
static class HoneyHollow
{
    /// <summary>
    /// Comb is on neither the paid nor the free first reel, so a run from the left starts with
    /// another symbol and comb needs no row in Pays. In Picks the end has weight 0 until three
    /// prizes are open. If those three weighed 10 each, 51.126 of the 81.126 is left and the end
    /// comes next with 20 of it, about 39 times in 100. Later draws make it likelier still, as
    /// opened boxes drop out.
    /// </summary>
    public static LineTable Table { get; } = new()
    {
        Theme = 60002,
        Name = "Honey Hollow",
        Symbols = "comb bear bee pot hive sunflower A K Q J 10 jar dipper",
        Wild = "comb",
        Scatter = "jar",
        Bonus = "dipper",
        Pays = new()
        {
            ["bear"] = [100, 500, 4000],
            ["bee"] = [75, 250, 1500],
            ["pot"] = [50, 200, 1000],
            ["hive"] = [50, 200, 750],
            ["sunflower"] = [50, 200, 750],
            ["A"] = [25, 75, 250],
            ["K"] = [25, 75, 250],
            ["Q"] = [20, 50, 150],
            ["J"] = [20, 50, 150],
            ["10"] = [15, 50, 150],
        },
        Reels =
        [
            "bear bear bear 10 10 A A sunflower sunflower 10 J J 10 K K A bee pot pot bee 10 10 jar pot J J K sunflower hive hive jar Q Q J bee bee K K A Q Q hive jar J",
            "bee J 10 bee bee J J A comb sunflower sunflower J J dipper sunflower 10 10 dipper Q K bear dipper hive K Q Q pot bear bear A A Q Q hive hive A A comb comb K K 10 10 comb pot pot comb",
            "comb bear bear comb dipper K K sunflower sunflower comb bee bee comb comb comb Q 10 10 Q Q A A 10 jar pot A A jar pot pot K K Q J J dipper K bee J J bear hive hive dipper sunflower 10 10 jar hive",
            "hive dipper A A 10 10 A A comb pot K A Q Q sunflower sunflower K K 10 J J comb K K Q Q bear bear bear bee J J bee bee dipper hive hive sunflower pot pot 10 10 J bee dipper comb comb comb",
            "sunflower sunflower hive J J 10 pot pot J K K hive hive K J J bear bear bear bee bee A A Q jar pot 10 10 sunflower jar Q Q sunflower comb comb comb bee jar A A Q K K 10 10",
        ],
        FreeReels =
        [
            "bear bear bear K K Q Q bear bear 10 10 bee bee bee K sunflower sunflower sunflower jar A A hive hive hive bee bee jar J J pot pot pot",
            "bee bee bee K A A K J J hive bear Q Q comb comb comb bear bear bear comb comb comb pot pot pot sunflower sunflower sunflower hive hive 10 10",
            "comb comb pot sunflower sunflower sunflower jar pot pot J J 10 10 Q Q comb comb comb bear bear bear A A hive hive hive jar K K bee bee bee",
            "hive hive hive bee bear bear bear comb comb comb 10 10 pot pot pot comb comb comb A A bee bee bee Q Q sunflower J J sunflower sunflower K K",
            "sunflower sunflower sunflower J J jar hive hive hive 10 10 K K bear bear bear bee bee bee pot pot pot jar comb comb comb Q Q A A bear",
        ],
        FreeSpins = 10,
        Picks = new(3,
        [
            new(50, 10), new(100, 10), new(150, 10), new(250, 10), new(400, 8), new(500, 6), new(1_000, 3),
            Box.Of(1, 3), Box.Of(2, 1), Box.Of(3, 0.12), Box.Of(4, 0.006), Box.End(20),
        ]),
        Jackpots = [new(1_000, 1, 900), new(2_500, 2, 1_800), new(12_500, 3, 3_600), new(150_000, 8, 14_400)],
    };
}
