using Engine.Particles;
using Engine.Scene;
using Engine.Time;

/// <summary>Deactivates its object soon after the last particle below it has died.</summary>
public sealed class AutoDeactiveParticle : Component
{
    private const int FramesPerCheck = 29;

    private ParticleSystem[] particles = [];

    /// <summary>Gets the object just before that.</summary>
    public Action<object>? CallBack { get; set; }

    public override void FirstFrame()
    {
        particles = this.GetAllBelow<ParticleSystem>();
        if (!particles.Any(system => system.Loops))
            return;

        Debug.LogError("Loop particle can't be auto deactive. Name: " + Name);
        IsEnabled = false;
    }

    public override void EachFrame()
    {
        if (GameClock.Frame % FramesPerCheck != 0 || AreAnyAlive())
            return;

        CallBack?.Invoke(Owner);

        // The callback may have played the effect again.
        if (!AreAnyAlive())
            Owner.Active = false;
    }

    private bool AreAnyAlive() => Array.Exists(particles, static system => system != null && system.IsAlive && system.Owner.Active);
}
