using System.Numerics;
using Engine.Scene;

namespace Engine.Tweening;

/// <summary>Tweens of place, rotation, scale and size. Their target is the transform.</summary>
public static class TransformTweens
{
    public static ValueTween<Vector3> TweenPosition(this Transform t, Vector3 to, float seconds) =>
        new(t, () => t.Position, value => t.Position = value, to, seconds, Vector3.Lerp);

    public static ValueTween<Vector3> TweenLocalPosition(this Transform t, Vector3 to, float seconds) =>
        new(t, () => t.LocalPosition, value => t.LocalPosition = value, to, seconds, Vector3.Lerp);

    public static ValueTween<float> TweenPosition(this Transform t, TweenAxis axis, float to, float seconds) =>
        OneAxis(t, () => t.Position, value => t.Position = value, axis, to, seconds);

    public static ValueTween<float> TweenLocalPosition(this Transform t, TweenAxis axis, float to, float seconds) =>
        OneAxis(t, () => t.LocalPosition, value => t.LocalPosition = value, axis, to, seconds);

    /// <summary>Turns to Euler angles, each by the shortest way.</summary>
    public static ValueTween<Vector3> TweenRotation(this Transform t, Vector3 degrees, float seconds) =>
        new(t, () => t.EulerAngles, value => t.EulerAngles = value, degrees, seconds, BlendAngles);

    /// <inheritdoc cref="TweenRotation"/>
    public static ValueTween<Vector3> TweenLocalRotation(this Transform t, Vector3 degrees, float seconds) =>
        new(t, () => t.LocalEulerAngles, value => t.LocalEulerAngles = value, degrees, seconds, BlendAngles);

    public static ValueTween<Vector3> TweenScale(this Transform t, Vector3 to, float seconds) =>
        new(t, () => t.LocalScale, value => t.LocalScale = value, to, seconds, Vector3.Lerp);

    public static ValueTween<Vector3> TweenScale(this Transform t, float to, float seconds) => t.TweenScale(new Vector3(to), seconds);

    public static ValueTween<float> TweenScale(this Transform t, TweenAxis axis, float to, float seconds) =>
        OneAxis(t, () => t.LocalScale, value => t.LocalScale = value, axis, to, seconds);

    /// <summary>Moves from the present place through the points in straight lines, evenly by length.</summary>
    public static Tween TweenPath(this Transform t, IEnumerable<Vector3> points, float seconds) =>
        new PathTween(t, points, seconds, local: false);

    /// <inheritdoc cref="TweenPath"/>
    public static Tween TweenLocalPath(this Transform t, IEnumerable<Vector3> points, float seconds) =>
        new PathTween(t, points, seconds, local: true);

    /// <summary>Hops to a place in a number of arcs of the given height.</summary>
    public static ValueTween<Vector3> TweenLocalJump(this Transform t, Vector3 to, float height, int count, float seconds) =>
        new(t, () => t.LocalPosition, value => t.LocalPosition = value, to, seconds, (from, end, share) =>
        {
            float inArc = share * Math.Max(count, 1) % 1;
            return Vector3.Lerp(from, end, share) + Vector3.UnitY * (4 * height * inArc * (1 - inArc));
        });

    /// <summary>Shakes about the present place and ends there.</summary>
    /// <param name="vibrations">Swings a second.</param>
    /// <param name="randomness">Degrees by which a swing may differ from the opposite of the last.</param>
    public static Tween TweenShake(this Transform t, float seconds, Vector3 strength, int vibrations = 10, float randomness = 90) =>
        SwingTween.Shake(t, seconds, strength, vibrations, randomness);

    /// <summary>Swings out by the punch and back, less each time; <paramref name="elasticity"/> is how far past the start.</summary>
    public static Tween TweenPunchPosition(this Transform t, Vector3 punch, float seconds, int vibrations = 10, float elasticity = 1) =>
        SwingTween.Punch(t, scales: false, punch, seconds, vibrations, elasticity);

    /// <inheritdoc cref="TweenPunchPosition"/>
    public static Tween TweenPunchScale(this Transform t, Vector3 punch, float seconds, int vibrations = 10, float elasticity = 1) =>
        SwingTween.Punch(t, scales: true, punch, seconds, vibrations, elasticity);

    public static ValueTween<Vector2> TweenAnchoredPosition(this RectTransform t, Vector2 to, float seconds) =>
        new(t, () => t.AnchoredPosition, value => t.AnchoredPosition = value, to, seconds, Vector2.Lerp);

    public static ValueTween<float> TweenAnchoredPosition(this RectTransform t, TweenAxis axis, float to, float seconds) =>
        OneAxis(t, () => t.AnchoredPosition3D, value => t.AnchoredPosition3D = value, axis, to, seconds);

    public static ValueTween<Vector2> TweenSizeDelta(this RectTransform t, Vector2 to, float seconds) =>
        new(t, () => t.SizeDelta, value => t.SizeDelta = value, to, seconds, Vector2.Lerp);

    private static ValueTween<float> OneAxis(
        Transform t, Func<Vector3> get, Action<Vector3> set, TweenAxis axis, float to, float seconds) =>
        new(t, () => get()[(int)axis], value => set(get().WithElement((int)axis, value)), to, seconds, float.Lerp);

    private static Vector3 BlendAngles(Vector3 from, Vector3 to, float share) =>
        from + share * new Vector3(Rotations.Turn(from.X, to.X), Rotations.Turn(from.Y, to.Y), Rotations.Turn(from.Z, to.Z));
}
