namespace Beaconry.Slots.Entities;

/// <summary>The stages that a machine can have. The numbers are those of the wire.</summary>
public enum Stage
{
    Unspecified = 0,
    Base = 1,
    Freespin = 2,
    Bonus = 3,
    Picker = 4,
    Respin = 5,
}
