using System.Collections;

namespace glib;

/// <summary>Names JSON as the format of a channel, and does nothing else.</summary>
public sealed class CommunicationDataFormater_Json : ICommunicationDataFormater, IRoutineInitializable, IInitializable
{
    public IEnumerator InitializeInRoutine(object? context) => this.InitializeInOneStep(context);

    public void Initialize(object? context)
    {
    }
}
