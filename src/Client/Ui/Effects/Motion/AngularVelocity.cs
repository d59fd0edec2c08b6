using System.Numerics;
using Engine.Scene;

/// <summary>Sets the body beside it spinning.</summary>
public sealed class AngularVelocity : Component
{
    /// <summary>Radians a second.</summary>
    public Vector3 angularVelocity;

    public override void Created() => this.Get<Body>()?.AngularVelocity = angularVelocity;
}
