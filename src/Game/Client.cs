using Engine;

namespace Beaconry;

/// <param name="Server">The address of the game server, ending with a slash, as soon as it answers.</param>
public sealed record ClientOptions(Task<string> Server);

/// <summary>Where a host hands over to the game.</summary>
public static class Client
{
    public static void Start(Game game, ClientOptions options)
    {
        game.Classes.Add(typeof(Client).Assembly);
    }
}
