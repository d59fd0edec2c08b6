using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Audio;

/// <summary>The machine's loudspeakers and microphone. The rest of the area works without, only silently.</summary>
public sealed unsafe class SoundDevice : IDisposable
{
    private const int BlockValues = 1024;

    private SDL_AudioStream* _stream;

    private SoundDevice(SDL_AudioStream* stream) => _stream = stream;

    /// <summary>Opens the default device, which follows the system's choice from then on; null, with a log line, without one.</summary>
    public static SoundDevice? Open()
    {
        // 43 ms at a time instead of 21: the collection of unused assets stops all threads for some 20, and the mixer with them.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048"u8);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        SDL_AudioStream* stream = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)
            ? SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0)
            : null;
        if (stream == null)
        {
            GameConsole.Warning($"There is no sound device: {SDL_GetError()}");
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            return null;
        }

        Mixer.Current = new Mixer();
        Microphone.Device = new SystemCapture();
        SDL_ResumeAudioStreamDevice(stream);
        return new SoundDevice(stream);
    }

    public void Dispose()
    {
        if (_stream == null)
            return;

        Microphone.Device = null;
        SDL_DestroyAudioStream(_stream);
        _stream = null;
        Mixer.Current = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint unused, SDL_AudioStream* stream, int missingBytes, int wantedBytes)
    {
        float* block = stackalloc float[BlockValues];
        for (; missingBytes > 0; missingBytes -= BlockValues * sizeof(float))
        {
            Mixer.Current?.Mix(new Span<float>(block, BlockValues));
            SDL_PutAudioStreamData(stream, (nint)block, BlockValues * sizeof(float));
        }
    }
}
