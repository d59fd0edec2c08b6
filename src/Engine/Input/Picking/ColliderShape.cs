namespace Engine.Input;

/// <summary>A 2D box is found by points only, the others by rays only.</summary>
public enum ColliderShape
{
    Box2D,
    Box,
    Sphere,
    Mesh,
}
