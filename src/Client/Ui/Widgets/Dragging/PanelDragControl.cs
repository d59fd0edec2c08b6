using System.Numerics;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>A drawer of two pages: a panel and its companion slide together, and snap to the end that the last step pointed to.</summary>
public sealed class PanelDragControl : Component, IDragBegin, IDrag, IDragEnd
{
    private const float moveTime = 0.2f;

    /// <summary>Pixels that a drag must exceed in order to snap.</summary>
    public float dragTriggerDetla;

    private Action<object?>? m_BeginDragAction, m_EndDragAction;
    private RectTransform? m_Rect, m_targetRect, parentRect;
    private float m_startPosX, m_startTargetPosX, dragStartDetlaX;
    private int dragDir, waitIndex;

    // Where the last snap goes, and that of the slide which the present drag has caught; 0 for none.
    private int _snapDir, _caughtDir;

    public bool CanDrag { get; set; }

    /// <summary>The panel's x: X is the upper limit, Y the lower.</summary>
    public Vector2 LimitPos { get; set; }

    /// <summary>The same for the companion.</summary>
    public Vector2 TargetLimitPos { get; set; }

    public override void Destroying()
    {
        TimeClockManager.RemoveWait(waitIndex);
        InitDragProperty(null, null);
    }

    public override void Discarded() => Destroying();

    public void InitDragProperty(
        int dir, Action<object?>? beginDragAction, Action<object?>? endDragAction,
        SceneObject? parentContent, SceneObject? dragContainer, SceneObject? targetObj)
    {
        InitDragProperty(beginDragAction, endDragAction);
        m_Rect = dragContainer?.Transform as RectTransform;
        m_targetRect = targetObj?.Transform as RectTransform;
        parentRect = parentContent?.Transform as RectTransform;
        SetDirPage(dir);
    }

    /// <param name="beginDragAction">Gets the panel's x, a float.</param>
    /// <param name="endDragAction">Gets the direction of the snap, an int: 1 is right, −1 left.</param>
    public void InitDragProperty(Action<object?>? beginDragAction, Action<object?>? endDragAction)
    {
        m_BeginDragAction = beginDragAction;
        m_EndDragAction = endDragAction;
    }

    /// <summary>Measures the limits, and puts both at the right (1) or the left (−1) one at once.</summary>
    public void SetDirPage(int dir)
    {
        if (m_Rect == null || parentRect == null)
            return;

        float overhang = (m_Rect.Rect.Width - parentRect.Rect.Width) / 2;
        LimitPos = new Vector2(overhang, -overhang);
        TargetLimitPos = new Vector2(0, -parentRect.Rect.Width / 2);
        m_startPosX = JumpToEnd(m_Rect, LimitPos, dir);
        m_startTargetPosX = m_targetRect != null ? JumpToEnd(m_targetRect, TargetLimitPos, dir) : 0;
    }

    /// <summary>Snaps as if a drag had ended in that direction, and calls back when it has arrived.</summary>
    public void OnClickEnd(int dir, Action? completeAction)
    {
        if (!CanDrag)
            return;

        Snap(dir);
        if (completeAction is null)
            return;

        TimeClockManager.RemoveWait(waitIndex);
        waitIndex = TimeClockManager.AddWait(moveTime, completeAction);
    }

    public void OnBeginDrag(PointerEvent eventData)
    {
        if (!CanDrag)
            return;

        dragStartDetlaX = eventData.PressPosition.X;
        dragDir = 0;
        _caughtDir = Tween.AnyOn(m_Rect) ? _snapDir : 0;
        m_startPosX = StopSliding(m_Rect);
        m_startTargetPosX = StopSliding(m_targetRect);
        m_BeginDragAction?.Invoke(m_startPosX);
    }

    public void OnDrag(PointerEvent eventData)
    {
        if (!CanDrag)
            return;

        dragDir = eventData.Delta.X > 0 ? 1 : -1;
        if (m_Rect == null || m_targetRect == null)
            return;

        float step = Drags.Step(this, eventData).X;
        m_startPosX = Slide(m_Rect, m_startPosX + step, LimitPos);
        m_startTargetPosX = Slide(m_targetRect, m_startTargetPosX + step, TargetLimitPos);
    }

    public void OnEndDrag(PointerEvent eventData)
    {
        if (!CanDrag)
            return;

        if (Math.Abs(eventData.Position.X - dragStartDetlaX) <= dragTriggerDetla)
        {
            // Too short to snap. A slide that it has caught goes on, or the drawer would stay between its pages.
            Snap(_caughtDir);
            return;
        }

        Snap(dragDir);
        m_EndDragAction?.Invoke(dragDir);
    }

    void IDragBegin.DragBegin(PointerEvent pointer) => OnBeginDrag(pointer);

    void IDrag.Drag(PointerEvent pointer) => OnDrag(pointer);

    void IDragEnd.DragEnd(PointerEvent pointer) => OnEndDrag(pointer);

    private static float End(Vector2 limits, int dir) => dir == 1 ? limits.X : limits.Y;

    private static float JumpToEnd(RectTransform part, Vector2 limits, int dir)
    {
        if (dir is not (1 or -1))
            return part.AnchoredPosition.X;

        Tween.KillAllOn(part);
        part.AnchoredPosition = part.AnchoredPosition with { X = End(limits, dir) };
        return part.AnchoredPosition.X;
    }

    /// <summary>Answers where the part has come to.</summary>
    private static float StopSliding(RectTransform? part)
    {
        Tween.KillAllOn(part);
        return part != null ? part.AnchoredPosition.X : 0;
    }

    private static void SlideTo(RectTransform part, float x)
    {
        Tween.KillAllOn(part);
        part.TweenAnchoredPosition(TweenAxis.X, x, moveTime).Ease(Ease.OutCubic);
    }

    private static float Slide(RectTransform part, float x, Vector2 limits)
    {
        part.AnchoredPosition = new Vector2(Math.Min(limits.X, Math.Max(limits.Y, x)), 0);
        return part.AnchoredPosition.X;
    }

    private void Snap(int dir)
    {
        if (m_Rect == null || m_targetRect == null || dir is not (1 or -1))
            return;

        _snapDir = dir;
        m_startPosX = End(LimitPos, dir);
        m_startTargetPosX = End(TargetLimitPos, dir);
        SlideTo(m_Rect, m_startPosX);
        SlideTo(m_targetRect, m_startTargetPosX);
    }
}
