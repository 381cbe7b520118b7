using System.Runtime.InteropServices;

namespace Beaconry.Desktop;

/// <summary>
/// Plays what <paramref name="render"/> mixes (44.1 kHz, stereo, interleaved), about 35 ms ahead, on a thread of its own:
/// a late frame is not heard. Without a sound device it goes on into nothing.
/// </summary>
sealed unsafe partial class SoundOutput(Action<Span<float>> render, Action<string> report) : IDisposable
{
    const int Rate = 44100, Frames = 512, BlocksAhead = 3;

    readonly CancellationTokenSource end = new();
    Thread? thread;

    public void Start()
    {
        thread = new Thread(Play) { IsBackground = true, Name = "sound", Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    public void Dispose()
    {
        end.Cancel();
        thread?.Join(1000);
    }

    void Play()
    {
        try
        {
            uint device = Open();
            if (device == 0)
            {
                report("no sound: " + Sdl.Error);
                return;
            }
            Feed(device);
            Sdl.CloseAudioDevice(device);
        }
        catch (Exception e)
        {
            // A thread that throws would end the program: better a silent game.
            report("no sound: " + e.Message);
        }
    }

    static uint Open()
    {
        SilenceAlsa();
        // The dummy driver plays into nothing, in real time.
        foreach (string? driver in new[] { null, "dummy" })
        {
            if (Sdl.AudioInit(driver) != 0)
                continue;
            var want = new Sdl.AudioSpec { Rate = Rate, Format = Sdl.Floats, Channels = 2, Samples = Frames };
            Sdl.AudioSpec got;
            uint device = Sdl.OpenAudioDevice(0, 0, &want, &got, 0);
            if (device != 0)
                return device;
            Sdl.AudioQuit();
        }
        return 0;
    }

    void Feed(uint device)
    {
        float[] mix = new float[Frames * 2];
        uint block = (uint)mix.Length * sizeof(float);
        Sdl.PauseAudioDevice(device, 0);
        while (!end.IsCancellationRequested)
        {
            while (Sdl.GetQueuedAudioSize(device) < BlocksAhead * block)
            {
                Array.Clear(mix);
                render(mix);
                fixed (float* samples = mix)
                    if (Sdl.QueueAudio(device, samples, block) != 0)
                        return;
            }
            Thread.Sleep(3);
        }
    }

    // Without a sound card ALSA writes eight lines to the error stream.
    static void SilenceAlsa()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetAlsaErrorHandler((nint)(delegate* unmanaged<byte*, int, byte*, int, byte*, void>)&Ignore);
        }
        catch (DllNotFoundException)
        {
        }
    }

    [UnmanagedCallersOnly]
    static void Ignore(byte* file, int line, byte* function, int error, byte* format)
    {
    }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetAlsaErrorHandler(nint handler);
}
