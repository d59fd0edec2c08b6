using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Platform;

/// <summary>Keeps from SDL what it misunderstands under X11, and the game alive when the X server refuses a request.</summary>
internal static unsafe partial class X11
{
    private const int ButtonPress = 4;
    private const int ButtonRelease = 5;
    private const int SelectionNotify = 31;
    private const int GenericEvent = 35;
    private const int LeftButton = 1;

    private static ClickReports _clicks;

    /// <summary>Does nothing where the desktop is no X server. SDL's video must have been started.</summary>
    public static void Guard()
    {
        if (SDL_GetCurrentVideoDriver() != "x11")
            return;

        SDL_SetX11EventHook(&IsForSdl, 0);
        XSetErrorHandler(&GoOn);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool IsForSdl(nint unused, nint message) => *(int*)message switch
    {
        GenericEvent => !IsRepeatedClick(*(InputDetails*)((InputMessage*)message)->Details),
        SelectionNotify => !IsLateOffer(*(SelectionMessage*)message),
        _ => true,
    };

    private static bool IsRepeatedClick(in InputDetails e)
    {
        if (e is not { Kind: ButtonPress or ButtonRelease, Button: LeftButton })
            return false;

        SDL_Window* window = SDL_GetKeyboardFocus();
        bool hasFocus = window != null && window == SDL_GetMouseFocus();
        return _clicks.IsRepeated(isFromMouse: e.Device == e.Source, isPress: e.Kind == ButtonPress, e.Time, hasFocus);
    }

    // SDL asks each program that takes the clipboard what it offers. If the player has copied something before the answer comes, SDL
    // frees the player's text all the same, and goes on offering it.
    private static bool IsLateOffer(in SelectionMessage e) => XGetSelectionOwner(e.Display, e.Selection) == e.Requestor;

    // Left to itself, Xlib ends the program, even if only a window has closed that had asked for the clipboard. An SDL of October 2026 or
    // later sees to that; the two faults above were still in it.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int GoOn(nint display, nint error)
    {
        var details = *(ErrorDetails*)error;
        GameConsole.Warning($"The X server has refused a request of kind {details.Request}, with error {details.Code}.");
        return 0;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);

    [LibraryImport("libX11.so.6")]
    private static partial nuint XGetSelectionOwner(nint display, nuint selection);

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct InputMessage(
        int Type, nuint Serial, int IsSent, nint Display, int Extension, int Kind, uint Cookie, nint Details);

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct InputDetails(
        int Type, nuint Serial, int IsSent, nint Display, int Extension, int Kind, nuint Time, int Device, int Source, int Button);

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct SelectionMessage(
        int Type, nuint Serial, int IsSent, nint Display, nuint Requestor, nuint Selection);

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct ErrorDetails(int Type, nint Display, nuint Resource, nuint Serial, byte Code, byte Request);
}
