namespace Beaconry.Lobby;

/// <summary>Sounds of the HUD's own, by name, for controls that content files bind.</summary>
public sealed class SlotsUIAudioCtrl : CommonAudioCtrl;
