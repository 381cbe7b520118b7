using System.Text.Json;
using System.Text.Json.Nodes;

namespace Beaconry.Server.Slots;

/// <summary>What a developer asked of one spin. Whatever it leaves open falls by chance.</summary>
public sealed class Forced
{
    public static readonly Forced Nothing = new(new());

    readonly msg.DebugSetRequest request;

    /// <summary>The name of something that the machine can show, or nothing.</summary>
    public string Scenario { get; }

    public IReadOnlyList<msg.ReelStripInfo> Reels => request.ReelStripsInfo;

    /// <summary>The boxes that the player's picks shall open, in order.</summary>
    public List<int> Picks => [.. request.Picks.Select(pick => (int)(pick.Coordinate?.Y ?? 0))];

    Forced(msg.DebugSetRequest request)
    {
        this.request = request;
        Scenario = Read(request.JsonInfo);
    }

    /// <summary>Takes the next wish from the queue.</summary>
    public static Forced Next(Seat seat)
    {
        if (seat.Status.Gaffes.Count == 0)
            return Nothing;
        msg.DebugSetRequest next = seat.Status.Gaffes[0];
        seat.Status.Gaffes.RemoveAt(0);
        return new(next);
    }

    /// <summary>Puts a wish in front of the queue.</summary>
    public static void Ask(Seat seat, string scenario) => seat.Status.Gaffes.Insert(0, new()
    {
        UserID = seat.Status.Uid, ThemeID = seat.Status.ThemeId,
        JsonInfo = new JsonObject { ["scenario"] = scenario }.ToJsonString(),
    });

    // The panel's texts are typed by hand; a mistyped one must not keep the machine from spinning.
    static string Read(string json)
    {
        try
        {
            return json != "" && JsonNode.Parse(json) is JsonObject wish && wish["scenario"] is JsonValue name
                && name.TryGetValue(out string? text) ? text : "";
        }
        catch (JsonException)
        {
            return "";
        }
    }
}
