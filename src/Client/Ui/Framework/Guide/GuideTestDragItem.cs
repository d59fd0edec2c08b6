using System.Numerics;
using Engine.Scene;
using Engine.UI;

/// <summary>A decoration of the guide that a designer can drag to find its place.</summary>
public sealed class GuideTestDragItem : Component, IDragBegin, IDragEnd, IDrag
{
    /// <summary>Called when the item is enabled, so that all drags are measured from where it first stood.</summary>
    public Action? onBeginDrag;
    public Action? onEndDrag;

    private Vector3 m_offset;

    public override void Enabled() => onBeginDrag?.Invoke();

    public void OnBeginDrag(PointerEvent eventData)
    {
        if (Transform.TryScreenToWorld(eventData.PressPosition, eventData.PressCamera, out Vector3 point))
            m_offset = Transform.Position - point;
    }

    public void OnEndDrag(PointerEvent eventData) => onEndDrag?.Invoke();

    public void OnDrag(PointerEvent eventData)
    {
        if (Transform.TryScreenToWorld(eventData.Position, eventData.PressCamera, out Vector3 point))
            Transform.Position = point + m_offset;
    }

    void IDragBegin.DragBegin(PointerEvent pointer) => OnBeginDrag(pointer);

    void IDragEnd.DragEnd(PointerEvent pointer) => OnEndDrag(pointer);

    void IDrag.Drag(PointerEvent pointer) => OnDrag(pointer);
}
