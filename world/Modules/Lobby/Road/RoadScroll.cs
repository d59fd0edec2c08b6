using Engine.Time;
using Engine.Tweening;

/// <summary>
/// Beside the component that lets the road be dragged: it glides on after a drag, gives a little at its ends, follows the wheel and the
/// arrows, has the regions load as they come into view, and shows on the small strip which part is seen.
/// </summary>
public sealed class RoadScroll : ScriptComponent, IDragBegin, IDrag, IDragEnd, IScroll
{
    private const float GlideSeconds = 0.5f, WheelStep = 160, ArrowStep = 540;

    /// <summary>How far it can be pulled past an end, and how soon it is back.</summary>
    private const float MostOverscroll = 60, SpringSeconds = 0.3f;

    /// <summary>A glide goes as far as the drag would have in this time.</summary>
    private const float CoastSeconds = 0.16f;

    public UISealCopyLimit limit = null!;
    public UIMapItemFadeInLoad[] regions = [];

    /// <summary>The road's parent, which moves when the road itself is at its limit.</summary>
    public RectTransform slack = null!;

    /// <summary>Each is shown while there is more to see on its side.</summary>
    public Button back = null!, onward = null!;

    /// <summary>The frame on the strip, whose parent stands for the whole road.</summary>
    public RectTransform view = null!;

    private float _shownX = float.NaN, _shownReach;
    private float _speed;

    // Where the road was last sent, be it beyond its ends: in a window of another size they lie elsewhere.
    private float _goal;

    // Where a drag would have the road if it had no ends.
    private float _pulledTo;

    /// <summary>Whether a region in view has no picture yet.</summary>
    public bool IsLoading => Array.Exists(regions, region => region.IsVisableInCamera && region.Transform.ChildCount == 0);

    private RectTransform Map => (RectTransform)Transform;

    private float X
    {
        get => Map.AnchoredPosition.X;
        set => Map.AnchoredPosition = new Vector2(value, 0);
    }

    public override void OnStart()
    {
        view.Parent!.Get<PointerTrigger>()!.Add(PointerEventKind.Down, ShowPointedAt);
        back.Clicked.Add(() => MoveOn(-ArrowStep));
        onward.Clicked.Add(() => MoveOn(ArrowStep));
    }

    public override void LateFrame()
    {
        // The window may have another size in any frame.
        limit.ResetInfo();
        if (limit.LimitX != _shownReach)
            Show(-_goal, atOnce: true);
        if (!float.IsNaN(_shownX) && GameClock.Step > 0)
            _speed = float.Lerp(_speed, (X - _shownX) / GameClock.Step, 0.5f);
        if (X == _shownX && limit.LimitX == _shownReach)
            return;

        _shownX = X;
        _shownReach = limit.LimitX;
        view.AnchorMin = new Vector2((limit.LimitX - X) / Map.Rect.Width, 0);
        view.AnchorMax = new Vector2(1 - (limit.LimitX + X) / Map.Rect.Width, 1);
        back.Owner.Active = X < limit.LimitX - 1;
        onward.Owner.Active = X > -limit.LimitX + 1;
        foreach (UIMapItemFadeInLoad region in regions)
            region.RefreshUI(null);
    }

    /// <summary>Brings a point of the road as near to the middle as it can come.</summary>
    public void Show(float x, bool atOnce)
    {
        Tween.KillAllOn(Map);
        _goal = -x;
        if (atOnce)
            X = Within(_goal);
        else
            Map.TweenAnchoredPosition(TweenAxis.X, Within(_goal), GlideSeconds).Ease(Ease.OutCubic);
    }

    public void DragBegin(PointerEvent pointer)
    {
        Tween.KillAllOn(Map);
        Tween.KillAllOn(slack, complete: true);
        _pulledTo = X;
    }

    public void Drag(PointerEvent pointer)
    {
        _pulledTo += pointer.Delta.X / this.GetAbove<Canvas>()!.ScaleFactor;
        float excess = _pulledTo - Within(_pulledTo);
        slack.AnchoredPosition = new Vector2(MostOverscroll * MathF.Tanh(excess / (3 * MostOverscroll)), 0);

        // On the way back the slack is taken up first.
        if (excess != 0)
            X = Within(_pulledTo);
    }

    public void DragEnd(PointerEvent pointer)
    {
        slack.TweenAnchoredPosition(Vector2.Zero, SpringSeconds).Ease(Ease.OutCubic);
        Show(-(X + _speed * CoastSeconds), atOnce: false);
    }

    public void Scroll(PointerEvent pointer) => MoveOn((pointer.Scroll.X - pointer.Scroll.Y) * WheelStep);

    /// <summary>Steps add up while it still glides.</summary>
    private void MoveOn(float distance) => Show(distance - (Tween.AnyOn(Map) ? Within(_goal) : X), atOnce: false);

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
