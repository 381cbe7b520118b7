using System.Numerics;

namespace Engine;

/// <summary>What a layer's notes are played on.</summary>
public enum Wave { Sine, Triangle, Square, Saw, Noise, Pluck, Bell, Thumb, Mallet, Pad, Flute, Drum, Wood, Brass, Choir }

/// <summary>
/// A sound or a piece of music written as notes. Times are seconds or, where a tempo is given, beats;
/// what curves say about one note is always in seconds.
/// </summary>
public sealed class SoundNotes
{
    /// <summary>Beats a minute; 0 counts in seconds.</summary>
    public float Tempo { get; set; }

    /// <summary>0 lasts until everything has faded, a loop until its longest tune is over.</summary>
    public float Length { get; set; }

    /// <summary>What still rings at the end is heard at the start, so that it can be played round and round.</summary>
    public bool Loop { get; set; }

    /// <summary>The loudest moment; layers only say how they relate to each other.</summary>
    public float Gain { get; set; } = 0.7f;

    /// <summary>Seconds until the room has swallowed a sound.</summary>
    public float Room { get; set; } = 1.1f;

    /// <summary>Tunes that others play by name; see <see cref="SoundLayer.Tune"/>.</summary>
    public Dictionary<string, string> Patterns { get; set; } = [];
    public List<SoundLayer> Layers { get; set; } = [];
}

/// <summary>One instrument and what it plays.</summary>
public sealed class SoundLayer
{
    public Wave Wave { get; set; }
    public float Gain { get; set; } = 1;

    /// <summary>-1 is left, 1 right; and how far apart its left and right stand, from 0.</summary>
    public float Pan { get; set; }
    public float Width { get; set; }

    /// <summary>Seconds to full loudness, from there to the lasting share, and to silence when let go. The instrument knows good ones.</summary>
    public float? Attack { get; set; }
    public float? Decay { get; set; }
    public float? Sustain { get; set; }
    public float? Release { get; set; }

    /// <summary>Semitones added to each note, for good and over its seconds.</summary>
    public float Shift { get; set; }
    public Curve? Bend { get; set; }

    /// <summary>Times a second and semitones; times a second and share of the loudness.</summary>
    public Vector2 Vibrato { get; set; }
    public Vector2 Tremolo { get; set; }

    /// <summary>The highest tones let through, in Hz over a note's seconds; and how much those at the edge are lifted.</summary>
    public Curve? Filter { get; set; }
    public float Edge { get; set; } = 0.7f;

    /// <summary>The time between echoes and how much of each one returns.</summary>
    public Vector2 Echo { get; set; }

    /// <summary>How much of it goes into the room.</summary>
    public float Room { get; set; } = 0.15f;

    /// <summary>How unevenly it is played: seconds by which notes come late, and share by which they are softer.</summary>
    public Vector2 Loose { get; set; }

    /// <summary>
    /// Notes of one <see cref="Step"/> each: "C4 E4+G4 - . A3:5 (B3 C4)". A dash holds on, a point is silent, plus joins,
    /// a colon gives the loudness up to 9, brackets share one step. "@name*2+5" plays a pattern twice, five semitones up.
    /// </summary>
    public string Tune { get; set; } = "";
    public float Step { get; set; } = 1;

    /// <summary>Single notes: [pitch, time, length, loudness up to 1]. A pitch is a name or Hz.</summary>
    public List<List<object>> Notes { get; set; } = [];
}
