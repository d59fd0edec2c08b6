namespace Engine.UI;

/// <summary>A component that is told when a press that began on it has moved far enough to be a drag.</summary>
public interface IDragBegin
{
    void DragBegin(PointerEvent pointer);
}
