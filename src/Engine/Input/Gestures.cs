using System.Numerics;

namespace Engine.Input;

/// <summary>
/// Taps, drags and pinches anywhere in the window. They are raised before the UI's events and whether or not the UI
/// takes the same touch, so a listener checks for itself what lies above it.
/// </summary>
public static class Gestures
{
    private const float TapSeconds = 0.5f;
    private const float TapReach = 10;
    private const float SmallestSpread = 0.01f;

    private static readonly List<Finger> FrameFingers = [];
    private static readonly List<Finger> Held = [];

    static Gestures() => GameLoop.Resetting += Reset;

    public static event Action<Finger>? FingerDown;

    public static event Action<Finger>? FingerUp;

    /// <summary>A lone finger lifted soon and near where it went down; raised before its <see cref="FingerUp"/>.</summary>
    public static event Action<Finger>? FingerTap;

    /// <summary>How far the only finger moved in this frame, in pixels.</summary>
    public static event Action<Vector2>? OneFingerDrag;

    /// <summary>How far the centre of several fingers moved in this frame, in pixels.</summary>
    public static event Action<Vector2>? ManyFingerDrag;

    /// <summary>By what factor several fingers spread in this frame. A pinch begins with a factor of 1, as they go down.</summary>
    public static event Action<float>? Pinch;

    /// <summary>While off, there are no fingers and no gestures for anybody.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>The fingers that are down, oldest first.</summary>
    public static IReadOnlyList<Finger> Fingers => Enabled ? Held : Array.Empty<Finger>();

    /// <summary>The middle of <see cref="Fingers"/>; without any, where it last was.</summary>
    public static Vector2 Center { get; private set; }

    /// <summary>The factor of this frame's <see cref="Pinch"/>, else 1.</summary>
    public static float PinchFactor { get; private set; } = 1;

    internal static void Advance(float seconds)
    {
        Gather(seconds);
        PinchFactor = 1;
        if (!Enabled || FrameFingers.Count == 0)
            return;

        Vector2 moved = Measure();
        bool joined = false;
        foreach (Finger finger in FrameFingers)
        {
            joined |= finger.WentDown;
            if (finger.WentDown)
                Guarded.Raise(FingerDown, finger);
        }

        if (moved.LengthSquared() > 1e-6f)
            Guarded.Raise(Held.Count == 1 ? OneFingerDrag : ManyFingerDrag, moved);
        if (Held.Count > 1 && (joined || PinchFactor != 1))
            Guarded.Raise(Pinch, PinchFactor);

        foreach (Finger finger in FrameFingers)
        {
            if (finger is { Phase: TouchPhase.Ended, WasMultiTouch: false, Age: <= TapSeconds, MaxDistance: <= TapReach })
                Guarded.Raise(FingerTap, finger);
            if (finger.WentUp)
                Guarded.Raise(FingerUp, finger);
        }
    }

    private static void Reset()
    {
        MouseFingers.Reset();
        Held.Clear();
        Enabled = true;
        PinchFactor = 1;
        Center = default;
        FingerDown = FingerUp = FingerTap = null;
        OneFingerDrag = ManyFingerDrag = null;
        Pinch = null;
    }

    private static void Gather(float seconds)
    {
        FrameFingers.Clear();
        FrameFingers.AddRange(Touches.Active);
        MouseFingers.Advance(seconds, FrameFingers);

        Held.Clear();
        foreach (Finger finger in FrameFingers)
        {
            finger.WasMultiTouch |= FrameFingers.Count > 1;
            if (!finger.WentUp)
                Held.Add(finger);
        }
    }

    /// <summary>Compares the held fingers with where those same fingers were, so that one joining or leaving is no movement.</summary>
    private static Vector2 Measure()
    {
        if (Held.Count == 0)
            return default;

        Vector2 sum = default, moved = default;
        foreach (Finger finger in Held)
        {
            sum += finger.Position;
            moved += finger.Delta;
        }
        Center = sum / Held.Count;
        moved /= Held.Count;

        float spread = 0, oldSpread = 0;
        foreach (Finger finger in Held)
        {
            spread += Vector2.Distance(finger.Position, Center);
            oldSpread += Vector2.Distance(finger.Position - finger.Delta, Center - moved);
        }
        if (Math.Min(spread, oldSpread) > SmallestSpread && Math.Abs(spread - oldSpread) > 0.001f)
            PinchFactor = spread / oldSpread;
        return moved;
    }
}
