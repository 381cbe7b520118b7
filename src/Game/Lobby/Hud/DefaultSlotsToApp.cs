/*
 * Serves the running slot machine from the HUD: it passes on presses of the spin button, tells
 * whether a spin can be paid for, switches panels by stage, fades the top and bottom bars and
 * leads to the store. OnCreated finds the window and wraps its two bars, OnOpen subscribes to both
 * event buses and hooks up the buttons, and OnClose takes all of that down again, so the two must
 * alternate. Init then puts the HUD into its starting look. A spin press runs from OnSpinClick
 * through the registered listeners and ends as SPIN_CLICK on the slot bus.
 */
using Beaconry.Metagame;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>What the HUD does for the machine within it. Everyone else learns of the machine's moments from the slot bus.</summary>
public sealed partial class DefaultSlotsToApp : Component, ISlotsToApp
{
    const string PushAnimation = "Push", IdleAnimation = "IdleState";

    /// <summary>
    /// Set in OnCreated together with the bars; the methods below use them unchecked, so the
    /// component must be created before any call.
    /// </summary>
    SlotsUIWindow _window = null!;
    BarFade top = null!, bottom = null!;
    readonly Subscriptions heard = new();
    /// <summary>
    /// Init empties this list while OnClose leaves it alone, so a listener has to be added after
    /// Init to be heard.
    /// </summary>
    readonly List<Action<PointerData?>> _spinBtnListeners = [];

    public bool IsBusy { get; set; }
    public bool IsTurboSpin { get; set; }
    public Stage CurStage { get; set; }

    protected override void OnCreated()
    {
        _window = Node.Get<SlotsUIWindow>()!;
        top = new(_window.topPanel, _window.topCacheMap, _window.transparentGraphics, isTop: true);
        bottom = new(_window.bottomPanel, _window.bottomCacheMap, _window.transparentGraphics, isTop: false);
    }

    public void OnOpen()
    {
        heard.App(EventName.UI_FADE_IN, FadeIn);
        heard.App(EventName.UI_FADE_OUT, FadeOut);
        heard.App(EventName.UI_TOP_ENABLE, SetTopEnable);
        heard.App(EventName.TUTORIAL_TRIGGER_SPINE, OnSpinGuide);
        heard.App(EventName.UI_SET_COINS, SetBalanceMeter);
        heard.App(EventName.UI_SET_GEMS, SetBalanceGem);
        heard.App(EventName.UI_ROLL_UP_COINS, RollUpCoins);
        heard.App(EventName.UI_ROLL_UP_GEMS, RollUpGems);
        heard.App(EventName.NetEvent, OnNetEvent);
        heard.App(EventName.SPIN_RESPONSE_SUCCEED, OnSpinResponse);
        heard.App(EventName.PICK_RESPONSE_SUCCEED, OnPickResponse);
        heard.Slots(SlotsEvents.SPIN_END, OnSpinEnd);
        heard.Slots(SlotsEvents.IDLE, OnIdle);

        _window.spinBtn.pointClick += OnSpinClick;
        foreach ((GameButton button, bool tab) in _window.storeBtns)
        {
            // Assigned, not added, so it replaces any earlier handler and reopening cannot stack a
            // second one.
            button.pointClick = _ => OnStoreClick(button, tab);
            button.hold = ShowDebugPanel;
        }
        // The keys are a contract with those who look these up. The casts matter too: a reader
        // gets the delegate only by asking for exactly this type.
        _window.ValueInput[3] = (Action<bool>)SetQuestDetail;
        _window.ValueInput[4] = (Action<bool>)ShowQuestDetail;
        _window.ValueInput[5] = (Action<int, Action<Node?, Node?, Node?>?>)GetCoinOrGemView;
    }

    public void OnClose()
    {
        heard.End();

        GameButton spin = _window.spinBtn;
        // Null drops the whole handler list, including handlers that others attached, not just
        // OnSpinClick.
        spin.pointDown = spin.pointUp = spin.pointExit = spin.pointClick = null;
        foreach (GameButton button in _window.storeBtns.Keys)
            (button.pointClick, button.hold) = (null, null);
        _window.ValueInput.Clear();
    }

    public void Init()
    {
        _spinBtnListeners.Clear();
        _window.view.Active = true;
        _window.gemRolling?.SetTo(Services.playerService.Gem);
        SetTopEnable(true);
        ShowBarsNow();
    }

    // ---- the spin button ----

    public void AddSpinBtnListener(Action<PointerData?> callback) => _spinBtnListeners.Add(callback);
    /// <summary>
    /// Takes out the first match only, so a callback added twice must be removed twice.
    /// </summary>
    public void RmvSpinBtnListener(Action<PointerData?> callback) => _spinBtnListeners.Remove(callback);

    /// <summary>Auto-spin calls it without a pointer.</summary>
    void OnSpinClick(PointerData? press)
    {
        // Loops over a copy because a listener may add or remove listeners, and changing a List
        // during foreach throws. One removed midway is still called this round.
        foreach (Action<PointerData?> listener in _spinBtnListeners.ToArray())
            listener(press);
        _window.spinSkel.Play(PushAnimation);
        _window.spinSkel.Queue(IdleAnimation, loop: true);
        SlotsEventDispatcher.Dispatch(SlotsEvents.SPIN_CLICK);
        TutorialEventData.Done(1, 102);
    }

    /// <summary>
    /// More than a question: a false answer also opens the tip window and runs sendPlayerReq, so
    /// don't poll it. A balance equal to the bet is enough: 500 coins pay for a bet of 500.
    /// </summary>
    public bool CanSpin()
    {
        if (Services.playerService.Coin >= Services.slotService.GetBetAmount())
            return true;
        SdkService.TraceData("c_nofund_popup", new() { ["cur"] = "coin" });
        GenericTipWindow.Show(GenericTipWindow.TitleType.Blue, GenericTipWindow.IconType.Cart, "NOT ENOUGH COINS TO SPIN",
            "Head to the <color=green>coin store</color> to keep spinning!", "LET'S GO", GoToStore, "NOT NOW", () => { });
        _window.sendPlayerReq?.Execute();
        return false;
    }

    /// <summary>
    /// Runs from the tip's LET'S GO button. Unlike OnStoreClick it explains a closed shop with a
    /// message and does not pause the machine.
    /// </summary>
    static void GoToStore()
    {
        if (!GameSettings.GameModuleConfig.ShopOpen)
        {
            GenericTipWindow.Show("NOT OPEN", "Store isn't in service", "OK", null);
            return;
        }
        SdkService.TraceData("c_store", new() { ["src"] = "slots", ["btn"] = "popup" });
        GameCenter.UIPaymentCtrl?.ShowStoreList(true);
    }

    // ---- the store ----

    static void OnStoreClick(GameButton button, bool tab)
    {
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        if (!GameSettings.GameModuleConfig.ShopOpen)
            return;
        SdkService.TraceData("c_store", new() { ["src"] = "slots", ["btn"] = button.Node.Name });
        // Sent only after the ShopOpen check, so that a press on a closed shop does not pause the
        // machine.
        SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_PAUSE_FSM);
        GameCenter.UIPaymentCtrl?.ShowStoreList(tab);
    }

    /// <summary>For buttons without a tab of their own.</summary>
    public void OnTriggerShop()
    {
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        if (GameSettings.GameModuleConfig.ShopOpen)
            GameCenter.UIManager.OpenWindow(PathName.StoreWindow.Address());
    }

    void ShowDebugPanel()
    {
        Game.Log.Info("SHOW_DEBUG_PANEL");
        GlobalDispatcher.Dispatch(EventName.SHOW_DEBUG_PANEL);
    }

    // ---- stages and bars ----

    public void EnterStage(Stage stage)
    {
        // Other stages leave both parts as they are: going from Freespin to Picker keeps the
        // free-spin part on screen.
        if (stage is Stage.Base or Stage.Freespin)
        {
            _window.baseShowPart?.Active = stage == Stage.Base;
            _window.freeShowPart?.Active = stage == Stage.Freespin;
        }
        if (stage is Stage.Base or Stage.Freespin or Stage.Picker)
            _window.betListCtrl?.Node.Active = false;
        CurStage = stage;
        _window.spinSkel.Skin = stage == Stage.Base ? "withTip" : "withoutTip";
        // Sent last, so that a receiver reading CurStage already finds the new stage.
        SlotsEventDispatcher.Dispatch(SlotsEvents.STAGE_CHANGE, stage);
    }

    public void SetTopFadeIn(float duration) => top.In(duration);
    public void SetTopFadeOut(float duration) => top.Out(duration);
    public void SetBottomFadeIn(float duration) => bottom.In(duration);
    public void SetBottomFadeOut(float duration) => bottom.Out(duration);

    void FadeIn(float duration)
    {
        SetTopFadeIn(duration);
        SetBottomFadeIn(duration);
    }

    void FadeOut(float duration)
    {
        SetTopFadeOut(duration);
        SetBottomFadeOut(duration);
    }

    void ShowBarsNow()
    {
        top.ShowNow();
        bottom.ShowNow();
    }

    void SetTopEnable(bool enable) => top.TakesInput = enable;

    /// <summary>
    /// Writes the whole colour, so the alpha a fade has set is replaced by that of the given
    /// colour.
    /// </summary>
    public void SetTopColor(Color colour) => _window.topCacheMap.ForEach(graphic => graphic.Color = colour);

    /// <summary>For buttons that have no look of their own for being off.</summary>
    public void SetButtonEnable(GameButton button, bool on)
    {
        button.enable = on;
        // A button with useColorTint is left to its own tint. The others turn white or half grey,
        // which overwrites any colour their graphic had.
        if (!button.useColorTint)
            button.targetGraph?.Color = on ? Color.White : new(0.5f, 0.5f, 0.5f);
    }

    // ---- for those who look for a place in the HUD ----

    /// <summary>Where coins (1) or gems (3) land.</summary>
    void GetCoinOrGemView(int kind, Action<Node?, Node?, Node?>? callback)
    {
        // For any other kind, or when the window lacks that view, the callback is not invoked, so
        // a caller must not wait for it.
        HightLightView? balance = kind switch { 1 => _window.coin_hightlight_view, 3 => _window.gem_hightlight_view, _ => null };
        if (balance != null)
            callback?.Invoke(balance.hightLightObj, balance.parentObj, balance.positionObj);
    }
}
