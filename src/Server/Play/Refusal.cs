namespace Beaconry.Server.Play;

/// <summary>
/// Ends a request with an error packet and undoes all that it did. Only for what an honest client never asks: the player
/// sees a lost connection and a new login. A wish that merely comes too early gets its reply with the unchanged state.
/// </summary>
public sealed class Refusal(int code, string message, bool quiet = false) : Exception(message)
{
    public int Code => code;

    /// <summary>The client shows nothing, and whoever asked waits on.</summary>
    public bool Quiet => quiet;

    public const int Internal = 1, UnknownMessage = 2, Unreadable = 16, Illegal = 17, TokenExpired = 1004, SessionEnded = 1127;

    public static Refusal NotAllowed(string message) => new(Illegal, message);
}
