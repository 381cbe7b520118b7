namespace Beaconry.Ui;

/// <summary>
/// The button of the house. It answers a press within the frame, by picture, colour, place and size, and tells
/// its owner of press, release, click and hold.
/// </summary>
public sealed class GameButton : Component
{
    public Button? btn;
    public bool useSpriteSwap;
    public bool useColorTint;
    public Picture? targetGraph;
    public Sprite? pressedSprite;
    public Sprite? disabledSprite;
    public bool usePosOffset;

    /// <summary>How far the button moves while it is pressed.</summary>
    public System.Numerics.Vector2 posOffset;
    public Color normalColor = Color.White;
    public Color pressedColor = new(0.5f, 0.5f, 0.5f);
    public Color disableColor = new(0.5f, 0.5f, 0.5f);

    /// <summary>Taken from the same node when not set.</summary>
    public PointerTrigger? trigger;

    public Action<PointerData?>? pointDown, pointUp, pointExit, pointClick;

    /// <summary>A press that lasts <see cref="holdTime"/> calls <see cref="hold"/> in place of release and click.</summary>
    public bool useHold;
    public float holdTime;
    public Action? hold;

    Sprite? defaultSprite;
    Wait? holdWait;
    Routine? holding;
    bool isPressed, ignoreClick, isWired, usable = true;

    /// <summary>Whether the button takes input. Off, it is grey where it uses a tint or has a picture for it.</summary>
    public bool enable
    {
        get => trigger?.Enabled ?? usable;
        set
        {
            usable = value;
            if (isWired)
                ShowUsable();
        }
    }

    /// <summary>Whether it can be touched; it looks the same in either case.</summary>
    public bool touchable { set => Node.Get<Graphic>()?.Hits = value; }

    public void SetActive(bool active) => Node.Active = active;

    protected override void OnCreated()
    {
        defaultSprite = targetGraph?.Sprite;
        trigger ??= Node.Get<PointerTrigger>() ?? Node.Add<PointerTrigger>();
        trigger.On(PointerKind.Down, Press);
        trigger.On(PointerKind.Up, Release);
        trigger.On(PointerKind.Exit, Exit);
        trigger.On(PointerKind.Click, Click);
        isWired = true;
        if (!usable)
            ShowUsable();
    }

    void ShowUsable()
    {
        trigger!.Enabled = usable;
        Rise();
        if (useColorTint && targetGraph != null)
            targetGraph.Color = (usable ? normalColor : disableColor).WithAlpha(targetGraph.Alpha);
        if (useSpriteSwap && disabledSprite != null)
            targetGraph?.Sprite = usable ? defaultSprite : disabledSprite;
    }

    // The release of a press does not reach a button that was hidden or switched off meanwhile.
    protected override void OnDisabled() => Rise();

    protected override void OnDestroyed() => trigger!.Entries.Clear();

    void Press(PointerData? data)
    {
        isPressed = true;
        ignoreClick = false;
        Show(pressedSprite, pressedColor);
        Move(1);
        pointDown?.Invoke(data);
        if (useHold)
            holding = Utilities.DelayCall(this, holdWait ??= new Wait(holdTime), OnHold);
    }

    void OnHold()
    {
        hold?.Invoke();
        ignoreClick = true;
    }

    void Release(PointerData? data)
    {
        Rise();
        if (!ignoreClick)
            pointUp?.Invoke(data);
    }

    void Rise()
    {
        if (!isPressed)
            return;
        isPressed = false;
        Show(defaultSprite, normalColor);
        Move(-1);
        holding?.Stop();
    }

    void Exit(PointerData? data)
    {
        if (useColorTint && targetGraph == null)
            Game.Log.Warning("targetGraph is null");
        Show(defaultSprite, normalColor);
        pointExit?.Invoke(data);
    }

    void Click(PointerData? data)
    {
        if (!ignoreClick)
            pointClick?.Invoke(data);
    }

    void Show(Sprite? sprite, Color color)
    {
        if (useSpriteSwap)
            targetGraph?.Sprite = sprite;
        if (useColorTint)
            targetGraph?.Color = color;
    }

    void Move(int sign)
    {
        if (usePosOffset)
            Node.LocalPosition = new(
                Node.LocalPosition.X + sign * posOffset.X, Node.LocalPosition.Y + sign * posOffset.Y, 0);
    }
}
