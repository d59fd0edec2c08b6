using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Time;

/// <summary>Jitters an object, or the whole screen, about its pose. It is enabled only while it shakes.</summary>
public sealed class Shaker : Component
{
    private const float NotStarted = float.MaxValue;

    /// <summary>The largest offset on each axis, in local units and in degrees.</summary>
    public Vector3 positionRange, eulerAnglesRange;

    /// <summary>Seconds; 0 or less shakes until <see cref="Stop"/>.</summary>
    public float duration;

    private Vector3 originPosition;
    private Quaternion _originRotation = Quaternion.Identity;
    private float startTime = NotStarted;

    private bool IsShaking => startTime != NotStarted;

    public override void Created() => IsEnabled = IsShaking;

    public override void EachFrame()
    {
        if (duration > 0 && GameClock.Now >= startTime + duration)
        {
            Stop();
            return;
        }

        Transform.SetRestingPlace(originPosition + positionRange * RandomSource.Shared.InUnitSphere);
        Transform.LocalRotation = _originRotation;
        Transform.Rotate(eulerAnglesRange * RandomSource.Shared.InUnitSphere);
    }

    /// <summary>During a shake it only starts the time anew: the jittered pose is not the one to come back to.</summary>
    public void Shake()
    {
        if (!IsShaking)
        {
            originPosition = Transform.RestingPlace();
            _originRotation = Transform.LocalRotation;
        }

        startTime = GameClock.Now;
        IsEnabled = true;
    }

    public void Stop()
    {
        if (IsLive || IsShaking)
        {
            Transform.SetRestingPlace(originPosition);
            Transform.LocalRotation = _originRotation;
        }

        startTime = NotStarted;
        IsEnabled = false;
    }
}
