/*
 * Chooses the gifts and offers that come up in the lobby and hands them to AppPopupsMgr. A
 * window's name goes into TriggerViewList as soon as it is chosen, and TriggerAlready is passed
 * along with its popup. Where the server has to be asked first, the popup follows in the answer's
 * callback.
 */
using Beaconry.Metagame;

namespace Beaconry.Lobby;

// What comes up by itself in the lobby: gifts and offers, one after the other.
public sealed partial class LobbyWindow
{
    void QueueStartPopups(AppPopupsMgr popups)
    {
        if (Paths.Has(PathName.ThreeDailyBonusWindow) && Services.threeDailyService.CheckBonusSignable())
        {
            // Listed before the request, so that the window is already counted as coming while the
            // answer is on its way.
            TriggerViewList.Add(PathName.ThreeDailyBonusWindow);
            Services.threeDailyService.DailyBonusShowRequest(() => QueueThreeDaily(popups));
        }

        HighRollerService chest = Services.highRollerService;
        if (Modules.HighRollingOpen && chest.FirstLogin && chest.State == HighRollerService.Ready)
            Queue(popups, PathName.HighRollerWindow, new List<object?> { coin_hightlight_view, (int)PopupType.LobbyViewState });

        // For level 1 only, and only until the tutorial record says the welcome gift was taken.
        if (Paths.Has(PathName.WelcomBonusWindow) && Player.Level == 1 && !Services.tutorialService.CheckTutorialEffected(WelcomeTaken))
            Queue(popups, PathName.WelcomBonusWindow, coin_hightlight_view);

        const Services.LoginType facebook = Services.LoginType.Facebook;
        // This return leaves the whole method, so an offer added below it would depend on the
        // Facebook conditions too. The reward needs tutorial step 1 done, a bound account and a
        // reward not yet received.
        if (!Paths.Has(PathName.FaceBookRewardWindow) || !Services.tutorialService.CheckTutorialEffected(1)
            || !Services.sdkService.IsBind(facebook) || Player.isBindReward(facebook))
            return;
        TriggerViewList.Add(PathName.FaceBookRewardWindow);
        Player.RequestBindReward(facebook, rewards =>
        {
            // Marked as received when the answer comes, before the player has seen the window.
            Player.SetBindReward(facebook);
            popups.AddPopUp(PathName.FaceBookRewardWindow, new List<object?> { rewards.FirstOrDefault().Value }, TriggerAlready);
        });
    }

    /// <summary>
    /// For windows whose content is known at once; list and popup are filled in one go.
    /// </summary>
    void Queue(AppPopupsMgr popups, PathName window, object? argument)
    {
        TriggerViewList.Add(window);
        popups.AddPopUp(window, argument, TriggerAlready);
    }

    void QueueThreeDaily(AppPopupsMgr popups) => popups.AddPopUp(PathName.ThreeDailyBonusWindow, coin_hightlight_view, TriggerAlready);

    /// <summary>The gifts of the first three days: today's, or what is to come.</summary>
    public void OnOpenThreeDaily()
    {
        if (sending)
            return;
        // Read before the request, so the choice below rests on how things stood at the press. A
        // gift that is due comes as a popup; otherwise, or without a popup manager, the static
        // window opens.
        bool isDue = Services.threeDailyService.CheckBonusSignable();
        sending = true;
        Services.threeDailyService.DailyBonusShowRequest(() =>
        {
            sending = false;
            if (isDue && AppPopupsMgr.Self is { } popups)
                QueueThreeDaily(popups);
            else
                OpenMasked(PathName.ThreeDailyStaticWindow);
        });
    }

    /// <summary>The offer for a player who has never bought anything.</summary>
    public void OnTriggerFirstPurchase()
    {
        // Level 10 is still too low, 11 is the first that passes.
        if (Player.Level <= 10 || Player.userPay.FirstRechageGiftBuy || AppPopupsMgr.Self is not { } popups || !Paths.Has(PathName.FirstPurchaseWindow))
            return;
        TriggerViewList.Add(PathName.FirstPurchaseWindow);
        // The popup is queued only in the first callback. The second passes the name straight to
        // TriggerAlready, since no popup will do so.
        GameCenter.UIPaymentCtrl?.ShowFirstRecharge(
            () => popups.AddPopUp(PathName.FirstPurchaseWindow, coin_hightlight_view, TriggerAlready),
            (_, _) => TriggerAlready(PathName.FirstPurchaseWindow));
    }
}
