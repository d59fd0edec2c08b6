using System.Numerics;
using Engine.Time;

namespace Engine.Scene;

/// <summary>Lets its object spin and fall, in fixed steps. It never collides.</summary>
public sealed class Body : Component, IAdvancing
{
    private const float Gravity = 9.81f;

    /// <summary>Radians a second, about the world's axes.</summary>
    public Vector3 AngularVelocity;
    public bool UsesGravity = true;

    private float _fallingSpeed;

    FramePhase IAdvancing.Phase => FramePhase.Bodies;

    // What is shown again begins its fall anew.
    public override void Disabled() => _fallingSpeed = 0;

    void IAdvancing.Advance()
    {
        if (AngularVelocity != Vector3.Zero)
        {
            var turn = Quaternion.CreateFromAxisAngle(AngularVelocity.Unit(), AngularVelocity.Length() * GameClock.FixedStepLength);
            Transform.Rotation = Quaternion.Normalize(turn * Transform.Rotation);
        }
        if (UsesGravity)
        {
            _fallingSpeed += Gravity * GameClock.FixedStepLength;
            Transform.Position -= Vector3.UnitY * (_fallingSpeed * GameClock.FixedStepLength);
        }
    }
}
