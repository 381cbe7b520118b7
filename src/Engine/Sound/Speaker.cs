namespace Engine;

/// <summary>Plays a clip and, over it, any number of one-shots. Counts its time by frames, heard or not.</summary>
public sealed class Speaker : Component
{
    readonly SpeakerLine line = new();
    readonly List<OneShot> oneShots = [];
    SoundClip? clip;
    float volume = 1, pan;
    double at;
    bool isOn;

    /// <summary>Setting another clip stops what plays.</summary>
    public SoundClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value)
                return;
            StopClip();
            clip = value;
        }
    }

    /// <summary>Seconds into the clip. Set while it plays it jumps there; set before, the next <see cref="Play"/> begins there.</summary>
    public float Time
    {
        get => (float)at;
        set
        {
            at = Math.Clamp(value, 0, clip?.Length ?? 0);
            if (isOn)
                Sound();
        }
    }

    /// <summary>From 0 to 1; what lies outside is cut off.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            volume = Math.Clamp(value, 0, 1);
            line.Set(volume, pan);
        }
    }

    /// <summary>How much faster and higher the clip plays.</summary>
    public float Pitch { get => line.Pitch; set => line.Pitch = Math.Clamp(value, 0.01f, 8); }

    /// <summary>-1 is left, 1 right.</summary>
    public float Pan
    {
        get => pan;
        set
        {
            pan = Math.Clamp(value, -1, 1);
            line.Set(volume, pan);
        }
    }

    public bool Loop { get => line.Loop; set => line.Loop = value; }

    /// <summary>Plays the clip whenever the object appears.</summary>
    public bool Autoplay { get; set; }

    /// <summary>Speaks of the clip, not of one-shots; false while paused and in the frame after the clip's end.</summary>
    public bool IsPlaying => isOn && !line.IsHeld;

    /// <summary>Plays the clip from its start, also when it plays already. A speaker that is not active stays silent.</summary>
    public void Play()
    {
        double start = isOn ? 0 : at;
        StopClip();
        line.IsHeld = false;
        if (clip == null || !IsActive)
            return;
        at = start;
        isOn = true;
        Sound();
        Game.Mixer.Add(this);
    }

    /// <summary>Ends the clip and all one-shots.</summary>
    /// <summary>Repeats a clip until something else takes its place.</summary>
    public void PlayLoop(SoundClip? clip)
    {
        Clip = clip;
        Loop = true;
        Play();
    }

    public void Stop()
    {
        StopClip();
        line.IsHeld = false;
        oneShots.Clear();
        Game.Mixer.Tell(new(SoundOrder.Silence, line));
    }

    /// <summary>Holds the clip and its one-shots where they are. Does nothing when nothing plays.</summary>
    public void Pause() => line.IsHeld = isOn || oneShots.Count > 0;

    public void Resume() => line.IsHeld = false;

    /// <summary>Plays another clip over everything; only volume and pan of the speaker apply to it.</summary>
    public void PlayOnce(SoundClip clip, float scale = 1)
    {
        if (!IsActive)
            return;
        var shot = new OneShot(clip, Math.Clamp(scale, 0, 1), 0);
        oneShots.Add(shot);
        Sound(shot);
        Game.Mixer.Add(this);
    }

    protected override void OnEnabled()
    {
        if (Autoplay)
            Play();
    }

    protected override void OnDisabled() => Stop();

    /// <summary>False when nothing is left to play.</summary>
    internal bool Advance(float seconds)
    {
        if (line.IsHeld)
            return true;
        for (int i = oneShots.Count - 1; i >= 0; i--)
        {
            OneShot shot = oneShots[i] with { At = oneShots[i].At + seconds };
            if (shot.At < shot.Clip.Length)
                oneShots[i] = shot;
            else
                oneShots.RemoveAt(i);
        }
        if (isOn)
        {
            at += seconds * Pitch;
            if (at >= clip!.Length)
            {
                isOn = Loop && clip.Length > 0;
                at = isOn ? at % clip.Length : 0;
            }
        }
        return isOn || oneShots.Count > 0;
    }

    /// <summary>Starts everything on the sound thread that plays here: somebody began to listen.</summary>
    internal void SoundAll()
    {
        if (isOn)
            Sound();
        foreach (OneShot shot in oneShots)
            Sound(shot);
    }

    void StopClip()
    {
        if (isOn)
            Game.Mixer.Tell(new(SoundOrder.Stop, line));
        isOn = false;
        at = 0;
    }

    void Sound() => Game.Mixer.Tell(new(SoundOrder.Play, line, clip, at));
    void Sound(OneShot shot) => Game.Mixer.Tell(new(SoundOrder.PlayOnce, line, shot.Clip, shot.At, shot.Scale));

    readonly record struct OneShot(SoundClip Clip, float Scale, float At);
}
