using System.Buffers;
using System.Text;

namespace Engine;

/// <summary>Reads a text with colour marks and breaks it into lines. All measures are shares of the font size.</summary>
internal sealed class TextLayout
{
    public struct Letter
    {
        public int Rune;

        /// <summary>To the next letter, and from the pen to the glyph.</summary>
        public float Width, Shift;

        /// <summary>Number in <see cref="Colors"/>, or -1.</summary>
        public int Color;
    }

    public readonly record struct Line(int First, int End, float Width);

    const int BlanksOfTab = 4;

    static readonly SearchValues<char> digits = SearchValues.Create("0123456789"), numberSigns = SearchValues.Create("0123456789.,:+-/%x ");
    // The green is a light one, which can be read on dark panels.
    static readonly Dictionary<string, Color> names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = Color.White, ["black"] = Color.Black, ["red"] = new(1, 0, 0), ["green"] = new(0.4f, 0.95f, 0.4f), ["blue"] = new(0, 0, 1),
        ["yellow"] = new(1, 0.92f, 0.016f), ["orange"] = new(1, 0.65f, 0), ["cyan"] = new(0, 1, 1), ["purple"] = new(0.5f, 0, 0.5f), ["grey"] = new(0.5f, 0.5f, 0.5f),
    };

    Letter[] letters = new Letter[16];
    Line[] lines = new Line[1];
    int count, lineCount;

    public List<Color> Colors { get; } = [];
    public ReadOnlySpan<Letter> Letters => letters.AsSpan(0, count);
    public ReadOnlySpan<Line> Lines => lines.AsSpan(0, lineCount);

    /// <summary>The widest line.</summary>
    public float Width { get; private set; }

    /// <summary>A word was too wide for its line.</summary>
    public bool BreaksWord { get; private set; }

    public void Read(ReadOnlySpan<char> text, Font font, float spacing, bool marks = true)
    {
        count = 0;
        Colors.Clear();
        // Digits of a number stand in equal cells, or they would jump while it rolls.
        bool isNumber = text.ContainsAny(digits) && !text.ContainsAnyExcept(numberSigns);
        int color = -1, before = 0;
        while (!text.IsEmpty)
        {
            if (marks && text[0] == '<' && TakeMark(ref text, ref color))
                continue;
            Rune.DecodeFromUtf16(text, out Rune rune, out int taken);
            text = text[taken..];
            if (rune.Value == '\r')
                continue;
            int blanks = 1;
            if (rune.Value == '\t')
                (rune, blanks) = (new(' '), BlanksOfTab);
            if (count == letters.Length)
                Array.Resize(ref letters, count * 2);
            bool isDigit = isNumber && rune.Value is >= '0' and <= '9';
            float own = rune.Value == '\n' ? 0 : font.Width(rune.Value) * blanks, width = isDigit ? font.DigitWidth : own;
            if (count > 0 && !isNumber)
                letters[count - 1].Width += font.Kerning(before, rune.Value);
            letters[count++] = new() { Rune = rune.Value, Width = width + spacing, Shift = (width - own) / 2, Color = color };
            before = rune.Value;
        }
    }

    /// <summary>Takes "&lt;color=...&gt;" or "&lt;/color&gt;" off the text; anything else is text.</summary>
    bool TakeMark(ref ReadOnlySpan<char> text, ref int color)
    {
        const string start = "<color=", end = "</color>";
        if (text.StartsWith(end, StringComparison.OrdinalIgnoreCase))
        {
            color = -1;
            text = text[end.Length..];
            return true;
        }
        int close = text.IndexOf('>');
        if (close < 0 || !text.StartsWith(start, StringComparison.OrdinalIgnoreCase))
            return false;
        ReadOnlySpan<char> value = text[start.Length..close].Trim("\"' ");
        if (!Color.TryParse(value, out Color found) && !names.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(value, out found))
            return false;
        color = Colors.Count;
        Colors.Add(found);
        text = text[(close + 1)..];
        return true;
    }

    /// <summary>Breaks lines at their ends and, where they are wider than allowed, at a blank or, without one, anywhere.</summary>
    public void Break(float widest, float spacing)
    {
        lineCount = 0;
        Width = 0;
        BreaksWord = false;
        int first = 0, blank = -1;
        float width = 0, toBlank = 0;
        for (int i = 0; i < count; i++)
        {
            ref Letter letter = ref letters[i];
            if (letter.Rune == '\n')
            {
                AddLine(first, i, width - spacing);
                (first, blank, width) = (i + 1, -1, 0);
                continue;
            }
            if (letter.Rune == ' ')
                (blank, toBlank) = (i, width);
            else if (width + letter.Width - spacing > widest + 1e-4f && i > first)
            {
                if (blank > first)
                {
                    AddLine(first, blank, toBlank - spacing);
                    width -= toBlank + letters[blank].Width;
                    first = blank + 1;
                }
                else
                {
                    AddLine(first, i, width - spacing);
                    (first, width) = (i, 0);
                    BreaksWord = true;
                }
                blank = -1;
            }
            width += letter.Width;
        }
        AddLine(first, count, width - spacing);
    }

    void AddLine(int first, int end, float width)
    {
        if (lineCount == lines.Length)
            Array.Resize(ref lines, lineCount * 2);
        lines[lineCount++] = new(first, end, Math.Max(0, width));
        Width = Math.Max(Width, width);
    }
}
