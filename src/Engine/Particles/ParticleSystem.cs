using System.Numerics;
using Engine.Graphics;
using Engine.Scene;
using Engine.Time;

namespace Engine.Particles;

/// <summary>
/// The settings of a particle effect and the times at which it emits and lives, so that whoever waits for its end is served.
/// It makes and draws no particles.
/// </summary>
public sealed class ParticleSystem : Renderer
{
    public bool Loops = true;

    /// <summary>Seconds of one round of emission.</summary>
    public float Duration = 5;

    public float SimulationSpeed = 1;
    public bool PlaysWhenEnabled = true;

    public float StartLifetime = 5;
    public float StartSpeed = 5;
    public float StartSize = 1;

    /// <summary>In degrees.</summary>
    public float StartRotation;

    public Color StartColor = Color.White;

    /// <summary>Units a second squared, downwards.</summary>
    public float Gravity;

    public EmitterShape Shape = new();

    /// <summary>Particles a second.</summary>
    public float Rate = 10;

    public List<ParticleBurst> Bursts = [];

    // Each of these is off while it is null; gradients and curves are read from birth (0) to death (1).
    public Gradient? ColorOverLifetime;
    public Curve? SizeOverLifetime;

    public Vector3 VelocityOverLifetime;
    public Vector3 ForceOverLifetime;

    public CurveBySpeed SizeBySpeed = new();
    public GradientBySpeed ColorBySpeed = new();
    public CurveBySpeed RotationBySpeed = new();
    public TextureSheet Sheet = new();

    private bool _isEmitting;
    private float _emittedFor;
    private float _lifeLeft;

    /// <summary>Emission has not ended, or the last particle's life has not. A looping system lives until it is stopped.</summary>
    public bool IsAlive => _isEmitting || _lifeLeft >= GameClock.Tolerance;

    public override void Enabled()
    {
        base.Enabled();
        if (PlaysWhenEnabled)
            StartEmitting();
    }

    public override void EachFrame()
    {
        float seconds = GameClock.Step * Math.Max(0, SimulationSpeed);
        _lifeLeft -= seconds;
        if (!_isEmitting)
            return;

        _emittedFor += seconds;
        _isEmitting = Loops || Duration - _emittedFor >= GameClock.Tolerance;
        _lifeLeft = StartLifetime - (_isEmitting ? 0 : _emittedFor - Duration);
    }

    public override void Disabled()
    {
        base.Disabled();
        _isEmitting = false;
        _lifeLeft = 0;
    }

    /// <summary>Starts this system and those below it; a running one is not disturbed.</summary>
    public void Play()
    {
        foreach (ParticleSystem system in this.GetAllBelow<ParticleSystem>())
            system.StartEmitting();
    }

    /// <summary>Ends the emission of this system and those below it; living particles live on.</summary>
    public void Stop()
    {
        foreach (ParticleSystem system in this.GetAllBelow<ParticleSystem>())
            system._isEmitting = false;
    }

    public void Emit(int count)
    {
        if (count > 0 && IsLive)
            _lifeLeft = StartLifetime;
    }

    protected override void FillMesh(MeshBuilder mesh)
    {
    }

    private void StartEmitting()
    {
        if (_isEmitting || !IsLive)
            return;

        _isEmitting = true;
        _emittedFor = 0;
    }
}
