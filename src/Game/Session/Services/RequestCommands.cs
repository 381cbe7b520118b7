using Beaconry.Slots.Runtime;

namespace Beaconry.Session;

// Requests that content files may wire to buttons and events.

/// <summary>Asks the server for the player's record.</summary>
public sealed class SendGetPlayerRequest : Component, ICommand
{
    public void Execute() => Services.playerService.GetPlayerRequest();
}

/// <summary>Asks the server to let the player into a machine.</summary>
public sealed class SendEnterThemeRequest : Component, ICommand<ThemeTable>
{
    public void Execute(ThemeTable tbl) => Services.slotService.EnterThemeRequest(tbl);
}

/// <summary>Asks the server for a spin of the machine at hand.</summary>
public sealed class SendSpinRequest : Component, ICommand
{
    public void Execute() => Services.slotService.SpinRequest();
}
