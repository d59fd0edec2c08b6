namespace Engine.Input;

/// <summary>The weightiest thing that a finger did in this frame.</summary>
public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,

    /// <summary>Taken away by the system, or by the loss of the focus: no tap and no click.</summary>
    Canceled,
}
