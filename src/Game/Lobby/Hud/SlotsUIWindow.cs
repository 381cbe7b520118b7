using System.Numerics;
using Beaconry.Metagame;
using Beaconry.Slots;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>
/// Everything around a running machine: meters, buttons, menu and notices. One form lies, the other stands upright.
/// What it does for the machine is in <see cref="DefaultSlotsToApp"/>.
/// </summary>
public sealed class SlotsUIWindow : UIWindow
{
    [Needed] public ISlotsToApp logic = null!;

    /// <summary>Hidden until a machine is there.</summary>
    [Needed] public Node view = null!;

    [Needed] public Label freeSpinCount = null!;
    [Needed] public TextRolling balanceRolling = null!, winRolling = null!;
    public TextRolling? gemRolling;

    /// <summary>Grows with the number while it rolls.</summary>
    [Needed] public Node winRollingPanel = null!;

    /// <summary>Rises into the win meter with the first win.</summary>
    public Node? winPanel;

    [Needed] public GameButton spinBtn = null!;
    [Needed] public SkeletonView spinSkel = null!;

    /// <summary>And which tab of the store each one opens.</summary>
    public Dictionary<GameButton, bool> storeBtns = [];

    [Needed] public HightLightView coin_hightlight_view = null!, gem_hightlight_view = null!;
    public FifteenMinutesBonusView? fifteen_bonus_view;
    public Node? fifteen_bonus_parent;

    [Needed] public Node topPanel = null!, bottomPanel = null!;

    /// <summary>Parts of the bottom bar for the base game and for free spins.</summary>
    public Node? baseShowPart, freeShowPart;

    /// <summary>Graphics that are translucent by themselves, with the colour that they had before the last fade.</summary>
    public Dictionary<Graphic, Color> transparentGraphics = [];

    public BetListCtrl? betListCtrl;
    public ICommand? sendPlayerReq;
    [Needed] public AppAnimateWinMeterSettings appAnimateWinMeterSettings = null!;
    [Needed] public AppBigWinSettings appBigWinSettings = null!;

    /// <summary>Darkens everything behind the timed bonus.</summary>
    public Node? MaskPanel;

    /// <summary>Where the tips of guides point, by step.</summary>
    public Dictionary<uint, Node> tutorial_Obj_list = [];
    [Needed] public WinMeterEffController WinMeterEffController = null!;

    public NotifyLeftCtrl? notifyLeftCtrl;

    /// <summary>x of the column of notices: while a quest's details are shown, and otherwise.</summary>
    public Vector2 notifyLeftXRange;
    public Node? questDetailPanel;

    /// <summary>x of the quest's details: hidden, and shown.</summary>
    public Vector2 questDetailXRange;

    /// <summary>Everything that fades with the bars.</summary>
    public List<Graphic> topCacheMap { get; } = [];
    public List<Graphic> bottomCacheMap { get; } = [];

    protected override void OnCreated()
    {
        topPanel.GetAllBelow(topCacheMap, inactiveToo: true);
        bottomPanel.GetAllBelow(bottomCacheMap, inactiveToo: true);
        fifteen_bonus_view?.SetLobbyCoinView(coin_hightlight_view);
    }

    protected override void OnWindowOpen()
    {
        GlobalDispatcher.AddListener(EventName.FIFTEENMINUTES_HARVEST_INTRO, OnBonusIntro);
        GlobalDispatcher.AddListener(EventName.FIFTEENMINUTES_HARVEST_OUTRO, OnBonusOutro);
        PutBonusUnder(fifteen_bonus_parent);
        MaskPanel?.Active = false;
        fifteen_bonus_view?.FeatureAble(true);
        logic.OnOpen();
    }

    protected override void OnWindowClose()
    {
        GlobalDispatcher.RmvListener(EventName.FIFTEENMINUTES_HARVEST_INTRO, OnBonusIntro);
        GlobalDispatcher.RmvListener(EventName.FIFTEENMINUTES_HARVEST_OUTRO, OnBonusOutro);
        logic.OnClose();
    }

    void OnBonusIntro()
    {
        SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_PAUSE_FSM);
        MaskPanel?.Active = true;
        PutBonusUnder(MaskPanel);
    }

    void OnBonusOutro()
    {
        PutBonusUnder(fifteen_bonus_parent);
        MaskPanel?.Active = false;
        SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_RESUME_FSM);
    }

    void PutBonusUnder(Node? parent)
    {
        if (parent != null)
            fifteen_bonus_view?.Node.SetParent(parent, keepPlace: true);
    }
}
