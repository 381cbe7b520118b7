using Beaconry.Server.Play;
using Label = gen.msg.Theme.Types.LabelType;

namespace Beaconry.Server.Slots;

/// <summary>The machines of the lobby, in the order of their tiles.</summary>
public sealed class SlotHouse : ISlotHouse
{
    public IReadOnlyList<msg.Theme> Themes { get; } =
    [
        Theme(60001, 1, 1, Label.Hot),
        Theme(60002, 2, 1, Label.New),
    ];

    public msg.ThemeEntryResponse Enter(Seat seat) => throw Missing(seat);
    public Played Spin(Seat seat, ulong betMultiplier) => throw Missing(seat);
    public Played Pick(Seat seat, msg.PickInfo pick) => throw Missing(seat);

    static Refusal Missing(Seat seat) => Refusal.NotAllowed($"machine {seat.Status.ThemeId} has no model");

    static msg.Theme Theme(int id, int order, int level, Label label = Label.Unspecified) =>
        new() { ID = id, ShowOrder = order, UnlockLevel = level, Label = label };
}
