using Engine.Scene;
using glib;

/// <summary>Advances the default session's timers once a frame.</summary>
public sealed class UpdateManager : Component
{
    public override void EachFrame() => G.SessionManager.GetDefaultSession()?.TimerManager.Update();
}
