using Beaconry.Server.Play;
using Label = gen.msg.Theme.Types.LabelType;

namespace Beaconry.Server.Slots;

/// <summary>The machines of the lobby, in the order of their tiles.</summary>
public sealed class SlotHouse : ISlotHouse
{
    /// <summary>No player gets so far: the lobby shows such a machine as coming soon.</summary>
    const int ComingSoon = 1000;

    static readonly (int Id, int Level, Label Label)[] machines =
    [
        (60001, 1, Label.Hot),
        (60002, 1, Label.New),
        (60010, ComingSoon, Label.Unspecified),
        (60014, ComingSoon, Label.Unspecified),
        (60017, ComingSoon, Label.Unspecified),
        (60058, ComingSoon, Label.Unspecified),
        (60101, ComingSoon, Label.Unspecified),
        (60102, ComingSoon, Label.Unspecified),
    ];

    public IReadOnlyList<msg.Theme> Themes { get; } = [.. machines.Select((machine, order) => new msg.Theme
        { ID = machine.Id, ShowOrder = order + 1, UnlockLevel = machine.Level, Label = machine.Label })];

    public msg.ThemeEntryResponse Enter(Seat seat) => throw Missing(seat);
    public Played Spin(Seat seat, ulong betMultiplier) => throw Missing(seat);
    public Played Pick(Seat seat, msg.PickInfo pick) => throw Missing(seat);

    static Refusal Missing(Seat seat) => Refusal.NotAllowed($"machine {seat.Status.ThemeId} has no model");
}
