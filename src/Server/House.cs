/*
 * Builds and holds the parts that the requests of one server work with, from the database to the
 * routes. Accounts, social logins, billing and packets are given the house itself and reach the
 * other parts through it, so the order in the constructor matters. Visit joins one player's
 * records with the server's time and the shared dice.
 */
using Beaconry.Server.Platform;
using Beaconry.Server.Play;
using Beaconry.Server.Slots;
using Beaconry.Server.Storage;
using Beaconry.Server.Transport;

namespace Beaconry.Server;

/// <summary>What all requests of one server share.</summary>
sealed class House : IDisposable
{
    public ServerOptions Options { get; }
    public ServerSettings Settings => Options.Settings;
    public Faults Faults { get; } = new();
    public Database Database { get; }
    public Tokens Tokens { get; }
    public PlatformSettings Platform { get; set; } = new();
    public Accounts Accounts { get; }
    public SocialLogins Social { get; }
    public Billing Billing { get; }
    public ISlotHouse Slots { get; } = new SlotHouse();
    public Routes Routes { get; } = new();
    public Packets Packets { get; }

    /// <summary>Known once the port is open.</summary>
    public string Address { get; set; } = "";

    readonly Random dice;

    public House(ServerOptions options)
    {
        Options = options;
        // The same seed gives the same sequence of rolls.
        dice = options.Seed is { } seed ? new(seed) : new();
        Directory.CreateDirectory(options.DataFolder);
        Database = new(Path.Combine(options.DataFolder, "beaconry.db"));
        Tokens = new(Database, Settings);
        // Accounts reads house.Database while it is being built, so the database must be set by
        // now.
        Accounts = new(this);
        Social = new(this);
        Billing = new(this);
        Packets = new(this);

        // Routes are opened last because they are handed the finished accounts and billing.
        Lobby.Open(Routes, Slots, Accounts);
        Machines.Open(Routes, Slots, options.Developer);
        Store.Open(Routes, Billing);
    }

    /// <summary>Unix seconds of the server's clock.</summary>
    public long Now => Options.Clock.GetUtcNow().ToUnixTimeSeconds() + Settings.ClockOffset;

    /// <summary>Only inside a transaction, which also keeps the dice to one request at a time.</summary>
    public Visit Visit(long player) => new(new PlayerRecords(Database, (ulong)player), Now, dice);

    public void Report(Exception failure) => Options.Report?.Invoke(failure);

    public void Dispose() => Database.Dispose();
}
