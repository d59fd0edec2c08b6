/*
 * Drains the desktop's event queue; each event first updates the window's own state and only then
 * goes to Received, so listeners see the new size and focus. Pausing is settled last, from the
 * state that the whole queue leaves.
 */
using SDL;
using static SDL.SDL3;

namespace Engine.Platform;

// What the desktop tells the window, taken once a frame.
public sealed unsafe partial class Window
{
    private bool _hasPaused;

    /// <summary>Every event of the desktop, after the window has followed it.</summary>
    internal event Action<SDL_Event>? Received;

    internal void TakeEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            Follow(e.Type);
            Received?.Invoke(e);
        }

        // A window minimized and restored within one batch causes no notice, while changing
        // PausesWhenMinimized on a minimized window does, at the next call.
        if (_hasPaused != (IsMinimized && App.PausesWhenMinimized))
        {
            _hasPaused = !_hasPaused;
            GameLoop.NotifyPaused(_hasPaused);
        }
    }

    private void Follow(SDL_EventType change)
    {
        switch (change)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                App.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                Measure();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                IsMinimized = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                IsMinimized = Has(SDL_WindowFlags.SDL_WINDOW_MINIMIZED);
                NeedsPicture = true;
                break;
            // The guards let only real changes through, which is what makes the flip below
            // correct; offscreen, a loss of focus is ignored.
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED when !HasFocus:
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST when HasFocus && !IsOffscreen:
                HasFocus = !HasFocus;
                GameLoop.NotifyFocus(HasFocus);
                break;
        }
    }
}
