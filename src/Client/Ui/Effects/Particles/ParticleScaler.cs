using System.Numerics;
using Engine.Graphics;
using Engine.Particles;
using Engine.Scene;

/// <summary>Makes the particle effects and trails on and below its object larger or smaller.</summary>
public sealed class ParticleScaler : Component
{
    public float particleScale = 1;

    /// <summary>The object's own scale follows.</summary>
    public bool alsoScaleSceneobject = true;

    /// <summary>The last positive scale: the one that the systems have.</summary>
    private float prevScale = 1;

    /// <summary>A scale of 0 or less is stored, but changes nothing.</summary>
    public void ChangeScale(float scale)
    {
        if (particleScale > 0)
            prevScale = particleScale;
        particleScale = scale;
        if (scale <= 0 || scale == prevScale)
            return;

        if (alsoScaleSceneobject)
            Transform.LocalScale = new Vector3(scale);
        foreach (ParticleSystem system in this.GetAllBelow<ParticleSystem>())
            Rescale(system, scale / prevScale);
        foreach (TrailDrawer trail in this.GetAllBelow<TrailDrawer>())
        {
            trail.StartWidth *= scale / prevScale;
            trail.EndWidth *= scale / prevScale;
        }

        prevScale = scale;
    }

    private static void Rescale(ParticleSystem system, float factor)
    {
        system.StartSpeed *= factor;
        system.StartSize *= factor;
        system.Gravity *= factor;
        foreach (SpeedModule module in (SpeedModule[])[system.SizeBySpeed, system.ColorBySpeed, system.RotationBySpeed])
        {
            if (module.IsEnabled)
                module.Range *= factor;
        }
    }
}
