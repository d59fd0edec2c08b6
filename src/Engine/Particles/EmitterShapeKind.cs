namespace Engine.Particles;

/// <summary>Where particles are born.</summary>
public enum EmitterShapeKind
{
    Point,
    Circle,
    Box,
    Cone,
}
