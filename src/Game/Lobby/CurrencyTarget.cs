using System.Numerics;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>Finds the balance that is on the screen, and the way there for coins and gems that are won.</summary>
public static class CurrencyTarget
{
    /// <param name="kind">A <see cref="RewardKind"/>.</param>
    /// <returns>Null outside the machines.</returns>
    public static HightLightView? OfHud(uint kind) =>
        Of(GameGlobalLogic.InPortraitSlots ? PathName.GameUIForPortrait : PathName.GameUIForLandscape, kind);

    /// <summary>That of the machine, or else of the lobby.</summary>
    public static HightLightView? OfScreen(uint kind) => OfHud(kind) ?? Of(PathName.LobbyWindow, kind);

    static HightLightView? Of(PathName name, uint kind)
    {
        HightLightView? view = null;
        UIWindow? window = GameCenter.UIManager.GetOpenedWindow(name.Address());
        if (window?.ValueInput.GetValueOrDefault(5) is Action<int, Action<Node, Node, Node>?> find)
            find((int)kind, (highlight, parent, position) => view = new() { hightLightObj = highlight, parentObj = parent, positionObj = position });
        return view;
    }

    /// <summary>Bends the way to one side.</summary>
    public static Vector3 Bend(Vector3 start, Vector3 end)
    {
        Vector3 half = (end - start) / 2;
        return start + half + 0.5f * new Vector3(-half.Y, half.X, 0);
    }
}
