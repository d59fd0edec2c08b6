using System.Numerics;

namespace Engine.Tweening;

public abstract partial class Tween
{
    /// <summary>How many have been made and have not ended, for those who look for leaks.</summary>
    public static int LiveCount => TweenRunner.LiveCount;

    /// <summary>Kills the tweens whose target or id is exactly that object; those of its components go on.</summary>
    public static void KillAllOn(object? target, bool complete = false) => TweenRunner.KillAllOn(target, complete);

    /// <summary>Pauses all that act on the object, or lets them go on.</summary>
    public static void PauseAllOn(object? target, bool isPaused) => TweenRunner.PauseAllOn(target, isPaused);

    public static bool AnyOn(object? target) => TweenRunner.Find<Tween>(target) != null;

    /// <summary>Calls an action after some seconds, and never inside this call.</summary>
    public static Tween After(float seconds, Action? action, bool realTime = false) =>
        new EmptyTween(seconds).RealTime(realTime).OnComplete(action);

    /// <summary>Tweens need no setting up; start-up code may call this all the same.</summary>
    public static void Initialize()
    {
    }

    /// <summary>Tweens a free value through its getter and setter.</summary>
    public static ValueTween<float> Value(Func<float> get, Action<float> set, float to, float seconds) =>
        new(null, get, set, to, seconds, float.Lerp);

    /// <inheritdoc cref="Value(Func{float}, Action{float}, float, float)"/>
    public static ValueTween<double> Value(Func<double> get, Action<double> set, double to, float seconds) =>
        new(null, get, set, to, seconds, static (a, b, share) => double.Lerp(a, b, share));

    /// <inheritdoc cref="Value(Func{float}, Action{float}, float, float)"/>
    public static ValueTween<long> Value(Func<long> get, Action<long> set, long to, float seconds) =>
        new(null, get, set, to, seconds, BlendWhole);

    /// <inheritdoc cref="Value(Func{float}, Action{float}, float, float)"/>
    public static ValueTween<ulong> Value(Func<ulong> get, Action<ulong> set, ulong to, float seconds) =>
        new(null, get, set, to, seconds, BlendWhole);

    /// <inheritdoc cref="Value(Func{float}, Action{float}, float, float)"/>
    public static ValueTween<Vector2> Value(Func<Vector2> get, Action<Vector2> set, Vector2 to, float seconds) =>
        new(null, get, set, to, seconds, Vector2.Lerp);

    // Decimals hold every 64-bit number, so a large amount arrives at its exact end value.
    private static T BlendWhole<T>(T from, T to, float share) where T : IBinaryInteger<T>
    {
        decimal start = decimal.CreateChecked(from);
        return T.CreateSaturating(Math.Round(start + (decimal.CreateChecked(to) - start) * (decimal)share));
    }
}
