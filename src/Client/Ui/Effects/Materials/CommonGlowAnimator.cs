/*
 * Advances a clock by each frame's step, wraps it at sweep time plus rest, and writes the
 * resulting offset into Z and W of the material's vector. Created reads that vector once, so that
 * X and Y are written back as they were. It also fixes the cycle length, which later changes of
 * the times do not alter.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.Time;
using Engine.UI;

/// <summary>
/// Sweeps the offset in "_ScaleOffset" of its graphic's material, rests, and begins again. All that share the material sweep.
/// </summary>
public sealed class CommonGlowAnimator : Component
{
    private static readonly PropertyId ScaleOffset = "_ScaleOffset";

    [Authored]
    internal Vector2 _offsetFrom = new(3, 0);

    [Authored]
    internal Vector2 _offsetTo = new(-3, 0);

    [Authored]
    internal float _animationTime = 1;

    [Authored]
    internal float _spacingTime = 0.5f;

    private Graphic? _targetGraphic;
    private Vector4 _originScaleOffset;
    private float _startTime;
    private float _unitTime;

    public override void Created()
    {
        _targetGraphic = this.Get<Graphic>();
        if (_targetGraphic.LiveMaterial() is { } material)
            _originScaleOffset = material.GetVector(ScaleOffset);
        _unitTime = _animationTime + _spacingTime;
    }

    public override void EachFrame()
    {
        if (_unitTime <= 0 || _targetGraphic.LiveMaterial() is not { } material)
            return;

        _startTime = (_startTime + GameClock.Step) % _unitTime;
        // With the default values, 0.25 seconds gives X = 1.5, and from 1 to 1.5 seconds the
        // offset rests at _offsetFrom. An _animationTime of 0 takes the resting branch, so nothing
        // is divided by zero.
        Vector2 offset = Vector2.Lerp(_offsetFrom, _offsetTo, _startTime < _animationTime ? _startTime / _animationTime : 0);
        _originScaleOffset = _originScaleOffset with { Z = offset.X, W = offset.Y };
        material.SetVector(ScaleOffset, _originScaleOffset);
    }
}
