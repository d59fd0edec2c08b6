using Engine.Scene;
using Engine.UI;

/// <summary>Base of what is dragged within bounds. It takes the whole drag, so that a list around it hears nothing of it.</summary>
public abstract class BoundedDrag : Component, IDragBegin, IDrag, IDragEnd
{
    public abstract void OnDrag(PointerEvent eventData);

    void IDrag.Drag(PointerEvent pointer) => OnDrag(pointer);

    void IDragBegin.DragBegin(PointerEvent pointer)
    {
    }

    void IDragEnd.DragEnd(PointerEvent pointer)
    {
    }
}
