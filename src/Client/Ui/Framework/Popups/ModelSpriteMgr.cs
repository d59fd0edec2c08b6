/*
 * Moves a single backdrop object from window to window instead of making one for each.
 * UpdateModelSprite sets its colour, place and click handler from the window's modalType, and
 * ResetModelObj parks it, inactive, under this manager. Backdrop supplies the object, copying the
 * template when there is none.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// The one backdrop of modal windows. It is the first child of the window that it lies behind, and is made anew when it has been
/// destroyed with one.
/// </summary>
public sealed class ModelSpriteMgr : ComponentSingleton<ModelSpriteMgr>
{
    public const float constBlackAlpha = 0.6f;
    public const float constTransparentAlpha = 0;

    private SceneObject? _template;
    private SceneObject? modelObj;

    public void UpdateModelSprite(UIWin? win)
    {
        if (win == null)
            return;
        if (win.modalType == ModalType.NoneType)
            ResetModelObj();
        if (Backdrop() is not { } backdrop)
            return;

        bool isDark = win.modalType is ModalType.NormalType or ModalType.NormalHaveClose;
        Image image = backdrop.GetOrAdd<Image>();
        image.IsEnabled = true;
        image.Color = Color.Black.WithAlpha(isDark ? constBlackAlpha : constTransparentAlpha);

        RectTransform area = image.RectTransform;
        area.SetParent(win.Transform, keepWorld: false);
        // The first sibling is drawn first, so the window's other children appear above the
        // backdrop.
        area.MoveFirst();
        // On a pad resolution the inverse of the main scene scale is used: a scale of 1.25 gives
        // 0.8.
        area.LocalScale = Utils.IsPadResolution() ? Vector3.One / Utils.GetMainSceneScale() : Vector3.One;
        area.SizeDelta = Vector2.Zero;
        area.AnchoredPosition3D = Vector3.Zero;
        backdrop.Active = true;

        Button button = backdrop.GetOrAdd<Button>();
        // The button is reused, so without this a click would also close the windows it served
        // before.
        button.Clicked.RemoveAll();
        button.IsEnabled =
            win.modalType is ModalType.NormalHaveClose or ModalType.TransparentHaveClose or ModalType.OnlyTransparentHaveClose;
        if (button.IsEnabled)
            button.Clicked.Add(() => win.Close(null));
    }

    /// <summary>Takes the backdrop off its window, and destroys what scripts have hung on it.</summary>
    public void ResetModelObj()
    {
        if (modelObj == null)
            return;
        // Once the manager itself is destroyed it can no longer hold the backdrop, so that goes
        // too.
        if (this == null)
        {
            Destroy(modelObj);
            return;
        }

        modelObj.Active = false;
        modelObj.Get<Button>()?.Clicked.RemoveAll();
        ObjectUtils.DisposeChildSceneObject(modelObj);
        // Away from the window, the backdrop is not destroyed along with it.
        modelObj.Transform.SetParent(Transform, keepWorld: false);
    }

    public void UpdateSpriteActive(bool active) => ObjectUtils.SetSceneObjectActiveStateSafe(active, modelObj);

    internal bool IsBehind(UIWin win) => modelObj != null && modelObj.Transform.Parent == win.Transform;

    private SceneObject? Backdrop()
    {
        if (modelObj != null)
            return modelObj;
        if (_template == null)
            _template = GameAssets.Load<SceneObject>(WinID.ModalPage);
        // If the template fails to load, this stays null and the next call tries again.
        modelObj = _template != null ? Copy(_template) : null;
        return modelObj;
    }
}
