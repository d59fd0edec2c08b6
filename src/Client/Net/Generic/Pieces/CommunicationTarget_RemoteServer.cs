using System.Collections;

namespace glib;

/// <summary>Names a remote server as the target of a channel, and does nothing else.</summary>
public sealed class CommunicationTarget_RemoteServer : ICommunicationTarget, IRoutineInitializable, IInitializable
{
    public IEnumerator InitializeInRoutine(object? context) => this.InitializeInOneStep(context);

    public void Initialize(object? context)
    {
    }
}
