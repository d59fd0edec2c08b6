namespace Engine.UI;

/// <summary>A component that is told when a press both began and ended on it.</summary>
public interface IPointerClick
{
    void PointerClick(PointerEvent pointer);
}
