using System.Numerics;

namespace Engine;

/// <summary>
/// Makes clips from their content files: { "length": 1, "Panel.Scale": [[time, value, ease to get here], ...],
/// "on": { "Glow:SkeletonView": [[from, to]] }, "signals": [[time, name]] }.
/// </summary>
sealed class ClipReader : IContentReader
{
    readonly List<ClipLine> lines = [];
    readonly List<ClipSpans> spans = [];
    readonly List<ClipSignal> signals = [];
    float length;

    public void Prepare(ContentValue value, ContentReading reading)
    {
        foreach ((string name, ContentValue member) in value.Members)
        {
            switch (name)
            {
                case "length":
                    break;
                case "on":
                    foreach ((string path, ContentValue times) in member.Members)
                        ReadSpans(path, times, reading);
                    break;
                case "signals":
                    ReadSignals(member, reading);
                    break;
                default:
                    ReadLine(name, member, reading);
                    break;
            }
        }
        signals.Sort((a, b) => a.Time.CompareTo(b.Time));
        float last = Enumerable.Max(
        [
            0,
            .. lines.Select(line => line.Keys[^1].Time),
            .. spans.Select(span => span.Times.Max(time => time.To)),
            .. signals.Select(signal => signal.Time),
        ]);
        length = value["length"] is { } written ? reading.Bind<float>(written) : last;
        if (last > length)
            reading.Error(value["length"]!, $"the clip goes on until {last}");
    }

    public object Read(ContentValue value, ContentReading reading) =>
        new Clip(reading.Address[(reading.Address.LastIndexOf('/') + 1)..], length) { Lines = lines, Spans = spans, Signals = signals };

    void ReadLine(string name, ContentValue value, ContentReading reading)
    {
        int dot = name.LastIndexOf('.');
        if (Props.Find(name[(dot + 1)..]) is not { } prop)
        {
            reading.Error(new() { Kind = ContentKind.Text, Text = name[(dot + 1)..], Place = value.NamePlace }, $"\"{name}\" is nothing that can be moved", Props.Names);
            return;
        }
        List<ClipKey> keys = [];
        foreach (ContentValue key in value.Items)
        {
            if (key.Items.Count is < 2 or > 3)
            {
                reading.Error(key, $"a key is [time, value] or [time, value, ease], not {key}");
                continue;
            }
            float time = reading.Bind<float>(key.Items[0]);
            if (keys.Count > 0 && time < keys[^1].Time)
                reading.Error(key, "the keys are not in order of time");
            Vector4 at = reading.Bind(key.Items[1], prop.ValueType) is { } made ? prop.Pack(made) : default;
            keys.Add(new(time, at, key.Items.Count > 2 ? reading.Bind<Ease>(key.Items[2]) : Ease.Linear));
        }
        if (keys.Count > 0)
            lines.Add(new(dot < 0 ? "" : name[..dot], prop, [.. keys]));
        else
            reading.Error(value, $"\"{name}\" has no keys");
    }

    void ReadSpans(string name, ContentValue value, ContentReading reading)
    {
        int colon = name.LastIndexOf(':');
        ContentValue at = new() { Kind = ContentKind.Text, Text = name, Place = value.NamePlace };
        if (colon < 0)
            reading.Error(at, $"\"{name}\" names no component; write \"Path:Class\"");
        else if (reading.Class(at, name[(colon + 1)..], typeof(Component)) is { } component
            && reading.Bind<List<Vector2>>(value) is { Count: > 0 } times)
            spans.Add(new(name[..colon], component, [.. times.Select(time => (time.X, time.Y))]));
    }

    void ReadSignals(ContentValue value, ContentReading reading)
    {
        foreach (ContentValue signal in value.Items)
        {
            if (signal.Items is [var time, { Kind: ContentKind.Text } name])
                signals.Add(new(reading.Bind<float>(time), name.Text));
            else
                reading.Error(signal, $"a signal is [time, name], not {signal}");
        }
    }
}
