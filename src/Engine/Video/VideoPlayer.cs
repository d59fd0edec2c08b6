using System.Collections;
using System.Numerics;
using Engine.Audio;
using Engine.Graphics;
using Engine.Platform;
using Engine.Routines;
using Engine.Scene;
using Engine.Time;
using Engine.UI;

namespace Engine.Video;

/// <summary>
/// Plays an MP4 or Matroska file with its sound, on real time. One that cannot be played is a warning, and then starts and ends
/// at once, so that no screen waits for ever.
/// </summary>
public sealed class VideoPlayer : Component
{
    private const float SecondsOfPatience = 20;
    private const float SecondsForDownload = 120;

    /// <summary>A file, or a web address, which is fetched whole first.</summary>
    public string Url = "";

    /// <summary>Without a target image the video is shown in front of this camera, whole and undistorted.</summary>
    public Camera? TargetCamera;
    public RawImage? TargetImage;

    // Kept for scripts; nothing here reads them.
    public int RenderMode;
    public int AspectMode;

    private RoutineHandle? _playing;
    private SoundSource? _sound;
    private RawImage? _ownImage;

    public Signal<VideoPlayer> Started { get; } = new();

    /// <summary>Raised at the end of the video, not by <see cref="Stop"/>.</summary>
    public Signal<VideoPlayer> Ended { get; } = new();

    /// <summary>False while paused.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Seconds into the video.</summary>
    public double Time { get; private set; }

    /// <summary>Holds the last picture also after the end.</summary>
    public Texture? Texture { get; private set; }

    public override void Disabled() => Stop();

    public override void Destroying()
    {
        Destroy(Texture);
        Destroy(_sound);
    }

    /// <summary>Starts the video, or goes on after a pause. Does nothing unless live.</summary>
    public void Play()
    {
        if (!IsLive)
            return;

        IsPlaying = true;
        _sound?.Resume();
        if (_playing is not { IsDone: false })
            _playing = RunRoutine(PlayThrough());
    }

    public void Pause()
    {
        IsPlaying = false;
        _sound?.Pause();
    }

    /// <summary>The next play begins at the start.</summary>
    public void Stop()
    {
        IsPlaying = false;
        EndRoutine(_playing);
        _playing = null;
        _sound?.Clip = null;
        Destroy(_ownImage?.Canvas?.Owner);
        _ownImage = null;
    }

    /// <summary>The decoder and a downloaded copy go however the routine ends.</summary>
    private IEnumerator PlayThrough()
    {
        Time = 0;
        string? download = Address.TryWeb(Url, out _) ? Path.Join(App.PersistentPath, $"video-{InstanceId}.tmp") : null;
        var decoder = new VideoDecoder(download ?? Address.LocalPath(Url) ?? "");
        try
        {
            if (download != null)
                yield return Fetch(download);

            var opening = new Job<string>(() => decoder.Open() ?? "");
            yield return opening.Result(otherwise: "its decoder does not answer");
            while (!IsPlaying)
                yield return null;

            if (opening.Value == "")
                yield return Show(decoder);
            else
                yield return PassOver(opening.Value);
        }
        finally
        {
            decoder.Dispose();
            if (download != null)
                Guarded.Run(File.Delete, download, this);
        }
        Stop();
        Ended.Invoke(this);
    }

    private IEnumerator Fetch(string file)
    {
        using HttpRequest request = HttpRequest.Get(Url);
        request.TimeoutSeconds = SecondsForDownload;
        yield return request.Send();
        Guarded.Run(() => AtomicFile.Write(file, request.Error is null ? request.Bytes : []), this);
    }

    private IEnumerator PassOver(string fault)
    {
        GameConsole.Warning($"The video \"{Url}\" is passed over: {fault}.", this);
        Started.Invoke(this);
        yield return null;
    }

    /// <summary>Picture and sound go by the same clock. A slow machine drops pictures, and does not fall behind.</summary>
    private IEnumerator Show(VideoDecoder decoder)
    {
        PrepareTexture(decoder.Size);
        Present(decoder);
        if (decoder.Sound is { } samples)
        {
            _sound ??= Owner.Add<SoundSource>();
            _sound.Clip = new SoundClip(samples);
            _sound.Play();
        }
        Started.Invoke(this);

        Job<bool>? reading = null;
        while (true)
        {
            yield return null;
            if (!IsPlaying)
                continue;

            Time = _sound is { IsPlaying: true } ? _sound.Time + GameClock.RealStep : Time + GameClock.RealStep;
            if (reading is { IsDone: true, Value: false } or { IsOverdue: true })
                yield break;
            if (reading is { IsDone: false })
                continue;
            if (reading != null)
                Present(decoder);

            // What is read now is shown in the next frame.
            int due = (int)((Time + GameClock.RealStep) * VideoDecoder.FrameRate) + 1;
            reading = due > decoder.FramesRead ? new Job<bool>(() => decoder.ReadUpTo(due)) : null;
        }
    }

    private void PrepareTexture(Int2 size)
    {
        Destroy(Texture);
        Texture = new Texture(size.X, size.Y) { Name = "Video", Wrap = TextureWrap.Clamp };
        if (TargetImage != null)
        {
            TargetImage.Texture = Texture;
        }
        else if (TargetCamera != null)
        {
            var canvas = new SceneObject("Video") { Layer = TargetCamera.Owner.Layer }.Add<Canvas>();
            canvas.Mode = CanvasMode.Camera;
            canvas.Camera = TargetCamera;
            _ownImage = new SceneObject("Picture").Add<RawImage>();
            _ownImage.Transform.SetParent(canvas.Transform, keepWorld: false);
            _ownImage.Texture = Texture;
        }
    }

    private void Present(VideoDecoder decoder)
    {
        Texture!.LoadRaw(decoder.Pixels);
        Texture.Apply();
        if (_ownImage == null || TargetCamera == null)
            return;

        var size = new Vector2(Texture.Width, Texture.Height);
        Vector2 fit = TargetCamera.PixelSize / size;
        _ownImage.RectTransform.SizeDelta = size * Math.Min(fit.X, fit.Y);
    }

    /// <summary>Work on another thread that is not waited for without end.</summary>
    private sealed class Job<T>
    {
        private readonly double _deadline = GameClock.RealNowAsDouble + SecondsOfPatience;

        public Job(Func<T> work) => MainThread.RunInBackground(work, value =>
        {
            Value = value!;
            IsDone = true;
        });

        public T Value { get; private set; } = default!;

        public bool IsDone { get; private set; }

        public bool IsOverdue => !IsDone && GameClock.RealNowAsDouble > _deadline;

        public IEnumerator Result(T otherwise)
        {
            while (!IsDone && !IsOverdue)
                yield return null;
            Value ??= otherwise;
        }
    }
}
