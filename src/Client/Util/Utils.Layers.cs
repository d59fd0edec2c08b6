using Engine;
using Engine.Scene;
using Engine.UI;

// Canvases of their own for objects that must be drawn above or below their surroundings.
// Such a canvas takes pointers only where "isGraphic" is given.
public static partial class Utils
{
    /// <summary>The name of both a scene layer and a sorting layer.</summary>
    internal const string GameLayer = "GameLayer";

    private const int SecondAndThirdUv = 3;

    /// <summary>The nearest canvas on or above the target, active or not.</summary>
    public static Canvas? GetCanvaslayoutInParent(Transform? target) =>
        target != null ? target.Owner.GetAbove<Canvas>(inactive: true) : null;

    /// <summary>Hands the order of the nearest canvas to the callback.</summary>
    /// <exception cref="InvalidOperationException">The object lies on no canvas.</exception>
    public static void GetParentLayer(SceneObject? go, Action<int>? onComplete)
    {
        if (go == null)
            return;
        Canvas canvas = GetCanvaslayoutInParent(go.Transform)
            ?? throw new InvalidOperationException($"{GetTransPath(go)} is on no canvas.");
        onComplete?.Invoke(canvas.SortingOrder);
    }

    /// <summary>The order of the object's own canvas; 0 without one.</summary>
    public static int GetLayer(SceneObject? go) => go != null ? go.Get<Canvas>()?.SortingOrder ?? 0 : 0;

    /// <summary>One above the nearest canvas, which from the second call on is the object's own. Nothing happens without any.</summary>
    public static void SetGameLayer(SceneObject go, bool isGraphic, Action? endCallback = null)
    {
        if (GetCanvaslayoutInParent(go.Transform) is { } nearest)
            SetGameLayer(go, nearest.SortingOrder + 1, isGraphic && nearest.Owner != go, endCallback);
    }

    public static void SetGameLayer(SceneObject go, int layer, bool isGraphic, Action? endCallback = null) =>
        SetGameLayerAddition(go, layer, useAdditionalShader: false, isGraphic, endCallback);

    public static void SetGameLayer(SceneObject go, int layer) => SetGameLayer(go, layer, isGraphic: false);

    public static void SetGameLayerAddition(SceneObject go, int layer, bool useAdditionalShader, bool isGraphic, Action? endCallback = null)
    {
        Canvas canvas = go.GetOrAdd<Canvas>();
        if (isGraphic)
            go.GetOrAdd<CanvasInput>();
        canvas.OverrideSorting = true;
        canvas.SortingOrder = layer;
        canvas.SortingLayer = GameLayer;
        if (useAdditionalShader)
            canvas.ExtraChannels = SecondAndThirdUv;
        go.LayerName = GameLayer;
        endCallback?.Invoke();
    }

    /// <summary>Takes the canvas away inside the call; the scene layer stays.</summary>
    public static void RemoveGameLayer(SceneObject? go)
    {
        if (go == null)
            return;
        EngineObject.DestroyNow(go.Get<CanvasInput>());
        EngineObject.DestroyNow(go.Get<Canvas>());
    }

    public static void SetChildCanvasOverrideSorting(SceneObject? obj, bool overrideSorting)
    {
        foreach (Canvas canvas in obj != null ? obj.GetAllBelow<Canvas>() : [])
            canvas.OverrideSorting = overrideSorting;
    }

    public static void InitLayerContent(SceneObject? obj, BaseLayout.Layer targetLayer) =>
        obj?.Get<DynamicLayout>()?.InitLayerContent((int)targetLayer);
}
