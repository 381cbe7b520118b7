using System.Globalization;
using Beaconry.Lobby;

namespace Beaconry.Session;

/// <summary>
/// Leads from the machine at hand, or the lobby, into one that has just opened. It outlives the popup that offered it,
/// which is gone by the time the new machine is there.
/// </summary>
public sealed class UnlockedMachine(int slotID)
{
    readonly LoadSlots loadSlots = new();
    readonly List<string> loadExpect = [];

    static IUIManager Windows => GameCenter.UIManager;

    /// <param name="source">Where the player pressed, for the analytics.</param>
    public void Enter(string source)
    {
        SdkService.TraceData("c_g_enter_click", new() { ["game_id"] = slotID.ToString(CultureInfo.InvariantCulture), ["src"] = source });
        SlotsStartup startup = LoadSlots.StartupOf(slotID);
        if (!VersionCheck.CheckSlotsVersion(slotID))
            return;
        (GameGlobalLogic.InPortraitSlots, GameGlobalLogic.LastSlotsID) = (startup.IsPortrait, slotID);
        loadSlots.loadingLoaded = () =>
        {
            Windows.CloseLayerWindows(UILayer.Scene);
            Windows.CloseLayerWindows(UILayer.UI);
        };
        loadSlots.complete = () =>
        {
            loadSlots.Release();
            GlobalDispatcher.Dispatch(EventName.LOADING_SLOTS_SUCCESS);
        };
        loadSlots.loadFailed = ReturnToLobby;
        loadSlots.Execute(slotID, startup.IsPortrait);
    }

    void ReturnToLobby()
    {
        string lobby = PathName.LobbyWindow.Address();
        Windows.OpenWindow(lobby, callback: window => ((Action<Action, Action<string>?>)window.ValueInput[0]!)(() =>
        {
            loadExpect.Clear();
            loadExpect.Add(lobby);
            Windows.CloseLayerWindowExpect(UILayer.Scene, loadExpect);
            Windows.CloseLayerWindows(UILayer.UI);
            loadSlots.Release();
            Game.Current.Assets.ReleaseUnused();
        }, null));
    }
}

/// <summary>The pictures of machines that open, shared by all popups about them.</summary>
static class UnlockIcons
{
    static AssetLoader Loader => Game.Current.One<Shared>().Loader;

    static string Address(int slotID) => string.Format(CultureInfo.InvariantCulture, "SlotsUnlock/icons/{0}.png", slotID);

    /// <param name="done">Hears whether there is a picture; its absence is logged.</param>
    public static void Load(int slotID, Picture into, Action<bool> done) => Loader.LoadSprite(Address(slotID),
        sprite =>
        {
            if (!into.IsAlive)
                return;
            into.Sprite = sprite;
            done(true);
        },
        error =>
        {
            Game.Current.Log.Warning(error);
            if (into.IsAlive)
                done(false);
        });

    public static void Release(int slotID) => Loader.Unload(Address(slotID));

    sealed class Shared
    {
        public readonly AssetLoader Loader = new();
    }
}
