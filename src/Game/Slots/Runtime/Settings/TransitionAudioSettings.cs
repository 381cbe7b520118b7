using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Sounds of the dialogs that lead into features and out of them.</summary>
public sealed class TransitionAudioSettings
{
    public Dictionary<FeaturePopupType, TransitionAudio> Audios = [];

    public enum TransitionAudioType { Intro = 0, Simple = 1 }

    public sealed class TransitionAudio
    {
        public TransitionAudioType PopUpType;
        public Audio? IntroAudio, EnterAudio, LoopAudio, ExitAudio;
    }
}
