/*
 * Turns a prepared queue of spins into one request to the server, and the server's answers into
 * events. ExecuteGaffeDebug lets CreateDebugSet translate the spins and sends them together;
 * ClearThemeStatus sends a command instead. Neither waits for a result: it arrives later in
 * OnNetEvent, which dispatches it under an event name. The answers to the requests of GMPanel take
 * the same way.
 */
namespace Beaconry.Slots.Runtime;

/// <summary>Forces the next spins of the machine at hand, where the server lets this player.</summary>
public sealed class DebugService : BaseService
{
    /// <summary>
    /// Is 0 while there is no current machine table.
    /// </summary>
    public int themeID => Services.slotService.CurThemeTable?.ID ?? 0;
    public ulong userID => Services.playerService.ID;

    public void ExecuteGaffeDebug(GaffeQueue? queue)
    {
        // A missing queue and an empty one are treated alike: an error is logged and nothing is
        // sent.
        if (queue is not { gaffeList.Count: > 0 })
        {
            Game.Current.Log.Error("当前机台的GaffeQueue配置错误！");
            return;
        }
        var request = new msg.DebugSetsRequest();
        request.Debugs.AddRange(queue.gaffeList.Select(spin => CreateDebugSet(spin, themeID)));
        NetworkManager.Instance.Send(Protocol.Debug_Sets, request);
    }

    public msg.DebugSetRequest CreateDebugSet(GaffeSpin spin, int themeID)
    {
        var forced = new msg.DebugSetRequest { ThemeID = themeID, UserID = userID, JsonInfo = JsonInfo.Write(spin.jsonInfos) };
        foreach (Debug.ReelStripInfo reel in spin.reelStripInfos)
            forced.ReelStripsInfo.Add(new msg.ReelStripInfo { ID = reel.reelStripId, Stop = reel.stop, Mystery = { reel.mystery } });
        foreach (Pick pick in spin.picks)
        {
            // Each sub-option becomes a coordinate of its own: optionID 2 with subOptionIDs 0 and
            // 3 gives (2,0) and (2,3). A pick without sub-options adds nothing.
            foreach (int option in pick.subOptionIDs)
                forced.Picks.Add(new msg.PickInfo { Coordinate = new() { X = (uint)pick.optionID, Y = (uint)option } });
        }
        return forced;
    }

    /// <summary>The server forgets how the player left this machine, and all forced spins that are still to come.</summary>
    public void ClearThemeStatus() => NetworkManager.Instance.Send(Protocol.Debug_CommandSet,
        new msg.CommandSetRequest { UserID = userID, ThemeID = themeID, Command = "clear" });

    protected override void OnNetEvent(NetEventData data)
    {
        // Only the gaffe list passes its data on, as GMPanel reads the response from it; for the
        // others success is enough.
        if (data.Key == Protocol.Debug_CommandSet)
            GlobalDispatcher.Dispatch(EventName.DEBUG_COMMANDSET, data.Suc);
        else if (data.Key == Protocol.Debug_Sets)
            GlobalDispatcher.Dispatch(EventName.DEBUG_SETS, data.Suc);
        else if (data.Key == Protocol.GM_SetRide)
            GlobalDispatcher.Dispatch(EventName.GM_SETRIDE, data.Suc);
        else if (data.Key == Protocol.GM_ClearRide)
            GlobalDispatcher.Dispatch(EventName.GM_CLEARRIDE, data.Suc);
        else if (data.Key == Protocol.GM_GetRideGaffeList)
            GlobalDispatcher.Dispatch(EventName.GM_GETRIDEGAFFELIST, data.Suc, data);
    }
}
