/*
 * Unfolds and folds a column of buttons with tweens. MenuReset has to run first: it prepares the
 * items once, puts everything into the closed state and works out the open positions that OpenMenu
 * and CloseMenu rely on. OnClick then opens or closes. Items and background animate separately and
 * each reports its end to SetComp, which declares the menu open or closed once both agree; until
 * then canClick stays false. A request to close during opening is kept in needClose and honoured
 * at that point.
 */
using System.Globalization;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>The menu that unfolds below its button: rules, about, support and sound.</summary>
public sealed class HamburgerMenu : Component
{
    /// <summary>From the top down.</summary>
    public List<GameButton> btns = [];

    /// <summary>Where all items lie while the menu is closed.</summary>
    public float btnStartPosY;
    public float startHeight, endHeight;
    public float openDuration = 0.3f, closeDuration = 0.25f, closeLastDuration = 0.1f;

    /// <summary>In place of <see cref="endHeight"/> where there are no rules to read.</summary>
    public float lobbyHeight = 400;
    public bool isShowPayTable = true;
    /// <summary>
    /// Place of the rules button in btns. It is read once, on the first MenuReset, so later changes
    /// to it or to isShowPayTable do nothing.
    /// </summary>
    public int payTableIndex;

    [Needed] public Node btnOn = null!, btnOff = null!;
    [Needed] public GameButton aboutBtn = null!, supportBtn = null!, ruleBtn = null!;

    readonly List<float> openPositions = [];
    /// <summary>
    /// Runs parallel to btns and is collected once, so graphics added below a button later do not
    /// fade with it.
    /// </summary>
    readonly List<List<Graphic>> itemGraphics = [];
    /// <summary>
    /// Kept so that MenuReset can stop whatever is still moving.
    /// </summary>
    readonly List<Tween> running = [];
    Graphic? background;
    /// <summary>
    /// isOpen stays true while the menu closes, so test isCloseing as well. itemsOpen and
    /// backgroundOpen tell which half has arrived.
    /// </summary>
    bool isOpen, isOpening, isCloseing, needClose, itemsOpen, backgroundOpen, isPrepared;
    bool canClick = true;

    public bool IsOpen => isOpen;
    public bool IsOpenOrOpening => isOpening || isOpen && !isCloseing;
    public bool AcceptsClick => canClick;

    /// <summary>Its owner calls it before the menu is ever seen.</summary>
    void Init()
    {
        // Keeps this to a single run: a second one would take another button out of btns and
        // collect the graphics twice.
        isPrepared = true;
        background = Node.Get<Graphic>();
        if (!isShowPayTable)
        {
            // Hidden before it is removed, since btns no longer reaches it afterwards. Positions
            // are computed later from the shortened list, so the buttons below move up and leave
            // no gap.
            btns[payTableIndex].SetActive(false);
            btns.RemoveAt(payTableIndex);
            endHeight = lobbyHeight;
        }
        foreach (GameButton item in btns)
            itemGraphics.Add(item.Node.GetAllBelow<Graphic>(inactiveToo: true));
    }

    protected override void OnEnabled()
    {
        aboutBtn.pointClick += OnAbout;
        supportBtn.pointClick += OnSupport;
        ruleBtn.pointClick += OnRules;
    }

    /// <summary>
    /// Drops all handlers, also those added elsewhere, so OnEnabled starts with just one of its own
    /// on each button.
    /// </summary>
    protected override void OnDisabled() => aboutBtn.pointClick = supportBtn.pointClick = ruleBtn.pointClick = null;

    // ---- open and close ----

    public void MenuReset()
    {
        if (!isPrepared)
            Init();
        // Stopped before the state is written, because a tween left running would move the items
        // away from the places set below.
        foreach (Tween tween in running)
            tween.Kill();
        running.Clear();
        isOpen = isOpening = isCloseing = needClose = itemsOpen = backgroundOpen = false;
        canClick = true;
        Node.Size = Node.Size with { Y = startHeight };
        background?.Color = Color.White.WithAlpha(0);
        HideItems();
        openPositions.Clear();
        for (int i = 0; i < btns.Count; i++)
        {
            MoveItem(i, btnStartPosY);
            // With a start of 0 and buttons 80 high the rows lie at 0, -80 and -160. Each button
            // uses its own height, so even rows need equal heights.
            openPositions.Add(btnStartPosY - btns[i].Node.Rect.Height * i);
        }
        Node.Active = false;
    }

    public void OnClick()
    {
        if (!canClick)
            return;
        if (isOpen)
        {
            CloseMenu();
            return;
        }
        SdkService.TraceData("c_burger_click");
        OpenMenu();
    }

    /// <summary>Closes a menu that is opening as soon as it is open.</summary>
    public void SetNeedClose() => needClose = isOpening;

    void OpenMenu()
    {
        GlobalDispatcher.Dispatch(EventName.OPEN_HAMBURGER_MENU);
        Node.Active = true;
        UpdateSoundBtn();
        (canClick, isOpening, needClose) = (false, true, false);
        Run(Tween.To(Node, Props.Height, endHeight, openDuration)).OnDone(() => SetComp(ref backgroundOpen, true));
        Run(FadeBackground(1));

        // With 0.3 s and five items this is 0.06 s: the first item arrives after 0.06 s, the last
        // after 0.3 s.
        float each = openDuration / btns.Count;
        for (int i = 0; i < btns.Count; i++)
        {
            Run(Tween.To(btns[i].Node, Props.LocalY, openPositions[i], each * (i + 1)));
            // Items 0 and 1 fade at once and each further one waits a step longer: of five, the
            // last starts at 0.18 s and ends at 0.24 s.
            Run(FadeItem(i, 1, each)).Delay(each * MathF.Max(0, i - 1));
        }
        // Fires when the last fade ends, 0.24 s in the same example, so the background's report at
        // 0.3 s is the one that completes the opening. Max keeps one step for a menu with a single
        // item.
        Run(Tween.After(each * MathF.Max(1, btns.Count - 1), () => SetComp(ref itemsOpen, true)));
    }

    public void CloseMenu()
    {
        if (isCloseing)
            return;
        // Sent as closing starts, so the button's art can play along with it.
        GlobalDispatcher.Dispatch(EventName.CLOSE_HAMBURGER_MENU);
        (canClick, isCloseing, needClose) = (false, true, false);
        foreach (GameButton item in btns)
            item.enable = false;
        // The background fades only after the height has shrunk: 0.25 s and then 0.1 s with the
        // default durations.
        Run(Tween.To(Node, Props.Height, startHeight, closeDuration)).OnDone(() =>
            Run(FadeBackground(0)).OnDone(() => SetComp(ref backgroundOpen, false)));

        // The lowest item collects the others on its way up.
        float each = closeDuration / btns.Count;
        int last = btns.Count - 1, next = last - 1;
        Run(FadeItem(last, 0, each));
        Run(Tween.To(btns[last].Node, Props.LocalY, btnStartPosY, closeDuration)).OnStep(() =>
        {
            // next survives between steps, so each item starts once even if a long frame passes
            // several. With rows at 0, -80 and -160, the lowest item starts row 1 on reaching -80
            // and row 0 on reaching 0, where row 0 already lies and its move takes 0 s.
            for (; next >= 0 && btns[last].Node.LocalPosition.Y >= openPositions[next]; next--)
            {
                Run(Tween.To(btns[next].Node, Props.LocalY, btnStartPosY, each * next));
                Run(FadeItem(next, 0, each / 2));
            }
        }).OnDone(() =>
        {
            HideItems();
            SetComp(ref itemsOpen, false);
        });
    }

    /// <summary>Items and background come to their end each by itself.</summary>
    void SetComp(ref bool part, bool open)
    {
        // Written first so that the tests below see the new value. While only one half has arrived
        // neither branch runs and the menu keeps its state.
        part = open;
        if (itemsOpen && backgroundOpen)
        {
            (isOpen, isOpening, canClick) = (true, false, true);
            foreach (GameButton item in btns)
                item.enable = true;
        }
        else if (!itemsOpen && !backgroundOpen)
        {
            isOpen = isOpening = isCloseing = false;
            canClick = true;
            Node.Active = false;
        }
        // CloseMenu clears needClose, so the first report of a closing, when isOpen is still true,
        // does not start another.
        if (isOpen && needClose)
            CloseMenu();
    }

    Tween Run(Tween tween)
    {
        // Ended tweens are weeded out here, or the list would grow with each opening.
        running.RemoveAll(ended => !ended.IsActive);
        running.Add(tween);
        return tween;
    }

    /// <summary>
    /// Without a background an empty wait stands in, because CloseMenu hangs its last report on
    /// this tween and would otherwise not finish.
    /// </summary>
    Tween FadeBackground(float alpha) => background == null
        ? Tween.After(closeLastDuration, () => { })
        : Tween.To(background, Props.Alpha, alpha, closeLastDuration);

    Tween FadeItem(int item, float alpha, float seconds)
    {
        List<Graphic> graphics = itemGraphics[item];
        // Taken from the first graphic when the fade is created, not after its delay, and used for
        // them all. Going from 1 to 0, a share of 0.25 gives 0.75.
        float from = graphics.Count > 0 ? graphics[0].Alpha : 0;
        return Tween.Run(seconds, share =>
        {
            foreach (Graphic graphic in graphics)
                graphic.Alpha = from + (alpha - from) * (float)share;
        }).For(btns[item]);
    }

    void HideItems()
    {
        // Sets white along with the alpha, so a tint on an item's graphic is not kept.
        foreach (List<Graphic> graphics in itemGraphics)
            graphics.ForEach(graphic => graphic.Color = Color.White.WithAlpha(0));
    }

    void MoveItem(int item, float y) => btns[item].Node.LocalPosition = btns[item].Node.LocalPosition with { Y = y };

    // ---- items ----

    void OnRules(PointerData? press)
    {
        SdkService.TraceData("c_g_rules", new() { ["game_id"] = Services.slotService.CurThemeTable?.ID.ToString(CultureInfo.InvariantCulture) ?? "" });
        GameCenter.CommonAudio.PlayEffect("Button_Click");
        CloseMenu();
        SlotsEventDispatcher.Dispatch(SlotsEvents.OPEN_RULES_WINDOW);
    }

    void OnAbout(PointerData? press)
    {
        SdkService.TraceData("c_about_click", new() { ["src"] = "slots" });
        CloseMenu();
        GameCenter.UIManager.OpenWindow(PathName.AboutPageWindow.Address(), showMask: true,
            failed: message => SdkService.LogError($"Open About Page Failed {message}"));
    }

    void OnSupport(PointerData? press)
    {
        SdkService.TraceData("c_support", new() { ["src"] = "slots" });
        CloseMenu();
        Services.sdkService.ShowConversation();
    }

    /// <summary>The volume of everything, 0 or 1.</summary>
    public void SetMute(float volume)
    {
        SdkService.TraceData("c_sound", new() { ["toggle"] = volume.ToString(CultureInfo.InvariantCulture) });
        GameCenter.CommonAudio.PlayEffect("Toggle");
        // Must come before UpdateSoundBtn, which reads the volume back from the mixer.
        Game.Mixer.Volume = volume;
        UpdateSoundBtn();
    }

    void UpdateSoundBtn()
    {
        // Only exactly 1 counts as on; a volume of 0.5 would show the off sign.
        bool isOn = Game.Mixer.Volume == 1;
        btnOn.Active = isOn;
        btnOff.Active = !isOn;
    }
}
