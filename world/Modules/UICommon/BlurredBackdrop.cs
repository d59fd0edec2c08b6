using Engine.Graphics;

/// <summary>Shows on the raw image beside it the screen as it was when the object was enabled, blurred.</summary>
public sealed class BlurredBackdrop : ScriptComponent
{
    public const string ManagerPath = "Common/Blur/Manager";

    private const int Width = 400, Height = 300;

    // The manager has one picture for all, which the next window would overwrite.
    private RenderTarget? _picture;

    /// <summary>False under a full screen, which switches off the canvases below it.</summary>
    private bool IsShown => this.Get<RawImage>() is { IsEnabled: true, Canvas.IsEnabled: true };

    public override void OnEnabled()
    {
        var image = this.Get<RawImage>()!;
        image.IsEnabled = false;

        // Whoever follows a link leaves a window that has one too, and that window must not stay behind the next as a shadow.
        if (SceneObject.FindAll<BlurredBackdrop>().FirstOrDefault(other => other != this && other.IsShown) is { } shown)
            Show(shown._picture!);
        else if (Manager() is { } manager)
            manager.DoRefreshAndHide(() => Show(manager.TargetRenderTexture!));

        void Show(RenderTarget screen)
        {
            if (this == null || !IsLive)
                return;
            _picture ??= new RenderTarget(Width, Height) { Wrap = TextureWrap.Clamp };
            RenderTarget.Copy(screen, _picture);
            image.Texture = _picture;
            image.IsEnabled = true;
        }
    }

    public override void OnDisabled() => _picture?.Release();

    /// <summary>Made when it is first needed; it goes with the scene.</summary>
    public static BgBlurManager? Manager()
    {
        if (BgBlurManager.Instance is null && GameAssets.Load<SceneObject>(ManagerPath) is { } template)
            Copy(template);
        return BgBlurManager.Instance;
    }
}
