using System.Numerics;
using Beaconry.Metagame;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>
/// Where the player is between machines: their tiles, the balances, and the doors to everything else. Who opens it also
/// calls value input 0 and waits until it can be used.
/// </summary>
public sealed partial class LobbyWindow : UIWindow
{
    /// <summary>Who has taken the welcome gift sees the balance from the start.</summary>
    const uint WelcomeTaken = 101;

    public LobbyProgressiveSettings lobbyProgressiveSettings = null!;

    /// <summary>Takes no input until the lobby is ready.</summary>
    public Fader canvasGroup = null!;
    public TextRolling balanceMeterTxt = null!, balanceGemTxt = null!;

    /// <summary>Where coins and gems land.</summary>
    public HightLightView coin_hightlight_view = null!, gem_hightlight_view = null!;

    /// <summary>The music.</summary>
    public Speaker audioSource = null!;

    /// <summary>The bonus of every quarter of an hour, and where it belongs while it is not lifted over the mask.</summary>
    public FifteenMinutesBonusView? fifteen_bonus_view;
    public Node? fifteen_bonus_parent;
    public FourHoursBonusView? harvesetPanel;
    public Node? MaskPanel;

    /// <summary>Start popups that are not in the queue yet.</summary>
    readonly List<PathName> TriggerViewList = [];
    readonly Subscriptions heard = new();
    readonly AssetLoader loader = new();
    Action? _initSucceed;
    Action<string>? _initFailed;
    Tween musicFade;
    bool sending, loading, inited, iconsAlready, othersAlready;

    static PlayerService Player => Services.playerService;
    static GameModuleConfig Modules => GameSettings.GameModuleConfig;
    static PathConfig Paths => GameSettings.PathConfig;
    static IUIManager Windows => GameCenter.UIManager;

    protected override void OnCreated()
    {
        ValueInput[0] = (Action<Action, Action<string>>)LobbyInit;
        ValueInput[5] = (Action<int, Action<Node, Node, Node>?>)GetCoinOrGemView;
    }

    protected override void OnDestroyed() => ValueInput.Clear();

    protected override void OnWindowOpen()
    {
        SdkService.TraceData("c_l_open");
        audioSource.Volume = 0;
        audioSource.Time = 0;
        audioSource.Loop = true;
        audioSource.Play();
        FadeMusic(1, 2);

        sending = loading = false;
        prefabCachePool.Clear();
        if (fifteen_bonus_view != null)
            (fifteen_bonus_view.lobbyCoinView, fifteen_bonus_view.feature_able) = (coin_hightlight_view, true);
        harvesetPanel?.lobbyCoinView = coin_hightlight_view;
        MaskPanel?.Active = false;

        balanceMeterTxt.SetTo(IsWelcomed ? Player.Coin : 0);
        balanceGemTxt.SetTo(Player.Gem);
        Services.slotService.CurThemeTable = null;

        AddListeners();
        OpenDoors();
        InitOptions();
        if (Modules.DailyMissionOpen && Player.Level >= Services.DailyTaskOpenLevel)
        {
            Services.dailyMissionService.RequestTaskList();
            Services.dailyMissionService.RequestChestList();
        }
        Game.Log.Info("Lobby Window Opened...");
    }

    /// <summary>Without guides nobody hands over the welcome gift: it is there from the start.</summary>
    static bool IsWelcomed => !Modules.GameGuideOpen || Services.tutorialService.CheckTutorialEffected(WelcomeTaken);

    protected override void OnWindowClose()
    {
        SdkService.TraceData("c_l_close");
        heard.End();
        scrollRect.Changed -= Cull;
        CloseDoors();
        loader.UnloadAll();
        inited = false;
    }

    void AddListeners()
    {
        heard.App(EventName.UI_SET_COINS, (ulong coins) => balanceMeterTxt.SetTo(coins));
        heard.App(EventName.UI_SET_GEMS, (ulong gems) => balanceGemTxt.SetTo(gems));
        heard.App(EventName.UI_ROLL_UP_COINS, (ulong more) => balanceMeterTxt.RollAdd(more, 0.5f));
        heard.App(EventName.UI_ROLL_UP_GEMS, (ulong more) => balanceGemTxt.RollAdd(more, 0.5f));
        heard.App(EventName.FIFTEENMINUTES_HARVEST_INTRO, LiftBonus);
        heard.App(EventName.FIFTEENMINUTES_HARVEST_OUTRO, PutBonusBack);
        heard.App(EventName.TUTORIAL_WELCOMBONUS_END, ShowGuid);
        heard.App(EventName.LOBBY_ENTER_SLOTS, EnterSlots);
        heard.App(EventName.LOBBY_PAUSE_ALL_AUDIO, PauseAudio);
        heard.App(EventName.LOBBY_RESUME_ALL_AUDIO, ResumeAudio);
        heard.App(EventName.APP_POP_UP_CLEAR, PushYourluckGuid);
        heard.App(EventName.BIND_SOCIAL_REWARD, OnBound);
        scrollRect.Changed += Cull;
    }

    // The player may be off to a machine before the music has come in.
    void FadeMusic(float volume, float seconds)
    {
        musicFade.Kill();
        musicFade = Tween.To(audioSource, Props.Volume, volume, seconds);
    }

    void PauseAudio()
    {
        audioSource.Pause();
        GameCenter.CommonAudio.audio_effect.Pause();
    }

    void ResumeAudio()
    {
        audioSource.Resume();
        GameCenter.CommonAudio.audio_effect.Resume();
    }

    void OnBound(List<RewardData> rewards)
    {
        foreach (RewardData reward in rewards)
            Game.Log.Info($"BIND_SOCIAL_REWARD {reward}");
    }

    /// <param name="type">What flies there: a <see cref="RewardKind"/>.</param>
    /// <param name="callback">Takes what is highlighted, where that belongs, and where the flight ends.</param>
    void GetCoinOrGemView(int type, Action<Node, Node, Node>? callback)
    {
        HightLightView? view = type switch
        {
            (int)RewardKind.Coins => coin_hightlight_view,
            (int)RewardKind.Gems => gem_hightlight_view,
            _ => null,
        };
        if (view != null)
            callback?.Invoke(view.hightLightObj!, view.parentObj!, view.positionObj!);
    }

    // ---- the way to a lobby that can be used ----

    /// <summary>Builds the lobby and calls back when it is ready; at once when it is built already.</summary>
    public void LobbyInit(Action succeed, Action<string> failed)
    {
        scrollRect.Share = new Vector2(0, scrollRect.Share.Y);
        if (inited)
        {
            succeed();
            return;
        }
        SdkService.TraceData("c_l_init");
        canvasGroup.Hits = false;
        (_initSucceed, _initFailed) = (succeed, failed);
        inited = true;
        LoadIcons();
        PrepareOthers();
    }

    void PrepareOthers()
    {
        othersAlready = false;
        GameCenter.UIPaymentCtrl?.SyncStoreList(null);
        if (Modules.PushYourLuckOpen)
            Services.pushYourLuckService.WheelInfoRequest(0, () => Utilities.DelayCall(this, 0.05f, PushYourluckGuid));

        TriggerViewList.Clear();
        TriggerViewList.Add(PathName.GameUIPopups);
        Windows.OpenWindow(PathName.GameUIPopups.Address(), callback: window =>
        {
            QueueStartPopups((AppPopupsMgr)window);
            TriggerAlready(PathName.GameUIPopups);
        }, failed: _ => TriggerAlready(PathName.GameUIPopups));

        foreach (PathName next in new[] { PathName.GameUIForLandscape, PathName.GameUIForPortrait, PathName.WinCelebration })
            Windows.LoadWindow(next.Address());
        if (Paths.Has(PathName.UITopInfoWindow))
            Windows.OpenWindow(PathName.UITopInfoWindow.Address());
    }

    void TriggerAlready(PathName type)
    {
        Game.Log.Info($"TriggerAlready {type} {TriggerViewList.Contains(type)} {TriggerViewList.Count}");
        TriggerViewList.Remove(type);
        if (TriggerViewList.Count > 0)
            return;
        othersAlready = true;
        CheckIfAllAlready();
        GlobalDispatcher.Dispatch(EventName.LOBBY_WINDOWS_INTRO);
    }

    void CheckIfAllAlready()
    {
        Game.Log.Info($"CheckIfAllAlready icons={iconsAlready} others={othersAlready}");
        if (!iconsAlready || !othersAlready)
            return;
        Game.Log.Info("Lobby Init Callback...");
        Action? ready = _initSucceed;
        (_initSucceed, _initFailed) = (null, null);
        ready?.Invoke();
        Utilities.DelayCall(this, 0.5f, () => canvasGroup.Hits = true);
    }

    // ---- the bonus that is lifted over everything else while it pays ----

    void LiftBonus()
    {
        SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_PAUSE_FSM);
        MaskPanel?.Active = true;
        fifteen_bonus_view?.Node.SetParent(MaskPanel, keepPlace: true);
    }

    void PutBonusBack()
    {
        fifteen_bonus_view?.Node.SetParent(fifteen_bonus_parent, keepPlace: true);
        MaskPanel?.Active = false;
        SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_RESUME_FSM);
    }
}
