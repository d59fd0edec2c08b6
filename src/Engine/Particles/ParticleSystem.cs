using System.Numerics;
using Engine.Graphics;
using Engine.Scene;
using Engine.Time;

namespace Engine.Particles;

/// <summary>
/// Emits square particles and draws them flat in the x and y of its object, with which they move. Below a <see cref="UiParticles"/>
/// it is drawn in its place in the canvas.
/// </summary>
public sealed partial class ParticleSystem : Renderer, IAdvancing
{
    /// <summary>Further ones are not born.</summary>
    public const int MostParticles = MeshBuilder.MostVertices / 4;

    private const float Tolerance = (float)GameClock.Tolerance;

    /// <summary>Some thirty years, which are endless to a player and can still be divided by.</summary>
    private const float LongestLifetime = 1e9f;

    public bool Loops = true;

    /// <summary>Seconds of one round of emission.</summary>
    public float Duration = 5;

    public float SimulationSpeed = 1;
    public bool PlaysWhenEnabled = true;

    /// <summary>Seconds; infinity makes particles that stay.</summary>
    public float StartLifetime = 5;
    public float StartSpeed = 5;
    public float StartSize = 1;

    /// <summary>In degrees.</summary>
    public float StartRotation;

    public Color StartColor = Color.White;

    /// <summary>
    /// From 0 to 1: by how much at most a particle is slower, smaller and shorter-lived, and what share of a turn it is turned.
    /// </summary>
    public float Variation;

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

    /// <summary>Degrees a second.</summary>
    public CurveBySpeed RotationBySpeed = new();
    public TextureSheet Sheet = new();

    private Particle[] _particles = [];

    // A burst is still playing while its last particles fly, though it emits no more.
    private bool _isPlaying;
    private bool _isEmitting;
    private float _roundTime;

    /// <summary>The share of the next particle that the rate has earned.</summary>
    private float _dueParticles;

    /// <summary>Null takes the whole texture of the material.</summary>
    [Authored]
    public Sprite? Sprite { get; set => SetShape(ref field, value); }

    /// <summary>How many particles live.</summary>
    public int Count { get; private set; }

    /// <summary>Emission has not ended, or the last particle's life has not. A looping system lives until it is stopped.</summary>
    public bool IsAlive => _isEmitting || Count > 0;

    FramePhase IAdvancing.Phase => FramePhase.Particles;

    private Vector3 Acceleration => ForceOverLifetime - Vector3.UnitY * Gravity;

    public override void Enabled()
    {
        base.Enabled();
        if (PlaysWhenEnabled)
            StartEmitting();
    }

    public override void Disabled()
    {
        base.Disabled();
        EndEmission();
        Count = 0;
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
            system.EndEmission();
    }

    public void Emit(int count)
    {
        for (int i = 0; IsLive && i < Math.Min(count, MostParticles); i++)
            Spawn(age: 0);
        DrawList.Shared.MarkMoved(Transform);
    }

    void IAdvancing.Advance()
    {
        float seconds = GameClock.Step * SimulationSpeed;
        if (!(seconds > 0) || !IsAlive)
            return;

        int before = Count;
        MoveParticles(seconds);
        if (_isEmitting)
            EmitFor(seconds);
        _isPlaying &= IsAlive;
        if (before > 0 || Count > 0)
            DrawList.Shared.MarkMoved(Transform);
    }

    private void StartEmitting()
    {
        if (_isPlaying || !IsLive)
            return;

        _isPlaying = true;
        _isEmitting = true;
        _roundTime = 0;
        _dueParticles = 0;
    }

    private void EndEmission()
    {
        _isPlaying = false;
        _isEmitting = false;
    }

    /// <summary>The living close up in their order, so that none jumps in front of another when a third dies.</summary>
    private void MoveParticles(float seconds)
    {
        Vector4 gain = (Acceleration * seconds).AsVector4();
        Vector4 drift = (VelocityOverLifetime * seconds).AsVector4() + gain * seconds / 2;
        Span<Particle> particles = _particles.AsSpan(0, Count);
        int living = 0;
        foreach (ref readonly Particle old in particles)
        {
            Particle particle = old;
            particle.LifeLeft -= seconds;
            if (particle.LifeLeft < Tolerance)
                continue;
            particle.Position += particle.Velocity * seconds + drift;
            particle.Velocity += gain;
            particles[living++] = particle;
        }
        Count = living;

        if (RotationBySpeed is not { IsEnabled: true, Curve: { } turning })
            return;
        foreach (ref Particle particle in particles[..living])
            particle.Turn(turning.Evaluate(RotationBySpeed.ShareOf(particle.Velocity.Length())) * seconds);
    }

    /// <summary>Each particle is born at its own moment within the frame, or a slow frame would show them in clumps.</summary>
    private void EmitFor(float seconds)
    {
        for (int round = 0; round < GameClock.MostPassesAFrame && seconds > 0 && _isEmitting; round++)
        {
            float span = Math.Clamp(Duration - _roundTime, 0, seconds);
            bool endsRound = Duration - _roundTime - span < Tolerance;
            foreach (ParticleBurst burst in Bursts)
            {
                bool isDue = burst.Time >= _roundTime && (burst.Time < _roundTime + span || endsRound);
                for (int i = 0; isDue && i < Math.Min(burst.Count, MostParticles); i++)
                    Spawn(age: Math.Max(0, seconds - (burst.Time - _roundTime)));
            }

            seconds -= span;
            _dueParticles = Math.Min(_dueParticles + Math.Max(Rate, 0) * span, MostParticles);
            while (_dueParticles >= 1 - Tolerance * 10)
            {
                _dueParticles--;
                Spawn(age: seconds + Math.Max(0, _dueParticles / Rate));
            }

            _roundTime = endsRound ? 0 : _roundTime + span;
            _isEmitting = Loops || !endsRound;
            if (Duration <= 0)
                return;
        }
    }

    private void Spawn(float age)
    {
        float lifetime = Math.Min(StartLifetime, LongestLifetime) * Varied();
        bool lives = lifetime - age >= Tolerance;
        if (!lives || Count == MostParticles)
            return;
        if (Count == _particles.Length)
            MakeRoom();

        (Vector3 position, Vector3 direction) = Shape.Pick(RandomSource.Shared);
        Vector3 velocity = direction * StartSpeed * Varied();
        ref Particle particle = ref _particles[Count++];
        particle = new Particle
        {
            Position = (position + (velocity + VelocityOverLifetime + Acceleration * age / 2) * age).AsVector4(),
            Velocity = (velocity + Acceleration * age).AsVector4(),
            HalfEdge = Vector2.UnitX * StartSize * Varied() / 2,
            LifeLeft = lifetime - age,
            PerLifetime = 1 / lifetime,
        };
        particle.Turn(StartRotation + 360 * (1 - Varied()));
    }

    private float Varied() => Variation > 0 ? 1 - Variation * RandomSource.Shared.Range(0f, 1f) : 1;

    /// <summary>Room only grows, by an eighth at a time: the quads that nobody uses are sent to the graphics card too.</summary>
    private void MakeRoom()
    {
        Array.Resize(ref _particles, Math.Min(Count + Math.Max(32, Count / 8), MostParticles));
        MarkMesh();
    }

    private struct Particle
    {
        public Vector4 Position, Velocity;

        /// <summary>From its middle to the middle of its right edge: size and rotation in one.</summary>
        public Vector2 HalfEdge;
        public float LifeLeft, PerLifetime;

        /// <summary>0 at birth, 1 at death.</summary>
        public readonly float Age => 1 - LifeLeft * PerLifetime;

        public void Turn(float degrees)
        {
            if (degrees != 0)
                HalfEdge = Vector2.Transform(HalfEdge, Matrix3x2.CreateRotation(float.DegreesToRadians(degrees)));
        }
    }
}
