using System.Numerics;
using Engine.Scene;

/// <summary>Whenever it is disabled, puts its object back to the place in the world where it was created.</summary>
public sealed class AutoResetPosition : Component
{
    private Vector3 _startPos;

    public override void Created() => _startPos = Transform.Position;

    public override void Disabled() => Transform.Position = _startPos;
}
