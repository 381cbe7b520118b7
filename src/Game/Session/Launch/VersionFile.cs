using System.Text.Json;

namespace Beaconry.Session;

/// <summary>A game server, and the versions of the game that it serves.</summary>
public sealed record ServerInfo(string version_min, string? version_max, string url, bool maintenance, bool force_update);

/// <summary>What a player reads who has to update.</summary>
public sealed record UpdateInfo(string title_desc, string url_desc, string btn_text, ulong coin_award_count, string url_package);

/// <summary>The list of game servers as the content server gives it.</summary>
/// <param name="update_info">Null when the file has none.</param>
public sealed record VersionFile(List<ServerInfo> servers, UpdateInfo? update_info)
{
    /// <exception cref="FormatException">The file can't be read.</exception>
    public static VersionFile Read(string text) => Json.Read(text, json => new VersionFile(
        [.. json.GetProperty("servers").EnumerateArray().Select(Server)],
        json.TryGetProperty("update_info", out JsonElement update) ? Update(update) : null));

    /// <summary>The server for a version of the game.</summary>
    /// <exception cref="FormatException">None serves it, or the one that does has no proper address.</exception>
    public ServerInfo Choose(string version)
    {
        // The first without an upper bound; failing that, the one that reaches furthest.
        List<ServerInfo> fitting = servers.FindAll(server => VersionCheck.VersionCompare(server.version_min, version) <= 0);
        ServerInfo? chosen = fitting.Find(server => server.version_max == null);
        foreach (ServerInfo server in fitting)
            if (chosen == null || chosen.version_max != null && VersionCheck.VersionCompare(server.version_max!, chosen.version_max) > 0)
                chosen = server;
        if (chosen == null)
            throw new FormatException($"No server serves version {version}.");
        return IsWebAddress(chosen.url) ? chosen : throw new FormatException($"\"{chosen.url}\" is no address of a server.");
    }

    public static bool IsWebAddress(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out Uri? address) && address.Scheme is "http" or "https";

    static ServerInfo Server(JsonElement json) => new(
        json.Text("version_min"), json.TextOrNull("version_max"), json.TextOrNull("url") ?? "", Is(json, "maintenance"), Is(json, "force_update"));

    static UpdateInfo Update(JsonElement json) => new(
        json.TextOrNull("title_desc") ?? "", json.TextOrNull("url_desc") ?? "", json.TextOrNull("btn_text") ?? "",
        json.TryGetProperty("coin_award_count", out JsonElement coins) && coins.TryGetUInt64(out ulong count) ? count : 0,
        json.TextOrNull("url_package") ?? "");

    static bool Is(JsonElement json, string key) => json.TryGetProperty(key, out JsonElement value) && value.GetBoolean();
}
