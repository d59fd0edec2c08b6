using System.Numerics;
using Engine.Scene;
using Engine.Time;

namespace Engine.UI;

/// <summary>
/// Moves a content that is larger than its viewport: by dragging, with a fling and a stretch at the ends, by wheel, bar or code.
/// The content lies below the viewport; clipping it is the job of a mask there.
/// </summary>
[NeedsRectTransform]
public partial class ScrollView : Component, IDragBegin, IDrag, IDragEnd, IScroll, IAdvancing
{
    private const float SmallestMove = 0.01f;
    private const float ShortestHandle = 0.08f;

    private Vector2 _reported = Vector2.UnitY;
    private bool _isReporting;

    [Authored]
    public RectTransform? Content { get; set; }

    /// <summary>The window on the content; null means the view's own rectangle.</summary>
    [Authored]
    public RectTransform? Viewport { get; set; }

    [Authored]
    public bool Horizontal { get; set => Switch(ref field, value, Vector2.UnitY); } = true;

    [Authored]
    public bool Vertical { get; set => Switch(ref field, value, Vector2.UnitX); } = true;

    /// <summary>Whether the content glides on after a drag.</summary>
    [Authored]
    public bool Inertia { get; set => Switch(ref field, value, Vector2.Zero); } = true;

    /// <summary>Whether the content can be pulled beyond its ends, from where it springs back.</summary>
    [Authored]
    public bool Elastic { get; set; } = true;

    /// <summary>The share of the velocity that is left after one second of gliding.</summary>
    [Authored]
    public float Glide { get; set; } = 0.1f;

    /// <summary>Units for one notch of the wheel.</summary>
    [Authored]
    public float WheelStep { get; set; } = 90;

    /// <summary>Whether a bar is switched off while the content fits.</summary>
    [Authored]
    public bool HidesIdleBars { get; set; }

    [Authored]
    public ScrollBar? HorizontalBar { get; set => Connect(ref field, value, 0); }

    [Authored]
    public ScrollBar? VerticalBar { get; set => Connect(ref field, value, 1); }

    /// <summary>Raised inside a write to the position, and once a frame for any other movement. Never from inside itself.</summary>
    [Authored]
    public Signal<Vector2> Changed { get; } = new();

    /// <summary>From 0 to 1, from the left and from the bottom. Content that fits reads (0, 1).</summary>
    public Vector2 Position
    {
        get => new(PositionOn(0), PositionOn(1));
        set => Write(value.X, value.Y);
    }

    public float HorizontalPosition
    {
        get => PositionOn(0);
        set => Write(value, float.NaN);
    }

    public float VerticalPosition
    {
        get => PositionOn(1);
        set => Write(float.NaN, value);
    }

    private RectTransform View => Missing(Viewport) ? (RectTransform)Transform : Viewport;

    FramePhase IAdvancing.Phase => FramePhase.ScrollViews;

    public override void Disabled()
    {
        _dragger = null;
        StopMovement();
    }

    void IAdvancing.Advance()
    {
        if (Missing(Content))
            return;
        if (GameClock.RealStep > 0)
            Move(GameClock.RealStep);
        if (Position != _reported)
            Report();
        else
            ShowBars();
    }

    private void Write(float x, float y)
    {
        LayoutQueue.Flush();
        if (!Missing(Content) && (WriteOn(0, x) | WriteOn(1, y)))
            Report();
    }

    private bool WriteOn(int axis, float position)
    {
        if (float.IsNaN(position))
            return false;

        // A content that fits stays where its author has put it on an axis that does not scroll, unless it has been scrolled away.
        Extent extent = ExtentOn(axis);
        if (extent.Range == 0 && extent.Offset < SmallestMove && !Scrolls(axis))
            return false;

        float share = Math.Clamp(position, 0, 1);
        float target = (axis == 0 ? share : 1 - share) * extent.Range;
        if (Math.Abs(target - extent.Offset) < SmallestMove && share == position)
            return false;

        Shift(axis, target - extent.Offset);
        _velocity[axis] = _wheelLeft[axis] = 0;
        return true;
    }

    private void Report()
    {
        _reported = Position;
        ShowBars();
        if (_isReporting)
            return;
        _isReporting = true;
        Changed.Invoke(_reported);
        _isReporting = false;
    }

    private void ShowBars()
    {
        for (int axis = 0; axis < 2; axis++)
        {
            ScrollBar? bar = axis == 0 ? HorizontalBar : VerticalBar;
            if (Missing(bar))
                continue;
            Extent extent = ExtentOn(axis);
            float whole = extent.View + extent.Range + Math.Abs(extent.Beyond);
            bar.Size = whole > 0 ? Math.Max(ShortestHandle, extent.View / whole) : 1;
            bar.Follow(PositionOn(axis));
            if (HidesIdleBars)
                bar.Owner.Active = extent.Range > 0;
        }
    }

    private void Connect(ref ScrollBar? slot, ScrollBar? bar, int axis)
    {
        slot?.Written = null;
        slot = bar;
        bar?.Written = axis == 0 ? value => HorizontalPosition = value : value => VerticalPosition = value;
    }

    private float PositionOn(int axis)
    {
        Extent extent = ExtentOn(axis);
        float share = extent.Range > 0 ? Math.Clamp(extent.Offset / extent.Range, 0, 1) : 0;
        return axis == 0 ? share : 1 - share;
    }

    private Extent ExtentOn(int axis)
    {
        if (Missing(Content))
            return default;

        // Through local values, which stay exact while a window above is scaled, to zero even.
        RectTransform view = View;
        (float min, float max) = (Content.Rect.Min[axis], Content.Rect.Max[axis]);
        for (Transform? at = Content; at is not null && !ReferenceEquals(at, view); at = at.Parent)
            (min, max) = (min * at.LocalScale[axis] + at.LocalPosition[axis], max * at.LocalScale[axis] + at.LocalPosition[axis]);

        float range = max - min - view.Size[axis];
        return new Extent(axis == 0 ? view.Rect.XMin - min : max - view.Rect.YMax, range < SmallestMove ? 0 : range, view.Size[axis]);
    }

    /// <summary>Scrolls that far towards the right or the bottom.</summary>
    private void Shift(int axis, float distance) => Content!.AnchoredPosition += Vector2.Zero.WithElement(axis, Forward(axis) * distance);

    /// <summary>The way the content moves while the view scrolls towards the right or the bottom.</summary>
    private static float Forward(int axis) => axis == 0 ? -1 : 1;

    /// <summary>How far the view is from the content's left or upper end, how far it can go, and how long it is itself.</summary>
    private readonly record struct Extent(float Offset, float Range, float View)
    {
        public float Beyond => Offset - Math.Clamp(Offset, 0, Range);
    }
}
