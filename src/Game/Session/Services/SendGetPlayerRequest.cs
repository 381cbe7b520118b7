namespace Beaconry.Session;

/// <summary>Asks the server for the player's record.</summary>
public sealed class SendGetPlayerRequest : Component, ICommand
{
    public void Execute() => Services.playerService.GetPlayerRequest();
}
