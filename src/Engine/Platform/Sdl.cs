using static SDL.SDL3;

namespace Engine.Platform;

internal static class Sdl
{
    /// <summary>What just went wrong, with the reason that SDL gives.</summary>
    public static PlatformException Failure(string what) => new($"{what}: {SDL_GetError()}");
}
