using System.Numerics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>What sliders and scroll bars share: a handle that is dragged along a track, which is the handle's parent.</summary>
public abstract class TrackControl : Selectable, IDrag
{
    private protected TrackControl()
    {
    }

    [Authored]
    public RectTransform? Handle { get; set => Change(ref field, value); }

    [Authored]
    public TrackDirection Direction { get; set => Change(ref field, value); }

    /// <summary>Raised for every change of the value, by the user or by code.</summary>
    [Authored]
    public Signal<float> Changed { get; } = new();

    private int Axis => Direction >= TrackDirection.BottomToTop ? 1 : 0;

    private bool IsReversed => Direction is TrackDirection.RightToLeft or TrackDirection.TopToBottom;

    public override void Enabled()
    {
        base.Enabled();
        Show();
    }

    public override void PointerDown(PointerEvent pointer)
    {
        base.PointerDown(pointer);
        if (IsUsable && ShareAt(pointer) is { } share)
        {
            Grab(share);
            MoveTo(share);
        }
    }

    public virtual void Drag(PointerEvent pointer)
    {
        if (IsUsable && ShareAt(pointer) is { } share)
            MoveTo(share);
    }

    /// <summary>The press began at that share of the track.</summary>
    private protected virtual void Grab(float share)
    {
    }

    private protected abstract void MoveTo(float share);

    private protected abstract void Show();

    private protected void Change<T>(ref T setting, T value)
    {
        setting = value;
        if (IsLive)
            Show();
    }

    /// <summary>Anchors a part between two shares of its parent.</summary>
    private protected void Span(RectTransform? part, float from, float to)
    {
        if (Missing(part))
            return;
        part.AnchorMin = part.AnchorMin.WithElement(Axis, IsReversed ? 1 - to : from);
        part.AnchorMax = part.AnchorMax.WithElement(Axis, IsReversed ? 1 - from : to);
    }

    private float? ShareAt(PointerEvent pointer)
    {
        RectTransform track = Handle?.Parent as RectTransform ?? RectTransform;
        if (track.Size[Axis] <= 0 || !track.TryScreenToLocal(pointer.Position, pointer.PressCamera, out Vector2 point))
            return null;
        float share = (point - track.Rect.Min)[Axis] / track.Size[Axis];
        return IsReversed ? 1 - share : share;
    }
}
