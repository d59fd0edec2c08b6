/*
 * Turns a mouse into the extra fingers of a pinch. Mirror and TurnWheel only store what was asked;
 * Advance, meant to run once a frame, moves the fingers and adds them to the caller's list. Both
 * gestures keep their state in static fields, and a finger that lifts is listed in that frame
 * before it is forgotten.
 */
using System.Numerics;
using Engine.Platform;

namespace Engine.Input;

/// <summary>
/// The fingers that let a mouse pinch; only gestures see them. Control + wheel puts two beside the pointer and spreads
/// them; Control + drag adds one that mirrors the mouse about the middle of the window.
/// </summary>
internal static class MouseFingers
{
    private const float FactorOfNotch = 1.15f;
    private const float PinchSeconds = 0.1f;
    private const float FirstRadius = 100;

    private static Finger? _mouse;
    private static Finger? _mirror;
    private static Finger? _left;
    private static Finger? _right;
    private static float _notchesLeft;
    private static float _secondsLeft;

    public static void Mirror(Finger mouse) => _mouse = mouse;

    /// <summary>Notches that come during a pinch prolong it, so that a spun wheel zooms in one movement.</summary>
    public static void TurnWheel(float notches)
    {
        // A zero turn must not set the time, or it would put down two fingers that never spread.
        if (notches == 0)
            return;
        _notchesLeft += notches;
        _secondsLeft = PinchSeconds;
    }

    public static void Advance(float seconds, List<Finger> fingers)
    {
        AdvanceMirror(seconds, fingers);
        AdvanceWheel(seconds, fingers);
    }

    public static void Reset()
    {
        _mouse = _mirror = _left = _right = null;
        _notchesLeft = _secondsLeft = 0;
    }

    private static void AdvanceMirror(float seconds, List<Finger> fingers)
    {
        if (_mouse == null)
            return;

        // In a window of 800 by 600, a mouse at (100, 200) is mirrored at (700, 400).
        Vector2 opposite = new Vector2(Screen.Width, Screen.Height) - _mouse.Position;
        _mirror?.BeginFrame(seconds);
        _mirror ??= new Finger(Finger.MouseId - 1, opposite);
        _mirror.MoveTo(opposite);
        fingers.Add(_mirror);
        if (_mouse.WentUp)
        {
            _mirror.Lift();
            _mouse = _mirror = null;
        }
    }

    private static void AdvanceWheel(float seconds, List<Finger> fingers)
    {
        if (_left == null || _right == null)
        {
            // The pair rests at its first radius in this frame; spreading starts in the next and
            // uses up the time.
            if (_secondsLeft == 0)
                return;
            _left = new Finger(Finger.MouseId - 2, Pointer.Position - FirstRadius * Vector2.UnitX);
            _right = new Finger(Finger.MouseId - 3, Pointer.Position + FirstRadius * Vector2.UnitX);
        }
        else
        {
            _left.BeginFrame(seconds);
            _right.BeginFrame(seconds);
            Spread(_left, _right, seconds);
        }

        fingers.Add(_left);
        fingers.Add(_right);
        if (_left.WentUp)
            _left = _right = null;
    }

    private static void Spread(Finger left, Finger right, float seconds)
    {
        if (_secondsLeft == 0)
        {
            left.Lift();
            right.Lift();
            return;
        }

        // With 2 notches and 0.1 s left, a frame of 0.025 s takes 0.5 notch. The last frame takes
        // the whole rest and sets the time to exactly 0, which the tests for the end rely on.
        bool isLast = _secondsLeft - seconds < 0.0001f;
        float notches = isLast ? _notchesLeft : _notchesLeft * seconds / _secondsLeft;
        _notchesLeft -= notches;
        _secondsLeft = isLast ? 0 : _secondsLeft - seconds;

        // The starts fix the middle, so the pinch stays in place when the pointer moves on. One
        // notch widens an arm of 100 to 115.
        Vector2 center = (left.Start + right.Start) / 2;
        Vector2 arm = (right.Position - left.Position) / 2 * MathF.Pow(FactorOfNotch, notches);
        left.MoveTo(center - arm);
        right.MoveTo(center + arm);
    }
}
