/*
 * Runs Init on the first frame, which gives the objects their default order as layerInitType asks
 * and may then deactivate them. Later changes of order end in Set, which passes each object to
 * Utils.SetGameLayer.
 */
using Engine.Scene;

/// <summary>Sorts some objects of a window by giving each a canvas.</summary>
public sealed class NormalCanvasLayerProperty : BaseLayerProperty
{
    public SceneObject?[]? objs;

    private IEnumerable<SceneObject> LiveObjects => (objs ?? []).Where(obj => obj != null)!;

    public override void FirstFrame() => Init();

    public override void Destroying() => objs = null;

    public override void Init()
    {
        if (layerInitType == LayerPropertyInitType.None)
            return;

        // Calls Set directly, because SetDefaultLayer would pass false for graphic.
        if (layerInitType == LayerPropertyInitType.SetDefaultValueAtEnableAndDisableWithGraphic)
            Set(initLayer, true);
        else
            SetDefaultLayer(initLayer);

        if (layerInitType == LayerPropertyInitType.SetDefaultValueAtEnable)
            return;
        foreach (SceneObject obj in LiveObjects)
            obj.Active = false;
    }

    public override void SetDefaultLayer(int layer)
    {
        if (layer == currentLayer)
            return;
        base.SetDefaultLayer(layer);
        Set(layer, false);
    }

    public override void SetLayer(int layer)
    {
        if (layer == currentLayer)
            return;
        base.SetLayer(layer);
        Set(layer, false);
    }

    /// <summary>
    /// With initLayer 3, a layer of 100 gives 103. initLayer itself is left alone, so repeated
    /// calls do not add up.
    /// </summary>
    public override void SetLayerAddedInit(int layer) => Set(layer + initLayer, false);

    public override void ResetLayer() => Set(initLayer, false);

    public override void Set(int layer, bool graphic)
    {
        foreach (SceneObject obj in LiveObjects)
            Utils.SetGameLayer(obj, layer, graphic, null);
    }
}
