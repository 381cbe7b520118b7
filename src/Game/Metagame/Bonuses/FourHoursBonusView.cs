using Beaconry.Ui;

namespace Beaconry.Metagame;

/// <summary>The bonus of every four hours, in the lobby.</summary>
public sealed class FourHoursBonusView : Component
{
    public HightLightView? lobbyCoinView;
}
