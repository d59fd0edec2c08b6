using Engine.Scene;

namespace Engine.Input;

/// <summary>An object that was found, and how far along the ray; 0 for a point.</summary>
public readonly record struct PickingHit(SceneObject Object, float Distance)
{
    public int Layer => Object.Layer;

    public string Tag => Object.Tag;
}
