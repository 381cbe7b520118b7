using LabelType = gen.msg.Theme.Types.LabelType;

namespace Beaconry.Slots.Runtime;

/// <summary>A machine as the lobby knows it.</summary>
public sealed class ThemeTable : IComparable<ThemeTable>
{
    public int ID { get; set; }
    public int ShowOrder { get; set; }

    /// <summary>Its place in the lobby, from the last sorting.</summary>
    public long LocalOrder { get; set; }
    public int UnlockLevel { get; set; }
    public int VipUnlockLevel { get; set; }

    /// <summary>Only for comparing; 0 when it was never played.</summary>
    public long LastPlayTime { get; set; }

    /// <summary>From when to when it can be played, in the server's Unix seconds; no end with 0.</summary>
    public long StartTime { get; set; }
    public long EndTime { get; set; }
    public LabelType LabelType { get; set; }
    public bool Favourite { get; set; }

    public bool Hot => LabelType == LabelType.Hot;
    public bool New => LabelType == LabelType.New;
    public bool Recent => LastPlayTime > 0;

    public int CompareTo(ThemeTable? other) => LocalOrder.CompareTo(other?.LocalOrder);
}
