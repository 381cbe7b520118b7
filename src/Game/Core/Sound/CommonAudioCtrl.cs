namespace Beaconry.Core;

/// <summary>The short sounds that all screens share, by name.</summary>
public class CommonAudioCtrl : Component
{
    public Dictionary<string, SoundClip> AudioResMap = [];
    public Speaker audio_effect = null!;

    /// <summary>Plays over what is still sounding; with <paramref name="loop"/> until something else takes its place.</summary>
    public void PlayEffect(string effect_name, bool loop = false)
    {
        SoundClip clip = AudioResMap[effect_name];
        audio_effect.Volume = 1;
        if (loop)
            audio_effect.PlayLoop(clip);
        else
            audio_effect.PlayOnce(clip);
    }
}
