/*
 * Finds a picture's size without decoding pixels: a PNG's from fixed offsets, otherwise from the
 * attributes of an SVG's root element. Input that is neither, including a PNG cut off before its
 * size, ends in an InvalidDataException that carries the given name.
 */
using System.Buffers.Binary;
using System.Globalization;
using System.Text;
using System.Xml;

namespace Engine;

/// <summary>Reads how large a picture is without drawing it.</summary>
public static class PictureSize
{
    public static (int Width, int Height) Of(string name, ReadOnlySpan<byte> file)
    {
        ReadOnlySpan<byte> png = [0x89, (byte)'P', (byte)'N', (byte)'G'];
        // The 8-byte signature and the first chunk's length and type come before the width at 16
        // and the height at 20, so 24 bytes hold both.
        if (file.StartsWith(png) && file.Length >= 24)
            return (BinaryPrimitives.ReadInt32BigEndian(file[16..]), BinaryPrimitives.ReadInt32BigEndian(file[20..]));
        try
        {
            using var reader = XmlReader.Create(new StringReader(Encoding.UTF8.GetString(file)), new() { DtdProcessing = DtdProcessing.Ignore });
            reader.MoveToContent();
            if (reader.LocalName == "svg")
                return OfSvg(reader);
        }
        catch (XmlException e)
        {
            throw new InvalidDataException($"{name} is no picture: {e.Message}");
        }
        throw new InvalidDataException($"{name} is neither a PNG nor an SVG picture");
    }

    static (int, int) OfSvg(XmlReader svg)
    {
        string[] box = (svg.GetAttribute("viewBox") ?? "").Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        // Each side falls back by itself: a width of "50%" doesn't parse, so a viewBox of "0 0 24
        // 12" gives 24.
        return (Length(svg.GetAttribute("width")) ?? Length(box.ElementAtOrDefault(2)) ?? 100,
                Length(svg.GetAttribute("height")) ?? Length(box.ElementAtOrDefault(3)) ?? 100);
    }

    static int? Length(string? text) =>
        text != null && float.TryParse(text.Replace("px", ""), NumberStyles.Float, CultureInfo.InvariantCulture, out float length) && length > 0
            ? (int)MathF.Ceiling(length)
            : null;
}
