namespace Beaconry.Slots.Runtime;

/// <summary>The way to the tools of a machine, as far as the server allows them, and the last spin for another go.</summary>
public sealed class DebugEnter : Meditor
{
    /// <summary>Buttons for the forced outcomes and for the return rate.</summary>
    public Node? gaffeBtn, gmBtn;

    /// <summary>The server says so only after the start, and may change its mind.</summary>
    public bool openGaffe { get; set => Show(gaffeBtn, field = value); }
    public bool openRider { get; set => Show(gmBtn, field = value); }

    /// <summary>The stops of the last spin, ready to be forced.</summary>
    public static GaffeQueue? _lastgaffe => Game.Current.One<LastSpin>().Queue;

    static void Show(Node? button, bool on) => button?.Active = on;

    protected override void OnCreated()
    {
        Show(gaffeBtn, openGaffe);
        Show(gmBtn, openRider);
        GlobalDispatcher.AddListener(EventName.SHOW_DEBUG_PANEL, OpenGaffePanel);
        GlobalDispatcher.AddListener<NetEventData>(EventName.NetEvent, OnNetEvent);
    }

    protected override void OnDestroyed()
    {
        GlobalDispatcher.RmvListener(EventName.SHOW_DEBUG_PANEL, OpenGaffePanel);
        GlobalDispatcher.RmvListener<NetEventData>(EventName.NetEvent, OnNetEvent);
    }

    public void OpenGaffePanel() => Open(PathName.DebugGaffePanel, openGaffe);
    public void OpenGMPanel() => Open(PathName.GMPanel, openRider);

    static void Open(PathName panel, bool isAllowed)
    {
        if (isAllowed && Services.slotService.CurThemeTable != null)
            GameCenter.UIManager.OpenWindow(GameSettings.PathConfig.GetPath(panel), failed: SdkService.LogError);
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
