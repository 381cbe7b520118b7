/*
 * Asks the server for the player's state when the window opens, and shows it when the answer
 * comes. Requests go straight to NetworkManager, while answers come back as events that
 * DebugService dispatches. OnGaffeList fills the label and adds a row of text for each queued
 * spin. SetResponse and ClearResonse ask for a change, whose answer ends in Finish: success closes
 * the window, failure leaves it open.
 */
using System.Globalization;
using System.Text;
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Shows how the server steers this player's luck and what it has queued, and lets a tester change the first.</summary>
public sealed class GMPanel : UIWindow
{
    /// <summary>Shown when the server has answered.</summary>
    public Node view = null!;

    /// <summary>Inactive; each queued spin is a copy of it.</summary>
    public Node itemTxt = null!;
    public Label labelTxt = null!;
    public Node itemParent = null!;
    public GameButton? closeBtn, ResBtn_0, ResBtn_1, ResBtn_2, ResBtn_3, ResClearBtn;

    readonly Subscriptions heard = new();
    readonly List<Node> gaffeGos = [];

    static string PlayerName => Services.playerService.ID.ToString(CultureInfo.InvariantCulture);

    protected override void OnWindowOpen()
    {
        // The handlers are in place before the request goes out, so its answer cannot come before
        // someone listens.
        heard.App(EventName.GM_CLEARRIDE, OnClearRide);
        heard.App(EventName.GM_SETRIDE, OnSetRide);
        heard.App(EventName.GM_GETRIDEGAFFELIST, OnGaffeList);
        NetworkManager.Instance.Send(Protocol.GM_GetRideGaffeList,
            new msg.GaffeListRequest { Name = PlayerName, ThemeID = Services.debugService.themeID });
    }

    /// <summary>
    /// Counterpart of the subscriptions in OnWindowOpen; without it a closed window would go on
    /// reacting to answers.
    /// </summary>
    protected override void OnWindowClose() => heard.End();

    public void SetResponse(int rideID) =>
        NetworkManager.Instance.Send(Protocol.GM_SetRide, new msg.RideRequest { Name = PlayerName, RideID = (uint)rideID });

    public void ClearResonse() => NetworkManager.Instance.Send(Protocol.GM_ClearRide, new msg.RideDebugCloseRequest { Name = PlayerName });
    public void OnClickClose() => CloseWindow();

    void OnGaffeList(bool succeeded, NetEventData data)
    {
        if (!succeeded)
        {
            Game.Log.Info("Get GaffeList failed !");
            return;
        }
        // The response is read only after the check for success above, since the cast and the
        // lines below rely on it being there.
        var list = (msg.GaffeListResponse)data.ResData!;
        view.Active = true;
        labelTxt.Text = $"rtpLevel:{list.RtpLevel}\tRideID :{list.RideID}\t{list.IsDebug}";
        // An exception in one spin ends the loop. It is logged, the rows added before it stay, and
        // the label above is already filled.
        try
        {
            foreach (msg.DebugSetRequest gaffe in list.Gaffes)
                AddItem(Describe(gaffe));
        }
        catch (Exception e)
        {
            Game.Log.Exception(e, Node);
        }
    }

    void AddItem(string text)
    {
        Node item = itemTxt.Clone(itemParent);
        // The template is inactive, so its copy has to be switched on to be seen.
        item.Active = true;
        item.GetBelow<Label>()!.Text = text;
        gaffeGos.Add(item);
    }

    static string Describe(msg.DebugSetRequest gaffe)
    {
        var text = new StringBuilder($"userID:{gaffe.UserID}\themeID :{gaffe.ThemeID}\nID:");
        // IDs and stops are written in two passes over the same reels with the same tabs, so a
        // reel's stop is found below its ID.
        foreach (msg.ReelStripInfo reel in gaffe.ReelStripsInfo)
            text.Append($"{reel.ID}\t\t");
        text.Append("\nStop :");
        foreach (msg.ReelStripInfo reel in gaffe.ReelStripsInfo)
            text.Append($"{reel.Stop}\t\t");
        text.Append("\nMystery:");
        // Read from the first reel alone, as pairs: key 3 with value 7 is written as 3,7.
        foreach ((int mystery, int symbol) in gaffe.ReelStripsInfo[0].Mystery)
            text.Append($"{mystery},{symbol}\t\t");
        return text.Append('\n').ToString();
    }

    void OnSetRide(bool succeeded) => Finish(succeeded, null, "Set RideRequest Fail");
    void OnClearRide(bool succeeded) => Finish(succeeded, "Clear Ride Success!", "Clear RideResponse Fail !");

    void Finish(bool succeeded, string? done, string failed)
    {
        // A null line logs nothing, which is how a successful OnSetRide stays silent.
        if ((succeeded ? done : failed) is { } line)
            Game.Log.Info(line);
        if (succeeded)
            CloseWindow();
    }
}
