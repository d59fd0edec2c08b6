using Engine.Scene;

/// <summary>Hosts the routines of the <see cref="CommunicationCheckStub"/> and tells it when the application pauses.</summary>
public sealed class CommunicationCheckBehaviour : Component
{
    public event Action<bool>? OnApplicationPauseEvent;

    public override void AppPaused(bool paused) => OnApplicationPauseEvent?.Invoke(paused);
}
