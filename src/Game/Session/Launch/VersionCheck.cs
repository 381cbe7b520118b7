using System.Globalization;

namespace Beaconry.Session;

/// <summary>Asks the content server which game server serves this version of the game, and whether it may go on.</summary>
public sealed class VersionCheck : Meditor
{
    const string ReleaseMap = "android-beaconry-version-beaconry.json", DefaultFile = "android-qa-beaconry.json";

    static readonly UpdateInfo plainUpdate = new("A new version is ready", "Please update the game to keep on playing.", "UPDATE", 0, "");

    readonly HttpClient http = Http.Client(TimeSpan.FromSeconds(10));

    public static VersionCheck Instance => Live<VersionCheck>.Needed;

    /// <summary>The game's version, without what may follow after a blank.</summary>
    public static string Version => Game.Current.Host.Version.Split(' ')[0];

    public List<ServerInfo> ServerInfoNode { get; private set; } = [];

    /// <summary>The chosen server, or null.</summary>
    public ServerInfo? CurServerInfoNode { get; private set; }
    public UpdateInfo? CurServerUpdateInfoNode { get; private set; }

    protected override void OnCreated() => Live<VersionCheck>.One = this;
    protected override void OnDestroyed() => http.Dispose();

    /// <summary>
    /// Calls back when the game may go on. Until then the player sees why not; every dialog has a way to try again,
    /// except that a version which is too old can only be updated.
    /// </summary>
    public async void StartCheck(Action completeCb)
    {
        ServerInfo server;
        while (true)
        {
            CurServerInfoNode = null;
            string file = await Fetch(async () => await AddressOf(ReleaseMap), FindVersionFile);
            server = await Fetch(async () => file == "" ? await AddressOf(DefaultFile) : file, Choose);
            if (!server.maintenance)
                break;
            await Dialog(pressed => GenericTipWindow.Show("Undergoing Maintenance",
                "We are performing maintenance to ensure we continue to provide you with a quality experience. We apologize for any inconvenience. Please check back soon to keep spinning and winning!",
                "RETRY", pressed));
        }
        if (server.force_update)
            ShowUpdate(CurServerUpdateInfoNode ?? plainUpdate);
        else
            completeCb();
    }

    /// <summary>The difference in the first field of the first text in which they differ; what is no number counts as 0.</summary>
    public static int VersionCompare(string version1, string version2)
    {
        string[] other = version2.Split('.');
        string[] fields = version1.Split('.');
        for (int i = 0; i < fields.Length; i++)
        {
            int difference = Number(fields[i]) - (i < other.Length ? Number(other[i]) : 0);
            if (difference != 0)
                return difference;
        }
        return 0;

        static int Number(string field) =>
            int.TryParse(field, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0;
    }

    /// <summary>Every version of the game can play every machine.</summary>
    public static bool CheckSlotsVersion(int themeId) => true;

    async Task<string> AddressOf(string file) => await Game.One<ServerAddress>().Find() + file;

    static string FindVersionFile(string releaseMap)
    {
        string? file = Json.Read(releaseMap, json => json.TextOrNull(Version));
        return file == null ? "" : VersionFile.IsWebAddress(file) ? file : throw new FormatException($"\"{file}\" is no web address.");
    }

    ServerInfo Choose(string text)
    {
        VersionFile file = VersionFile.Read(text);
        (ServerInfoNode, CurServerUpdateInfoNode) = (file.servers, file.update_info);
        if (file.update_info == null)
            SdkService.LogError("Can not find update_info node in beaconry.json!");
        return CurServerInfoNode = file.Choose(Version);
    }

    /// <summary>Fetches and reads a file, however often the player has to try.</summary>
    async Task<T> Fetch<T>(Func<Task<string>> address, Func<string, T> read)
    {
        while (true)
        {
            try
            {
                using (Game.Busy())
                    return read(await http.GetStringAsync(await address()));
            }
            catch (Exception e) when (e is HttpRequestException or IOException or OperationCanceledException or FormatException or InvalidOperationException)
            {
                Game.Log.Warning($"The content server: {e.Message}");
            }
            await Dialog(pressed => GenericTipWindow.ShowConnectionLost("RETRY", pressed));
        }
    }

    static Task Dialog(Action<Action> show)
    {
        TaskCompletionSource pressed = new();
        GenericTipWindow.ShowInTurn(() => show(pressed.SetResult));
        return pressed.Task;
    }

    void ShowUpdate(UpdateInfo update)
    {
        SdkService.TraceData("c_launch_mandatory_update", new() { ["current_version"] = Version });
        ForceUpdateWindow.Show(update.title_desc, update.url_desc, update.btn_text, update.coin_award_count, () =>
        {
            // It comes from a file of the net and is handed to the system: web pages only.
            if (VersionFile.IsWebAddress(update.url_package))
                Game.Host.Open(update.url_package);
            Game.Host.Quit();
        });
    }
}
