using static SDL.SDL3;

namespace Engine.Platform;

/// <summary>The player's display, which on a desktop is the window. Sizes are pixels.</summary>
public static class Screen
{
    public const int DefaultWidth = 1334;
    public const int DefaultHeight = 750;
    public const int LargestSide = 16384;

    private static readonly Queue<string> PictureFiles = [];
    private static int _width = DefaultWidth;
    private static int _height = DefaultHeight;
    private static bool _fullScreen;

    static Screen() => GameLoop.Resetting += Reset;

    /// <summary>The size may be another.</summary>
    internal static event Action? Resized;

    public static int Width => Window.Current?.Width ?? _width;

    public static int Height => Window.Current?.Height ?? _height;

    public static bool FullScreen
    {
        get => Window.Current is { IsOffscreen: false } window ? window.IsFullScreen : _fullScreen;
        set
        {
            if (value == FullScreen)
                return;
            if (value)
                KeepSize(Width, Height);
            SetSize(_width, _height, value);
        }
    }

    /// <summary>A desktop never turns, so asking for <see cref="ScreenOrientation.Automatic"/> leaves it as it is.</summary>
    public static ScreenOrientation Orientation
    {
        get;
        set => field = value == ScreenOrientation.Automatic ? field : value;
    } = ScreenOrientation.LandscapeLeft;

    public static bool RotatesToLandscapeLeft { get; set; } = true;

    public static bool RotatesToLandscapeRight { get; set; } = true;

    public static bool RotatesToPortrait { get; set; }

    public static bool RotatesToPortraitUpsideDown { get; set; }

    /// <summary>Keeps the screen saver away.</summary>
    public static bool NeverSleep
    {
        get;
        set
        {
            field = value;
            if (Window.Current != null)
                _ = value ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
        }
    }

    /// <summary>Samples for each pixel: 0 or 2.</summary>
    public static int AntiAliasing
    {
        get;
        set => field = value >= 2 ? 2 : 0;
    }

    /// <summary>Changes the window; in full screen the picture has the display's own size.</summary>
    public static void SetSize(int width, int height, bool fullScreen = false)
    {
        KeepSize(Math.Clamp(width, 1, LargestSide), Math.Clamp(height, 1, LargestSide));
        _fullScreen = fullScreen;
        Window.Current?.Resize(_width, _height, fullScreen);
        NotifyResized();
    }

    /// <summary>Writes the next finished picture as a PNG file. A relative path counts from <see cref="App.PersistentPath"/>.</summary>
    public static void SaveNextFrame(string file) =>
        PictureFiles.Enqueue(Path.IsPathRooted(file) ? file : Path.Combine(App.PersistentPath, file));

    internal static bool WantsPicture => PictureFiles.Count > 0;

    /// <summary>Called by the renderer with the finished picture, when <see cref="WantsPicture"/> says so.</summary>
    internal static void SavePicture(ReadOnlySpan<byte> png)
    {
        while (PictureFiles.TryDequeue(out string? file))
        {
            try
            {
                AtomicFile.Write(file, png);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                GameConsole.Error($"The picture {file} could not be written: {e.Message}");
            }
        }
    }

    internal static void NotifyResized() => Resized?.Invoke();

    internal static void KeepSize(int width, int height) => (_width, _height) = (width, height);

    private static void Reset()
    {
        KeepSize(DefaultWidth, DefaultHeight);
        PictureFiles.Clear();
        _fullScreen = false;
        Orientation = ScreenOrientation.LandscapeLeft;
        AntiAliasing = 0;
    }
}
