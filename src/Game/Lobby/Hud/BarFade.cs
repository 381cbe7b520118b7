namespace Beaconry.Lobby;

/// <summary>Fades one bar of the HUD out and in. What is translucent by itself comes back as translucent as it was.</summary>
sealed class BarFade(Node bar, List<Graphic> graphics, Dictionary<Graphic, Color> transparent, bool isTop)
{
    readonly Fader? input = isTop ? bar.Get<Fader>() : null;
    Tween fadingIn, fadingOut;

    public bool TakesInput
    {
        set
        {
            input?.Usable = value;
            input?.Hits = value;
        }
    }

    public void In(float seconds)
    {
        if (graphics.Count == 0)
            return;
        fadingOut.Finish();
        fadingIn.Kill();
        TakesInput = false;
        bar.Active = true;
        Show(0);
        fadingIn = Tween.Run(seconds, share => Show((float)share)).For(bar).OnDone(() =>
        {
            GlobalDispatcher.Dispatch(EventName.UI_FADE_IN_COMP, isTop);
            TakesInput = true;
        });
    }

    public void ShowNow()
    {
        if (!bar.Active)
            In(0);
    }

    public void Out(float seconds)
    {
        if (graphics.Count == 0)
            return;
        GlobalDispatcher.Dispatch(EventName.UI_FADE_OUT_START, isTop);
        fadingIn.Finish();
        TakesInput = false;
        // A second fade on the way out, or from nothing, must not take the faded colours for their own.
        if (!fadingOut.IsActive && bar.Active)
            foreach (Graphic graphic in transparent.Keys.ToArray())
                transparent[graphic] = graphic.Color;
        fadingOut.Kill();
        fadingOut = Tween.Run(seconds, share => Show(1 - (float)share)).For(bar).OnDone(() =>
        {
            bar.Active = false;
            TakesInput = true;
        });
    }

    void Show(float alpha)
    {
        foreach (Graphic graphic in graphics)
            graphic.Alpha = transparent.TryGetValue(graphic, out Color own) ? MathF.Min(alpha, own.A) : alpha;
    }
}
