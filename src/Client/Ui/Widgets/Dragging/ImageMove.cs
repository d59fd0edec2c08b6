/*
 * Drags an image under the pointer and separately computes a place kept within a container. A
 * press stores the world offset between the image and the pointer, and each drag step adds it to
 * the pointer's new world point, so the press has to come first. Dragging itself applies no
 * bounds.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>Follows the pointer anywhere. Scripts that want it inside its container ask <see cref="DragRangeLimit"/>.</summary>
[NeedsRectTransform]
public sealed class ImageMove : Component, IPointerDown, IDrag
{
    public RectTransform? container;

    private float minX, maxX, minY, maxY;
    private Vector3 oldPos, offet;

    public override void FirstFrame() => SetDragRange();

    public void SetDragRange()
    {
        if (container == null)
            return;

        Rect own = ((RectTransform)Transform).Rect;
        // The range leaves room for the image's own extent: with a container at 0 spanning −200 to
        // 200 and an image spanning −50 to 50, x runs from −150 to 150.
        Vector2 min = container.Position.To2D() + container.Rect.Min - own.Min;
        Vector2 max = container.Position.To2D() + container.Rect.Max - own.Max;
        (minX, minY) = (min.X, min.Y);
        (maxX, maxY) = (max.X, max.Y);
    }

    /// <summary>The place clamped to the range; while the image lies inside that, the last answer.</summary>
    public Vector3 DragRangeLimit(Vector3 pos)
    {
        Vector3 at = Transform.LocalPosition;
        // Tests where the image is now, not the argument; touching an edge already counts as
        // outside.
        if (at.X <= minX || at.X >= maxX || at.Y <= minY || at.Y >= maxY)
            oldPos = oldPos with { X = Drags.Within(pos.X, minX, maxX), Y = Drags.Within(pos.Y, minY, maxY) };

        return oldPos;
    }

    public void OnPointerDown(PointerEvent eventData)
    {
        if (Transform.TryScreenToWorld(eventData.Position, eventData.PressCamera, out Vector3 point))
            offet = Transform.Position - point;
    }

    public void OnDrag(PointerEvent eventData)
    {
        if (Transform.TryScreenToWorld(eventData.Position, eventData.PressCamera, out Vector3 point))
            Transform.Position = point + offet;
    }

    void IPointerDown.PointerDown(PointerEvent pointer) => OnPointerDown(pointer);

    void IDrag.Drag(PointerEvent pointer) => OnDrag(pointer);
}
