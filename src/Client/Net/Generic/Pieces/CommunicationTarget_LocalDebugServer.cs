using System.Collections;

namespace glib;

/// <summary>Names a local debug server as the target of a channel, and does nothing else.</summary>
public sealed class CommunicationTarget_LocalDebugServer : ICommunicationTarget, IRoutineInitializable, IInitializable
{
    public IEnumerator InitializeInRoutine(object? context) => this.InitializeInOneStep(context);

    public void Initialize(object? context)
    {
    }
}
