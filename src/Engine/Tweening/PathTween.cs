/*
 * Begin reads the start and measures the path; Apply then turns a share of that length into a
 * place, so Begin must come first.
 */
using System.Numerics;
using Engine.Scene;

namespace Engine.Tweening;

/// <summary>Moves a transform from where it is through a row of points, in straight lines and evenly by length.</summary>
internal sealed class PathTween(Transform transform, IEnumerable<Vector3> points, float seconds, bool local)
    : TimedTween(transform, seconds)
{
    /// <summary>
    /// Slot 0 is kept for the start, which Begin fills in.
    /// </summary>
    private readonly Vector3[] _points = [default, .. points];
    private float _length;

    private protected override void Begin()
    {
        _points[0] = local ? transform.LocalPosition : transform.Position;
        _length = 0;
        for (int i = 1; i < _points.Length; i++)
            _length += Vector3.Distance(_points[i - 1], _points[i]);
    }

    private protected override void Apply(float share, int laps)
    {
        // A share outside 0 to 1 stays at an end of the path. Each lap shifts the whole path by
        // the way from start to last point.
        Vector3 place = (share >= 1 ? _points[^1] : PointAt(Math.Max(share, 0) * _length)) + (_points[^1] - _points[0]) * laps;
        if (local)
            transform.LocalPosition = place;
        else
            transform.Position = place;
    }

    private Vector3 PointAt(float distance)
    {
        for (int i = 1; i < _points.Length; i++)
        {
            float segment = Vector3.Distance(_points[i - 1], _points[i]);
            // With segments of 3 and 1, a distance of 3.5 leaves 0.5, halfway along the second.
            // The strict comparison passes over segments of no length, so nothing is divided by
            // zero.
            if (distance < segment)
                return Vector3.Lerp(_points[i - 1], _points[i], distance / segment);
            distance -= segment;
        }
        return _points[^1];
    }
}
