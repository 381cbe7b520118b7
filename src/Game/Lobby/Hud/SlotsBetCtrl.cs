/*
 * Lets the player change the bet with plus, minus, max or a list, and keeps buttons, text and list
 * in step with BetMultiplierIndex in the slot service, which holds the actual choice. Each input
 * writes that index and then refreshes what is shown through UpdateBetMultiplier. Slot events set
 * isBusy, isAutoSpin and stage, from which UpdateBtn works out what may be pressed. Subscriptions
 * last from OnCreated to OnDestroyed, so handlers also run while the panel is inactive, and some
 * check IsActive for that reason.
 */
using System.Globalization;
using Beaconry.Metagame;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>
/// The bet: plus, minus, max and a list of all. It can be changed in the base game while the machine rests and
/// nothing spins by itself.
/// </summary>
public sealed class SlotsBetCtrl : Component
{
    public const string PanelName = "SlotsBetListPanel";

    public GameButton? addBetBtn, minusBetBtn, betlistBtn;
    [Needed] public GameButton maxBetBtn = null!;
    [Needed] public Label betText = null!;
    [Needed] public BetListCtrl betListCtrl = null!;
    public ShowBetList? showBetList;

    /// <summary>Takes taps beside the open list.</summary>
    [Needed] public PointerTrigger trigger = null!;

    /// <summary>They dim with their buttons.</summary>
    public Graphic? addBtnIcon, minBtnIcon;

    /// <summary>The rest of the panel, which dims while the machine is busy.</summary>
    public List<Graphic> changeAlphaOnBusyList = [];
    public float alphaOnBusy = 0.3f;

    /// <summary>Where the guide about bets points.</summary>
    public Node? obj_bet_bg;

    readonly Subscriptions heard = new();
    Dictionary<string, string> traceData = [];
    /// <summary>
    /// Emptied each time the panel is enabled, so listeners have to be added again after that.
    /// </summary>
    Action? betChange;
    Stage stage = Stage.Base;
    bool isBusy, isAutoSpin;

    /// <summary>
    /// Looked up at each use instead of stored, so a table exchanged in the service is picked up at
    /// once.
    /// </summary>
    static SlotsService Slots => Services.slotService;
    static SlotsTable Table => Slots.SlotsTable;

    protected override void OnCreated()
    {
        addBetBtn?.pointClick += OnAddBet;
        minusBetBtn?.pointClick += OnMinusBet;
        maxBetBtn.pointClick += OnMaxBet;
        betlistBtn?.pointClick += OnBetList;
        // Assigned, so the list has one receiver for each of these; setting them elsewhere would
        // cut this class off.
        betListCtrl.ValueChange = OnSlide;
        betListCtrl.Select = OnSelect;
        trigger.On(PointerKind.Click, _ => Hide());

        heard.Slots(SlotsEvents.SPIN_START, OnSpinStart);
        heard.Slots(SlotsEvents.IDLE, OnIdle);
        heard.Slots(SlotsEvents.STAGE_CHANGE, OnStageChange);
        heard.Slots(SlotsEvents.AUTOSPIN_ON, OnAutoSpinOn);
        heard.Slots(SlotsEvents.AUTOSPIN_OFF, OnAutoSpinOff);
        heard.Slots(SlotsEvents.SHOW_PANEL, OnShowPanel);
        heard.App(EventName.ENTER_THEME_RESPONSE_SUCCEED, InitBets);
        heard.App(EventName.LEVEL_UP, OnLevelUp);
        heard.App(EventName.RETURN_TO_LOBBY, HideList);
        heard.App(EventName.OPEN_BET_LIST, OnListOpened);
        heard.App(EventName.CLOSE_BET_LIST, OnListClosed);
        heard.App(EventName.UI_FADE_IN_COMP, OnBarShown);
    }

    protected override void OnDestroyed() => heard.End();

    protected override void OnEnabled()
    {
        // Cleared before UpdateBetMultiplier below, which would otherwise call the listeners of
        // the previous use.
        betChange = null;
        traceData = new() { ["bet_mul"] = "" };
        isAutoSpin = false;
        UpdateBetMultiplier();
        InitBets();
        HideList();
        trigger.Node.Active = false;
    }

    public void AddOnBetChangeListener(Action listener) => betChange += listener;
    public void RmvOnBetChangeListener(Action listener) => betChange -= listener;

    public void ShowGuid() => TutorialEventData.Show(3, 301, (obj_bet_bg ?? Node).WorldPosition);

    // ---- what the player does ----

    void OnAddBet(PointerData? press)
    {
        Step(1, "c_g_bet_up", "Bet_Up");
        TellGuide();
    }

    void OnMinusBet(PointerData? press) => Step(-1, "c_g_bet_down", "Bet_Down");

    /// <summary>
    /// Checks no range itself: it relies on UpdateBtn, which switches minus off at index 0 and plus
    /// off at the last index.
    /// </summary>
    void Step(int by, string trace, string sound)
    {
        Slots.BetMultiplierIndex += by;
        // Read after the index has moved, so the trace carries the new multiplier.
        traceData["bet_mul"] = Slots.BetMultiplier.ToString(CultureInfo.InvariantCulture);
        SdkService.TraceData(trace, traceData);
        GameCenter.CommonAudio.PlayEffect(sound);
        ShowNewBet();
    }

    void OnMaxBet(PointerData? press)
    {
        SdkService.TraceData("c_g_max_bet");
        // With ten multipliers this is index 9. An empty table would give -1, but UpdateBtn keeps
        // the button off when there are none.
        Slots.BetMultiplierIndex = Table.BetMultipliers.Count - 1;
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        ShowNewBet();
        TellGuide();
    }

    void ShowNewBet()
    {
        Hide();
        UpdateBetMultiplier();
        SyncList();
    }

    void OnBetList(PointerData? press)
    {
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        // Done before the click, so that the list unfolds with the current bet selected.
        SyncList();
        showBetList?.OnClick();
        TellGuide();
    }

    static void TellGuide() => TutorialEventData.Done(3, 301);

    void OnSlide(int index)
    {
        // Sliding is ignored while the machine is busy, and unlike OnSelect it leaves the list
        // open.
        if (isBusy)
            return;
        Slots.BetMultiplierIndex = index;
        UpdateBetMultiplier();
    }

    /// <summary>
    /// A tap closes the list in any case; while the machine is busy only the change of bet is left
    /// out.
    /// </summary>
    void OnSelect(int index)
    {
        if (!isBusy)
        {
            Slots.BetMultiplierIndex = index;
            UpdateBetMultiplier();
        }
        Hide();
    }

    // ---- what happens around it ----

    void OnSpinStart()
    {
        OnBusyChange(true);
        Hide();
    }

    void OnIdle()
    {
        // Rests between automatic spins do not release the panel. After AUTOSPIN_OFF a busy panel
        // waits for the next IDLE.
        if (!isAutoSpin)
            OnBusyChange(false);
    }

    public void OnBusyChange(bool busy)
    {
        isBusy = busy;
        UpdateBtn();
    }

    void OnStageChange(Stage next)
    {
        stage = next;
        UpdateBetMultiplier();
        Hide();
    }

    void OnAutoSpinOn() => SetAutoSpin(true);
    void OnAutoSpinOff() => SetAutoSpin(false);

    void SetAutoSpin(bool on)
    {
        isAutoSpin = on;
        UpdateBetMultiplier();
        SyncList();
    }

    void OnShowPanel(string panel)
    {
        // OnListOpened sends this event with its own name and hears it too; without the comparison
        // the list would close itself on opening.
        if (panel != PanelName && betListCtrl.Node.Active)
            Hide();
    }

    void OnLevelUp()
    {
        // Multipliers and minimum bet are read from the table again, so the list is rebuilt before
        // buttons and text are refreshed.
        InitBets();
        UpdateBetMultiplier();
    }

    void OnListOpened()
    {
        if (!IsActive)
            return;
        trigger.Node.Active = true;
        // Lets other panels make room: SlotsMenuCtrl closes its menu on any name but its own.
        SlotsEventDispatcher.Dispatch(SlotsEvents.SHOW_PANEL, PanelName);
    }

    void OnListClosed() => trigger.Node.Active = false;

    // The fade has made everything opaque.
    void OnBarShown(bool isTop)
    {
        if (!isTop)
            UpdateBtn();
    }

    // ---- what is shown ----

    void InitBets() => betListCtrl.InitBets(Table.BetMultipliers, Table.MinBet);
    void SyncList() => betListCtrl.SetIndex(Slots.BetMultiplierIndex);
    void HideList() => betListCtrl.Node.Active = false;

    /// <summary>
    /// Closes an open list at once and marks an opening one to close when it is done. For a closed
    /// list SetNeedClose stores false, so nothing happens.
    /// </summary>
    void Hide()
    {
        if (showBetList == null)
            return;
        if (showBetList.IsOpen)
        {
            showBetList.CloseBet();
            trigger.Node.Active = false;
        }
        else
            showBetList.SetNeedClose();
    }

    public void UpdateBetMultiplier()
    {
        UpdateBtn();
        UpdateBetText();
    }

    void UpdateBtn()
    {
        maxBetBtn.targetGraph?.Visible = true;
        int index = Slots.BetMultiplierIndex, count = Table.BetMultipliers.Count;
        // All four conditions must hold. With five multipliers and index 4 minus is usable while
        // plus and max are not; at index 0 it is the reverse.
        bool isFree = count > 0 && !isAutoSpin && !isBusy && stage == Stage.Base;

        // Follows busy and auto-spin but not the stage: in free spins at rest these stay opaque,
        // while the buttons below are dimmed.
        foreach (Graphic graphic in changeAlphaOnBusyList)
            graphic.Alpha = isBusy || isAutoSpin ? alphaOnBusy : 1;
        Show(minusBetBtn, minBtnIcon, isFree && index > 0);
        Show(addBetBtn, addBtnIcon, isFree && index < count - 1);
        Show(maxBetBtn, null, isFree && index < count - 1);
        betlistBtn?.enable = isFree;
    }

    void Show(GameButton? button, Graphic? icon, bool usable)
    {
        button?.enable = usable;
        float alpha = usable ? 1 : alphaOnBusy;
        button?.targetGraph?.Alpha = alpha;
        icon?.Alpha = alpha;
    }

    // The other form of the HUD may wait behind this one: only the one that is seen tells of a bet.
    void UpdateBetText()
    {
        if (!IsActive)
            return;
        // Without multipliers there is no bet to show, so neither BET_CHANGE nor the listeners are
        // called.
        if (Table.BetMultipliers.Count == 0)
        {
            betText.Text = "0";
            return;
        }
        string shown = Utilities.GetCoinStr(Slots.GetBetAmount(), true, true);
        // Compares the text, not the amount, so BET_CHANGE goes out only when the player sees a
        // difference. The listeners in betChange are called on every refresh.
        if (shown != betText.Text)
        {
            betText.Text = shown;
            SlotsEventDispatcher.Dispatch(SlotsEvents.BET_CHANGE);
        }
        Game.Log.Info($"betMultiplierIndex={Slots.BetMultiplierIndex},count={Table.BetMultipliers.Count}");
        betChange?.Invoke();
    }
}
