using System.Collections;

namespace glib;

/// <summary>A service without work of its own. Files are read through a <see cref="ConfigWapper"/>.</summary>
[ForScripts]
public sealed class ConfigSystem : IInitializable, IRoutineInitializable
{
    public void Initialize(object? context)
    {
    }

    public IEnumerator InitializeInRoutine(object? context)
    {
        yield break;
    }

    public void AddConfig(string key, string url, string parserType)
    {
    }
}
