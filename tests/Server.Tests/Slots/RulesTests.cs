/*
 * Compares the rules pages that players read with the tables the machines play by. Regular
 * expressions pick pays, free spins and line shapes out of the image addresses and encoded text in
 * the content files. Both sides are then turned into the same short strings and compared in order,
 * so a missing, extra or moved entry fails as well as a wrong number.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Beaconry.Server.Slots;
using Beaconry.Server.Slots.Themes;

namespace Beaconry.Server.Tests.Slots;

/// <summary>What players read about a machine is what it does.</summary>
public sealed partial class RulesTests
{
    /// <summary>
    /// Captures the symbol name without its "letter-" prefix, then the pays for five, four and
    /// three of a kind, in that order.
    /// </summary>
    [GeneratedRegex(@"rules/pay(?:-upright)?\?art=[^&]*/(?:letter-)?([\w-]+)&five=(\d+)&four=(\d+)&three=(\d+)")]
    private static partial Regex Pay { get; }

    [GeneratedRegex(@"rules/line\?n=\d+&a=(-?\d+)&b=(-?\d+)&c=(-?\d+)&d=(-?\d+)&e=(-?\d+)")]
    private static partial Regex Line { get; }

    /// <summary>
    /// The text in the rules is percent-encoded, so %20 stands for a space.
    /// </summary>
    [GeneratedRegex(@"win%20(\d+)%20free%20spins")]
    private static partial Regex FreeSpins { get; }

    /// <summary>
    /// The compiler fills in the path of this source file, and content is found three folders above
    /// its own. Callers must leave the second argument out, and the source tree must be in place
    /// when the tests run.
    /// </summary>
    static string Content(string file, [CallerFilePath] string here = "") =>
        File.ReadAllText(Path.Combine(Path.GetDirectoryName(here)!, "../../../content", file));

    /// <summary>
    /// Line heights can be negative, so a leading sign is allowed. An empty group, as left by a
    /// failed match, throws.
    /// </summary>
    static int Number(Group group) => int.Parse(group.ValueSpan, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);

    public static TheoryData<int> Machines => [LanternWood.Table.Theme, HoneyHollow.Table.Theme];

    [Theory]
    [MemberData(nameof(Machines))]
    public void The_rules_of_a_machine_tell_its_own_pays(int theme)
    {
        // Whatever is not the first machine gets the second table, so this choice and the Machines
        // list must change together.
        LineTable table = theme == LanternWood.Table.Theme ? LanternWood.Table : HoneyHollow.Table;
        string rules = Content($"themes/{theme}/rules.json");

        // The table lists pays from three of a kind up and the page from five down, so the groups
        // are read in the order 4, 3, 2.
        Assert.Equal(table.Pays.Select(pay => $"{pay.Key.ToLowerInvariant()}: {string.Join(' ', pay.Value)}"),
            Pay.Matches(rules).Select(pay => $"{pay.Groups[1]}: {pay.Groups[4]} {pay.Groups[3]} {pay.Groups[2]}"));
        Assert.Equal(table.FreeSpins, (uint)Number(FreeSpins.Match(rules).Groups[1]));
        // The page gives heights around the middle row and the table counts rows from the top, so
        // 1 minus the sign converts them: a positive height becomes 0, zero becomes 1 and a
        // negative one 2. Group 0 is the whole match and is skipped.
        Assert.Equal(table.Lines.Select(line => string.Join(' ', line)),
            Line.Matches(Content("rules/lines.json")).Select(line => string.Join(' ', line.Groups.Values.Skip(1).Select(height => 1 - Math.Sign(Number(height))))));
    }
}
