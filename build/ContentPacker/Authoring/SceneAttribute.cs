using System.Runtime.CompilerServices;

namespace Velquin.ContentPacker.Authoring;

/// <summary>Marks a static method that answers the roots of the built-in scene of that name, in the order in which they wake.</summary>
public sealed class SceneAttribute(string name, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    : SourceAttribute(file, line)
{
    public string Name { get; } = name;
}
