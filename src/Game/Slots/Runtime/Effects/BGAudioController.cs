/*
 * Plays the clips of bgClips one after another through the speaker of the Music component on the
 * same node, as a routine that runs until Stop.
 */
using System.Collections;
using Beaconry.Ui;

namespace Beaconry.Slots.Runtime;

/// <summary>Plays a list of sounds behind the machine, over and over.</summary>
public sealed class BGAudioController : Component
{
    public List<SoundClip> bgClips = [];

    Routine? playing;

    Speaker? bgMusic => Node.Get<Music>()?.audioSource;

    public void PlayBgAudio()
    {
        Stop();
        if (bgMusic is { } source && bgClips.Count > 0)
            playing = StartRoutine(Play(source));
    }

    public void Stop()
    {
        if (playing == null)
            return;
        playing.Stop();
        playing = null;
        bgMusic?.Stop();
    }

    IEnumerator Play(Speaker source)
    {
        for (int i = 0; ; i = (i + 1) % bgClips.Count)
        {
            source.Stop();
            source.Clip = bgClips[i];
            source.Play();
            // Yielding before the first check gives the new clip at least one frame before
            // IsPlaying is read.
            do
                yield return null;
            while (source.IsPlaying);
        }
    }
}
