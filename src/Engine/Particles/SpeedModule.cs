using System.Numerics;

namespace Engine.Particles;

/// <summary>Lets a property of particles depend on their speed.</summary>
[Authored]
public abstract class SpeedModule
{
    public bool IsEnabled;

    /// <summary>The speeds that count as 0 and as 1.</summary>
    public Vector2 Range = new(0, 1);

    internal float ShareOf(float speed) => Range.Y > Range.X ? Math.Clamp((speed - Range.X) / (Range.Y - Range.X), 0, 1) : 0;
}
