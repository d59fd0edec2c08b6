namespace Engine.UI;

/// <summary>A component that is told when a pointer comes over its object.</summary>
public interface IPointerEnter
{
    void PointerEnter(PointerEvent pointer);
}
