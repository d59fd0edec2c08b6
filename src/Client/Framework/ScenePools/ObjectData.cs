using Engine.Scene;

/// <summary>Carries texts that were set up in a scene or template.</summary>
public sealed class ObjectData : Component
{
    public string[] data = [];
}
