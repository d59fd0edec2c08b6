using System.Reflection;
using System.Runtime.Loader;

namespace glib;

/// <summary>
/// The load context of one script module. Each has its own, because a context refuses a second assembly of the same name and
/// a plugin may be loaded again. It is not collectible: that would make the first use of every method several times dearer.
/// </summary>
[EditorOnlyClass]
internal sealed class ModuleContext(ScriptDomain domain) : AssemblyLoadContext("script module")
{
    public Assembly Load(byte[] buffer, int length, byte[]? symbols)
    {
        using var image = new MemoryStream(buffer, 0, length, writable: false);
        using MemoryStream? symbolStream = symbols == null ? null : new MemoryStream(symbols, writable: false);
        return LoadFromStream(image, symbolStream);
    }

    // Null leaves a name to the default context, so that all modules share the program's types.
    protected override Assembly? Load(AssemblyName assemblyName) => domain.FindModule(assemblyName.Name);
}
