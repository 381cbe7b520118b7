using Beaconry.Metagame;
using Beaconry.Slots.Entities;
using Beaconry.Slots.Runtime;

namespace Beaconry.Session;

/// <summary>
/// Everything that interrupts the player waits here for its moment: a spin has ended, the machine rests, the lobby is
/// there. One popup covers the game and pauses the machine, another may slide in beside it. Auto-spin goes on only
/// when this says so.
/// </summary>
public sealed class AppPopupsMgr : UIWindow
{
    /// <summary>How long a popup waits after a big win.</summary>
    public float celebration_time;

    /// <summary>Takes all input during that time.</summary>
    public Node pan_mask = null!;
    public LevelUpRewardConfig levelUpRewardConfig = null!;
    public LevelUpUnlockConfig levelUpUnlockConfig = null!;
    public Node portraitPopupsRoot = null!, landscapePopupsRoot = null!;

    readonly Subscriptions heard = new();
    readonly AssetLoader loader = new();
    readonly Dictionary<PathName, Node> PopUpFactory = [];

    // Both in the order in which they come up.
    readonly List<AppPopUpMeditorBase> _popUpQueue = [], _popUpShow = [];

    // One entry for each popup that is on its way into the queue.
    readonly List<PathName> _loading_cache = [];

    PopupType _slot_state = PopupType.SlotsIdleState;
    bool slider_show, cover_show, _isCyclingWins;

    // Idle moments after which auto-spin has not been let go on yet.
    int AutoSpinCount;

    /// <summary>Null where no popups can come up.</summary>
    public static AppPopupsMgr? Self => GameCenter.UIManager.GetOpenedWindow(PathName.GameUIPopups.Address()) as AppPopupsMgr;

    protected override void OnWindowOpen()
    {
        AutoSpinCount = 0;
        AddListeners();
        pan_mask.Active = false;
        ValueInput[0] = (Action<Action>)(action => action());
    }

    protected override void OnWindowClose()
    {
        heard.End();
        AutoSpinCount = 0;
        PopUpFactory.Clear();
        _loading_cache.Clear();
        loader.UnloadAll();
    }

    void AddListeners()
    {
        heard.App(EventName.APP_POP_UP_COMPLETE, OnPopUpComplete);
        heard.App(EventName.LOBBY_WINDOWS_INTRO, OnLobbyShown);
        heard.Slots(SlotsEvents.SPIN_START, OnSpinStart);
        heard.Slots(SlotsEvents.SPIN_END, OnSpinEnd);
        heard.Slots(SlotsEvents.IDLE, OnIdle);
        heard.Slots(SlotsEvents.WIN_CELEBRATION, OnWinCelebration);
    }

    // ---- into the queue ----

    /// <summary>Queues a popup. A waiting or open one of the same priority makes way for it.</summary>
    /// <param name="arg">What the popup is about.</param>
    /// <param name="syncCallBack">Runs once the popup is loaded, or can't be.</param>
    public void AddPopUp(PathName type, object? arg = null, Action<PathName>? syncCallBack = null)
    {
        _loading_cache.Add(type);
        if (PopUpFactory.TryGetValue(type, out Node? template))
        {
            syncCallBack?.Invoke(type);
            Take(type, template, arg);
            return;
        }
        loader.Load(type.Address(),
            loaded =>
            {
                PopUpFactory[type] = loaded;
                syncCallBack?.Invoke(type);
                Take(type, loaded, arg);
            },
            error =>
            {
                // The others must not wait for it, nor the lobby that counts its popups.
                SdkService.LogError(error);
                _loading_cache.Remove(type);
                syncCallBack?.Invoke(type);
                if (_loading_cache.Count == 0)
                    ShowNext();
            });
    }

    void Take(PathName type, Node template, object? arg)
    {
        Node copy = template.Clone(Node);
        copy.Active = false;
        AppPopUpMeditorBase popup = copy.Get<AppPopUpMeditorBase>()!;
        popup.InitView(arg);
        RemoveSampleView(popup.Priority);
        Enqueue(popup);
        _loading_cache.Remove(type);
        if (_loading_cache.Count == 0)
            ShowNext();
    }

    void RemoveSampleView(int priority)
    {
        if (_popUpQueue.Find(waiting => waiting.Priority == priority) is { } replaced)
        {
            _popUpQueue.Remove(replaced);
            replaced.Node.Destroy();
        }
        _popUpShow.Find(shown => shown.Priority == priority)?.Close();
    }

    public void Enqueue(AppPopUpMeditorBase popup) => Insert(_popUpQueue, popup);

    static void Insert(List<AppPopUpMeditorBase> ordered, AppPopUpMeditorBase popup)
    {
        if (ordered.Contains(popup))
            return;
        int before = ordered.FindIndex(other => popup.CompareTo(other) < 0);
        ordered.Insert(before < 0 ? ordered.Count : before, popup);
    }

    /// <summary>The first popup that accepts the moment.</summary>
    public AppPopUpMeditorBase? Peek(PopupType moment) => _popUpQueue.Find(popup => popup.Accepts(moment));

    public AppPopUpMeditorBase? Dequeue(PopupType moment)
    {
        AppPopUpMeditorBase? popup = Peek(moment);
        if (popup != null)
            _popUpQueue.Remove(popup);
        return popup;
    }

    /// <summary>Nothing waits for that moment.</summary>
    public bool CheckPopupClear(PopupType moment) => Peek(moment) == null;

    // ---- moments ----

    void OnSpinStart() => Reach(PopupType.SlotsSpinState);
    void OnSpinEnd(ulong win, Stage next) => Reach(PopupType.SlotsSpinEnd);
    void OnLobbyShown() => Reach(PopupType.LobbyViewState);
    void OnWinCelebration() => _isCyclingWins = true;
    public void IntoIdleState() => Reach(PopupType.SlotsIdleState);

    void OnIdle()
    {
        AutoSpinCount++;
        if (!_popUpQueue.Exists(popup => popup.IsFullScreen) && !_popUpShow.Exists(popup => popup.IsFullScreen))
            SendAutoSpin();
        IntoIdleState();
        _isCyclingWins = false;
    }

    void Reach(PopupType moment)
    {
        _slot_state = moment;
        ShowNext();
    }

    void SendAutoSpin()
    {
        if (AutoSpinCount <= 0)
            return;
        AutoSpinCount--;
        SlotsEventDispatcher.Dispatch(SlotsEvents.AUTOSPIN_IDLE);
    }

    // ---- onto the screen ----

    public void ShowNext()
    {
        ShowSlider();
        if (CheckShowCover())
            SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_PAUSE_FSM);
    }

    void ShowSlider()
    {
        if (slider_show || Dequeue(PopupType.SliderPop) is not { } popup)
            return;
        slider_show = true;
        Show(popup);
    }

    bool CheckShowCover()
    {
        if (cover_show)
            return false;
        if (!_isCyclingWins || Peek(_slot_state) == null)
            return ShowCover();
        pan_mask.Active = true;
        Tween.After(celebration_time, () =>
        {
            // What waited may have been taken back meanwhile; then nobody else would wake the machine.
            if (!ShowCover() && !cover_show)
                SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_RESUME_FSM);
        }).For(this);
        return true;
    }

    bool ShowCover()
    {
        pan_mask.Active = false;
        if (cover_show || (Dequeue(_slot_state) ?? Dequeue(PopupType.SlotsAnyState)) is not { } popup)
            return false;
        cover_show = true;
        Show(popup);
        return true;
    }

    void Show(AppPopUpMeditorBase popup)
    {
        Insert(_popUpShow, popup);
        if (!popup.IsFullScreen)
            popup.Node.SetParent(IsCurrentSlotPortrait() ? portraitPopupsRoot : landscapePopupsRoot);
        popup.Show();
    }

    public static bool IsCurrentSlotPortrait() => Services.slotService.CurThemeTable is { } theme
        && GameSettings.StartupSettings.map.TryGetValue(theme.ID, out SlotsStartup? startup) && startup.IsPortrait;

    void OnPopUpComplete(PopupType kind, int priority)
    {
        if (kind == PopupType.SliderPop)
            slider_show = false;
        else
        {
            if (CheckPopupClear(_slot_state))
            {
                SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_RESUME_FSM);
                GlobalDispatcher.Dispatch(EventName.APP_POP_UP_CLEAR);
                SendAutoSpin();
            }
            cover_show = false;
        }
        if (_popUpShow.Find(popup => popup.Priority == priority) is { } closed)
            _popUpShow.Remove(closed);
        ShowNext();
    }

    // ---- by hand ----

    public void OnClickOpenNewMachine(int slotID) => Services.slotService.EnterThemeRequest(new ThemeTable { ID = slotID });

    /// <summary>Shows what a new level may bring, for trying it out.</summary>
    public void OnLevelUp()
    {
        if (Services.playerService.Level % 2 == 1)
        {
            AddPopUp(PathName.GameUnlockFullScreenPopup, 60056);
            return;
        }
        AddPopUp(PathName.LevelUpLitPopup);
        AddPopUp(PathName.GameUnlockLitPopup, 60021);
    }
}
