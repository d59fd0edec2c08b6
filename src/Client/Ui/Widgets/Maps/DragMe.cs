using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Scene;
using Engine.UI;

/// <summary>The level map: dragged and zoomed within its viewport, with items that load as they come into view and can be tapped.</summary>
[NeedsRectTransform]
public sealed class DragMe : Component, IDrag, IPointerDown, IPointerClick, IPointerUp
{
    private const string PreferredTag = "Tag1";

    public PinchScale? m_simpleScale;

    /// <summary>The viewport.</summary>
    public RectTransform? calcParentWidth;
    public List<UIMapItemFadeInLoad> itemList = [];

    /// <summary>Set while something else moves the map: the items are refreshed in every frame.</summary>
    public bool isMove;

    /// <summary>While set, taps on the map's objects are ignored.</summary>
    public bool isOpenWin;

    /// <summary>Gets the object whose collider was tapped.</summary>
    public Action<SceneObject>? clickAreaCallBack;

    private Vector3? oldPos;

    public float LimitX { get; set; }

    public float LimitY { get; set; }

    public Action? OnPointDownAction { get; set; }

    public Action? OnPoinClickAction { get; set; }

    public Action? OnPoinUpAction { get; set; }

    public bool CanDrag { get; set; } = true;

    private RectTransform Map => (RectTransform)Transform;

    public override void Created() => ResetInfo();

    public override void EachFrame()
    {
        // A pinch need not drag, and zooming out must not uncover the viewport.
        if (m_simpleScale != null && Gestures.PinchFactor != 1)
            MoveBy(Vector2.Zero);
        else if (isMove)
            RefreshUI(null);

        if (Pointer.WentDown)
            oldPos = UnderPointer() is [var pressed, ..] ? pressed.Object.Transform.Position : null;

        if (Pointer.WentUp && !isOpenWin)
            ReportTap();
    }

    public override void Destroying()
    {
        clickAreaCallBack = null;
        OnPointDownAction = null;
        OnPoinClickAction = null;
        OnPoinUpAction = null;
    }

    public void ResetInfo()
    {
        Vector2 limit = Drags.Overhang(Map, Map.LocalScale.X, calcParentWidth);
        (LimitX, LimitY) = (limit.X, limit.Y);
    }

    /// <summary>The scale is always the map's own.</summary>
    public void SetCalcParent(RectTransform? dragParent, float scale) => calcParentWidth = dragParent;

    /// <inheritdoc cref="UIMapItemFadeInLoad.RefreshUI"/>
    public void RefreshUI(Action<object?>? _onRefreshItemAction)
    {
        foreach (UIMapItemFadeInLoad item in itemList)
            item.RefreshUI(_onRefreshItemAction);
    }

    /// <summary>Items count from 1, here and below.</summary>
    public void SetRewardToItemIndex(int index, SceneObject obj) => itemList[index - 1].SetRewardCanvasGroup(obj);

    public void SetKnifeToItemIndex(int index, SceneObject obj) => itemList[index - 1].SetKnifeCanvasGroup(obj);

    /// <summary>Acts as if the first object in that item's picture had been tapped.</summary>
    public void OpenWinItemIndex(uint index) => clickAreaCallBack?.Invoke(itemList[(int)index - 1].Transform.Child(0).Child(0).Owner);

    public void OnDrag(PointerEvent eventData)
    {
        if (CanDrag)
            MoveBy(Drags.Step(this, eventData));
    }

    public void OnPointerDown(PointerEvent eventData)
    {
        if (CanDrag && !eventData.IsDragging)
            OnPointDownAction?.Invoke();
    }

    public void OnPointerClick(PointerEvent eventData)
    {
        if (CanDrag && !eventData.IsDragging)
            OnPoinClickAction?.Invoke();
    }

    public void OnPointerUp(PointerEvent eventData)
    {
        if (CanDrag)
            OnPoinUpAction?.Invoke();
    }

    void IDrag.Drag(PointerEvent pointer) => OnDrag(pointer);

    void IPointerDown.PointerDown(PointerEvent pointer) => OnPointerDown(pointer);

    void IPointerClick.PointerClick(PointerEvent pointer) => OnPointerClick(pointer);

    void IPointerUp.PointerUp(PointerEvent pointer) => OnPointerUp(pointer);

    private void MoveBy(Vector2 step)
    {
        if (m_simpleScale != null)
            m_simpleScale.Apply();

        ResetInfo();
        var limit = new Vector2(LimitX, LimitY);
        Map.AnchoredPosition = Vector2.Clamp(Map.AnchoredPosition + step, -limit, limit);
        RefreshUI(null);
    }

    /// <summary>An object that has moved since the press was dragged along, and not tapped.</summary>
    private void ReportTap()
    {
        PickingHit[] hits = UnderPointer();
        if (hits is [var first, ..] && first.Object.Transform.Position == oldPos)
            clickAreaCallBack?.Invoke(hits.LastOrDefault(hit => hit.Tag == PreferredTag, first).Object);
    }

    private PickingHit[] UnderPointer() =>
        Map.TryScreenToWorld(Pointer.Position, this.GetAbove<Canvas>()?.PointerCamera, out Vector3 point) ? Picking.At(point.To2D()) : [];
}
