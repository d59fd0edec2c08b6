using Engine;
using Engine.Audio;
using Engine.Graphics;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;
using Engine.Video;

/// <summary>Drives the video of a full-screen video page. A skip counts as its end, and removes the object.</summary>
public sealed class VideoPlayerControll : Component
{
    /// <summary>The skip event, which <see cref="VideoPlayCanvasControll"/> raises.</summary>
    public const string VIDEOPLAYJUMPBTNCLICK = "VIDEOPLAYJUMPBTNCLICK";

    public VideoPlayer? video;
    public RawImage? _rawImg;

    /// <summary>A sound track of its own, if the video has one.</summary>
    public SoundSource? _audioSource;

    [NotAuthored]
    public Action? onEndCallBack;

    /// <summary>Called before the end callbacks when the viewer skips.</summary>
    [NotAuthored]
    public Action? _jumpCallBack;

    private object? _param1;
    private Action<object?>? _onEndCallBackWithParam1;
    private Action? _onVideoStartedCallBack;
    private int _needSetLayer;
    private Tween? _fadeOut;

    public override void Created()
    {
        video?.Started.Add(OnVideoStarted);
        video?.Ended.Add(OnEndReached);
    }

    public override void Enabled() => EventCenter.AddListener(VIDEOPLAYJUMPBTNCLICK, OnJumpBtnClick);

    public override void FirstFrame()
    {
        if (_needSetLayer != 0)
            Utils.SetGameLayer(Owner, _needSetLayer, true, null);
        Debug.Log("Started");
    }

    public override void Disabled() => EventCenter.RemoveListener(VIDEOPLAYJUMPBTNCLICK, OnJumpBtnClick);

    public override void Destroying()
    {
        video = null;
        _param1 = null;
        _onEndCallBackWithParam1 = null;
        onEndCallBack = _jumpCallBack = _onVideoStartedCallBack = null;
    }

    /// <param name="layer">The sorting order that the object takes in its first frame; 0 for none.</param>
    public void Init(int layer)
    {
        _needSetLayer = layer;
        Debug.Log("Inited Layer");
    }

    public void SetVideoUrl(string url) => video?.Url = url;

    public void SetVideoCamera(Camera? targetCamera) => video?.TargetCamera = targetCamera;

    public void SetCameraRenderMode(int renderMode) => video?.RenderMode = renderMode;

    public void SetVideoAspectRatio(int aspectRatio) => video?.AspectMode = aspectRatio;

    public void SetCompleteHandler(Action? callBack) => onEndCallBack = callBack;

    public void SetCompleteHandler(Action<object?>? callBackWithParam, object? param1) =>
        (_onEndCallBackWithParam1, _param1) = (callBackWithParam, param1);

    public void SetVideoStartedHandler(Action? callBack) => _onVideoStartedCallBack = callBack;

    public void Play()
    {
        video?.Play();
        _audioSource?.Play();
    }

    public void Pause() => video?.Pause();

    public void Stop() => video?.Stop();

    private void OnVideoStarted(VideoPlayer source)
    {
        Debug.Log("OnVideoStarted..." + source);

        // The end of the last one has taken the picture away.
        if (_fadeOut != null && _rawImg != null)
        {
            _fadeOut.Kill();
            _fadeOut = null;
            _rawImg.Color = _rawImg.Color.WithAlpha(1);
        }

        _onVideoStartedCallBack?.Invoke();
    }

    private void OnEndReached(VideoPlayer? source)
    {
        Debug.Log("OnEndReached..." + source);
        Guarded.Run(onEndCallBack, this);
        Guarded.Run(_onEndCallBackWithParam1, _param1, this);

        // The last frame must not stay on the screen, but a callback may have started the next video.
        if (_rawImg != null && source is not { IsPlaying: true })
            _fadeOut = Utils.DOFadeToObject(_rawImg.Owner, 0, 0.01f, null, (int)Ease.Linear, 1);
    }

    private void OnJumpBtnClick(object? args)
    {
        Guarded.Run(_jumpCallBack, this);
        OnEndReached(null);
        Destroy(Owner);
    }
}
