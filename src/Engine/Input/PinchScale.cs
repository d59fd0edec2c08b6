using System.Numerics;
using Engine.Scene;
using Engine.Time;

namespace Engine.Input;

/// <summary>Scales its object with the pinch of each frame, within limits.</summary>
public sealed class PinchScale : Component
{
    public Vector3 Minimum = Vector3.Zero;
    public Vector3 Maximum = new(float.MaxValue);

    private int _appliedInFrame = -1;

    public override void EachFrame() => Apply();

    /// <summary>Applies this frame's pinch now, for callers that need the result. It counts only once a frame.</summary>
    public void Apply()
    {
        if (_appliedInFrame == GameClock.Frame || Gestures.PinchFactor == 1)
            return;

        _appliedInFrame = GameClock.Frame;
        Transform.LocalScale = Vector3.Clamp(Transform.LocalScale * Gestures.PinchFactor, Minimum, Maximum);
    }
}
