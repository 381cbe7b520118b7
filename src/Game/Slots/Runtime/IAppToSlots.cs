namespace Beaconry.Slots.Runtime;

/// <summary>How the game around a machine starts it.</summary>
public interface IAppToSlots
{
    /// <summary>Hands the machine what surrounds it and starts it. <see cref="ISlotsToApp.Init"/> comes right after.</summary>
    void Init(ISlotsToApp iapp);
}
