using System.Numerics;

namespace Engine.Input;

/// <summary>One touch, or one press of the left mouse button, from going down to the frame in which it lifts.</summary>
public sealed class Finger
{
    /// <summary>The <see cref="Id"/> of the mouse.</summary>
    public const int MouseId = -1;

    private Vector2 _previous;

    internal Finger(int id, Vector2 position)
    {
        Id = id;
        Start = Position = _previous = position;
    }

    public int Id { get; }

    /// <summary>Window pixels from the lower left.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>Where it went down.</summary>
    public Vector2 Start { get; }

    /// <summary>How far it moved in this frame.</summary>
    public Vector2 Delta => Position - _previous;

    /// <summary>Real seconds since it went down.</summary>
    public float Age { get; private set; }

    /// <summary>A quick tap has this and <see cref="WentUp"/> in one frame.</summary>
    public bool WentDown { get; private set; } = true;

    public bool WentUp { get; private set; }

    public bool IsCanceled { get; private set; }

    public TouchPhase Phase =>
        IsCanceled ? TouchPhase.Canceled
        : WentUp ? TouchPhase.Ended
        : WentDown ? TouchPhase.Began
        : Delta == Vector2.Zero ? TouchPhase.Stationary : TouchPhase.Moved;

    /// <summary>The farthest it has been from its start.</summary>
    internal float MaxDistance { get; private set; }

    /// <summary>Whether another finger was down at the same time.</summary>
    internal bool WasMultiTouch { get; set; }

    internal void BeginFrame(float seconds)
    {
        _previous = Position;
        WentDown = false;
        Age += seconds;
    }

    internal void MoveTo(Vector2 position)
    {
        Position = position;
        MaxDistance = Math.Max(MaxDistance, Vector2.Distance(Start, position));
    }

    internal void Lift(bool canceled = false)
    {
        WentUp = true;
        IsCanceled = canceled;
    }
}
