namespace Beaconry.Slots.Runtime;

/// <summary>The way to the tools of a machine, as far as the server allows them, and the last spin for another go.</summary>
public sealed class DebugEnter : Meditor
{
    /// <summary>Buttons for the forced outcomes and for the return rate, seen in a machine only.</summary>
    public Node? gaffeBtn, gmBtn;

    readonly Subscriptions heard = new();
    bool isInMachine;

    /// <summary>The server says so only after the start, and may change its mind.</summary>
    public bool openGaffe
    {
        get;
        set
        {
            field = value;
            ShowButtons();
        }
    }

    public bool openRider
    {
        get;
        set
        {
            field = value;
            ShowButtons();
        }
    }

    /// <summary>The stops of the last spin, ready to be forced.</summary>
    public static GaffeQueue? _lastgaffe => Game.Current.One<LastSpin>().Queue;

    void ShowButtons()
    {
        gaffeBtn?.Active = openGaffe && isInMachine;
        gmBtn?.Active = openRider && isInMachine;
    }

    protected override void OnCreated()
    {
        ShowButtons();
        heard.App(EventName.ENTER_THEME_RESPONSE_SUCCEED, OnEnterMachine);
        heard.App(EventName.RETURN_TO_LOBBY, OnLeaveMachine);
        heard.App(EventName.LOBBY_WINDOWS_INTRO, OnLeaveMachine); // a new session leads there too
        heard.App(EventName.SHOW_DEBUG_PANEL, OpenGaffePanel);
        heard.App(EventName.NetEvent, OnNetEvent);
    }

    protected override void OnDestroyed() => heard.End();

    void OnEnterMachine()
    {
        isInMachine = true;
        ShowButtons();
    }

    void OnLeaveMachine()
    {
        isInMachine = false;
        ShowButtons();
        GameCenter.UIManager.CloseWindow(PathName.DebugGaffePanel.Address());
        GameCenter.UIManager.CloseWindow(PathName.GMPanel.Address());
    }

    public void OpenGaffePanel() => Open(PathName.DebugGaffePanel, openGaffe);
    public void OpenGMPanel() => Open(PathName.GMPanel, openRider);

    static void Open(PathName panel, bool isAllowed)
    {
        if (isAllowed && Services.slotService.CurThemeTable != null)
            GameCenter.UIManager.OpenWindow(panel.Address(), failed: SdkService.LogError);
    }

    void OnNetEvent(NetEventData data)
    {
        if (data is not { Suc: true, ResData: msg.SpinResponse { SpinRecord: [var first, ..] } })
            return;
        var spin = new GaffeSpin();
        foreach (msg.ReelStripInfo reel in first.ReelStripsInfo)
            spin.reelStripInfos.Add(new() { reelStripId = reel.ID, stop = reel.Stop, mystery = new(reel.Mystery) });
        Game.One<LastSpin>().Queue = new() { gaffeList = [spin] };
    }

    sealed class LastSpin
    {
        public GaffeQueue? Queue;
    }
}
