using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Time;

/// <summary>Turns its object steadily about one of its axes.</summary>
public sealed class UISimpleRotator : Component
{
    [Authored]
    internal RotateAxis _rotateAxis;

    /// <summary>Degrees a second.</summary>
    [Authored]
    internal float _rotateSpeed;

    /// <summary>The axis to turn about.</summary>
    public enum RotateAxis
    {
        X,
        Y,
        Z,
    }

    /// <summary>Not the component's own flag, which is <see cref="Component.IsEnabled"/>.</summary>
    [Authored("_enabled")]
    public new bool Enabled { get; set; } = true;

    public override void EachFrame()
    {
        if (Enabled && _rotateAxis is >= RotateAxis.X and <= RotateAxis.Z)
            Transform.LocalEulerAngles += Vector3.Zero.WithElement((int)_rotateAxis, GameClock.Step * _rotateSpeed);
    }
}
