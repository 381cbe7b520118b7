using System.Text.Json;
using System.Text.Json.Serialization;
using Beaconry.Server.Platform;
using Beaconry.Server.Play;
using Microsoft.AspNetCore.Http;

namespace Beaconry.Server.Transport;

/// <summary>
/// POST dev/{operation}, only on a developer's server: "faults" adds one <see cref="Fault"/> ({} clears them), "platform"
/// sets <see cref="PlatformSettings"/>, "state" takes a <see cref="StateChange"/>. Names as in the classes, first letter small.
/// </summary>
static class DeveloperRoutes
{
    static readonly JsonSerializerOptions json = new(JsonSerializerDefaults.Web)
    {
        Converters = { new JsonStringEnumConverter() },
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        PreferredObjectCreationHandling = JsonObjectCreationHandling.Replace,
    };

    public static Task<byte[]?> Answer(House house, string operation, byte[] body)
    {
        try
        {
            switch (operation)
            {
                case "faults" when body.AsSpan().SequenceEqual("{}"u8): house.Faults.Clear(); break;
                case "faults": house.Faults.Add(JsonSerializer.Deserialize<Fault>(body, json)!); break;
                case "platform": house.Platform = JsonSerializer.Deserialize<PlatformSettings>(body, json)!; break;
                case "state": JsonSerializer.Deserialize<StateChange>(body, json)!.Apply(house); break;
                default: return Task.FromResult<byte[]?>(null);
            }
            return Task.FromResult<byte[]?>("{}"u8.ToArray());
        }
        catch (JsonException e)
        {
            throw new BadHttpRequestException(e.Message, e);
        }
    }
}

/// <summary>What is null stays as it is.</summary>
public sealed record StateChange
{
    /// <summary>Seconds to move the clock on; it never goes back.</summary>
    public long? Forward { get; init; }

    /// <summary>Moves the clock on until so many seconds of the day are left.</summary>
    public long? EndOfDayIn { get; init; }

    public long? TokenLife { get; init; }
    public long? RefreshTokenLife { get; init; }
    public NewPlayer? NewPlayers { get; init; }
    public bool? Maintenance { get; init; }
    public bool? ForceUpdate { get; init; }

    /// <summary>Whom the rest is about; 0 is the player who logged in last.</summary>
    public ulong Player { get; init; }

    public uint? Level { get; init; }
    public ulong? Coins { get; init; }
    public ulong? Gems { get; init; }

    /// <summary>Bends the luck at the machines; 4 brings no features.</summary>
    public uint? Ride { get; init; }

    /// <summary>Makes both timed bonuses and the wheel ready.</summary>
    public bool BonusesReady { get; init; }

    /// <summary>True puts up a chest that can be opened, false one that cools down.</summary>
    public bool? ChestReady { get; init; }

    internal void Apply(House house)
    {
        ServerSettings settings = house.Settings;
        settings.ClockOffset += Math.Max(0, Forward ?? 0);
        if (EndOfDayIn is { } left)
            settings.ClockOffset += Math.Max(0, Days.EndOfDay(house.Now) - left - house.Now);
        settings.TokenLife = TokenLife ?? settings.TokenLife;
        settings.RefreshTokenLife = RefreshTokenLife ?? settings.RefreshTokenLife;
        settings.NewPlayers = NewPlayers ?? settings.NewPlayers;
        settings.Maintenance = Maintenance ?? settings.Maintenance;
        settings.ForceUpdate = ForceUpdate ?? settings.ForceUpdate;

        if (Level == null && Coins == null && Gems == null && Ride == null && !BonusesReady && ChestReady == null)
            return;
        house.Database.Transact(() =>
        {
            long player = Player != 0 ? (long)Player : house.Database.Value<long>("SELECT player FROM game_session ORDER BY token_expires DESC LIMIT 1");
            Visit visit = house.Visit(player);
            if (visit.User.Uid == 0)
                throw new BadHttpRequestException("there is no such player");
            Apply(visit);
            visit.Save();
            return 0;
        });
    }

    void Apply(Visit visit)
    {
        dbstate.User user = visit.User;
        if (Level is { } level)
        {
            user.Level = Math.Clamp(level, 1, Levels.Highest);
            user.Exp = Levels.Start(user.Level);
            if (user.Level >= HighRollerChest.OpenLevel && visit.Extend.Extra.Chest == null)
                HighRollerChest.PutNext(visit);
        }
        user.Coin = Coins ?? user.Coin;
        user.Gem = Gems ?? user.Gem;
        if (Ride is { } ride)
            visit.Extend.RideControl = new() { RideID = ride, IsDebug = ride != 0 };
        if (BonusesReady)
        {
            TimedBonuses.ReadyAt(visit, 0, 0);
            TimedBonuses.ReadyAt(visit, 1, 0);
            visit.Extend.DailyWheel.NextWheelTime = 0;
        }
        if (ChestReady is { } ready)
        {
            HighRollerChest.PutNext(visit);
            if (ready)
                visit.Extend.Extra.Chest!.ReceiveTimes = visit.Now;
        }
    }
}
