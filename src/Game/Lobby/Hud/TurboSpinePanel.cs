/*
 * Keeps a flag and two pictures in step: changeValue flips the current state, while OnChangeValued
 * applies the one it is given.
 */
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>A switch with a look for on and one for off.</summary>
public sealed class TurboSpinePanel : Component
{
    public bool isToggleOn = true;
    [Needed] public Picture toggleOn = null!, toggleOff = null!;
    [Needed] public GameButton toggleButton = null!;

    public void changeValue() => OnChangeValued(!isToggleOn);

    public void OnChangeValued(bool on)
    {
        isToggleOn = on;
        // The button's target graphic follows the visible picture.
        toggleButton.targetGraph = on ? toggleOn : toggleOff;
        toggleOn.Node.Active = on;
        toggleOff.Node.Active = !on;
        Game.Log.Info(on ? "开" : "关");
    }
}
