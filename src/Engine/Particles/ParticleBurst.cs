namespace Engine.Particles;

/// <summary>Many particles at once, at a time within each round of emission.</summary>
[Authored]
public sealed class ParticleBurst
{
    public float Time;
    public int Count;
}
