/*
 * Makes premultiplied RGBA pixels from picture files. Read tells drawings from pixel files by
 * their first character: pixel files are decoded at their own size, drawings go through Cached.
 * That looks for a packed result under a key made of content and density, and only if none can be
 * used does Rasterise draw the picture, which Pack then stores. Nothing is changed in the object
 * itself during a call; all working data is local.
 */
using System.Buffers.Binary;
using System.Globalization;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Engine;
using SkiaSharp;
using Svg.Skia;
using Svg.Skia.TypefaceProviders;

namespace Beaconry.Desktop;

/// <summary>Premultiplied RGBA rows, ready for the graphics card.</summary>
sealed record Pixels(int Width, int Height, byte[] Rgba);

/// <summary>
/// Turns picture files into pixels; safe on any thread. Drawings are rasterised for a given density, and the result
/// is kept in a folder, for a large backdrop takes up to a second.
/// </summary>
sealed partial class Art(Typefaces typefaces, string cacheFolder)
{
    /// <summary>
    /// Bounds the longer side in Rasterise, and is the limit by which Unpack judges a stored size,
    /// so both must keep to the same value.
    /// </summary>
    const int LargestSide = 4096;

    readonly FileCache cache = new(cacheFolder, version: "2");

    /// <summary>The drawing's address asks for it: units over which it is blurred from top to bottom.</summary>
    [GeneratedRegex("""<svg data-smear="([\d.]+)" """)]
    private static partial Regex Smeared { get; }

    /// <param name="density">Pixels for each unit of a drawing; photographs and other pixel files keep theirs.</param>
    public Pixels Read(string name, ReadOnlyMemory<byte> file, float density) =>
        IsDrawing(file.Span) ? Cached(name, file, density) : Decode(name, file.Span);

    /// <summary>
    /// Skips a byte order mark and blanks, then looks for the "&lt;" with which SVG text begins;
    /// PNG and JPEG files start with other bytes.
    /// </summary>
    public static bool IsDrawing(ReadOnlySpan<byte> file) => file.TrimStart("\uFEFF \r\n\t"u8).StartsWith("<"u8);

    static Pixels Decode(string name, ReadOnlySpan<byte> file)
    {
        // The size is read first, because the decoder is asked for a given colour layout and needs
        // the picture's own size with it.
        SKImageInfo own = SKBitmap.DecodeBounds(file);
        using SKBitmap? read = SKBitmap.Decode(file, new SKImageInfo(own.Width, own.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        return read == null ? throw new InvalidDataException($"{name} is no picture") : new(read.Width, read.Height, read.GetPixelSpan().ToArray());
    }

    Pixels Rasterise(string name, ReadOnlySpan<byte> file, float density)
    {
        using var svg = new SKSvg();
        // Put first in the list, so that the game's fonts are asked before those of the system.
        svg.Settings.TypefaceProviders!.Insert(0, new OwnFonts(typefaces));
        string text = Encoding.UTF8.GetString(file);
        SKPicture drawing = svg.FromSvg(text) ?? throw new InvalidDataException($"{name} draws nothing");
        SKRect own = drawing.CullRect;
        // Lowers the density where the longer side would pass the limit: 2436 units at density 2
        // would be 4872 pixels, so the scale becomes 4096 / 2436, about 1.68.
        float scale = Math.Min(density, LargestSide / Math.Max(own.Width, own.Height));
        int width = Math.Max(1, (int)MathF.Ceiling(own.Width * scale)), height = Math.Max(1, (int)MathF.Ceiling(own.Height * scale));

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            // Uses the rounded size, not scale, so that the drawing reaches the last pixel: 100.5
            // units on 101 pixels are stretched slightly and leave no half-empty edge.
            canvas.Scale(width / own.Width, height / own.Height);
            // Moves the drawing's own corner to the origin, as its bounds need not start at 0;
            // coming after Scale, the shift is in drawing units.
            canvas.Translate(-own.Left, -own.Top);
            // Blurs from top to bottom only, the sideways amount being 0. The layer collects the
            // picture, and the blur is applied when the layer is closed. The number is parsed
            // invariantly, as some cultures use a decimal comma.
            if (Smeared.Match(text) is { Success: true } smeared)
                canvas.SaveLayer(new() { ImageFilter = SKImageFilter.CreateBlur(0, float.Parse(smeared.Groups[1].Value, CultureInfo.InvariantCulture)) });
            canvas.DrawPicture(drawing);
            // Closes the blur's layer and so puts it on the bitmap before the pixels are read;
            // without a layer it changes nothing.
            canvas.RestoreToCount(1);
        }
        return new(width, height, bitmap.GetPixelSpan().ToArray());
    }

    Pixels Cached(string name, ReadOnlyMemory<byte> file, float density)
    {
        Span<byte> key = stackalloc byte[32];
        SHA256.HashData(file.Span, key);
        // The first 12 bytes of the hash as 24 digits, then the density in thousandths: 0.5 ends
        // in "-500". Changed content gets a new key, while the name plays no part. Neither do the
        // fonts or the way Rasterise draws.
        string kept = $"{Convert.ToHexStringLower(key[..12])}-{density * 1000:0}";
        // An entry that cannot be unpacked counts as missing; the picture is made again and kept
        // under the same key.
        if (cache.Find<byte>(kept) is { } packed && Unpack(packed) is { } found)
            return found;

        Pixels made = Rasterise(name, file.Span, density);
        cache.Keep<byte>(kept, Pack(made));
        return made;
    }

    /// <summary>
    /// Reads what Pack wrote: width and height in four bytes each, then the compressed rows. Gives
    /// null for anything damaged, so that the caller can rasterise instead.
    /// </summary>
    static Pixels? Unpack(byte[] packed)
    {
        try
        {
            int width = BinaryPrimitives.ReadInt32LittleEndian(packed), height = BinaryPrimitives.ReadInt32LittleEndian(packed.AsSpan(4));
            // Checked before the array is made, so a damaged header cannot ask for a huge one; the
            // largest allowed, 4096 x 4096 x 4 bytes, still fits an int.
            if (width is < 1 or > LargestSide || height is < 1 or > LargestSide)
                return null;
            // May be left uncleared, since ReadExactly either fills all of it or throws.
            byte[] rgba = GC.AllocateUninitializedArray<byte>(width * height * 4);
            using var unpack = new ZLibStream(new MemoryStream(packed, 8, packed.Length - 8), CompressionMode.Decompress);
            unpack.ReadExactly(rgba);
            return new(width, height, rgba);
        }
        catch (Exception e) when (e is IOException or InvalidDataException or ArgumentException)
        {
            return null;
        }
    }

    static byte[] Pack(Pixels made)
    {
        var packed = new MemoryStream();
        Span<byte> head = stackalloc byte[8];
        BinaryPrimitives.WriteInt32LittleEndian(head, made.Width);
        BinaryPrimitives.WriteInt32LittleEndian(head[4..], made.Height);
        packed.Write(head);
        // The compressor must be closed before ToArray, as it writes its last bytes then;
        // leaveOpen keeps the memory stream usable.
        using (var pack = new ZLibStream(packed, CompressionLevel.Fastest, leaveOpen: true))
            pack.Write(made.Rgba);
        return packed.ToArray();
    }

    /// <summary>Gives drawings the game's own fonts by family name, so that their letters look the same on every machine.</summary>
    sealed class OwnFonts(Typefaces typefaces) : ITypefaceProvider
    {
        /// <summary>
        /// Takes a list as in a style sheet, quotes and all, and gives the face of nearest weight
        /// among those named: 600 asked with 400 and 700 at hand gives 700. Width and slant are not
        /// looked at, and null comes back if no name fits.
        /// </summary>
        public SKTypeface? FromFamilyName(string fontFamily, SKFontStyleWeight weight, SKFontStyleWidth width, SKFontStyleSlant slant)
        {
            string[] names = fontFamily.Split(',', StringSplitOptions.TrimEntries);
            return typefaces.All
                .Where(face => names.Any(name => name.Trim('\'', '"').Equals(face.FamilyName, StringComparison.OrdinalIgnoreCase)))
                .MinBy(face => Math.Abs(face.FontWeight - (int)weight));
        }
    }
}
