using System.Runtime.CompilerServices;

namespace Velquin.ContentPacker.Authoring;

/// <summary>
/// Marks a static method that builds the template of that asset path. It is given the root, a <c>RectTransform</c> on the layer "UI"
/// that fills the screen unless the method sizes it.
/// </summary>
public sealed class TemplateAttribute(string path, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    : SourceAttribute(file, line)
{
    public string Path { get; } = path;
}
