using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

namespace Engine.Video;

/// <summary>
/// Stands where a video would play. It has no decoder: a play starts in one frame and ends in the next, so that no screen waits for ever.
/// </summary>
public sealed class VideoPlayer : Component
{
    public string Url = "";
    public Camera? TargetCamera;
    public RawImage? TargetImage;
    public int RenderMode;
    public int AspectMode;

    private bool _hasStarted;
    private bool _hasWarned;

    public Signal<VideoPlayer> Started { get; } = new();

    /// <summary>Raised at the end of the video, not by <see cref="Stop"/>.</summary>
    public Signal<VideoPlayer> Ended { get; } = new();

    public bool IsPlaying { get; private set; }

    public override void EachFrame()
    {
        if (!IsPlaying)
            return;

        if (_hasStarted)
        {
            Stop();
            Ended.Invoke(this);
        }
        else
        {
            _hasStarted = true;
            Started.Invoke(this);
        }
    }

    public override void Disabled() => Stop();

    /// <summary>Starts the video, or goes on after a pause.</summary>
    public void Play()
    {
        if (!_hasWarned)
            GameConsole.Warning("Videos cannot be shown; this one is passed over.", this);
        _hasWarned = IsPlaying = true;
    }

    public void Pause() => IsPlaying = false;

    public void Stop() => IsPlaying = _hasStarted = false;
}
