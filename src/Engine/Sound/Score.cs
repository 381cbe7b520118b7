/*
 * Collects a layer's listed notes and then those of its tune, all timed in seconds. Play cuts the
 * tune into tokens and calls itself for brackets and, through PlayPattern, for patterns; single
 * steps end in PlayStep, which moves the time on. The time, the octave and the held notes are
 * shared by all levels, so tokens must be read in playing order. Nothing is reset, so an instance
 * serves for one Read.
 */
using System.Globalization;

namespace Engine;

/// <summary>A note in seconds.</summary>
readonly record struct ScoreNote(float Hz, float At, float Length, float Loudness);

/// <summary>Turns one layer's text into notes. Throws a <see cref="FormatException"/> that says what it does not understand.</summary>
sealed class Score(SoundNotes sound, SoundLayer layer)
{
    /// <summary>
    /// Patterns may nest eight deep; the ninth level is refused, which ends endless recursion
    /// before the stack runs out.
    /// </summary>
    const int DeepestPattern = 8;

    /// <summary>
    /// Seconds in a beat: 0.5 at a tempo of 120. Without a positive tempo, times count as seconds.
    /// </summary>
    readonly float beat = sound.Tempo > 0 ? 60 / sound.Tempo : 1;
    readonly List<ScoreNote> notes = [];
    /// <summary>
    /// Where the tune's next step starts, in seconds.
    /// </summary>
    float at;
    /// <summary>
    /// The octave last named, and how many notes at the end of the list a "-" would lengthen.
    /// </summary>
    int octave = 4, held;

    /// <summary>Seconds until the tune is over, silence at its end included.</summary>
    public float Length { get; private set; }

    public List<ScoreNote> Read()
    {
        foreach (List<object> note in layer.Notes)
        {
            if (note.Count is < 3 or > 4)
                throw new FormatException("a note is [pitch, time, length] or [pitch, time, length, loudness]");
            float start = Number(note[1]) * beat, length = Number(note[2]) * beat;
            notes.Add(new(Hz(Text(note[0]), 0), start, length, note.Count == 4 ? Number(note[3]) : 1));
            Length = Math.Max(Length, start + length);
        }
        Play(layer.Tune, layer.Step * beat, 0, 0);
        // Rests add no note but do move the time, so the tune's end is taken from there.
        Length = Math.Max(Length, at);
        return notes;
    }

    void Play(string tune, float step, int shift, int depth)
    {
        for (int i = 0; i < tune.Length;)
        {
            if (char.IsWhiteSpace(tune[i]) || tune[i] == '|')
            {
                i++;
                continue;
            }
            // A bracket is taken whole up to its partner, since the spaces within it do not end
            // the token.
            int end = tune[i] == '(' ? Closing(tune, i) + 1 : i;
            while (end < tune.Length && !char.IsWhiteSpace(tune[end]))
                end++;
            string token = tune[i..end];
            if (token[0] == '(')
            {
                string inner = token.TrimEnd()[1..^1];
                int count = CountSteps(inner);
                // The steps in a bracket share one step: "(C D E)" in 0.3 s gives each 0.1 s. An
                // empty bracket plays nothing and takes no time.
                Play(inner, step / Math.Max(1, count), shift, depth);
            }
            else if (token[0] == '@')
                PlayPattern(token, step, shift, depth + 1);
            else
                PlayStep(token, step, shift);
            i = end;
        }
    }

    /// <summary>
    /// Plays one step. With steps of 0.5 s, "C+E - ." adds two notes, lengthens both to 1 s and
    /// then rests, leaving the time 1.5 s later. After a rest nothing is held, so a "-" there only
    /// lets time pass.
    /// </summary>
    void PlayStep(string token, float step, int shift)
    {
        if (token == "-")
        {
            for (int i = notes.Count - held; i < notes.Count; i++)
                notes[i] = notes[i] with { Length = notes[i].Length + step };
        }
        else if (token == ".")
            held = 0;
        else
        {
            string[] parts = token.Split(':');
            // One digit after the colon sets the loudness: ":9" is 1, ":3" a third, ":0" silent.
            float loudness = parts.Length == 1 ? 0.78f : parts is [_, [>= '0' and <= '9' and var digit]] ? (digit - '0') / 9f : throw Unknown(token);
            string[] names = parts[0].Split('+');
            // Names are read from left to right, so in "C5+E" the E is in octave 5 too.
            foreach (string name in names)
                notes.Add(new(Hz(name, shift), at, step, loudness));
            held = names.Length;
        }
        at += step;
    }

    /// <summary>"@name", "*times", "+semitones" or "-semitones".</summary>
    void PlayPattern(string token, float step, int shift, int depth)
    {
        int end = token.IndexOfAny(['*', '+', '-']);
        string name = end < 0 ? token[1..] : token[1..end];
        if (!sound.Patterns.TryGetValue(name, out string? pattern))
            throw new FormatException($"there is no pattern \"{name}\"");
        if (depth > DeepestPattern)
            throw new FormatException($"pattern \"{name}\" plays itself");
        int times = 1, move = 0;
        while (end >= 0 && end < token.Length)
        {
            int next = token.IndexOfAny(['*', '+', '-'], end + 1);
            string text = token[(end + 1)..(next < 0 ? token.Length : next)];
            // Only digits pass, so an empty or signed number is refused.
            if (!int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number))
                throw Unknown(token);
            if (token[end] == '*')
                times = number;
            else
                move = token[end] == '+' ? number : -number;
            end = next;
        }
        // Shifts of nested patterns add up, while the step stays the caller's, so a longer pattern
        // takes longer.
        for (; times > 0; times--)
            Play(pattern, step, shift + move, depth);
    }

    /// <summary>
    /// Finds the partner of the bracket at open by counting depth: in "(A (B C))" from 0 it is 8,
    /// not 7.
    /// </summary>
    static int Closing(string tune, int open)
    {
        int depth = 0;
        for (int i = open; i < tune.Length; i++)
        {
            if (tune[i] == '(')
                depth++;
            else if (tune[i] == ')' && --depth == 0)
                return i;
        }
        throw new FormatException("a bracket is not closed");
    }

    /// <summary>
    /// Counts a nested bracket as one step by jumping to its end: "C (D E) F" has three.
    /// </summary>
    static int CountSteps(string tune)
    {
        int count = 0;
        for (int i = 0; i < tune.Length; i++)
        {
            if (char.IsWhiteSpace(tune[i]))
                continue;
            count++;
            while (i < tune.Length && !char.IsWhiteSpace(tune[i]))
                i = tune[i] == '(' ? Closing(tune, i) + 1 : i + 1;
        }
        return count;
    }

    /// <summary>A name such as "F#4" or "Bb" (in the octave of the note before), or a number of Hz.</summary>
    float Hz(string pitch, int shift)
    {
        // A positive number is a frequency; it is shifted like a name but leaves the octave alone.
        if (float.TryParse(pitch, NumberStyles.Float, CultureInfo.InvariantCulture, out float hz) && hz > 0)
            return hz * MathF.Pow(2, (shift + layer.Shift) / 12);
        // A letter's place in this string is its semitones above C, such as 9 for A; the spaces
        // stand for the notes between, so a space must not pass as a name.
        int note = pitch == "" ? -1 : "C D EF G A B".IndexOf(pitch[0]);
        if (note < 0 || pitch[0] == ' ')
            throw Unknown(pitch);
        int i = 1;
        for (; i < pitch.Length && pitch[i] is '#' or 'b'; i++)
            note += pitch[i] == '#' ? 1 : -1;
        if (i < pitch.Length)
            octave = pitch.Length == i + 1 && char.IsDigit(pitch[i]) ? pitch[i] - '0' : throw Unknown(pitch);
        // Counted from A4, whose note is 9: unshifted, A4 gives 440 and A5 880. A note below 0, as
        // in "Cb", falls into the octave beneath.
        return 440 * MathF.Pow(2, ((octave - 4) * 12 + note - 9 + shift + layer.Shift) / 12);
    }

    static FormatException Unknown(string text) => new($"\"{text}\" is no note");

    static string Text(object value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
    static float Number(object value) =>
        value is string ? throw new FormatException($"\"{value}\" is no number") : Convert.ToSingle(value, CultureInfo.InvariantCulture);
}
