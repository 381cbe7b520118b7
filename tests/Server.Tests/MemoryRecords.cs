/*
 * Keeps a player's records in a dictionary, so that game rules can be tested through the same
 * Visit that works on stored ones. Of makes a player at second 0, and further calls of Visit play
 * on the same records at later times.
 */
using Beaconry.Server;
using Beaconry.Server.Play;
using Beaconry.Server.Storage;

namespace Server.Tests;

/// <summary>One player's records without a file, for tests of the rules alone.</summary>
sealed class MemoryRecords : IRecords
{
    readonly SortedDictionary<string, byte[]> records = new(StringComparer.Ordinal);

    public static readonly long Start = new ManualClock().Now.ToUnixTimeSeconds();

    public static MemoryRecords Of(NewPlayer kind)
    {
        MemoryRecords player = new();
        player.Visit(0, visit => NewPlayers.Make(visit, 7, "10001", kind));
        return player;
    }

    /// <param name="after">Seconds since the player was made.</param>
    public Visit Visit(long after, Action<Visit> play)
    {
        // Each visit gets the same seed, so its random numbers repeat from run to run. Save
        // follows the play, so a play that throws saves nothing here.
        Visit visit = new(this, Start + after, new Random(1));
        play(visit);
        visit.Save();
        return visit;
    }

    public byte[]? Read(string key) => records.GetValueOrDefault(key);
    /// <summary>
    /// The array is kept without a copy, so a caller must not change it afterwards.
    /// </summary>
    public void Write(string key, byte[] data) => records[key] = data;
    public void Delete(string key) => records.Remove(key);
    /// <summary>
    /// The list is a copy in ordinal order, so records may be deleted while it is walked.
    /// </summary>
    public IReadOnlyList<string> Keys(string beginning) => [.. records.Keys.Where(key => key.StartsWith(beginning, StringComparison.Ordinal))];
}
