using Engine.Scene;

/// <summary>The global canvas, which survives scene loads and carries the tips.</summary>
public sealed class CanvasSingleton : Component
{
    private static RectTransform? canvas;

    /// <summary>Makes it on first use; null while its template is not loaded.</summary>
    public static RectTransform? GetCanvas()
    {
        if (canvas != null)
            return canvas;

        if (Global.assets.globalCanvasTemplate == null)
        {
            Debug.LogError("Global.assets.globalCanvasTemplate is missing");
            return null;
        }

        SceneObject instance = Copy(Global.assets.globalCanvasTemplate);
        instance.KeepAcrossScenes();
        canvas = instance.Transform as RectTransform;
        return canvas;
    }
}
