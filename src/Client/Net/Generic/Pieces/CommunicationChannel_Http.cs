/*
 * Ignores its four constructor arguments and keeps no state; the set-up routine only calls the
 * empty Initialize at its first advance and then ends.
 */
using System.Collections;

namespace glib;

/// <summary>The framework's channel of the kind "Http". It carries nothing.</summary>
public sealed class CommunicationChannel_Http : ICommunicationChannel, IRoutineInitializable, IInitializable
{
    public CommunicationChannel_Http(
        ICommunicationRootPtl? rootPtl, ICommunicationDataFormater? dataFormatter, ICommunicationTarget? target, object? param)
    {
    }

    public IEnumerator InitializeInRoutine(object? context) => this.InitializeInOneStep(context);

    public void Initialize(object? context)
    {
    }
}
