namespace Engine.Platform;

/// <summary>Stands for an object that lives in the host. A bridge derives from it to keep what it needs.</summary>
public class HostObject(string className)
{
    public string ClassName { get; } = className;

    public override string ToString() => ClassName;
}
