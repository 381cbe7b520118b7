using Beaconry.Slots.Runtime;
using Beaconry.Ui;

namespace Beaconry.Slots;

/// <summary>A dialog of a machine: takes a number, a skin and sounds, and is done when the player goes on.</summary>
public abstract class FeaturePopup : CmdActionMono
{
    [Needed] public Node dialog = null!;
    public TextRolling? txt;

    /// <summary>Sounds of this kind of dialog. Those of the last showing stay where a machine has none.</summary>
    protected TransitionAudioSettings.TransitionAudio? Sounds { get; private set; }

    /// <param name="skeleton">Wears the skin, if there is one to wear.</param>
    protected void TakeParameters(SkeletonView? skeleton = null)
    {
        if (param is not Dictionary<string, object> parameters)
            return;
        if (parameters.TryGetValue("Audio", out object? audio))
            Sounds = audio as TransitionAudioSettings.TransitionAudio;
        if (parameters.TryGetValue("Count", out object? count))
            txt?.SetTo((ulong)count);
        if (skeleton != null && parameters.TryGetValue("Skin", out object? skin) && (int)skin >= 0)
        {
            skeleton.SkinIndex = (int)skin;
            skeleton.Reset();
        }
    }

    protected static void PlayOn(Speaker? source, Audio? audio, bool loop = false)
    {
        if (source == null || audio == null)
            return;
        source.Loop = loop;
        source.Play(audio);
    }

    protected void Complete() => complete?.Invoke(this);
}
