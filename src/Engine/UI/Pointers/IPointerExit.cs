namespace Engine.UI;

/// <summary>A component that is told when a pointer leaves its object.</summary>
public interface IPointerExit
{
    void PointerExit(PointerEvent pointer);
}
