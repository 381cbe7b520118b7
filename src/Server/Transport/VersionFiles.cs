/*
 * Builds two small JSON documents in memory, chosen by exact file name. HttpRoutes calls Find for
 * a GET with a single path part and turns null into a 404. The server list is serialized anew each
 * time, from the address and settings of the house.
 */
using System.Text.Json;

namespace Beaconry.Server.Transport;

/// <summary>The two files by which a client finds its game server.</summary>
static class VersionFiles
{
    public static byte[]? Find(string name, House house) => name switch
    {
        "android-beaconry-version-beaconry.json" => "{}"u8.ToArray(),
        "android-qa-beaconry.json" => JsonSerializer.SerializeToUtf8Bytes(new
        {
            servers = new[]
            {
                new
                {
                    // Property names go into the JSON as they stand, so renaming one changes what
                    // the client reads.
                    version_min = "0.0.0",
                    url = house.Address,
                    maintenance = house.Settings.Maintenance,
                    force_update = house.Settings.ForceUpdate,
                },
            },
            update_info = new
            {
                title_desc = "A new version is ready",
                url_desc = "Update to keep on playing.",
                btn_text = "UPDATE",
                coin_award_count = 0,
                url_package = "https://example.invalid/",
            },
        }),
        _ => null,
    };
}
