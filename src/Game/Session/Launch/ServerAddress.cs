namespace Beaconry.Session;

/// <summary>Where the content server and the platform's half of the server are found, before anything else is known.</summary>
public sealed class ServerAddress
{
    /// <summary>Gives the address, with a slash at its end. Asked anew each time: the server may not run yet.</summary>
    public Func<Task<string>> Find { get; set; } = () => Task.FromException<string>(new IOException("There is no server."));
}
