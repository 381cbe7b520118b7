/*
 * Animates coins and gems on their way to the balance, driven by the public currency events.
 * SyncCoinFlyInfo keeps one stored request and one cloned view per feature_name in coin_fly_list;
 * OnEffect merges a request and plays it, while OnInfo merges without playing. OnLanded has the
 * matching balance roll up by the amount, and OnOver removes the entry and destroys its view.
 */
using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>
/// Lies above lobby and machines, where coins and gems fly from what was won to their balance. Each feature has one
/// flight at a time.
/// </summary>
public sealed class UITopInfoWindow : UIWindow
{
    const long IdCount = 100_000;

    /// <summary>Copied for each flight.</summary>
    [Needed] public SkeletonCoinFly coin_fly = null!;
    public UITopInfoView? top_info;

    readonly Dictionary<string, SkeletonCoinFlyInfo> coin_fly_list = [];
    readonly Subscriptions heard = new();
    long instance_id;

    protected override void OnWindowOpen()
    {
        coin_fly.Node.Active = false;
        top_info?.Node.Active = false;
        coin_fly_list.Clear();
        heard.App(EventName.PUBLIC_CURRENCY_EFFECT, OnEffect);
        heard.App(EventName.PUBLIC_CURRENCY_INFO, OnInfo);
        heard.App(EventName.PUBLIC_CURRENCY_FLYEND, OnLanded);
        heard.App(EventName.PUBLIC_CURRENCY_FLYOVER, OnOver);
        heard.App(EventName.RETURN_TO_LOBBY, EndFlights);
    }

    protected override void OnWindowClose()
    {
        coin_fly_list.Clear();
        heard.End();
    }

    void OnEffect(SkeletonCoinFlyInfo request)
    {
        // The flight begins anew and lands once: what is still in the air lands with it.
        SkeletonCoinFlyInfo? before = coin_fly_list.GetValueOrDefault(request.feature_name);
        // Read before SyncCoinFlyInfo overwrites the amount. With 500 in the air and 200
        // requested, the flight carries 700. The same request sent again adds nothing, as its
        // amount would count twice.
        ulong underway = before != null && before != request && before.coin_fly_view!.IsFlying ? before.incrementValue : 0;
        SkeletonCoinFlyInfo stored = SyncCoinFlyInfo(request);
        // Zero keeps the stored amount, which already is what was underway.
        if (request.incrementValue != 0)
            stored.incrementValue += underway;
        stored.coin_fly_view!.UpdateFlyInfo(stored);
        stored.coin_fly_view.Play();
    }

    void OnInfo(SkeletonCoinFlyInfo request)
    {
        SkeletonCoinFlyInfo stored = SyncCoinFlyInfo(request);
        stored.coin_fly_view!.UpdateFlyInfo(stored);
    }

    SkeletonCoinFlyInfo SyncCoinFlyInfo(SkeletonCoinFlyInfo request)
    {
        if (!coin_fly_list.TryGetValue(request.feature_name, out SkeletonCoinFlyInfo? stored))
        {
            // The first request of a feature becomes the stored record itself, so later changes
            // show in that sender's object too; later requests are copied into it.
            stored = coin_fly_list[request.feature_name] = request;
            stored.coin_fly_view = coin_fly.Node.Clone(coin_fly.Node.Parent, keepPlace: true).Get<SkeletonCoinFly>()!;
            stored.coin_fly_view.Node.Active = true;
            stored.instance_id = instance_id;
            // Runs from 0 to 99,999 and starts over.
            instance_id = (instance_id + 1) % IdCount;
        }
        // Zero, for numbers and positions alike, means not given and keeps the stored value;
        // coin_type below is taken each time.
        if (request.incrementValue != 0)
            stored.incrementValue = request.incrementValue;
        Take(ref stored.start_pos, request.start_pos);
        Take(ref stored.end_pos, request.end_pos);
        Take(ref stored.contorll_pos, request.contorll_pos);
        if (request.start_fly_ani != 0)
            stored.start_fly_ani = request.start_fly_ani;
        stored.coin_type = request.coin_type;
        request.coin_fly_view = stored.coin_fly_view;
        return stored;

        static void Take(ref Vector3 stored, Vector3 given) => stored = given == Vector3.Zero ? stored : given;
    }

    void OnLanded(SkeletonCoinFlyInfo info)
    {
        if (info.coin_type == SkeletonCoinFlyInfo.Coins)
            GlobalDispatcher.Dispatch(EventName.UI_ROLL_UP_COINS, info.incrementValue);
        else if (info.coin_type == SkeletonCoinFlyInfo.Gems)
            GlobalDispatcher.Dispatch(EventName.UI_ROLL_UP_GEMS, info.incrementValue);
    }

    /// <summary>
    /// A feature that is unknown or already removed is ignored, and the view may be gone before its
    /// entry.
    /// </summary>
    void OnOver(SkeletonCoinFlyInfo info)
    {
        if (coin_fly_list.Remove(info.feature_name, out SkeletonCoinFlyInfo? stored))
            stored.coin_fly_view.IfAlive()?.Node.Destroy();
    }

    // The lobby's balance holds from the start what was still on its way.
    void EndFlights()
    {
        // Walks a copy, because OnOver removes entries from coin_fly_list. No roll-up is sent for
        // these flights.
        foreach (SkeletonCoinFlyInfo flight in coin_fly_list.Values.ToArray())
            OnOver(flight);
    }
}

/// <summary>The currency bar above everything.</summary>
public sealed class UITopInfoView : Component;
