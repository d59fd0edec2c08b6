using System.Numerics;
using Engine.Scene;

namespace Engine.Tweening;

/// <summary>
/// Swings the local position or scale of a transform through a row of offsets and back to where it began: a shake or a punch.
/// </summary>
internal sealed class SwingTween : TimedTween
{
    private readonly Transform _transform;
    private readonly bool _scales;
    private readonly Vector3[] _offsets;

    // Made with the swing, since the frame in which it begins should allocate nothing.
    private readonly Predicate<SwingTween> _isAnotherUnderWay;
    private Vector3 _rest;

    private SwingTween(Transform transform, bool scales, Vector3[] offsets, float seconds)
        : base(transform, seconds)
    {
        _transform = transform;
        _scales = scales;
        _offsets = offsets;
        _isAnotherUnderWay = other => other != this && other._scales == _scales && other.IsUnderWay;
    }

    private protected override Ease DefaultEase => Tweening.Ease.Linear;

    public static SwingTween Shake(Transform transform, float seconds, Vector3 strength, int vibrations, float randomness)
    {
        Vector3[] offsets = EmptyOffsets(seconds, vibrations);
        float direction = RandomSource.Shared.Range(0f, 360f);
        for (int i = 1; i < offsets.Length - 1; i++)
        {
            direction += 180 + RandomSource.Shared.Range(-randomness, randomness);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(direction));
            offsets[i] = strength * new Vector3(cos, sin, RandomSource.Shared.Range(-1f, 1f));
        }
        return new SwingTween(transform, scales: false, offsets, seconds);
    }

    public static SwingTween Punch(Transform transform, bool scales, Vector3 punch, float seconds, int vibrations, float elasticity)
    {
        Vector3[] offsets = EmptyOffsets(seconds, vibrations);
        int steps = offsets.Length - 1;
        for (int i = 1; i < steps; i++)
            offsets[i] = punch * (1 - (i - 1f) / (steps - 1)) * (i % 2 == 1 ? 1 : -Math.Clamp(elasticity, 0, 1));
        return new SwingTween(transform, scales, offsets, seconds);
    }

    private protected override void Begin()
    {
        // A swing begun in the middle of another would otherwise come to rest where that one happens to be.
        _rest = TweenRunner.Find(_transform, _isAnotherUnderWay)?._rest ?? (_scales ? _transform.LocalScale : _transform.LocalPosition);
    }

    private protected override void Apply(float share, int laps)
    {
        float at = Math.Clamp(share, 0, 1) * (_offsets.Length - 1);
        int step = Math.Min((int)at, _offsets.Length - 2);
        Vector3 value = _rest + Vector3.Lerp(_offsets[step], _offsets[step + 1], at - step);
        if (_scales)
            _transform.LocalScale = value;
        else
            _transform.LocalPosition = value;
    }

    private static Vector3[] EmptyOffsets(float seconds, int vibrations) =>
        new Vector3[Math.Clamp(float.IsFinite(seconds) ? (int)(vibrations * seconds) : 0, 2, 10_000) + 1];
}
