namespace Velquin.ContentPacker.Authoring;

/// <summary>Marks a method that the packer calls, and remembers where it stands so that its mistakes have a place.</summary>
[AttributeUsage(AttributeTargets.Method)]
public abstract class SourceAttribute(string file, int line) : Attribute
{
    internal Place Place { get; } = new(file, line);
}
