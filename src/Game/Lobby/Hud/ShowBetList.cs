/*
 * Animates a list of bets in two steps: the ground fades in, then the list unfolds while its items
 * fade in, and closing runs the other way round. OnClick picks OpenBet or CloseBet by isOpenComp,
 * and canClick blocks both while an animation runs. A request to close during opening waits in
 * needClose until OnOpened. The global open and close events tell others about it.
 */
namespace Beaconry.Lobby;

/// <summary>Opens and closes the list of bets: first its ground appears, then it unfolds.</summary>
public sealed class ShowBetList : Component
{
    /// <summary>Shown while the list is open.</summary>
    [Needed] public Node betParent = null!;
    public List<Graphic> bgGraphs = [], selectGraphs = [];

    /// <summary>They unfold from their start height to their end height.</summary>
    [Needed] public Node moveBetList = null!, betItemParent = null!;
    public float moveDuration, showDuration;
    public float startHeight, endHeight, itemStartHeight, itemEndHeight;

    /// <summary>
    /// A buffer refilled before each fade, so items created since the last one are included.
    /// </summary>
    readonly List<Graphic> itemGraphs = [];
    bool needClose, isOpening, isOpenComp, canClick = true;

    public bool IsOpen => isOpenComp;
    public bool IsOpening => isOpening;

    protected override void OnStarted()
    {
        foreach (Graphic graphic in bgGraphs.Concat(selectGraphs))
            graphic.Color = Color.White.WithAlpha(0);
        // Zero seconds puts the list at its folded height without a visible move.
        Unfold(startHeight, itemStartHeight, 0);
    }

    public void OnClick()
    {
        if (!canClick)
            return;
        if (isOpenComp)
            CloseBet();
        else
            OpenBet();
    }

    /// <summary>Closes a list that is opening as soon as it is open.</summary>
    public void SetNeedClose() => needClose = isOpening;

    void OpenBet()
    {
        SdkService.TraceData("c_g_bet_list");
        (canClick, isOpening, needClose) = (false, true, false);
        betParent.Active = true;
        Fade(bgGraphs, 1, showDuration, () =>
        {
            FadeItems(1);
            Unfold(endHeight, itemEndHeight, moveDuration).OnDone(OnOpened);
        });
    }

    void OnOpened()
    {
        (canClick, isOpening, isOpenComp) = (true, false, true);
        // canClick has to be true by now or CloseBet would return at once. On this path
        // OPEN_BET_LIST is not sent, though CLOSE_BET_LIST is.
        if (needClose)
            CloseBet();
        else
            GlobalDispatcher.Dispatch(EventName.OPEN_BET_LIST);
    }

    public void CloseBet()
    {
        // isOpenComp stays true until the ground has faded out, so canClick is what stops a second
        // closing.
        if (!isOpenComp || !canClick)
            return;
        (canClick, needClose) = (false, false);
        FadeItems(0);
        Unfold(startHeight, itemStartHeight, moveDuration).OnDone(() => Fade(bgGraphs, 0, showDuration, () =>
        {
            (isOpenComp, canClick) = (false, true);
            betParent.Active = false;
        }));
        GlobalDispatcher.Dispatch(EventName.CLOSE_BET_LIST);
    }

    Tween Unfold(float height, float itemHeight, float seconds)
    {
        // Runs for the same time as the returned tween, so callers wait for that one only.
        Tween.To(betItemParent, Props.Height, itemHeight, seconds);
        return Tween.To(moveBetList, Props.Height, height, seconds);
    }

    void FadeItems(float alpha)
    {
        itemGraphs.Clear();
        betItemParent.GetAllBelow(itemGraphs, inactiveToo: true);
        Fade(itemGraphs, alpha, moveDuration);
        Fade(selectGraphs, alpha, moveDuration);
    }

    void Fade(List<Graphic> graphics, float alpha, float seconds, Action? done = null)
    {
        foreach (Graphic graphic in graphics)
            Tween.To(graphic, Props.Alpha, alpha, seconds);
        // Timed by itself instead of by the graphics' tweens, so done also runs for an empty list.
        if (done != null)
            Tween.After(seconds, done).For(this);
    }
}
