/*
 * Takes the player from the lobby into a machine by way of a single LoadSlots. EnterSlots sets the
 * callbacks and starts it, and sending then blocks further entries until one of the callbacks
 * reports the end.
 */
using System.Globalization;
using Beaconry.Slots.Runtime;

namespace Beaconry.Lobby;

public sealed partial class LobbyWindow
{
    readonly LoadSlots loadSlots = new();

    /// <summary>A tile was pressed.</summary>
    public void OnThemeBtn(ThemeTable tbl)
    {
        SdkService.TraceData("c_g_enter_click", new() { ["game_id"] = tbl.ID.ToString(CultureInfo.InvariantCulture), ["src"] = "lobby" });
        EnterSlots(tbl.ID);
    }

    public void EnterSlots(int slots_id)
    {
        if (sending)
            return;
        bool isPortrait = LoadSlots.StartupOf(slots_id).IsPortrait;
        if (!VersionCheck.CheckSlotsVersion(slots_id))
            return;
        (GameGlobalLogic.InPortraitSlots, GameGlobalLogic.LastSlotsID) = (isPortrait, slots_id);
        // Set anew for each entry, since LoadSlots drops its callbacks when an attempt ends. They
        // must be in place before Execute.
        loadSlots.complete = OnLoadSlotsComplete;
        loadSlots.loadFailed = OnLoadSlotsFailed;
        loadSlots.requestFailed = OnRequestFailed;
        loadSlots.Execute(slots_id, isPortrait);
        FadeMusic(0, 0.5f);
        sending = true;
    }

    void OnLoadSlotsComplete()
    {
        scrollRect.Changed -= Cull;
        Windows.CloseWindow(_url);
        sending = false;
        loadSlots.Release();
        GlobalDispatcher.Dispatch(EventName.LOADING_SLOTS_SUCCESS);
    }

    void OnLoadSlotsFailed()
    {
        sending = false;
        // The lobby is still open underneath, so it is the one scene window spared while the
        // remains of the attempt are closed.
        Windows.CloseLayerWindowExpect(UILayer.Scene, [_url]);
        Windows.CloseLayerWindows(UILayer.UI);
        loadSlots.Release();
        FadeMusic(1, 0.5f);
    }

    /// <summary>
    /// No Release here: LoadSlots lets go of its command and listeners itself right after this
    /// call.
    /// </summary>
    void OnRequestFailed() => sending = false;
}
