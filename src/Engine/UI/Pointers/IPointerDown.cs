namespace Engine.UI;

/// <summary>A component that is told when a pointer goes down on its object or below it.</summary>
public interface IPointerDown
{
    void PointerDown(PointerEvent pointer);
}
