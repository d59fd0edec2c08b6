using SDL;

namespace Velquin.Testing;

/// <summary>Stands in for the desktop of an offscreen window, which takes these events in the next frame.</summary>
public static class Desktop
{
    public static void Tell(SDL_EventType change) => Tell(new SDL_Event { type = (uint)change });

    public static unsafe void Tell(SDL_Event told) => SDL3.SDL_PushEvent(&told);
}
