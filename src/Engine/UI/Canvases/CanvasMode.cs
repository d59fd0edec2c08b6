namespace Engine.UI;

/// <summary>Where a root canvas lies.</summary>
public enum CanvasMode
{
    /// <summary>Over the whole window, after all cameras.</summary>
    Overlay,

    /// <summary>Across the view of its camera; without one, like an overlay.</summary>
    Camera,

    /// <summary>In the world, like any object.</summary>
    World,
}
