/*
 * Captures through one SDL audio stream, which Open creates, Read drains and Close destroys.
 */
using SDL;
using static SDL.SDL3;

namespace Engine.Audio;

/// <summary>The system's default microphone; it is open only while a capture runs.</summary>
internal sealed unsafe class SystemCapture : ICaptureDevice
{
    private SDL_AudioStream* _stream;

    public bool Open(int rate)
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 1, freq = rate };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_RECORDING, &format, null, 0);
        // SDL opens such a stream paused; without this no sound would arrive.
        if (_stream != null)
            SDL_ResumeAudioStreamDevice(_stream);
        return _stream != null;
    }

    public int Read(Span<float> values)
    {
        // SDL counts in bytes, so 256 values ask for 1024. Its -1 for a failure becomes 0, the
        // same answer as for no new sound.
        fixed (float* to = values)
            return Math.Max(0, SDL_GetAudioStreamData(_stream, (nint)to, values.Length * sizeof(float))) / sizeof(float);
    }

    public void Close()
    {
        // This also closes the device that was opened together with the stream.
        SDL_DestroyAudioStream(_stream);
        _stream = null;
    }
}
