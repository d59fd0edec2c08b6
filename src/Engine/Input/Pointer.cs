using System.Numerics;

namespace Engine.Input;

/// <summary>The mouse with its left button, or the first touch, as it is in this frame.</summary>
public static class Pointer
{
    private static Finger? _press;
    private static Vector2 _hover;

    /// <summary>Window pixels from the lower left, the same as a camera's screen points.</summary>
    public static Vector2 Position => _press?.Position ?? _hover;

    public static bool WentDown => _press is { WentDown: true };

    public static bool IsDown => _press is { WentUp: false };

    public static bool WentUp => _press is { WentUp: true };

    /// <summary>Whether a mouse is over the window. A lifted finger points at nothing.</summary>
    public static bool Hovers { get; internal set; }

    /// <summary>Notches of the wheel in this frame, y away from the user. With Control held the wheel pinches instead.</summary>
    public static Vector2 Scroll { get; internal set; }

    internal static void BeginFrame()
    {
        Scroll = default;
        if (_press is not { WentUp: true })
            return;
        _hover = _press.Position;
        _press = null;
    }

    internal static void Hover(Vector2 position)
    {
        _hover = position;
        Hovers = true;
    }

    internal static void Offer(Finger finger) => _press ??= finger;
}
