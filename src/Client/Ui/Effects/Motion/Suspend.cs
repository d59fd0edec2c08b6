using System.Numerics;
using Engine.Scene;
using Engine.Time;

/// <summary>Moves its object to and fro about the place where it was created, or only keeps it from falling.</summary>
public sealed class Suspend : Component
{
    /// <summary>Seconds from one end to the other.</summary>
    public float period;

    /// <summary>From the middle to an end.</summary>
    public Vector3 range;
    public SuspendType suspendType;
    public bool worldSpace;

    private float percentage = 0.5f;
    private bool reverse;
    private Vector3 initialPosition;

    /// <summary>A body without weight, or a sweep at an even speed.</summary>
    public enum SuspendType
    {
        PHYSICS,
        UNIFORM,
    }

    public override void Created()
    {
        initialPosition = worldSpace ? Transform.Position : Transform.LocalPosition;
        if (suspendType == SuspendType.PHYSICS && this.Get<Body>() is null)
            Owner.Add<Body>().UsesGravity = false;
    }

    public override void FixedStep()
    {
        if (period <= 0 || suspendType != SuspendType.UNIFORM)
            return;

        percentage += (reverse ? -1 : 1) * GameClock.FixedStepLength / period;
        if (percentage is >= 1 or <= 0)
        {
            reverse = percentage >= 1;
            percentage = reverse ? 2 - percentage : -percentage;
        }

        Vector3 position = initialPosition + range * (2 * percentage - 1);
        if (worldSpace)
            Transform.Position = position;
        else
            Transform.LocalPosition = position;
    }
}
