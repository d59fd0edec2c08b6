using System.Collections;
using Engine;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// Makes a blurred picture of the screen for a window to lie on. Its object is active only from a request to the end of that frame;
/// all requests of one frame share one picture.
/// </summary>
public sealed class BgBlurManager : ComponentSingleton<BgBlurManager>
{
    private const int Width = 800, Height = 600;

    /// <summary>From here on a small picture holds all the detail that is left, and each pixel of the blur is dear.</summary>
    private const int WideRadius = 4;

    /// <summary>Sees only the target image, whose material blurs. It stays disabled and draws on demand.</summary>
    [Authored]
    internal Camera _camera = null!;

    [Authored]
    internal RawImage _targetImage = null!;

    private readonly List<Action?> _waiting = [];
    private readonly RenderTarget _blurred = new(Width / 4, Height / 4) { Wrap = TextureWrap.Clamp };
    private RenderTarget? _textureCache;

    /// <summary>The next refresh overwrites it.</summary>
    public RenderTarget? TargetRenderTexture { get; private set; }

    public override void Disabled() => _waiting.Clear();

    public override void Destroying()
    {
        TargetRenderTexture?.Release();
        Destroy(_blurred);
        Destroy(_textureCache);
    }

    public RawImage GetTargetRawImage() => _targetImage;

    public void Show() => Owner.Active = true;

    public void Hide() => Owner.Active = false;

    public void DoRefreshAndHide(Action? callback)
    {
        Show();
        _waiting.Add(callback);
        if (_waiting.Count == 1)
            RunRoutine(DoRefresh());
    }

    public void DoRefreshAndHide(Action<object?>? callback, object? param1) => DoRefreshAndHide(() => callback?.Invoke(param1));

    public void DoRefreshAndHide(Action<object?, object?>? callback, object? param1, object? param2) =>
        DoRefreshAndHide(() => callback?.Invoke(param1, param2));

    public void DoRefreshAndHide(Action<object?, object?, object?>? callback, object? param1, object? param2, object? param3) =>
        DoRefreshAndHide(() => callback?.Invoke(param1, param2, param3));

    public void DoRefreshAndHide(
        Action<object?, object?, object?, object?>? callback, object? param1, object? param2, object? param3, object? param4) =>
        DoRefreshAndHide(() => callback?.Invoke(param1, param2, param3, param4));

    protected override void OnAwake()
    {
        base.OnAwake();
        Init();
        Hide();
    }

    private void Init()
    {
        TargetRenderTexture ??= RenderTarget.Temporary(Width, Height);
        _camera.Target = TargetRenderTexture;
    }

    private IEnumerator DoRefresh()
    {
        yield return Yielders.EndOfFrame;
        Render(CaptureScreen());

        // A callback may ask for the next picture.
        Action?[] served = [.. _waiting];
        Hide();
        foreach (Action? callback in served)
            Guarded.Run(callback);
    }

    private void Render(RenderTarget capture)
    {
        _targetImage.Texture = capture;
        if (_targetImage.Get<GaussFuzzyTexture>() is not { _BlurRadius: >= WideRadius })
        {
            _camera.RenderNow();
            return;
        }

        // The image's material blurs into the small picture, which the camera then sees stretched.
        Material? blur = _targetImage.Material;
        RenderTarget.Copy(capture, _blurred, blur);
        (_targetImage.Texture, _targetImage.Material) = (_blurred, Material.Default);
        _camera.RenderNow();
        (_targetImage.Texture, _targetImage.Material) = (capture, blur);
    }

    private RenderTarget CaptureScreen()
    {
        if (_textureCache == null || _textureCache.Width != Screen.Width || _textureCache.Height != Screen.Height)
        {
            Destroy(_textureCache);
            _textureCache = new RenderTarget(Screen.Width, Screen.Height, mipmaps: true) { Wrap = TextureWrap.Clamp };
        }
        _textureCache.CopyWindow();
        return _textureCache;
    }
}
