using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Mixes all speakers to 44.1 kHz stereo. Speakers live on the game's thread; what sounds is a copy on the thread
/// that renders and hears of starts and stops through a queue, so a late frame is not heard.
/// </summary>
public sealed class Mixer
{
    public const int SampleRate = 44100;

    /// <summary>Where the loudest moments are held down, so that many sounds at once do not crackle.</summary>
    const float Ceiling = 0.95f;

    readonly Thread gameThread = Thread.CurrentThread;
    readonly ConcurrentQueue<SoundCommand> commands = new();
    readonly List<Speaker> playing = [];
    readonly List<Voice> voices = [];
    readonly Stack<Voice> spare = new();
    volatile bool isHeard;
    bool wasHeard;
    volatile float volume = 1;
    float rendered = 1, held = 1;

    /// <summary>Of everything, 0 to 1.</summary>
    public float Volume { get => volume; set => volume = Math.Clamp(value, 0, 1); }

    /// <summary>Called by the host on a thread of its own; fills the span with interleaved samples. Nothing is mixed until the first call.</summary>
    public void Render(Span<float> stereo)
    {
        isHeard = true;
        if (Thread.CurrentThread == gameThread)
            Listen();
        while (commands.TryDequeue(out SoundCommand command))
            Obey(command);
        stereo.Clear();
        for (int i = voices.Count - 1; i >= 0; i--)
        {
            if (voices[i].Mix(stereo))
                continue;
            spare.Push(voices[i]);
            voices.RemoveAt(i);
        }
        Master(stereo);
    }

    void Master(Span<float> stereo)
    {
        float wanted = volume;
        for (int i = 0; i + 1 < stereo.Length; i += 2)
        {
            rendered += Math.Clamp(wanted - rendered, -Voice.GainStep, Voice.GainStep);
            float left = stereo[i] * rendered, right = stereo[i + 1] * rendered;
            float peak = Math.Max(Math.Abs(left), Math.Abs(right));
            held = peak * held > Ceiling ? Ceiling / peak : held + (1 - held) * 0.00008f;
            stereo[i] = left * held;
            stereo[i + 1] = right * held;
        }
    }

    void Obey(in SoundCommand command)
    {
        if (command.Order is SoundOrder.Play or SoundOrder.Stop or SoundOrder.Silence)
        {
            foreach (Voice voice in voices)
            {
                if (voice.Line == command.Line && (command.Order == SoundOrder.Silence || !voice.IsOnce))
                    voice.IsEnding = true;
            }
        }
        if (command.Clip == null)
            return;
        Voice next = spare.TryPop(out Voice? used) ? used : new();
        next.Start(command);
        voices.Add(next);
    }

    internal void Tell(in SoundCommand command)
    {
        if (wasHeard)
            commands.Enqueue(command);
    }

    internal void Add(Speaker speaker)
    {
        if (!playing.Contains(speaker))
            playing.Add(speaker);
    }

    internal void Advance(float seconds)
    {
        if (isHeard)
            Listen();
        for (int i = playing.Count - 1; i >= 0; i--)
        {
            if (!playing[i].Advance(seconds))
                playing.RemoveAt(i);
        }
    }

    /// <summary>The first time, what plays already is handed over as it stands.</summary>
    void Listen()
    {
        if (wasHeard)
            return;
        wasHeard = true;
        foreach (Speaker speaker in playing)
            speaker.SoundAll();
    }
}

enum SoundOrder { Play, PlayOnce, Stop, Silence }

/// <summary>Said by the game's thread to the one that renders.</summary>
readonly record struct SoundCommand(SoundOrder Order, SpeakerLine Line, SoundClip? Clip = null, double At = 0, float Scale = 1);

/// <summary>A speaker's settings as the rendering thread sees them.</summary>
sealed class SpeakerLine
{
    public volatile float Left = 1, Right = 1, Pitch = 1;
    public volatile bool Loop, IsHeld;

    public void Set(float volume, float pan)
    {
        Left = volume * Math.Min(1, 1 - pan);
        Right = volume * Math.Min(1, 1 + pan);
    }
}
