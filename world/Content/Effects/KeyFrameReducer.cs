/*
 * Samples each channel of a sprite's state at even steps and keeps just the keys whose joining
 * lines stay within a tolerance. SkeletalEffect calls AddTo once for each sprite; KeysOf samples
 * and thins a channel, and CurveOf gives the keys that are left straight tangents. Times count
 * from the effect's start and are scaled by its pace.
 */
using Engine.Skeletons;

namespace Velquin.Content.Effects;

/// <summary>Turns the movements of a sprite into as few straight key frames as show them.</summary>
/// <param name="zero">The time at which the animation begins.</param>
[Helper]
internal sealed class KeyFrameReducer(EffectSprite sprite, float zero)
{
    private const int SamplesPerSecond = 100;

    // How far the keys may stray from the movement.
    private const float Units = 1, Degrees = 1, Share = 0.015f;

    public void AddTo(SkeletonAnimation animation, string name)
    {
        animation.Bones.Add(new()
        {
            Bone = name,
            X = CurveOf(state => state.Position.X, Units),
            Y = CurveOf(state => -state.Position.Y, Units),
            Rotation = CurveOf(state => -state.Turn, Degrees),
            ScaleX = CurveOf(state => state.Scale.X, Share),
            ScaleY = CurveOf(state => state.Scale.Y, Share),
        });
        // The second attachment key has no name, so that the picture goes when the sprite's time
        // ends.
        animation.Slots.Add(new()
        {
            Slot = name,
            Color = new Gradient([], KeysOf(state => state.Alpha, Share).Select(key => new Gradient.AlphaKey(key.X, key.Y))),
            Attachments = [new() { Time = TimeOf(sprite.From), Name = name }, new() { Time = TimeOf(sprite.To) }],
        });
    }

    private static float Slope(Vector2 from, Vector2 to) => to.X == from.X ? 0 : MathF.Round((to.Y - from.Y) / (to.X - from.X), 2);

    /// <summary>All but the last of the points that are needed to stay within the tolerance.</summary>
    private static IEnumerable<Vector2> Thin(Vector2[] points, float tolerance)
    {
        float Error(Vector2 point) => Math.Abs(point.Y - points[0].Y - Slope(points[0], points[^1]) * (point.X - points[0].X));
        var (worst, point) = points.Index().MaxBy(indexed => Error(indexed.Item));
        // The worst point ends the first half and begins the second; as each half leaves out its
        // own last point, it comes out once.
        return points.Length < 3 || Error(point) <= tolerance
            ? [points[0]]
            : Thin(points[..(worst + 1)], tolerance).Concat(Thin(points[worst..], tolerance));
    }

    private float TimeOf(float seconds) => MathF.Round((seconds - zero) * SkeletalEffect.Pace, 3);

    private Curve CurveOf(Func<EffectSprite.State, float> channel, float tolerance)
    {
        Vector2[] keys = KeysOf(channel, tolerance);
        // The first key's incoming and the last key's outgoing slope are 0, since there a key is
        // compared with itself and Slope answers 0 for equal times.
        return keys is [var first, var last] && first.Y == last.Y
            ? Curve.Constant(first.Y)
            : new Curve(keys.Select((key, i) =>
                new CurveKey(key.X, key.Y, Slope(keys[Math.Max(i - 1, 0)], key), Slope(key, keys[Math.Min(i + 1, keys.Length - 1)]))));
    }

    /// <summary>X is the time, and y the value.</summary>
    private Vector2[] KeysOf(Func<EffectSprite.State, float> channel, float tolerance)
    {
        // Both ends are sampled: a sprite from 0 to 0.25 gives 25 steps and 26 samples.
        int steps = (int)MathF.Ceiling((sprite.To - sprite.From) * SamplesPerSecond);
        Vector2[] samples =
        [
            .. Enumerable.Range(0, steps + 1).Select(step => float.Lerp(sprite.From, sprite.To, (float)step / steps))
                .Select(time => new Vector2(TimeOf(time), MathF.Round(channel(sprite.At(time)), 2))),
        ];
        return [.. Thin(samples, tolerance), samples[^1]];
    }
}
