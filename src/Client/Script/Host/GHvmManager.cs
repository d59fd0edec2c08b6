using System.Collections;
using Engine;

namespace glib;

/// <summary>The script host: owns the one domain into which the plugin system loads the script modules.</summary>
public sealed class GHvmManager : IRoutineInitializable, IInitializable
{
    /// <summary>Null until <see cref="Initialize"/> has run, and the same object ever after.</summary>
    public ScriptDomain? IlDomain { get; private set; }

    public IEnumerator InitializeInRoutine(object? context)
    {
        yield break;
    }

    public void Initialize(object? context)
    {
        IlDomain ??= new ScriptDomain();
        SetUpDomain();
    }

    private static void SetUpDomain()
    {
        HotfixLog.Error = Log.Error;
        HotfixLog.Message = Log.Message;
        HotfixLog.LookupError = text => GameConsole.Error(text);
    }
}
