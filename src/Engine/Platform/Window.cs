using System.Numerics;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine.Platform;

/// <summary>
/// The one window with its OpenGL 3.3 core context, on the desktop or offscreen. All sizes are pixels, also on a
/// high-density screen. The rest of the engine works without a window; <see cref="Current"/> is then null.
/// </summary>
public sealed unsafe partial class Window : IDisposable
{
    private const int MinimumWidth = 320;
    private const int MinimumHeight = 180;

    private readonly SDL_GLContextState* _context;
    private readonly string _title;

    public static Window? Current { get; private set; }

    /// <summary>Raised when the context exists and is current.</summary>
    public static event Action<Window>? Opened;

    /// <summary>Raised while the context is still current: the last chance to release what lives in it.</summary>
    public static event Action<Window>? Closing;

    public GL Gl { get; }

    public bool IsOffscreen { get; }

    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>Pixels for each of the desktop's own units, in which it reports the mouse.</summary>
    public float Density { get; private set; } = 1;

    public bool IsMinimized { get; private set; }

    public bool HasFocus { get; private set; } = true;

    public bool IsFullScreen => Has(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);

    /// <summary>The desktop has lost the last picture or the size has changed: draw, even if the scene is as it was.</summary>
    public bool NeedsPicture { get; private set; } = true;

    internal SDL_Window* Handle { get; private set; }

    private Window(string title, int width, int height, bool offscreen)
    {
        _title = title;
        IsOffscreen = offscreen;
        Handle = Create(width, height);
        _context = SDL_GL_CreateContext(Handle);
        if (_context == null)
            throw Sdl.Failure("OpenGL 3.3 is not available");

        // Only a real screen has a refresh to wait for. Where late frames may tear (-1), they do not halve the rate.
        if (offscreen || !SDL_GL_SetSwapInterval(-1))
            SDL_GL_SetSwapInterval(offscreen ? 0 : 1);
        Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        Measure();
    }

    /// <summary>
    /// Opens the window and makes its context current on this thread. Its input reaches the game once <c>InputFeed.ListenTo</c> has been
    /// given the window.
    /// </summary>
    /// <param name="scaleWithDesktop">Whether the size grows with the desktop's scale setting, as far as the screen has room.</param>
    /// <exception cref="PlatformException">There is no display, or no OpenGL 3.3.</exception>
    public static Window Open(string title, int width, int height, bool offscreen = false, bool scaleWithDesktop = false)
    {
        if (Current != null)
            throw new InvalidOperationException("A window is open already.");

        StartVideo(offscreen);
        try
        {
            (int Width, int Height) size = scaleWithDesktop && !offscreen ? FitToDesktop(width, height) : (width, height);
            Current = new Window(title, size.Width, size.Height, offscreen);
        }
        catch
        {
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw;
        }

        if (!scaleWithDesktop)
            Current.Resize(width, height, fullScreen: false);
        Opened?.Invoke(Current);
        return Current;
    }

    public void Dispose()
    {
        if (Current != this)
            return;

        Closing?.Invoke(this);
        Screen.KeepSize(Width, Height);
        Current = null;
        Gl.Dispose();
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(Handle);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>Shows what was drawn. The content of the window's buffer is undefined afterwards.</summary>
    public void Present()
    {
        NeedsPicture = false;
        SDL_GL_SwapWindow(Handle);

        // No screen holds it back here, and a software driver that is outrun queues dozens of frames of two megabytes each.
        if (IsOffscreen)
            Gl.Finish();
    }

    internal void Resize(int width, int height, bool fullScreen)
    {
        if (IsOffscreen)
        {
            if (width != Width || height != Height)
                ReplaceSurface(width, height);
        }
        else if (fullScreen != IsFullScreen || (!fullScreen && (width != Width || height != Height)))
        {
            SDL_SetWindowFullscreen(Handle, fullScreen);
            if (!fullScreen)
                SDL_SetWindowSize(Handle, (int)MathF.Round(width / Density), (int)MathF.Round(height / Density));
            SDL_SyncWindow(Handle);
        }
        Measure();
    }

    /// <summary>From the desktop's units, counted from the upper left, to pixels from the lower left.</summary>
    internal Vector2 ToPixels(float x, float y) => new(x * Density, Height - y * Density);

    private static void StartVideo(bool offscreen)
    {
        NativeHeap.KeepFreedMemory();

        // Left to itself SDL falls back to drawing offscreen, and the player would wait for a window that never comes.
        if (offscreen)
            SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "offscreen"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        else if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null ? "x11" : "wayland,x11");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, Screen.NeverSleep ? "0" : "1");
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw Sdl.Failure("There is no display to open a window on");
        X11.Guard();

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_ALPHA_SIZE, 0);
    }

    private static (int Width, int Height) FitToDesktop(int width, int height)
    {
        SDL_DisplayID display = SDL_GetPrimaryDisplay();
        float scale = Math.Max(1, SDL_GetDisplayContentScale(display));
        SDL_Rect room;
        if (SDL_GetDisplayUsableBounds(display, &room))
            scale = Math.Min(scale, 0.95f * Math.Min((float)room.w / width, (float)room.h / height));
        return ((int)(width * scale), (int)(height * scale));
    }

    private SDL_Window* Create(int width, int height)
    {
        const SDL_WindowFlags Flags =
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        SDL_Window* window = SDL_CreateWindow(_title, width, height, Flags);
        if (window == null)
            throw Sdl.Failure("The window could not be opened");
        if (!IsOffscreen)
            SDL_SetWindowMinimumSize(window, MinimumWidth, MinimumHeight);
        return window;
    }

    // An offscreen surface keeps the size it was made with, so the context moves to a new one.
    private void ReplaceSurface(int width, int height)
    {
        SDL_Window* old = Handle;
        Handle = Create(width, height);
        SDL_GL_MakeCurrent(Handle, _context);
        SDL_DestroyWindow(old);
    }

    private void Measure()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(Handle, &width, &height);
        NeedsPicture |= width != Width || height != Height;
        Width = Math.Max(1, width);
        Height = Math.Max(1, height);
        Density = SDL_GetWindowPixelDensity(Handle) is > 0 and var density ? density : 1;
        Screen.NotifyResized();
    }

    private bool Has(SDL_WindowFlags flag) => (SDL_GetWindowFlags(Handle) & flag) != 0;
}
