/*
 * Finds a picture's width and height from the start of its data: a PNG by fixed header positions,
 * otherwise the root element of an SVG. Whatever is neither ends in an InvalidDataException that
 * carries the given name.
 */
using System.Buffers.Binary;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Xml;

namespace Engine;

/// <summary>Reads how large a picture is without drawing it.</summary>
static class PictureSize
{
    public static (int Width, int Height) Of(string name, ReadOnlyMemory<byte> file)
    {
        ReadOnlySpan<byte> png = [0x89, (byte)'P', (byte)'N', (byte)'G'], head = file.Span;
        // Width and height are big-endian at bytes 16 and 20, hence at least 24 bytes; a shorter
        // PNG falls through to the XML reader.
        if (head.StartsWith(png) && head.Length >= 24)
            return (BinaryPrimitives.ReadInt32BigEndian(head[16..]), BinaryPrimitives.ReadInt32BigEndian(head[20..]));
        try
        {
            // By default the reader throws on a DOCTYPE, which SVG files may carry.
            using var reader = XmlReader.Create(Stream(file), new() { DtdProcessing = DtdProcessing.Ignore });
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

    // The reader takes only as much as it needs, which is the first mark.
    static MemoryStream Stream(ReadOnlyMemory<byte> file) => MemoryMarshal.TryGetArray(file, out ArraySegment<byte> bytes)
        ? new(bytes.Array!, bytes.Offset, bytes.Count)
        : new(file.ToArray());

    /// <summary>
    /// Each side is settled alone: width "50" without a height and viewBox "0 0 10 20" give 50 by
    /// 20.
    /// </summary>
    static (int, int) OfSvg(XmlReader svg)
    {
        string[] box = (svg.GetAttribute("viewBox") ?? "").Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        return (Length(svg.GetAttribute("width")) ?? Length(box.ElementAtOrDefault(2)) ?? 100,
                Length(svg.GetAttribute("height")) ?? Length(box.ElementAtOrDefault(3)) ?? 100);
    }

    /// <summary>
    /// Rounds up, so "31.5px" gives 32; "100%", zero and negative lengths give null and the next
    /// source is tried.
    /// </summary>
    static int? Length(string? text) =>
        text != null && float.TryParse(text.Replace("px", ""), NumberStyles.Float, CultureInfo.InvariantCulture, out float length) && length > 0
            ? (int)MathF.Ceiling(length)
            : null;
}
