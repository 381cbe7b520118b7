using System.Collections;

namespace Beaconry.Ui;

/// <summary>
/// Plays background music: one clip over and over, or a list in turn. The speaker's volume is always that of the
/// record that plays times <see cref="AudioSourceVolume"/>.
/// </summary>
public sealed class Music : Component
{
    public Speaker? audioSource;

    List<Audio>? _backgroundList;
    Audio? _currentAudio;
    float audioSourceVolume = 1, fadeTarget = 1;
    Tween _currentTweener;
    Routine? playlist;

    public float AudioSourceVolume
    {
        get => audioSourceVolume;
        set
        {
            audioSourceVolume = value;
            audioSource?.Volume = (_currentAudio?.Volume ?? 1) * value;
        }
    }

    /// <summary>Another list starts at once.</summary>
    public List<Audio>? BackgroundList
    {
        get => _backgroundList;
        set
        {
            if (_backgroundList == value)
                return;
            _backgroundList = value;
            if (IsActive)
                Play();
        }
    }

    /// <summary>Changes the list for the next <see cref="Play"/>, or the playlist's next round.</summary>
    public void SetBackgroundMusicList(List<Audio> list) => _backgroundList = list;

    public void OnBackgroundMusicListChanged() => Play();

    public void Play()
    {
        if (audioSource == null)
            return;
        AudioSourceVolume = 1;
        Stop();
        if (_backgroundList is not { Count: > 0 } list)
            return;
        audioSource.Loop = list.Count == 1;
        if (list.Count == 1)
            Start(list[0]);
        else
            playlist = StartRoutine(PlayList());
    }

    public void Stop()
    {
        playlist?.Stop();
        playlist = null;
        audioSource?.Stop();
    }

    void Start(Audio audio)
    {
        _currentAudio = audio;
        audioSource!.Stop();
        audioSource.Play(audio);
        AudioSourceVolume = audioSourceVolume;
    }

    IEnumerator PlayList()
    {
        while (_backgroundList is { Count: > 0 } list)
        {
            foreach (Audio audio in list.ToArray())
            {
                if (audio.Clip == null)
                {
                    Game.Log.Warning("background audio is not null but the background audio.clip is null!");
                    audioSource!.Stop();
                    yield break;
                }
                Start(audio);
                do
                    yield return null;
                while (audioSource!.IsPlaying);
            }
        }
        audioSource!.Stop();
    }

    /// <summary>Starts the music, if it is silent, and raises it to its full volume.</summary>
    public Tween FadeIn(float duration)
    {
        if (audioSource is { IsPlaying: false })
        {
            Play();
            AudioSourceVolume = 0;
        }
        return Fade(1, duration);
    }

    /// <summary>The music goes on, unheard.</summary>
    public Tween FadeOut(float duration) => Fade(0, duration);

    /// <summary>No tween when the volume is there already, or on its way there.</summary>
    public Tween FadeTo(float volume, float duration)
    {
        float reached = _currentTweener.IsActive ? fadeTarget : audioSourceVolume;
        return MathF.Abs(volume - reached) <= 0.01f ? default : Fade(volume, duration);
    }

    Tween Fade(float volume, float duration)
    {
        if (audioSource == null)
            return default;
        _currentTweener.Finish();
        fadeTarget = volume;
        float from = audioSourceVolume;
        return _currentTweener = Tween
            .Run(duration, share => AudioSourceVolume = from + (volume - from) * (float)share)
            .For(this);
    }
}
