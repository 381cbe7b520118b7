using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>The column of notices at the left edge of a machine.</summary>
public sealed class NotifyLeftCtrl : Component
{
    /// <summary>Places of the notices, and the views that decide which of them are taken.</summary>
    public List<Node> notifyList = [], viewList = [];
    public Node? notifyBg;
    public Node notifyPanel = null!, notifyBtn = null!;
    public GameButton closeBtn = null!, showBtn = null!;

    /// <summary>x of the column: hidden, and shown.</summary>
    public Vector2 notifyPanelRange;

    /// <summary>x of the button that shows it: while it is shown, and hidden.</summary>
    public Vector2 notifyBtnRange;
    public float spaceY = 180;
}
