using Engine;

/// <summary>A named reference that components of scripts can save with a template.</summary>
[Authored]
public sealed class ReferenceCollectorData
{
    public string? key;
    public EngineObject? sceneObject;
}
