using Engine.Graphics;
using Engine.Particles;

namespace Velquin.Content;

/// <summary>Particles on a canvas. Sizes and speeds are in its units, and y points up.</summary>
[Helper]
public static class Emitters
{
    /// <summary>A looping emitter in the parent's middle whose particles are not all alike, and fade in and out.</summary>
    public static ParticleSystem Emitter(this Component parent, string name, Sprite picture, float size, float speed, float seconds)
    {
        var system = parent.EmptyChild(name).Add<UiParticles>().Add<ParticleSystem>();
        system.Sprite = picture;
        system.StartSize = size;
        system.StartSpeed = speed;
        system.StartLifetime = seconds;
        system.Variation = 0.5f;
        return system.Colored(Color.White);
    }

    /// <summary>The colours that a particle goes through in its life.</summary>
    public static ParticleSystem Colored(this ParticleSystem system, params Color[] colors) => system.With(_ =>
        system.ColorOverLifetime = new Gradient(
            colors.Select((color, index) => new Gradient.ColorKey(index / Math.Max(1f, colors.Length - 1), color)),
            [new(0, 0), new(0.06f, 1), new(0.7f, 1), new(1, 0)]));

    /// <summary>Sends that many particles at once, each time it is shown, or played when the last ones have gone.</summary>
    public static ParticleSystem Bursting(this ParticleSystem system, int count)
    {
        system.Loops = false;
        system.Duration = 0.1f;
        system.Rate = 0;
        system.Bursts = [new ParticleBurst { Count = count }];
        return system;
    }
}
