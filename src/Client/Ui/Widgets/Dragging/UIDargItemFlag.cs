using System.Numerics;
using Engine.Scene;

/// <summary>Marks the object that holds the script of a <see cref="UIDragCollisionDetectItem"/>.</summary>
public sealed class UIDargItemFlag : Component
{
    /// <summary>Its local position when it was created.</summary>
    public Vector3 InitPosition { get; set; }

    public override void Created() => InitPosition = Transform.LocalPosition;
}
