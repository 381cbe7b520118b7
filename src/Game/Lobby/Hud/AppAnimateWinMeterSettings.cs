using Beaconry.Slots;
using Beaconry.Ui;

namespace Beaconry.Lobby;

/// <summary>How the win meter rolls up, and what its coins sound like.</summary>
public sealed class AppAnimateWinMeterSettings
{
    public MeterRollUpSettings MeterRollUpSettings = new();
    public Audio? winMeterCoinJetAudio;
}
