using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace Engine.Graphics;

/// <summary>
/// The picture in the window: cameras by depth, then the overlay canvases. While nothing changes it stays as it is and nothing is drawn.
/// Without a window all of this runs too, up to the drawing itself.
/// </summary>
public static class Picture
{
    private static readonly List<Camera> Cameras = [];

    private static Gpu? _gpu;
    private static int _antiAliasing;
    private static bool _isStale;
    private static bool _awaitsPresenting;
    private static bool _isDrawing;
    private static bool _lacksPixels;

    /// <summary>
    /// Whether the window gets its pixels only when they are read, by anybody but a camera's hook. For a window that nobody sees:
    /// in software the pixels are nearly all the cost of a frame.
    /// </summary>
    public static bool PaintsOnDemand { get; set; }

    /// <summary>How often the window's picture has been drawn.</summary>
    public static long TimesDrawn { get; private set; }

    /// <summary>The draw calls that the last picture took.</summary>
    public static int DrawCalls { get; private set; }

    /// <summary>The window's picture of the scene as it is now; null without a window.</summary>
    public static Texture? Capture()
    {
        if (Window.Current is not { } window)
            return null;

        Prepare();
        var texture = new Texture(window.Width, window.Height);
        PixelArea area = texture.Whole;
        texture.SetPixels(Read(null, ref area, redraw: _isStale));
        texture.Apply();
        return texture;
    }

    /// <summary>
    /// Sends a texture, or those of a material or template, and compiles their shaders now, instead of in the frame that first draws them.
    /// Any other asset is passed over.
    /// </summary>
    public static void Preload(EngineObject? asset)
    {
        if (_gpu is null)
            return;

        _gpu.Preload(asset as Material, asset as Texture);
        if (asset is not SceneObject template)
            return;

        foreach (Graphic graphic in template.GetAllBelow<Graphic>(inactive: true))
            _gpu.Preload(graphic.Material, graphic.MainTexture);
        foreach (Renderer renderer in template.GetAllBelow<Renderer>(inactive: true))
            renderer.Preload(_gpu);
    }

    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "A window needs its picture even when no code has touched this area.")]
    internal static void FollowWindow()
    {
        GameLoop.Resetting += () =>
        {
            RenderTarget.Active = null;
            PaintsOnDemand = false;
            Shader.Globals.Clear();
        };
        Window.Opened += window =>
        {
            _gpu = new Gpu(window);
            _isStale = true;
        };
        Window.Closing += _ =>
        {
            _gpu?.Abandon();
            _gpu = null;
            _awaitsPresenting = false;
        };
    }

    internal static void Invalidate() => _isStale = true;

    /// <summary>Stores a value that shows in the picture.</summary>
    internal static void Set<T>(ref T stored, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(stored, value))
            Invalidate();
        stored = value;
    }

    internal static bool CanDrawWith(Shader shader) => _gpu is null || _gpu.Programs.Find(shader, default) is not null;

    internal static void RenderNow(Camera camera)
    {
        Render(camera, _gpu);
        _isStale = true;
        if (camera.Target is null)
            _awaitsPresenting = false;
    }

    internal static void Copy(Texture from, RenderTarget to, Material? material)
    {
        _gpu?.Copy(from, to, material?.Shader is null ? Material.Default : material);
        _isStale = true;
    }

    /// <summary>The pixels of a target or the window, with the area cut down to what exists; null when that leaves nothing.</summary>
    internal static Color32[]? Read(RenderTarget? source, ref PixelArea area, bool redraw = false)
    {
        area = area.Intersect(source?.Whole ?? new PixelArea(0, 0, Screen.Width, Screen.Height));
        if (_gpu is null || area.IsEmpty || source is { IsDestroyed: true })
            return null;

        if (source is null)
            FinishWindow(_gpu, redraw);
        return _gpu.Read(source, area);
    }

    internal static void CopyWindow(RenderTarget to)
    {
        if (_gpu is null)
            return;

        FinishWindow(_gpu);
        _gpu.CopyWindow(to);
        _isStale = true;
    }

    internal static void Prepare()
    {
        RebuildQueue.Run();
        if (DrawList.Shared.Build())
            Invalidate();
    }

    internal static void DrawFrame()
    {
        foreach (Camera camera in Camera.Live)
            camera.NoticeView();
        Set(ref _antiAliasing, Screen.AntiAliasing);
        bool isDue = Window.Current is { IsMinimized: false } window && (_isStale || window.NeedsPicture);
        Draw(isDue ? _gpu : null, sparesWindow: PaintsOnDemand && !Screen.WantsPicture);
    }

    /// <summary>Presenting takes the picture away, so one that has stayed on the screen must be drawn again to be read.</summary>
    private static void FinishWindow(Gpu gpu, bool redraw = false)
    {
        if (!_isDrawing && (redraw || _lacksPixels || !_awaitsPresenting))
            Draw(gpu);
    }

    /// <param name="gpu">Null runs only the hooks of the cameras.</param>
    private static void Draw(Gpu? gpu, bool sparesWindow = false)
    {
        if (gpu is not null)
        {
            _isStale = false;
            _lacksPixels = sparesWindow;
            gpu.SparesWindow = sparesWindow;
        }
        _isDrawing = true;
        try
        {
            gpu?.BeginPicture();
            Camera.CollectByDepth(Cameras);
            foreach (Camera camera in Cameras)
            {
                if (camera.IsLive)
                    Render(camera, gpu);
            }
            if (gpu is not null)
                DrawOverlay(gpu);
        }
        finally
        {
            _isDrawing = false;
            gpu?.SparesWindow = false;
            Cameras.Clear();
        }
    }

    private static void DrawOverlay(Gpu gpu)
    {
        Prepare();
        var pixelsToClip = Matrix4x4.CreateScale(2f / Screen.Width, 2f / Screen.Height, 0) * Matrix4x4.CreateTranslation(-1, -1, 0);
        gpu.Draw(DrawList.Shared, null, pixelsToClip);
        DrawCalls = gpu.DrawCalls;
        TimesDrawn++;
        _awaitsPresenting = true;
    }

    private static void Render(Camera camera, Gpu? gpu)
    {
        LiveComponents.BeforeCamera(camera.Owner);
        Prepare();
        gpu?.Draw(DrawList.Shared, camera, camera.WorldToClip);
        LiveComponents.AfterCamera(camera.Owner);
    }

    internal static void SaveIfWanted()
    {
        if (Screen.WantsPicture && Capture() is { } picture)
            Screen.SavePicture(picture.EncodePng());
    }

    internal static void Present()
    {
        if (_awaitsPresenting)
            _gpu?.Present();
        _awaitsPresenting = false;
    }
}
