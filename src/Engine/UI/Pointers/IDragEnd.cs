namespace Engine.UI;

/// <summary>A component that is told when a drag that began on it ends.</summary>
public interface IDragEnd
{
    void DragEnd(PointerEvent pointer);
}
