using glib;

/// <summary>Tells script objects from compiled ones.</summary>
public static class IlBehaviourUtil
{
    /// <summary>What compiled code knows a script object as, which is the object itself; null for anything else.</summary>
    public static object? GetHvmInstance(object? obj) => G.HvmManager.IlDomain?.IsScriptObject(obj) == true ? obj : null;
}
