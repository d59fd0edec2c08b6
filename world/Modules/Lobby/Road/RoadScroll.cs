using Engine.Time;
using Engine.Tweening;

/// <summary>
/// Beside the component that lets the road be dragged: it glides on after a drag, follows the wheel, has the regions load as they
/// come into view, and shows on the small strip which part is seen.
/// </summary>
public sealed class RoadScroll : ScriptComponent, IDragBegin, IDragEnd, IScroll
{
    private const float GlideSeconds = 0.5f, WheelStep = 160;

    /// <summary>A glide goes as far as the drag would have in this time.</summary>
    private const float CoastSeconds = 0.16f;

    public UISealCopyLimit limit = null!;
    public UIMapItemFadeInLoad[] regions = [];

    /// <summary>The frame on the strip, whose parent stands for the whole road.</summary>
    public RectTransform view = null!;

    private float _shownX = float.NaN, _shownReach;
    private float _speed;
    private float _goal;

    private RectTransform Map => (RectTransform)Transform;

    private float X
    {
        get => Map.AnchoredPosition.X;
        set => Map.AnchoredPosition = new Vector2(value, 0);
    }

    public override void OnStart() => view.Parent!.Get<PointerTrigger>()!.Add(PointerEventKind.Down, ShowPointedAt);

    public override void LateFrame()
    {
        // The window may have another size in any frame.
        X = Within(X);
        if (!float.IsNaN(_shownX) && GameClock.Step > 0)
            _speed = float.Lerp(_speed, (X - _shownX) / GameClock.Step, 0.5f);
        if (X == _shownX && limit.LimitX == _shownReach)
            return;

        _shownX = X;
        _shownReach = limit.LimitX;
        view.AnchorMin = new Vector2((limit.LimitX - X) / Map.Rect.Width, 0);
        view.AnchorMax = new Vector2(1 - (limit.LimitX + X) / Map.Rect.Width, 1);
        foreach (UIMapItemFadeInLoad region in regions)
            region.RefreshUI(null);
    }

    /// <summary>Brings a point of the road as near to the middle as it can come.</summary>
    public void Show(float x, bool atOnce)
    {
        Tween.KillAllOn(Map);
        _goal = Within(-x);
        if (atOnce)
            X = _goal;
        else
            Map.TweenAnchoredPosition(TweenAxis.X, _goal, GlideSeconds).Ease(Ease.OutCubic);
    }

    public void DragBegin(PointerEvent pointer) => Tween.KillAllOn(Map);

    public void DragEnd(PointerEvent pointer) => Show(-(X + _speed * CoastSeconds), atOnce: false);

    public void Scroll(PointerEvent pointer) =>
        Show(-(Tween.AnyOn(Map) ? _goal : X) + (pointer.Scroll.X - pointer.Scroll.Y) * WheelStep, atOnce: false);

    private float Within(float x)
    {
        limit.ResetInfo();
        return Math.Clamp(x, -limit.LimitX, limit.LimitX);
    }

    private void ShowPointedAt(PointerEvent pointer)
    {
        var strip = (RectTransform)view.Parent!;
        if (strip.TryScreenToLocal(pointer.Position, pointer.PressCamera, out Vector2 point))
            Show(point.X / strip.Rect.Width * Map.Rect.Width, atOnce: false);
    }
}
