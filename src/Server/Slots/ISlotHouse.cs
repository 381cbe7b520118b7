using Google.Protobuf;

namespace Beaconry.Server.Slots;

/// <summary>
/// The slot machines: which there are, what a player finds on entering one, and how every spin and pick ends.
/// The caller keeps the books: it takes the bet, credits the win, counts experience and missions, stores the seat and
/// answers a repeated request from memory, all in one transaction. An implementation therefore only reads the seat,
/// changes <see cref="Seat.Status"/> and <see cref="Seat.Machine"/>, and tells what happened. It throws
/// <see cref="Play.Refusal"/> for what an honest client never asks.
/// </summary>
public interface ISlotHouse
{
    /// <summary>Without what differs by player: favourite and last time played.</summary>
    IReadOnlyList<msg.Theme> Themes { get; }

    msg.ThemeEntryResponse Enter(Seat seat);

    /// <summary>In a feature the bet of the spin that won it counts, whatever is asked for.</summary>
    Played Spin(Seat seat, ulong betMultiplier);

    Played Pick(Seat seat, msg.PickInfo pick);
}

/// <summary>One player at one machine, for the length of a request.</summary>
public sealed class Seat
{
    /// <summary>Stored. Its field ThemeStatus_ is what an entry returns; Gaffes holds the forced outcomes, next one first.</summary>
    public required dbstate.ThemeStatus Status { get; init; }

    /// <summary>Stored beside the status: a JSON text with whatever else the machine must remember, empty at first.</summary>
    public string Machine { get; set; } = "";

    /// <summary>The balance before the bet.</summary>
    public required ulong Coin { get; init; }

    /// <summary>Open to the player's level, ascending.</summary>
    public required IReadOnlyList<ulong> BetMultipliers { get; init; }

    /// <summary>How a developer bends the odds: 0 as they are, 1 rich, 2 dry, 3 a feature every tenth spin, 4 plain.</summary>
    public uint Ride { get; init; }

    /// <summary>Unix seconds.</summary>
    public required long Now { get; init; }

    public required Random Dice { get; init; }
}

/// <param name="Reply">A SpinResponse or PickResponse.</param>
/// <param name="Bet">Coins to take; 0 in features.</param>
/// <param name="Win">Coins to credit.</param>
public sealed record Played(IMessage Reply, ulong Bet, ulong Win)
{
    /// <summary>Free spins, respins and bonuses that this play has won.</summary>
    public int FeaturesStarted { get; init; }
}
