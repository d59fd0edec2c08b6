using System.Buffers.Binary;
using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Audio;
using Engine.Platform;
using Engine.Scene;
using glib;

/// <summary>
/// Plays one voice message at a time from its web address. The address stands in the session's store meanwhile, so that a chat can mark
/// the message.
/// </summary>
[BuiltInOnly]
public sealed class AudioRecordPlayer : Component
{
    private const string CacheName = "__tmp_playing_";
    private const int Channels = 2;
    private const int DecodeBlockSize = 4096;

    // Another player names the file, and it is decoded in one frame. Our own recorder stops after half a minute.
    private const int LargestDownload = 4 << 20, LongestMessageSeconds = 120;
    private const float FullScale = 32768;
    private const float LongestSilence = 30;

    private static AudioRecordPlayer? _sInstance;

    private string _playingAudioUrl = "";
    private HttpRequest? _currentRequest;

    /// <summary>How far the voice message is.</summary>
    public enum PlayingState
    {
        Idle = 0,
        Loading = 1,
        Playing = 2,
    }

    /// <summary>Null before <see cref="Initialize"/>.</summary>
    public static AudioRecordPlayer? Instance => _sInstance.OrNull();

    public PlayingState AudioPlayingState { get; set; }

    /// <summary>Empty while idle.</summary>
    public string PlayingAudioUrl
    {
        get => _playingAudioUrl;
        set
        {
            if (value == _playingAudioUrl)
                return;

            _playingAudioUrl = value;
            G.S.DataSystem.Set(DataSystemKeys.AudioRecordPlayerPlayingUrl, value);
        }
    }

    public SoundSource Source { get; private set; } = null!;

    public bool Mute { get => Source.Mute; set => Source.Mute = value; }

    public float Volume { get => Source.Volume; set => Source.Volume = value; }

    public bool Loop { get => Source.Loop; set => Source.Loop = value; }

    /// <summary>A factor on every sample; unlike the volume it may pass 1.</summary>
    public float VolumeAmplify { get; set; } = 1;

    public static void Initialize() => _sInstance = Instance ?? SceneObject.CreateKept<AudioRecordPlayer>("_AudioRecordPlayer");

    public override void Created()
    {
        Source = Owner.Add<SoundSource>();
        Source.PlayWhenEnabled = false;
        Source.IgnoresSharedVolume = true;
        Volume = Settings.voice * Settings.GlobalVolumeMultiplier;
    }

    public string GetLocalCacheFilePath() => Path.Combine(App.PersistentPath, CacheName + ".mp3");

    /// <summary>The decoded message: 16-bit stereo values without a header.</summary>
    public string GetLocalPcmCacheFilePath() => Path.Combine(App.PersistentPath, CacheName + ".wav");

    /// <param name="audioType">Not used: the file's content tells its format.</param>
    public void PlayUrl(string url, int audioType = 0)
    {
        PlayingAudioUrl = url;
        AudioPlayingState = PlayingState.Loading;
        CancelCalls(ResetPlayingUrl);
        RunRoutine(DownloadAndPlay(url));
    }

    public void StopCurrent()
    {
        CancelCalls(ResetPlayingUrl);
        DisposeCurrentRequestAndStop();
        ResetPlayingUrl();
    }

    private IEnumerator DownloadAndPlay(string url)
    {
        DisposeCurrentRequestAndStop();

        // The address comes from another player and must not name a file of this machine.
        HttpRequest request = HttpRequest.Get(url);
        request.WebOnly = true;
        request.MostBytes = LargestDownload;
        _currentRequest = request;
        yield return StallWatch.Attend(request, LongestSilence);

        if (request == _currentRequest && (request.Error != null || !TryPlay(request.Bytes)))
            ResetPlayingUrl();
    }

    private bool TryPlay(byte[] file)
    {
        SoundClip clip;
        try
        {
            var decoder = new Mp3Decoder(file);
            clip = Stream(DecodeThroughCache(decoder), decoder.Rate);
        }
        catch (Exception error) when (error is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            Debug.LogError(error.Message);
            return false;
        }

        AudioPlayingState = PlayingState.Playing;
        Source.Clip = clip;
        Source.Play();
        CallLater(ResetPlayingUrl, clip.Length);
        return true;
    }

    private byte[] DecodeThroughCache(Mp3Decoder decoder)
    {
        using (FileStream cache = File.Create(GetLocalPcmCacheFilePath()))
        {
            var block = new byte[DecodeBlockSize];
            long most = (long)LongestMessageSeconds * decoder.Rate * Channels * sizeof(short);
            for (int count = decoder.Read(block); count > 0 && cache.Position < most; count = decoder.Read(block))
                cache.Write(block, 0, count);
        }

        return FileEx.ReadAllBytes(GetLocalPcmCacheFilePath());
    }

    private SoundClip Stream(byte[] pcm, int rate)
    {
        int offset = 0;
        int frames = pcm.Length / (Channels * sizeof(short));
        return SoundClip.Streamed(CacheName, frames, Channels, rate, Read, position => offset = position * sizeof(short));

        void Read(float[] values)
        {
            for (int i = 0; i < values.Length; i++, offset += sizeof(short))
                values[i] = VolumeAmplify * BinaryPrimitives.ReadInt16LittleEndian(pcm.AsSpan(offset)) / FullScale;
        }
    }

    private void ResetPlayingUrl()
    {
        // In this order, because a listener of the address may start the next message.
        AudioPlayingState = PlayingState.Idle;
        PlayingAudioUrl = "";
    }

    private void DisposeCurrentRequestAndStop()
    {
        _currentRequest?.Dispose();
        _currentRequest = null;
        Source.Clip = null;
        try
        {
            File.Delete(GetLocalCacheFilePath());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Only a leftover; nothing reads it.
        }
    }
}
