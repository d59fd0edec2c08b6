namespace Engine.Particles;

/// <summary>A colour by speed.</summary>
[Authored]
public sealed class GradientBySpeed : SpeedModule
{
    public Gradient? Gradient;
}
