/*
 * Opens and closes the rules of the current theme. OnRulesOpen runs once the window is there: it
 * pauses the graphs, moves the reels away and slides the rules in. CloseRulesWindow undoes the
 * movement and relies on the node and resting height that OnRulesOpen stored.
 */
namespace Beaconry.Slots.Runtime;

// The rules come down from above while the reels slide away below them.
public partial class SlotsWindow
{
    const float SlideSeconds = 0.5f;

    Node? gameRules;
    float rulesInitialPos;

    StageController CurrentController => stageCtrls[CurStage];

    static string RulesAddress => PathName.SlotsRuleWindow.Address(Services.slotService.CurThemeTable!.ID);

    public void OpenRulesWindow() =>
        GameCenter.UIManager.OpenWindow(RulesAddress, showMask: true, callback: OnRulesOpen, failed: error => Game.Log.Error(error));

    void OnRulesOpen(UIWindow window)
    {
        SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_PAUSE_FSM);
        GlobalDispatcher.Dispatch(EventName.UI_FADE_OUT, SlideSeconds);
        GlobalDispatcher.Dispatch(EventName.UI_TOP_ENABLE, false);
        CurrentController.ReelMoveOrBack(false, SlideSeconds);
        gameRules = window.Node;
        // Read before the node is lifted by the offset, because both slides are reckoned from this
        // height.
        rulesInitialPos = gameRules.LocalPosition.Y;
        gameRules.LocalPosition = gameRules.LocalPosition with { Y = rulesInitialPos + CurrentController.ruleOffset };
        Tween.To(gameRules, Props.LocalY, rulesInitialPos, SlideSeconds);
    }

    /// <summary>The graphs stay paused: whoever closed the rules lets them go on.</summary>
    public void CloseRulesWindow()
    {
        CurrentController.ReelMoveOrBack(true, SlideSeconds);
        // By now the reels are already on their way back, so they return even when there is no
        // rules node to slide.
        if (gameRules.IfAlive() is not { } rules)
        {
            Game.Log.Error(" gameRule is null");
            return;
        }
        // With a resting height of 0 and an offset of 1000 the rules leave to 1000, or to 2000 if
        // the theme is in the startup map.
        float away = rulesInitialPos + CurrentController.ruleOffset;
        if (GameSettings.StartupSettings.map.ContainsKey(Services.slotService.CurThemeTable!.ID))
            away *= 2;
        // Address and height are copied because the callback runs after the slide, when the theme
        // or the field may have changed.
        string address = RulesAddress;
        float place = rulesInitialPos;
        Tween.To(rules, Props.LocalY, away, SlideSeconds).OnDone(() =>
        {
            GameCenter.UIManager.CloseWindow(address);
            // Windows may be kept for the next time.
            rules.IfAlive()?.LocalPosition = rules.LocalPosition with { Y = place };
        });
        gameRules = null;
    }
}
