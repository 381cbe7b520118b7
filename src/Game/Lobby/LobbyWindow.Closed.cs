using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>A feature that is still closed: its icon explains itself when it is pressed.</summary>
public sealed class UnLockFuncIcon
{
    /// <summary>The tip.</summary>
    public Node obj = null!;

    /// <summary>Has the clips "tutorial_show" and "tutorial_close".</summary>
    public ClipPlayer anim = null!;
    public GameButton btn = null!;

    /// <summary>How long the tip stays.</summary>
    public float delay = 4;
}

public sealed partial class LobbyWindow
{
    public List<UnLockFuncIcon> funcIconUnlockBtns = [];

    UnLockFuncIcon? _unLockFuncIcon;
    Tween _tween;

    void ShowTip(UnLockFuncIcon icon)
    {
        CloseTip();
        _unLockFuncIcon = icon;
        SdkService.TraceData("c_g_locked_icon", new() { ["name"] = icon.btn.Node.Name });
        maskBtn?.SetActive(true);
        icon.btn.enable = false;
        icon.obj.Active = true;
        icon.anim.Play("tutorial_show");
        _tween = Tween.After(icon.delay, CloseTip).For(this);
    }

    void CloseTip()
    {
        if (_unLockFuncIcon is not { } icon)
            return;
        _unLockFuncIcon = null;
        icon.anim.Play("tutorial_close");
        maskBtn?.SetActive(false);
        _tween.Kill();
        Utilities.DelayCall(this, icon.anim.Length("tutorial_close"), () =>
        {
            icon.btn.enable = true;
            icon.obj.Active = false;
        });
    }
}
