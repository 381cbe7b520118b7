/*
 * Runs auto-spin as a loop over machine events. OnAutoSpinStart fixes the count and limits, then
 * switches IsAutoSpin on; OnDelayToSpin invokes the spin button's handlers and counts down.
 * SPIN_START marks the machine busy, and AUTOSPIN_IDLE in the base stage clears that and brings
 * the next press. ResetAutoSpin ends the run after the stop button, the last press, a limit, a
 * bonus or an app event such as too few coins.
 */
using System.Globalization;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>
/// Spins for the player: a chosen number of times or without end, until a rule says stop. It presses the HUD's own
/// spin button, each time that the game lets it go on. The panels in which it is set up are in the other half.
/// </summary>
public sealed partial class SlotsSpinSettingCtrl : Component
{
    const int Endless = -1;
    static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    [Needed] public SlotsUIWindow slotsUI = null!;
    [Needed] public GameButton spinBtn = null!;

    /// <summary>Stops it; stands in the spin button's place.</summary>
    [Needed] public GameButton spinAutoBtn = null!;
    [Needed] public SkeletonView spinBtnSkel = null!;

    /// <summary>How many spins are left.</summary>
    [Needed] public Label autoSpinTxt = null!;

    readonly Subscriptions heard = new();
    bool isAutoSpin, isBusy, isWaitingForClick;
    int autoSpinRemaining;
    /// <summary>
    /// Net figures since the start: wins lower runningLoss and losses lower runningGain, so either
    /// may be negative. Each moves only while its stop rule is on.
    /// </summary>
    long runningLoss, runningGain;
    Stage stage = Stage.Base;

    public bool StopOnBonusGame { get; private set; }
    public bool StopByLosing { get; private set; }
    public bool StopIfCoinsIncrease { get; private set; }

    /// <summary>Coins lost or won since auto-spin began at which it stops.</summary>
    public long StopByLosingCount { get; private set; }
    public long StopIncreaseCount { get; private set; }

    /// <summary>Spins still to start; -1 is without end.</summary>
    public int AutoSpinRemaining
    {
        get => autoSpinRemaining;
        private set
        {
            autoSpinRemaining = value;
            autoSpinTxt.Text = value == Endless ? "∞" : value.ToString(CultureInfo.InvariantCulture);
        }
    }

    /// <summary>Switched on while the machine rests, it spins at once.</summary>
    public bool IsAutoSpin
    {
        get => isAutoSpin;
        private set
        {
            // The field is set before the press, because OnDelayToSpin may call ResetAutoSpin,
            // which does nothing while it is false. If the machine is busy, the first press waits
            // for AUTOSPIN_IDLE.
            isAutoSpin = value;
            if (value && !isBusy)
                OnDelayToSpin();
        }
    }

    static SlotsService Slots => Services.slotService;
    ISlotsToApp Hud => slotsUI.logic;

    protected override void OnStarted()
    {
        heard.App(EventName.RETURN_TO_LOBBY, OnReturnToLobby);
        heard.App(EventName.LOADING_SLOTS_SUCCESS, ResetAutoSpin);
        heard.App(EventName.CANCEL_AUTOSPIN, ResetAutoSpin);
        heard.App(EventName.NOT_ENOUGH_COINS, ResetAutoSpin);
        heard.Slots(SlotsEvents.STAGE_CHANGE, OnStageChange);
        heard.Slots(SlotsEvents.SPIN_START, OnSpinStart);
        heard.Slots(SlotsEvents.SPIN_END, OnSpinEnd);
        heard.Slots(SlotsEvents.AUTOSPIN_IDLE, OnAutoSpinIdle);
        heard.Slots(SlotsEvents.FREESPIN_TRIGGER, OnBonusTrigger);
        heard.Slots(SlotsEvents.PICK_TRIGGER, OnBonusTrigger);
        heard.Slots(SlotsEvents.RESPIN_TRIGGER, OnBonusTrigger);
        spinAutoBtn.pointClick += OnStopClick;
        AddPanelListeners();
        ShowSpinButton(true);
    }

    protected override void OnDestroyed()
    {
        heard.End();
        spinAutoBtn.pointClick = null;
        RmvPanelListeners();
    }

    // ---- start, spin, stop ----

    public void OnAutoSpinStart()
    {
        SdkService.TraceData("c_g_auto_start", new()
        {
            ["count"] = spinNum[selectedNum].ToString(CultureInfo.InvariantCulture),
            ["game_id"] = Slots.CurThemeTable?.ID.ToString(CultureInfo.InvariantCulture) ?? "",
        });
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        long bet = (long)Slots.GetBetAmount();
        (runningLoss, runningGain) = (0, 0);
        // A bet of 200 and an option of 10 give a limit of 2000 coins, fixed for this run. A rule
        // that is off gets 0, which OnSpinEnd does not compare.
        StopByLosingCount = StopByLosing ? bet * loseMulOption[lossChoiceCtrl.index] : 0;
        StopIncreaseCount = StopIfCoinsIncrease ? bet * winMulOption[winChoiceCtrl.index] : 0;

        // Must come before IsAutoSpin, whose setter may spin and count down at once.
        AutoSpinRemaining = spinNum[selectedNum];
        autoSpinTxt.Node.Active = true;
        IsAutoSpin = true;
        if (litAutoSpin.Active)
            CloseCounts(null);
        // A single spin is over with its press.
        if (!isAutoSpin)
            return;
        ShowSpinButton(false);
        SlotsEventDispatcher.Dispatch(SlotsEvents.AUTOSPIN_ON);
    }

    void OnDelayToSpin()
    {
        // Invokes the handlers directly, so it works although ShowSpinButton(false) has disabled
        // the button.
        spinBtn.pointClick?.Invoke(null);
        // Covers endless, which stays at -1, and a reset during the press, which leaves 0. A count
        // of 3 goes 2, 1, 0 and resets right after its third press.
        if (AutoSpinRemaining <= 0)
            return;
        AutoSpinRemaining--;
        if (AutoSpinRemaining == 0)
            ResetAutoSpin();
    }

    void OnStopClick(PointerData? press)
    {
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        ResetAutoSpin();
    }

    void ResetAutoSpin()
    {
        if (!isAutoSpin)
            return;
        isAutoSpin = false;
        AutoSpinRemaining = 0;
        autoSpinTxt.Node.Active = false;
        ShowSpinButton(true);
        SlotsEventDispatcher.Dispatch(SlotsEvents.AUTOSPIN_OFF);
    }

    /// <summary>The button that spins, or the one that stops.</summary>
    void ShowSpinButton(bool spins)
    {
        spinBtn.enable = spins;
        spinBtnSkel.Node.Active = spins;
        spinAutoBtn.SetActive(!spins);
    }

    // ---- moments of the machine ----

    void OnStageChange(Stage next)
    {
        stage = next;
        // Returning to Base does not free the machine; that waits for AUTOSPIN_IDLE.
        if (next != Stage.Base)
            SetBusy(true);
    }

    void OnSpinStart()
    {
        if (stage == Stage.Base)
            SetBusy(true);
    }

    void OnAutoSpinIdle()
    {
        // Idle reports outside the base stage are ignored, so auto-spin presses nothing there.
        if (stage == Stage.Base)
            SetBusy(false);
    }

    void SetBusy(bool busy)
    {
        isBusy = busy;
        if (busy)
            ClosePanels();
        else if (isAutoSpin && stage == Stage.Base)
            OnDelayToSpin();
        EnableKeepingAlpha(autoSpinBtn, !busy);
    }

    static void EnableKeepingAlpha(GameButton button, bool on)
    {
        // Alpha is read before and written back after, so that switching the button leaves its
        // fade as it was.
        float? alpha = button.targetGraph?.Alpha;
        button.enable = on;
        if (alpha is { } kept)
            button.targetGraph?.Alpha = kept;
    }

    // A free spin costs nothing: only its win counts.
    void OnSpinEnd(ulong totalWin, Stage next)
    {
        // Uses the current stage, not next. With a bet of 100 in the base stage, a win of 30 gives
        // 70, and a win of 250 gives -150, which adds 150 to the gain.
        long lost = (stage == Stage.Base ? (long)Slots.GetBetAmount() : 0) - (long)totalWin;
        if (StopByLosing && (runningLoss += lost) >= StopByLosingCount)
            ResetAutoSpin();
        if (StopIfCoinsIncrease && (runningGain -= lost) >= StopIncreaseCount)
            ResetAutoSpin();
    }

    /// <summary>The machine holds until the player looks.</summary>
    void OnBonusTrigger()
    {
        if (!StopOnBonusGame)
            return;
        // Auto-spin must end before Resume is attached, or its own press of the spin button could
        // resume the machine without the player.
        ResetAutoSpin();
        StopOnBonusGame = false;
        if (!isWaitingForClick)
            spinBtn.pointClick += Resume;
        isWaitingForClick = true;
        SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_PAUSE_FSM);
    }

    void Resume(PointerData? press)
    {
        isWaitingForClick = false;
        spinBtn.pointClick -= Resume;
        SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_RESUME_FSM);
    }

    /// <summary>
    /// Clears the fields directly, since ResetAutoSpin would skip everything when auto-spin is off;
    /// AUTOSPIN_OFF is not sent here. The panel's ticks catch up in the next SyncOptions.
    /// </summary>
    void OnReturnToLobby()
    {
        isAutoSpin = false;
        AutoSpinRemaining = 0;
        (runningLoss, runningGain) = (0, 0);
        StopOnBonusGame = StopByLosing = StopIfCoinsIncrease = false;
        Hud.IsTurboSpin = false;
        autoSpinTxt.Node.Active = false;
        ShowSpinButton(true);
        spinBtnSkel.Color = Color.White;
        SelectNum(0);
    }
}
