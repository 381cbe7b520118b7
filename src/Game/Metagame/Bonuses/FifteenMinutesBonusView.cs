using Beaconry.Ui;

namespace Beaconry.Metagame;

/// <summary>The bonus of every fifteen minutes, in the lobby and beside a machine.</summary>
public sealed class FifteenMinutesBonusView : Component
{
    public HightLightView? lobbyCoinView;

    /// <summary>It can be claimed here and now.</summary>
    public bool feature_able;

    public void SetLobbyCoinView(HightLightView view) => lobbyCoinView = view;
    public void FeatureAble(bool able) => feature_able = able;
}
