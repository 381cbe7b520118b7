/*
 * Parses the bytes of a JSON file into a tree of Written nodes and gathers faults of the content
 * in Errors instead of throwing them. Parse checks the size, then Value walks the tokens
 * recursively to build Root. Nodes carry byte offsets into the whole array, a byte order mark
 * included, which Place turns into line and column on request. Errors may hold entries even when
 * Root is set, since a repeated name doesn't drop the tree.
 */
using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>A text file of the content folder as it is written: values with their places, nothing resolved yet.</summary>
sealed class ContentText
{
    /// <summary>
    /// The depth limit also bounds the recursion of Value: deeper nesting makes the reader throw,
    /// which Parse reports like a syntax error.
    /// </summary>
    const int MostBytes = 16 * 1024 * 1024, MostDepth = 200;

    readonly byte[] bytes;
    int[]? lineStarts;

    public string Path { get; }
    /// <summary>
    /// Null after a failed parse or for a file over the limit; a file that says just null gives a
    /// node of kind Null.
    /// </summary>
    public Written? Root { get; private set; }
    public List<ContentError> Errors { get; } = [];

    ContentText(string path, byte[] bytes)
    {
        Path = path;
        this.bytes = bytes;
    }

    public static ContentText Parse(string path, byte[] bytes)
    {
        ContentText text = new(path, bytes);
        if (bytes.Length > MostBytes)
        {
            text.Errors.Add(new(text.Place(0), $"the file has {bytes.Length / (1024 * 1024)} MB; a content text may have {MostBytes / (1024 * 1024)}"));
            return text;
        }

        // The JSON reader rejects a byte order mark, so it is skipped, and start is added to the
        // reader's positions.
        int start = bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Encoding.UTF8.Preamble.Length : 0;
        JsonReaderOptions options = new()
            { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip, MaxDepth = MostDepth };
        Utf8JsonReader reader = new(bytes.AsSpan(start), options);
        try
        {
            reader.Read();
            text.Root = text.Value(ref reader, start);
            reader.Read(); // anything after the value throws
        }
        catch (JsonException e)
        {
            text.Root = null;
            text.Errors.Add(new(text.Place(text.Offset(e, start)), Plain(e)));
        }
        catch (InvalidOperationException) // text that is no UTF-8 or half a surrogate pair
        {
            text.Root = null;
            text.Errors.Add(new(text.Place(start + (int)reader.TokenStartIndex), "a text holds characters that are not valid"));
        }
        return text;
    }

    Written Value(ref Utf8JsonReader reader, int start)
    {
        int at = start + (int)reader.TokenStartIndex;
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                List<WrittenMember> members = [];
                HashSet<string> names = new(StringComparer.Ordinal);
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    int nameAt = start + (int)reader.TokenStartIndex;
                    string name = reader.GetString()!;
                    reader.Read();
                    // Read even under a repeated name, because the reader must get past it; the
                    // first value stays and the later one is reported.
                    Written value = Value(ref reader, start);
                    if (names.Add(name))
                        members.Add(new WrittenMember(name, nameAt, value));
                    else
                        Errors.Add(new(Place(nameAt), $"\"{name}\" is here twice"));
                }
                return new Written(ContentKind.Object, at) { Members = members };

            case JsonTokenType.StartArray:
                List<Written> items = [];
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    items.Add(Value(ref reader, start));
                return new Written(ContentKind.List, at) { Items = items };

            case JsonTokenType.String:
                return new Written(ContentKind.Text, at) { Text = reader.GetString()! };
            case JsonTokenType.Number:
                // The digits stay as written: 1.50 gives "1.50".
                return new Written(ContentKind.Number, at) { Text = Encoding.UTF8.GetString(reader.ValueSpan) };
            case JsonTokenType.True or JsonTokenType.False:
                return new Written(ContentKind.Bool, at) { Text = reader.TokenType == JsonTokenType.True ? "true" : "false" };
            default:
                return new Written(ContentKind.Null, at);
        }
    }

    /// <summary>Line and column of a byte.</summary>
    public ContentPlace Place(int at)
    {
        int[] starts = lineStarts ??= Lines();
        int line = Array.BinarySearch(starts, at);
        if (line < 0)
            line = ~line - 1;
        int column = Encoding.UTF8.GetCharCount(bytes, starts[line], Math.Min(at, bytes.Length) - starts[line]) + 1;
        return new(Path, line + 1, column);
    }

    int[] Lines()
    {
        List<int> starts = [0];
        for (int i = 0; i < bytes.Length; i++)
            if (bytes[i] == '\n')
                starts.Add(i + 1);
        return [.. starts];
    }

    /// <summary>
    /// The exception counts from 0 and from where the reader began, so on the first line the
    /// skipped mark is added back.
    /// </summary>
    int Offset(JsonException e, int start)
    {
        int[] starts = lineStarts ??= Lines();
        int line = (int)Math.Min(e.LineNumber ?? 0, starts.Length - 1);
        return Math.Min(starts[line] + (line == 0 ? start : 0) + (int)(e.BytePositionInLine ?? 0), bytes.Length);
    }

    /// <summary>
    /// Cuts off the position that the JSON library appends to its message, as Place gives it
    /// already.
    /// </summary>
    static string Plain(JsonException e)
    {
        int places = e.Message.IndexOf(" LineNumber:", StringComparison.Ordinal);
        return places < 0 ? e.Message : e.Message[..places].TrimEnd('.', ' ');
    }
}

/// <summary>
/// The kind decides which of Text, Members and Items is filled; the others stay empty.
/// </summary>
sealed class Written(ContentKind kind, int at)
{
    public ContentKind Kind => kind;
    public int At => at;
    public string Text { get; init; } = "";
    public List<WrittenMember> Members { get; init; } = [];
    public List<Written> Items { get; init; } = [];
}

readonly record struct WrittenMember(string Name, int At, Written Value);
