/*
 * Keeps a depth picture of the scene in a global shader texture. OnAwake finds the camera and
 * waits for the game's start, when InitShadow creates the target and sets the camera up. From then
 * on LateFrame fits the target to the screen or, during a movie, switches the camera off. The
 * global texture is withdrawn before the camera draws and published again afterwards. A null
 * _depthTexture means that drawing has not begun or is closed.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;

/// <summary>From the game's start on, has the camera beside it draw the depth of the scene, which any shader can then read.</summary>
public sealed class DepthCameraSettings : ComponentSingleton<DepthCameraSettings>
{
    public const int MaxTexelsHeight = 1024;

    private const string GlobalName = "_CustomDepthTexture";
    private const int DepthBits = 24;
    private const float BeforeOtherCameras = -50;

    private static bool mDisableRenderForMovie;

    /// <summary>
    /// Read once, in InitShadow; a later change does not reach the camera.
    /// </summary>
    public LayerMask depthObjectMask = LayerMask.Everything;

    private Camera? _depthCamera;
    private RenderTarget? _depthTexture;

    /// <summary>
    /// The flag is static and outlives the component, so it is cleared whenever the game loop
    /// resets.
    /// </summary>
    static DepthCameraSettings() => GameLoop.Resetting += () => mDisableRenderForMovie = false;

    /// <summary>Clearing it does not switch the camera on again; <see cref="RenderEnable"/> does.</summary>
    public static bool DisableRenderForMovie
    {
        get => mDisableRenderForMovie;
        set
        {
            // Setting either value draws the depth once more, if there is a target. The camera
            // itself goes off only in the next LateFrame.
            if (Instance is { _depthTexture: not null } settings)
                settings._depthCamera?.RenderNow();
            mDisableRenderForMovie = value;
        }
    }

    // No shader may read the texture while it is being written.
    public override void BeforeCamera() => Shader.SetGlobalTexture(GlobalName, null);

    public override void AfterCamera() => Shader.SetGlobalTexture(GlobalName, _depthTexture);

    public override void LateFrame()
    {
        // While the camera is off the target keeps its old size; the first LateFrame after it is
        // switched on again catches up.
        if (_depthCamera is not { IsEnabled: true } || _depthTexture is null)
            return;

        if (DisableRenderForMovie)
        {
            _depthCamera.IsEnabled = false;
            Shader.SetGlobalTexture(GlobalName, null);
        }
        else
        {
            FitToScreen();
        }
    }

    public override void Destroying()
    {
        EventCenter.RemoveListener(EventNames.GameStart, OnCameraStart);
        CloseShadow();
    }

    public void OnCameraStart(object? parameter)
    {
        InitShadow();
        EventCenter.RemoveListener(EventNames.GameStart, OnCameraStart);
    }

    public void RenderEnable(bool enable)
    {
        // Switching on while DisableRenderForMovie is set lasts only until the next LateFrame.
        if (_depthCamera == null || _depthCamera.IsEnabled == enable)
            return;

        _depthCamera.IsEnabled = enable;
        Shader.SetGlobalTexture(GlobalName, IsEnabled ? _depthTexture : null);
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        _depthCamera = this.Get<Camera>();
        EventCenter.AddListener(EventNames.GameStart, OnCameraStart);
    }

    /// <summary>
    /// Only the height is capped, and the width follows in proportion: 1920 x 1080 becomes 1820.4 x
    /// 1024, which FitToScreen cuts to 1820.
    /// </summary>
    private static Vector2 GetTexelsSize(Vector2 resolution) =>
        resolution.Y > MaxTexelsHeight ? new Vector2(resolution.X / resolution.Y * MaxTexelsHeight, MaxTexelsHeight) : resolution;

    private void InitShadow()
    {
        if (_depthTexture is not null || _depthCamera == null)
            return;

        // Gives the camera its target before it is enabled and drawn.
        FitToScreen();
        _depthCamera.IsEnabled = true;
        _depthCamera.Depth = BeforeOtherCameras;
        _depthCamera.Background = Color.White;
        _depthCamera.ClearMode = ClearMode.Color;
        _depthCamera.LayerMask = depthObjectMask;
        _depthCamera.SetReplacement(Shader.Find(UiShaders.Depth), "RenderType");
        _depthCamera.RenderNow();
    }

    /// <summary>The player may give the window another shape at any time.</summary>
    private void FitToScreen()
    {
        Vector2 size = GetTexelsSize(Utils.GetResolution());
        (int width, int height) = ((int)size.X, (int)size.Y);
        // Without a texture the comparison with null is false, so the first call creates one.
        if (_depthTexture?.Width == width && _depthTexture.Height == height)
            return;

        _depthTexture?.Release();
        _depthTexture = new RenderTarget(width, height, DepthBits);
        _depthCamera!.Target = _depthTexture;
    }

    private void CloseShadow()
    {
        _depthTexture?.Release();
        _depthTexture = null;
        if (_depthCamera != null)
            _depthCamera.IsEnabled = false;
        // Without the camera InitShadow and RenderEnable return at once, so closing is final for
        // this component.
        _depthCamera = null;
        Shader.SetGlobalTexture(GlobalName, null);
    }
}
