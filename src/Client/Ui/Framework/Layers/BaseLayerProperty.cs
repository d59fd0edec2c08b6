using Engine.Scene;

/// <summary>Base of the components that give parts of a window a sorting order of their own.</summary>
public class BaseLayerProperty : Component
{
    public LayerPropertyInitType layerInitType;

    /// <summary>The default sorting order.</summary>
    public int initLayer;
    public int currentLayer;

    public virtual void Init()
    {
    }

    public virtual void SetDefaultLayer(int layer) => initLayer = currentLayer = layer;

    public virtual void SetLayer(int layer) => currentLayer = layer;

    /// <summary>Draws <see cref="initLayer"/> above that order.</summary>
    public virtual void SetLayerAddedInit(int layer)
    {
    }

    public virtual void ResetLayer()
    {
    }

    /// <param name="layer">The sorting order.</param>
    /// <param name="graphic">Whether the parts take input.</param>
    public virtual void Set(int layer, bool graphic)
    {
    }
}
