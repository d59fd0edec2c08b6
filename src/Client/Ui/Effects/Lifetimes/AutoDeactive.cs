using Engine.Scene;
using Engine.Time;

/// <summary>Deactivates its object some seconds after it was enabled.</summary>
public sealed class AutoDeactive : Component
{
    /// <summary>Also when it is disabled, so that the object does not come back with its parent.</summary>
    public bool hideOnDisable;
    public float deactiveDelay = 5;

    private float deactiveTime;

    public override void Enabled() => deactiveTime = GameClock.Now + deactiveDelay;

    public override void EachFrame()
    {
        if (GameClock.Now > deactiveTime)
            Owner.Active = false;
    }

    public override void Disabled()
    {
        if (hideOnDisable)
            Owner.Active = false;
    }
}
