namespace Beaconry.Core;

/// <summary>
/// Darkens the screen, shows a loading icon, and takes all input meant for what lies below, dark or not.
/// </summary>
public sealed class ScreenMaskWindow : Meditor
{
    public UIRaycastArea clickArea = null!;
    public Graphic fadeImg = null!;

    /// <summary>Its opacity is that of the darkened screen.</summary>
    public Color fadeInCol;
    public SkeletonView anim = null!;

    public float maskDelay;
    public float maskFadeTime;
    public float iconDelay;
    public float iconFadeTime;

    Tween dimming, icon;
    bool isClearing;

    /// <summary>The one mask, or null in a scene without.</summary>
    public static ScreenMaskWindow? Self => Live<ScreenMaskWindow>.One.IfAlive();

    public static bool isOpened => Self is { Node.Active: true };

    protected override void OnCreated()
    {
        Live<ScreenMaskWindow>.One = this;
        CloseMask();
    }

    /// <summary>Darkens the screen and shows the icon.</summary>
    public static void Show() => Self?.ShowMask(true);

    /// <summary>Darkens the screen.</summary>
    public static void FadeIn() => Self?.ShowMask(false);

    /// <summary>Clears the screen slowly. The mask goes on taking input until it is closed.</summary>
    public static void FadeOut(Action? complete = null) => Self?.ClearMask(complete);

    /// <summary>Clears the screen. The mask goes on taking input until it is closed.</summary>
    public static void Hide() => Self?.HideMask();

    public static void Close() => Self?.CloseMask();

    public static void SetParent(Node parent) => Self?.Node.SetParent(parent);

    /// <summary>Right behind a window, so that nothing below it takes input.</summary>
    internal static void PutBeneath(Node window, bool dark)
    {
        if (Self is not { } mask)
            return;
        mask.Node.Active = true;
        mask.Node.SetParent(window.Parent);
        mask.Node.ToFront();
        mask.Node.Index = window.Index;
        if (!dark)
            mask.HideMask();
        else if (!mask.fadeImg.Visible || mask.isClearing)
            mask.ShowMask(false);
        else
            mask.HideIcon();
    }

    void ShowMask(bool withIcon)
    {
        Node.Active = true;
        HideMask();
        fadeImg.Visible = true;
        fadeImg.Color = fadeInCol.WithAlpha(0);
        dimming = Tween.To(fadeImg, Props.Alpha, fadeInCol.A, maskFadeTime).Delay(maskDelay).Ease(Ease.Linear);
        if (!withIcon)
            return;
        anim.Visible = true;
        anim.Alpha = 0;
        icon = Tween.To(anim, Props.Alpha, 1f, iconFadeTime).Delay(iconDelay).Ease(Ease.Linear);
    }

    void ClearMask(Action? complete)
    {
        dimming.Kill();
        isClearing = true;
        fadeImg.Color = fadeInCol;
        dimming = Tween.To(fadeImg, Props.Alpha, 0f, maskFadeTime).Ease(Ease.Linear).OnDone(() =>
        {
            isClearing = false;
            fadeImg.Visible = false;
            complete?.Invoke();
        });
    }

    void HideMask()
    {
        dimming.Kill();
        isClearing = false;
        fadeImg.Visible = false;
        HideIcon();
    }

    void HideIcon()
    {
        icon.Kill();
        anim.Visible = false;
    }

    void CloseMask()
    {
        HideMask();
        Node.Active = false;
    }
}
