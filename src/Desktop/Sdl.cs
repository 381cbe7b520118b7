/*
 * Calls SDL directly for sound, the clipboard, the window's icon and events. FindLibrary runs when
 * the module is loaded and leads the name in the imports to the library file of the platform, so
 * it comes before the first call. The private imports deal in raw pointers, which the public
 * members turn into strings or release.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Beaconry.Desktop;

/// <summary>What the window library doesn't offer of the SDL that it brings along.</summary>
static unsafe partial class Sdl
{
    const string Library = "SDL2";

    /// <summary>
    /// A resolver can be set only once for an assembly. Returning 0 leaves other libraries to the
    /// usual search.
    /// </summary>
    [ModuleInitializer]
    internal static void FindLibrary() => NativeLibrary.SetDllImportResolver(typeof(Sdl).Assembly, (name, assembly, path) =>
        name != Library ? 0
        : NativeLibrary.Load(
            OperatingSystem.IsWindows() ? "SDL2.dll" : OperatingSystem.IsMacOS() ? "libSDL2.dylib" : "libSDL2-2.0.so.0", assembly, path));

    /// <summary>
    /// Order and sizes must match SDL's own struct, as SDL reads and fills it through a pointer:
    /// Rate at byte 0, Format at 4, Channels at 6, Samples at 8, Size at 12.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    public struct AudioSpec
    {
        public int Rate;
        public ushort Format;
        public byte Channels, Silence;
        public ushort Samples, Padding;
        public uint Size;
        public nint Callback, User;
    }

    public const ushort Floats = 0x8120;

    /// <summary>How windows are shown: "x11", "wayland", "windows"; "offscreen" where there is no display at all.</summary>
    public static string VideoDriver => Marshal.PtrToStringUTF8(SDL_GetCurrentVideoDriver()) ?? "";
    /// <summary>
    /// SDL keeps the memory behind this string, so it isn't freed here, unlike the clipboard's.
    /// </summary>
    public static string Error => Marshal.PtrToStringUTF8(SDL_GetError()) ?? "";

    [LibraryImport(Library)]
    private static partial nint SDL_GetCurrentVideoDriver();
    [LibraryImport(Library)]
    private static partial nint SDL_GetError();
    [LibraryImport(Library, EntryPoint = "SDL_AudioInit", StringMarshalling = StringMarshalling.Utf8)]
    public static partial int AudioInit(string? driver);
    [LibraryImport(Library, EntryPoint = "SDL_AudioQuit")]
    public static partial void AudioQuit();
    [LibraryImport(Library, EntryPoint = "SDL_OpenAudioDevice")]
    public static partial uint OpenAudioDevice(nint name, int capture, AudioSpec* want, AudioSpec* got, int changes);
    [LibraryImport(Library, EntryPoint = "SDL_CloseAudioDevice")]
    public static partial void CloseAudioDevice(uint device);
    [LibraryImport(Library, EntryPoint = "SDL_PauseAudioDevice")]
    public static partial void PauseAudioDevice(uint device, int pause);
    /// <summary>
    /// The length is in bytes, not samples; SDL copies the data before it returns.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "SDL_QueueAudio")]
    public static partial int QueueAudio(uint device, void* data, uint length);
    [LibraryImport(Library, EntryPoint = "SDL_GetQueuedAudioSize")]
    public static partial uint GetQueuedAudioSize(uint device);
    /// <summary>
    /// SDL may call the watch on another thread, whichever adds the event.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "SDL_AddEventWatch")]
    public static partial void AddEventWatch(delegate* unmanaged[Cdecl]<nint, byte*, int> watch, nint user);
    [LibraryImport(Library, EntryPoint = "SDL_SetClipboardText", StringMarshalling = StringMarshalling.Utf8)]
    public static partial int SetClipboardText(string text);
    [LibraryImport(Library, EntryPoint = "SDL_GetClipboardText")]
    private static partial nint GetClipboardTextPointer();
    [LibraryImport(Library, EntryPoint = "SDL_free")]
    private static partial void Free(nint memory);

    [LibraryImport(Library, EntryPoint = "SDL_CreateRGBSurfaceFrom")]
    private static partial nint CreateSurface(void* pixels, int width, int height, int depth, int pitch, uint red, uint green, uint blue, uint alpha);
    [LibraryImport(Library, EntryPoint = "SDL_SetWindowIcon")]
    private static partial void SetWindowIcon(nint window, nint surface);
    [LibraryImport(Library, EntryPoint = "SDL_FreeSurface")]
    private static partial void FreeSurface(nint surface);

    public static void SetIcon(nint window, Pixels picture)
    {
        fixed (byte* rgba = picture.Rgba)
        {
            // The surface only borrows the pixels, so they stay pinned until it is freed. The
            // masks describe four bytes read as one little-endian number: red is the lowest, 0xFF,
            // and alpha the highest.
            nint surface = CreateSurface(rgba, picture.Width, picture.Height, 32, picture.Width * 4, 0xFF, 0xFF00, 0xFF0000, 0xFF000000);
            SetWindowIcon(window, surface);
            FreeSurface(surface);
        }
    }

    public static string GetClipboardText()
    {
        nint text = GetClipboardTextPointer();
        // Copied before the memory goes back to SDL; null becomes an empty text.
        string read = Marshal.PtrToStringUTF8(text) ?? "";
        Free(text);
        return read;
    }
}
