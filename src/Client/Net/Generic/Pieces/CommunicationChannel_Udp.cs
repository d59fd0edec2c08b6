using System.Collections;

namespace glib;

/// <summary>The framework's channel of the kind "Udp". It carries nothing; <see cref="UdpCommunicationChannel"/> does.</summary>
public sealed class CommunicationChannel_Udp : ICommunicationChannel, IRoutineInitializable, IInitializable
{
    public CommunicationChannel_Udp(
        ICommunicationRootPtl? rootPtl, ICommunicationDataFormater? dataFormatter, ICommunicationTarget? target, object? param)
    {
    }

    public IEnumerator InitializeInRoutine(object? context) => this.InitializeInOneStep(context);

    public void Initialize(object? context)
    {
    }
}
