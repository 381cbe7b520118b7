using System.Numerics;

namespace Beaconry.Ui;

/// <summary>
/// Coins or gems on their way to a balance. They are bones of one skeleton, as many as it has by the name "gem_icon"
/// and a number; what lands is told on the app bus.
/// </summary>
public sealed class SkeletonCoinFly : Component
{
    const string AppearAnimation = "Show_Already_Exised", LandingAnimation = "hide", IconName = "gem_icon";

    /// <summary>Size of a flying icon; only the first starts larger or smaller.</summary>
    const float IconScale = 0.5f;
    const float ArrivalScale = 1.25f, ArrivalSeconds = 0.12f;

    /// <summary>The flight, and what shows at the balance when it lands.</summary>
    [Needed] public SkeletonView skeletonGraphic = null!, target = null!;

    /// <summary>Bends the way.</summary>
    public Node? controll;

    /// <summary>Seconds for each icon, and between two.</summary>
    public float duration = 0.7f, interval = 0.04f;
    public float startScale = 1;

    /// <summary>How far the ways of the icons part in the middle.</summary>
    public float spread;

    /// <summary>Seconds that the icons take to appear, and from their start to the landing.</summary>
    public float start_time, fly_time;
    public Ease timeCurve = Ease.InOutSine, scaleCurve = Ease.OutQuad;
    public SkeletonGraphicParticle? particle;

    readonly List<(Bone Bone, Slot Slot)> icons = [];
    Tween landing;

    public SkeletonCoinFlyInfo? coin_fly_info { get; private set; }
    public string coin_type { get; private set; } = SkeletonCoinFlyInfo.Coins;

    /// <summary>On the way; the balance has not been told yet.</summary>
    public bool IsFlying => landing.IsActive;

    protected override void OnCreated()
    {
        skeletonGraphic.Node.Active = target.Node.Active = false;
        skeletonGraphic.Completed += OnAnmationComplete;
        target.Completed += OnAnmationComplete;
    }

    protected override void OnDestroyed()
    {
        skeletonGraphic.Completed -= OnAnmationComplete;
        target.Completed -= OnAnmationComplete;
        LowerBalance();
    }

    public void UpdateFlyInfo(SkeletonCoinFlyInfo info)
    {
        coin_fly_info = info;
        Move(skeletonGraphic.Node, info.start_pos);
        Move(target.Node, info.end_pos);
        Move(controll, info.contorll_pos);
        coin_type = skeletonGraphic.Skin = target.Skin = info.coin_type;
        startScale = info.startScale;

        static void Move(Node? node, Vector3 place)
        {
            if (place != Vector3.Zero)
                node?.WorldPosition = place;
        }
    }

    /// <summary>Starts the flight; one that is under way begins anew.</summary>
    public void Play()
    {
        Game.Tweens.KillOf(this);
        target.Clear();
        target.Node.Active = false;
        skeletonGraphic.Node.Active = true;
        skeletonGraphic.Reset();
        int how = coin_fly_info?.start_fly_ani ?? SkeletonCoinFlyInfo.AtOnce;
        if (how == SkeletonCoinFlyInfo.AtOnce)
            CoinFlyAnimation();
        else if (how == 0)
            skeletonGraphic.Play(AppearAnimation);
        landing = Tween.After(how == SkeletonCoinFlyInfo.AtOnce ? fly_time : start_time + fly_time, PlayEndAnim).For(this);
    }

    void OnAnmationComplete(SkeletonRun entry)
    {
        if (entry.Animation.Name == AppearAnimation)
            CoinFlyAnimation();
        else if (entry.Animation.Name == LandingAnimation)
        {
            skeletonGraphic.Node.Active = target.Node.Active = false;
            GlobalDispatcher.Dispatch(EventName.PUBLIC_CURRENCY_FLYOVER, coin_fly_info!);
        }
    }

    void FindIcons()
    {
        for (int i = 1; skeletonGraphic.Bone(IconName + i) is { } bone && skeletonGraphic.Slot(IconName + i) is { } slot; i++)
            icons.Add((bone, slot));
    }

    void CoinFlyAnimation()
    {
        if (icons.Count == 0)
            FindIcons();
        skeletonGraphic.Clear();
        GameCenter.CommonAudio.PlayEffect(coin_type == SkeletonCoinFlyInfo.Gems ? "Gems_FlyUp" : "Coins_FlyUp");
        LiftBalance();
        particle?.Play();

        Vector3 origin = skeletonGraphic.Node.WorldPosition, end = target.Node.WorldPosition, bend = BendOf(origin, end);
        Vector3 way = skeletonGraphic.Node.ToLocal(end) - skeletonGraphic.Node.ToLocal(origin);
        Vector2 across = new Vector2(-way.Y, way.X) * (spread / SkeletonView.UnitsPerBone / Math.Max(1, way.Length()));
        for (int i = 0; i < icons.Count; i++)
        {
            (Bone bone, Slot slot) = icons[i];
            slot.Color = Color.White;
            bone.ScaleX = bone.ScaleY = i == 0 ? startScale : IconScale;
            bool isLast = i == icons.Count - 1;
            Vector2 aside = across * (i * 0.618f % 1 - 0.5f);
            Tween.Run(duration, share =>
            {
                Vector3 place = skeletonGraphic.Node.ToLocal(Bezier.GetPoint(origin, bend, end, (float)share)) / SkeletonView.UnitsPerBone;
                float apart = MathF.Sin((float)share * MathF.PI);
                (bone.X, bone.Y, bone.Turn) = (place.X + aside.X * apart, place.Y + aside.Y * apart, (float)share * 360);
            }).Delay(interval * i).Ease(timeCurve).For(this).OnDone(() => Arrive(isLast));
        }
        Bone first = icons[0].Bone;
        Tween.Run(duration, share => first.ScaleX = first.ScaleY = startScale + (IconScale - startScale) * (float)share).Ease(scaleCurve).For(this);
    }

    Vector3 BendOf(Vector3 origin, Vector3 end)
    {
        Vector3 bend = controll?.WorldPosition ?? origin + (end - origin) * new Vector3(1.2f, 0.5f, 0);
        return bend with { Z = origin.Z };
    }

    /// <summary>The balance's own icon, which the landing effect lies upon, jumps at each.</summary>
    void Arrive(bool isLast)
    {
        target.Node.Active = true;
        target.Node.Scale = new(ArrivalScale);
        Tween.To(target.Node, Props.Scale, Vector3.One, ArrivalSeconds);
        if (!isLast)
            return;
        foreach ((_, Slot slot) in icons)
            slot.Color = slot.Color.WithAlpha(0);
    }

    void PlayEndAnim()
    {
        GlobalDispatcher.Dispatch(EventName.PUBLIC_CURRENCY_FLYEND, coin_fly_info!);
        LowerBalance();
        target.Reset();
        target.Node.Active = true;
        target.Play(LandingAnimation);
    }

    // ---- the balance stands above a dark mask meanwhile ----

    Node? Balance => coin_fly_info?.highLight?.hightLightObj.IfAlive();

    void LiftBalance()
    {
        Balance?.SetParent(Node, keepPlace: true);
        Balance?.ToBack();
    }

    void LowerBalance()
    {
        if (Balance is not { } balance || balance.Parent != Node)
            return;
        if (coin_fly_info!.highLight!.parentObj.IfAlive() is { } parent)
            balance.SetParent(parent, keepPlace: true);
        else
            balance.Destroy();
    }
}
