using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>The rules of a machine. The machine slides it in and out; see <see cref="GameRulesCtrl"/> for what it shows.</summary>
public sealed class GameRulesWindow : UIWindow
{
    public GameButton closeBtn = null!;

    protected override void OnEnabled() => closeBtn.pointClick = _ => OnCloseRule();
    protected override void OnDisabled() => closeBtn.pointClick = null;

    public void OnCloseRule()
    {
        SlotsEventDispatcher.Dispatch(SlotsEvents.CLOSE_RULES_WINDOW);
        SlotsEventDispatcher.Dispatch(SlotsEvents.SLOTS_RESUME_FSM);
        GlobalDispatcher.Dispatch(EventName.UI_FADE_IN, 0.5f);
        GlobalDispatcher.Dispatch(EventName.UI_TOP_ENABLE, true);
    }
}
