namespace Engine.Particles;

/// <summary>A size or a rate of turning by speed.</summary>
[Authored]
public sealed class CurveBySpeed : SpeedModule
{
    public Curve? Curve;
}
