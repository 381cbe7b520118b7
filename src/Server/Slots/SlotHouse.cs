/*
 * Lists the lobby's tiles and passes each call on to the machine whose number the player's status
 * names. The machines are shared by all players, and the seat carries what belongs to one. A new
 * machine needs a tile here and a table in LineGames; for a tile without a table, Of refuses the
 * call.
 */
using Beaconry.Server.Play;
using Beaconry.Server.Slots.Themes;
using Label = gen.msg.Theme.Types.LabelType;

namespace Beaconry.Server.Slots;

/// <summary>The machines of the lobby, in the order of their tiles.</summary>
public sealed class SlotHouse : ISlotHouse
{
    /// <summary>No player gets so far: the lobby shows such a machine as coming soon.</summary>
    public const int ComingSoon = 1000;

    static readonly (int Id, int Level, Label Label)[] tiles =
    [
        (60001, 1, Label.Hot),
        (60002, 2, Label.New),
        (60010, ComingSoon, Label.Unspecified),
        (60102, ComingSoon, Label.Unspecified),
        (60014, ComingSoon, Label.Unspecified),
        (60105, ComingSoon, Label.Unspecified),
        (60101, ComingSoon, Label.Unspecified),
        (60017, ComingSoon, Label.Unspecified),
        (60103, ComingSoon, Label.Unspecified),
        (60104, ComingSoon, Label.Unspecified),
        (60015, ComingSoon, Label.Unspecified),
        (60107, ComingSoon, Label.Unspecified),
    ];

    public static IReadOnlyList<LineGame> LineGames { get; } = [new(LanternWood.Table), new(HoneyHollow.Table)];

    /// <summary>
    /// Has to stay below LineGames, as static initializers run in the order of the text. Two tables
    /// with the same Theme would throw here.
    /// </summary>
    static readonly Dictionary<int, Machine> machines = LineGames.ToDictionary(game => game.Table.Theme, Machine (game) => new LineMachine(game));

    /// <summary>
    /// The place in tiles makes ShowOrder, counted from 1: 60010, third in the list, gets 3.
    /// </summary>
    public IReadOnlyList<msg.Theme> Themes { get; } = [.. tiles.Select((tile, order) => new msg.Theme
        { ID = tile.Id, ShowOrder = order + 1, UnlockLevel = tile.Level, Label = tile.Label })];

    public msg.ThemeEntryResponse Enter(Seat seat) => Of(seat).Enter(seat);
    public Played Spin(Seat seat, ulong betMultiplier) => Of(seat).Spin(seat, betMultiplier);
    public Played Pick(Seat seat, msg.PickInfo pick) => Of(seat).Pick(seat, pick);

    static Machine Of(Seat seat) => machines.GetValueOrDefault(seat.Status.ThemeId)
        ?? throw Refusal.NotAllowed($"machine {seat.Status.ThemeId} is not built yet");
}
