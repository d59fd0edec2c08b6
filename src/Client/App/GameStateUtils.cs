/*
 * Wraps something to wait for in a routine that ends when it does. KeepStateUntil only returns the
 * routine, for the caller to run; ActiveLoadingUntil also starts it, through Start, on the current
 * host. The overloads for a duration and a tween build on those for a wait and a predicate.
 */
using System.Collections;
using Engine;
using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;

/// <summary>
/// Routines that wait until something has finished, and a host to run them on: the component that was made last.
/// The <c>value</c> that they take has no effect.
/// </summary>
[ForScripts]
public sealed class GameStateUtils : Component
{
    private const float MarginSeconds = 0.04f;

    public static bool s_logEnabled;

    private static GameStateUtils? s_instance;

    static GameStateUtils() => GameLoop.Resetting += () => s_logEnabled = false;

    public override void Created() => s_instance = this;

    public override void Disabled() => EndRoutines();

    public static RoutineHandle? ActiveLoadingUntil(IEnumerator itor) => Start("enumerator", KeepStateUntil(true, itor));

    public static RoutineHandle? ActiveLoadingUntil(Wait until) => Start("wait instruction", KeepStateUntil(true, until));

    public static RoutineHandle? ActiveLoadingUntil(Func<bool>? predicate) => Start("predicate function", KeepStateUntil(true, predicate));

    /// <summary>
    /// The margin lengthens each wait a little: a duration of 1 waits for 1.04 seconds.
    /// </summary>
    public static IEnumerator KeepStateUntil(bool value, float duration) => KeepStateUntil(value, Wait.Seconds(duration + MarginSeconds));

    public static IEnumerator KeepStateUntil(bool value, IEnumerator itor)
    {
        yield return itor;
    }

    public static IEnumerator KeepStateUntil(bool value, Wait until)
    {
        yield return until;
    }

    /// <summary>
    /// A null tween counts as finished, and so does one that is not playing at the moment.
    /// </summary>
    public static IEnumerator KeepStateUntil(bool value, Tween? tween) => KeepStateUntil(value, () => tween is not { IsPlaying: true });

    public static IEnumerator KeepStateUntil(bool value, Func<bool>? predicate)
    {
        // Tested before the first yield, so a null predicate or one that already holds ends the
        // routine without waiting a frame.
        while (predicate != null && !predicate())
            yield return null;
    }

    public static void Log(string message)
    {
        if (s_logEnabled)
            Debug.LogWarning(message);
    }

    private static RoutineHandle? Start(string kind, IEnumerator routine)
    {
        Log("ActiveLoadingUntil: " + kind);
        // Makes a host only when none is there, so callers need not set one up.
        GameStateUtils host = s_instance != null ? s_instance : SceneObject.CreateKept<GameStateUtils>(nameof(GameStateUtils));
        return host.RunRoutine(routine);
    }
}
