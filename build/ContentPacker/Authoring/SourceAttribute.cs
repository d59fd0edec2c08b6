namespace Velquin.ContentPacker.Authoring;

/// <summary>Marks a method that the packer calls, and remembers where it stands so that its mistakes have a line.</summary>
[AttributeUsage(AttributeTargets.Method)]
public abstract class SourceAttribute(string file, int line) : Attribute
{
    internal SourceLine Line { get; } = new(file, line);
}
