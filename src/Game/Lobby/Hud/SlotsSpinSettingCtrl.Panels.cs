/*
 * Offers two ways to choose an auto-spin count and its stop rules for OnAutoSpinStart in the other
 * half. Holding the spin button opens the counts, where one press both selects and starts; the
 * panel only records choices, which count once auto-spin is started. Both ways write selectedNum,
 * while the ticks write straight to the properties that the spin logic reads. Nothing here
 * responds until AddPanelListeners has run. SyncOptions refreshes the panel from live state at
 * each opening, and ClosePanels shuts both when the machine gets busy.
 */
using Beaconry.Metagame;
using Beaconry.Slots.Entities;
using Beaconry.Ui;

namespace Beaconry.Lobby;

// Two ways to set it up: a few counts beside the held spin button, and a panel with everything.
public sealed partial class SlotsSpinSettingCtrl
{
    public const string PanelName = "AutoSpinPanel";

    const float BasicY = 0, AdvancedY = 150;

    /// <summary>The counts beside the spin button, what closes them, and the frame around the pressed one.</summary>
    [Needed] public Node litAutoSpin = null!;
    [Needed] public PointerTrigger closeAutoSpin = null!;
    public List<GameButton> autoCountBtns = [];
    [Needed] public Node selectRTrans = null!;

    [Needed] public GameButton autoSpinBtn = null!;
    [Needed] public Node autoSpinPanel = null!;
    [Needed] public Node baseObj = null!, advanceObj = null!;

    /// <summary>Stands higher among the advanced settings.</summary>
    [Needed] public Node sharedRectTrans = null!;

    /// <summary>Ticks.</summary>
    [Needed] public Node stopOnBonusSelect = null!, turboModeSelect = null!, stopLossAtSelectObj = null!, stopWinAtSelectObj = null!;
    [Needed] public NumericalModifier betChoiceCtrl = null!, lossChoiceCtrl = null!, winChoiceCtrl = null!;

    /// <summary>Both looks of each count.</summary>
    public List<Node> spinNumNormalObj = [], spinNumSelectObj = [];

    /// <summary>Counts to choose from; -1 is without end.</summary>
    public List<int> spinNum = [];

    /// <summary>Limits to choose from, in bets.</summary>
    public List<int> loseMulOption = [], winMulOption = [];

    /// <summary>
    /// Index into spinNum, not a number of spins; it must stay within that list, as OnAutoSpinStart
    /// reads it unchecked.
    /// </summary>
    int selectedNum;
    /// <summary>
    /// Set by the first count pressed and cleared by the next OpenCounts, so that a second press
    /// cannot start auto-spin again.
    /// </summary>
    bool isCountChosen;

    void AddPanelListeners()
    {
        autoSpinBtn.pointClick += OnAutoSpinBtn;
        spinBtn.hold += OpenCounts;
        closeAutoSpin.On(PointerKind.Click, CloseCounts);
        // Each pass has its own index and button to capture; capturing i itself would give every
        // handler its final value.
        for (int i = 0; i < autoCountBtns.Count; i++)
        {
            (int index, GameButton button) = (i, autoCountBtns[i]);
            button.pointDown += _ => Highlight(button.Node);
            button.pointUp += _ => Highlight(null);
            button.pointClick += _ => OnCount(index);
        }
        litAutoSpin.Active = autoSpinPanel.Active = closeAutoSpin.Node.Active = autoSpinTxt.Node.Active = false;
        SelectNum(0);
    }

    void RmvPanelListeners()
    {
        autoSpinBtn.pointClick = null;
        spinBtn.hold = null;
        closeAutoSpin.Entries.Clear();
        foreach (GameButton button in autoCountBtns)
            button.pointClick = null;
    }

    // ---- beside the spin button ----

    void OpenCounts()
    {
        // Also keeps a second hold from adding CloseCounts to pointClick twice, since one removal
        // takes off just one.
        if (litAutoSpin.Active || Hud.CurStage != Stage.Base)
            return;
        SdkService.TraceData("c_g_auto_menu");
        isCountChosen = false;
        litAutoSpin.Active = closeAutoSpin.Node.Active = true;
        selectRTrans.Active = false;
        spinBtnSkel.Color = Grey;
        // From here a press of the spin button closes the counts as well. That includes the press
        // made by OnDelayToSpin, so starting from a count closes them when the machine is idle.
        spinBtn.pointClick += CloseCounts;
    }

    void CloseCounts(PointerData? press)
    {
        spinBtn.pointClick -= CloseCounts;
        litAutoSpin.Active = closeAutoSpin.Node.Active = false;
        spinBtnSkel.Color = Color.White;
    }

    void Highlight(Node? count)
    {
        if (isCountChosen)
            return;
        selectRTrans.Active = count != null;
        if (count != null)
            selectRTrans.LocalPosition = selectRTrans.LocalPosition with { Y = count.LocalPosition.Y };
    }

    void OnCount(int index)
    {
        if (isCountChosen)
            return;
        isCountChosen = true;
        spinBtnSkel.Color = Grey;
        OnAutoSpinNumSelect(index);
        OnAutoSpinStart();
    }

    // ---- the panel ----

    void OnAutoSpinBtn(PointerData? press)
    {
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        // While the machine is busy the panel stays shut, but the tutorial step below is reported
        // all the same.
        if (!isBusy && !autoSpinPanel.Active)
        {
            autoSpinPanel.Active = true;
            SyncOptions();
            SlotsEventDispatcher.Dispatch(SlotsEvents.SHOW_PANEL, PanelName);
        }
        TutorialEventData.Done(2, 201);
    }

    void ClosePanels()
    {
        autoSpinPanel.Active = false;
        if (litAutoSpin.Active)
            CloseCounts(null);
    }

    void SyncOptions()
    {
        stopOnBonusSelect.Active = StopOnBonusGame;
        turboModeSelect.Active = Hud.IsTurboSpin;
        stopLossAtSelectObj.Active = StopByLosing;
        stopWinAtSelectObj.Active = StopIfCoinsIncrease;
        SyncBetChoice();
        SyncLimits();
    }

    void SyncBetChoice()
    {
        // Opening the panel thereby ends a running auto-spin, even when there are no multipliers
        // to list.
        ResetAutoSpin();
        List<ulong> multipliers = Slots.GetBetMultipliers();
        if (multipliers.Count == 0)
            return;
        // Lists amounts, not multipliers: a minimum bet of 100 with multipliers 1, 2 and 5 gives
        // 100, 200 and 500. The order must match GetBetMultipliers, since the stepper's index is
        // written back as BetMultiplierIndex.
        Fill(betChoiceCtrl, multipliers.Select(multiplier => multiplier * Slots.GetMinBet()), Slots.BetMultiplierIndex);
        // Assigned, not added, so reopening the panel does not stack handlers. The index is stored
        // before SyncLimits asks for the bet amount.
        betChoiceCtrl.valueChange = () =>
        {
            Slots.BetMultiplierIndex = betChoiceCtrl.index;
            Node.Get<SlotsBetCtrl>()?.UpdateBetMultiplier();
            SyncLimits();
        };
    }

    /// <summary>
    /// Limits are multiples of the current bet, so 10 at a bet of 200 stands for 2000 coins. Each
    /// call puts both choices back to the first option.
    /// </summary>
    void SyncLimits()
    {
        Fill(lossChoiceCtrl, loseMulOption.Select(InBets), 0);
        Fill(winChoiceCtrl, winMulOption.Select(InBets), 0);

        static ulong InBets(int times) => Slots.GetBetAmount() * (ulong)times;
    }

    static void Fill(NumericalModifier stepper, IEnumerable<ulong> amounts, int index)
    {
        stepper.valueList.Clear();
        stepper.valueList.AddRange(amounts.Select(amount => Utilities.GetCoinStr(amount, true, true)));
        stepper.index = index;
        stepper.SyncState();
    }

    public void OnAutoSpinNumSelect(int index)
    {
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        SelectNum(index);
    }

    void SelectNum(int index)
    {
        selectedNum = index;
        for (int i = 0; i < spinNumNormalObj.Count; i++)
            spinNumNormalObj[i].Active = i != index;
        for (int i = 0; i < spinNumSelectObj.Count; i++)
            spinNumSelectObj[i].Active = i == index;
    }

    public void OnStopOnBonusGameSelect() => stopOnBonusSelect.Active = StopOnBonusGame = Toggle(StopOnBonusGame);
    public void OnStopLossAtSelect() => stopLossAtSelectObj.Active = StopByLosing = Toggle(StopByLosing);
    public void OnStopWinAtSelect() => stopWinAtSelectObj.Active = StopIfCoinsIncrease = Toggle(StopIfCoinsIncrease);
    public void OnTurboModeSelect() => turboModeSelect.Active = Hud.IsTurboSpin = Toggle(Hud.IsTurboSpin);

    /// <summary>
    /// Only returns the opposite; the callers store it in the setting and its tick in one chained
    /// assignment, which keeps the two equal.
    /// </summary>
    static bool Toggle(bool on)
    {
        GameCenter.CommonAudio.PlayEffect("Toggle");
        return !on;
    }

    public void ShowAdvanceContent() => ShowContent(isAdvanced: true);
    public void HideAdvanceContent() => ShowContent(isAdvanced: false);

    /// <summary>
    /// Both views share one node of settings: its Y becomes 150 for advanced and 0 for basic, and
    /// its other coordinates stay.
    /// </summary>
    void ShowContent(bool isAdvanced)
    {
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        advanceObj.Active = isAdvanced;
        baseObj.Active = !isAdvanced;
        sharedRectTrans.LocalPosition = sharedRectTrans.LocalPosition with { Y = isAdvanced ? AdvancedY : BasicY };
    }

    public void OnClose()
    {
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        autoSpinPanel.Active = false;
    }
}
