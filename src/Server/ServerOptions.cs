namespace Beaconry.Server;

public sealed class ServerOptions
{
    /// <summary>Holds the players' file; made when missing. Two servers may share one folder.</summary>
    public required string DataFolder { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>The same seed, clock and requests give the same replies. Null: every run differs.</summary>
    public int? Seed { get; init; }

    /// <summary>0 takes a free port.</summary>
    public int Port { get; init; }

    /// <summary>Opens the routes below dev/ and the client's own tools for forced outcomes.</summary>
    public bool Developer { get; init; }

    /// <summary>Told of every failure inside the server, from any thread.</summary>
    public Action<Exception>? Report { get; init; }

    public ServerSettings Settings { get; init; } = new();
}

/// <summary>What a developer or a test may change while the server runs.</summary>
public sealed class ServerSettings
{
    /// <summary>Seconds that a game token and a refresh token live.</summary>
    public long TokenLife { get; set; } = 3600;
    public long RefreshTokenLife { get; set; } = 30 * Days.Seconds;

    public NewPlayer NewPlayers { get; set; } = NewPlayer.Fresh;

    public bool Maintenance { get; set; }
    public bool ForceUpdate { get; set; }

    /// <summary>Seconds added to the clock, forward only.</summary>
    public long ClockOffset { get; set; }
}

/// <summary>How a player's first login finds the game.</summary>
public enum NewPlayer
{
    /// <summary>Level 1, with the welcome bonus and the guides to come.</summary>
    Fresh,

    /// <summary>Level 12, nothing due: the lobby is usable at once.</summary>
    Returning,
}
